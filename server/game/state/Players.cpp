/*
 * Reads the starter folders and sample riders once, and afterwards finds players in the store or
 * makes them from those files. Making one always goes the same way: `makePlayer` opens the record,
 * then `startAs` applies the folders that the starter is "like" and after them its own files. The
 * constructor follows every "like" beforehand, so that `startAs` can follow them too without going
 * round in circles.
 */
#include "server/game/state/Players.h"

#include "game/base/SourceFile.h"
#include "server/game/Area.h"
#include "server/game/Template.h"
#include "server/game/state/Riders.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

namespace server {

namespace fs = std::filesystem;

namespace {

constexpr char PLAYER[] = "player";
constexpr char ARRIVAL[] = "arrival"; // the player who has moved to the device of a key
constexpr char RIDERS_STARTER[] = "settled";

std::set<fs::path> listFolder(const fs::path& folder)
{
    // A folder that is missing gives an empty set instead of an exception. The set sorts the
    // paths, which fixes the order in which starter files are applied.
    std::error_code ignored;
    return { fs::directory_iterator(folder, ignored), fs::directory_iterator() };
}

// Whom the folders of data/players are "like".
using Models = std::map<std::string, std::vector<std::string>>;

// Each must be there, and nobody like themselves in the end.
void checkModels(const Models& models, const std::string& starter, std::vector<std::string> likeThis)
{
    const auto found = models.find(starter);
    if (found == models.end())
        throw std::runtime_error(fmt::format("data/players has no {}, whom {} starts like", starter, likeThis.back()));
    // `likeThis` is a copy that holds just the way to this folder. So two models may share a third
    // one, while a like b like a throws.
    if (std::ranges::count(likeThis, starter) > 0)
        throw std::runtime_error(fmt::format("data/players/{} is \"like\" itself in the end", starter));
    likeThis.push_back(starter);
    for (const std::string& model : found->second) {
        if (!model.empty())
            checkModels(models, model, likeThis);
    }
}

Player makePlayer(const Call& call, const std::string& id)
{
    const Row record = call.store.open(PLAYER, id);
    // A player without an id counts as nobody, so the id is set before anything else is done with
    // the record.
    record.set("id", id);
    return Player(record);
}

// A row that begins with the id of one that is there already changes that one.
void mergeRow(const Player& player, std::string_view section, const Row& row)
{
    const auto [idKey, id] = *json::members(row).begin();
    // Only the members that the new row names are overwritten. A first member that isn't text is
    // no id, and its row is always appended.
    if (const Row known = json_is_string(id) ? player.find(section, idKey, json::text(id)) : Row())
        json_object_update(known, row);
    else
        player.sections.append(section, row.get());
}

void applyStarterFile(Call& call, const Row& file)
{
    for (auto [section, rows] : json::members(file.object("sections"))) {
        for (json_t* row : json::items(rows))
            mergeRow(call.player, section, row);
    }
    // Goods come after the sections, so they are added to what the rows have set up.
    giveAll(call, file.object("goods"));
    tellAreas(&Area::onStarterFile, call, file);
}

}

Players::Players(const fs::path& dataFolder)
{
    Models models;
    for (const fs::path& folder : listFolder(dataFolder / "players")) {
        const std::string starter = folder.filename();
        for (const fs::path& file : listFolder(folder)) {
            if (file.extension() != ".json")
                continue;
            const Row written = korvan::sourceFile::readJson(file);
            // Kept as text, because `startAs` fills in the player's id and the time anew for each
            // player.
            starterFiles[starter].push_back(json::dump(written));
            // Noted even when it is empty: the entry also shows that the folder exists. A folder
            // without JSON files gets none and can't be a starter.
            models[starter].push_back(written.text("like"));
        }
    }
    for (const auto& [starter, ignored] : models)
        checkModels(models, starter, {});

    const fs::path ridersFile = dataFolder / "riders.json";
    if (!exists(ridersFile))
        return;
    for (Row rider : json::items(korvan::sourceFile::readJson(ridersFile)))
        riders[rider.text("id")] = rider;
    // Checked only when there are sample riders, so without riders.json the folder isn't needed.
    checkModels(models, RIDERS_STARTER, { "the sample riders" });
}

Player Players::find(const Call& call, const std::string& id) const
{
    const Row record = call.store.find(PLAYER, id);
    // A stored record comes before riders.json, so a sample rider is made once and keeps what has
    // happened to them since.
    if (record || !riders.contains(id))
        return Player(record);

    // The record is in the store before the rider is dressed. Two riders who are friends of each
    // other therefore don't make one another without end: the second finds the first already
    // there.
    Call own = call.onBehalfOf(makePlayer(call, id));
    startAs(own, RIDERS_STARTER);
    dressAsRider(own, riders.at(id));
    return own.player;
}

Player Players::findOrAdd(const Call& call, const std::string& publicKey, const std::string& account) const
{
    const Row registration = call.store.open("registration", publicKey + account);
    const Row arrival = call.store.find(ARRIVAL, publicKey);
    // An arrival goes before the registration, and either counts only while the player still has
    // this key. Say key A has registered 100020, who then moves to key B. B finds 100020 by its
    // arrival; A's registration still names 100020, but the keys differ, so A gets a new player.
    if (Player known = find(call, (arrival ? arrival : registration).text("player")); known.getPublicKey() == publicKey)
        return known;

    // It can only lead to a player who has gone on to another key, and would hide the new
    // registration at the next login.
    call.store.remove(ARRIVAL, publicKey);
    Player player = add(call, usualStarter);
    player.setPublicKey(publicKey);
    registration.set("player", player.id);
    if (prepareNewPlayer)
        prepareNewPlayer(player);
    return player;
}

void Players::move(const Call& call, const Player& player, const std::string& publicKey) const
{
    player.setPublicKey(publicKey);
    call.store.open(ARRIVAL, publicKey).set("player", player.id);
}

Player Players::add(const Call& call, const std::string& starter) const
{
    // The counter starts at 1, so the first id is 100020 - 1 + 1 = 100020 and the next one 100021.
    Call own = call.onBehalfOf(makePlayer(call, std::to_string(FIRST_ID - 1 + call.store.count(PLAYER))));
    startAs(own, starter);
    return own.player;
}

std::vector<std::string> Players::getRiderIds() const
{
    std::vector<std::string> ids;
    for (const auto& [id, rider] : riders)
        ids.push_back(id);
    return ids;
}

bool Players::setStarter(const std::string& name)
{
    // An unknown name leaves the earlier choice in force.
    if (starterFiles.contains(name))
        usualStarter = name;
    return usualStarter == name;
}

void Players::startAs(Call& call, const std::string& starter) const
{
    require(starterFiles.contains(starter), BAD_REQUEST, "data/players has no " + starter);
    std::vector<Row> files;
    for (const std::string& text : starterFiles.at(starter)) {
        const Row& file = files.emplace_back(fillTemplate(text, call.player.id, call.now));
        require(file, BAD_REQUEST, "a file of data/players/" + starter + " is no JSON");
        // Models are applied while the files are still being read, and the files themselves only
        // in the loop below. So a starter's own rows change those of its models, and never the
        // other way round.
        if (file.has("like"))
            startAs(call, file.text("like"));
    }
    for (const Row& file : files)
        applyStarterFile(call, file);
}

}
