/*
 * Brings up the game's storage for a test and fills in its player's data. Both constructors end in
 * `start`, and the other methods then work on the UserData singleton that it has initialized.
 * `update` and `receive` pass through `applySections`, while `put` goes around it and writes its
 * row directly. Text that holds no JSON throws throughout; refused sections throw in `update`, but
 * make `receive` return false.
 */
#include "tests/support/Device.h"

#include "desktop/Folders.h"
#include "engine/files/Files.h"
#include "engine/settings/Settings.h"
#include "game/base/Deployment.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppData.h"
#include "game/userdata/sections/Sections.h"
#include "game/userdata/storage/LocalStorageAndroid.h"

#include <stdexcept>

namespace support {

using namespace korvan;

namespace {
constexpr char NEW_PLAYER[] = R"({
    "name": "Rider", "level": 1, "current_experience": 0, "current_stamina": 20, "stamina_updated_at": "0",
    "sc1": 0, "sc2": 0, "user_info_master_id": "1", "current_deck_id": "deck1", "max_number_of_units": 50
})";

void require(bool isDone, const std::string& what)
{
    if (!isDone)
        throw std::runtime_error("The test's device can't " + what);
}
}

JsonPtr parseJson(std::string_view text)
{
    JsonPtr value = json::parse(text);
    if (!value)
        throw std::invalid_argument("No JSON: " + std::string(text));
    return value;
}

// `ownFolder` is declared ahead of `host`, so the folder exists when the host takes its path and
// is removed only after the host is gone.
Device::Device()
    : ownFolder(std::in_place)
    , host(ownFolder->path())
{
    start();
}

// `ownFolder` stays empty here: the folder is the caller's, and outlives this Device.
Device::Device(const TempFolder& folder)
    : host(folder.path())
{
    start();
}

void Device::start()
{
    if (Deployment::current().aesKey.empty())
        require(Deployment::load(desktop::projectFolder() / "server/deployment.json"), "read its deployment");
    engine::files::setPackageFolder(desktop::builtContentFolder() / "package");
    require(engine::Settings::getInstance()->open(host.getDeviceRoot() + "/settings.sqlite"), "open its settings");

    LocalStorageAndroid::setupLocalStorage();
    AppData::getInstance()->init();
    UserData::getInstance()->init();
}

void Device::signIn(std::string_view fields)
{
    JsonPtr player = parseJson(NEW_PLAYER);
    const std::string registeredId = UserData::getInstance()->getID();
    json::set(player, "id", registeredId.empty() ? PLAYER_ID : registeredId);
    // Comes last, so that the given fields win: `{ "level": 12 }` replaces the 1 and keeps the
    // name, and even a given "id" overrides the one set above.
    json_object_update(player.get(), parseJson(fields).get());
    require(UserData::getInstance()->updateInfos(player), "sign in");
}

void Device::update(const std::string& section, std::string_view rows)
{
    JsonPtr given = parseJson(rows);
    JsonPtr entries = json::array();
    // A single row is treated as an array of one: `{ "a": 1 }` becomes `[{ "operation": "update",
    // "data": { "a": 1 } }]` under the section's name.
    for (json_t* row : json::items(json_is_array(given.get()) ? given : json::array({ given })))
        json::append(entries, json::object({ { "operation", "update" }, { "data", row } }));
    require(applySections(json::object({ { section, entries } })) == SectionsResult::Applied, "apply " + section);
}

bool Device::receive(std::string_view answer)
{
    return applySections(parseJson(answer)) == SectionsResult::Applied;
}

void Device::put(std::string_view type, std::string_view identifier, std::string_view row)
{
    bool isStored = UserData::getInstance()->insertOrUpdateAndResize(type, identifier, parseJson(row));
    require(isStored, "store a row of " + std::string(type));
}

}
