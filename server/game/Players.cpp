/*
 * Keeps the players in a map by id, filled from the state file at the start and written back as a
 * whole by save(). Registering looks for a known player first and only then makes one from the
 * template text.
 */
#include "server/game/Players.h"

#include "server/ReadFile.h"
#include "server/game/Template.h"

namespace server {

namespace json = korvan::json;

Players::Players(const std::filesystem::path& newPlayerFile, std::filesystem::path stateFile)
    : newPlayerText(readFile(newPlayerFile).value_or(""))
    , stateFile(std::move(stateFile))
{
    // The parameter of the same name has been moved from by now, so the member must be named
    // explicitly.
    for (json_t* stored : json::items(json::parse(readFile(this->stateFile).value_or("")))) {
        Player player = Player::fromJson(stored);
        byId[player.id] = player;
    }
}

Player* Players::find(const std::string& id)
{
    auto found = byId.find(id);
    // A map doesn't move its elements, so the pointer stays valid while other players are added.
    return found == byId.end() ? nullptr : &found->second;
}

Player& Players::findOrAdd(const std::string& publicKey, const std::string& account, std::time_t now)
{
    for (auto& [id, known] : byId) {
        if (known.publicKey == publicKey && known.account == account)
            return known;
    }

    // Takes the lowest free id: with 100020 and 100021 in use, the new player gets 100022.
    int number = FIRST_ID;
    while (byId.contains(std::to_string(number)))
        ++number;

    Player& player = byId[std::to_string(number)];
    player.id = std::to_string(number);
    player.publicKey = publicKey;
    player.account = account;
    json_object_update(player.sections.get(), fillTemplate(newPlayerText, player.id, now).get());
    // Runs last, so that it finds the id and the template's rows in place and can change them.
    if (prepareNewPlayer)
        prepareNewPlayer(player);
    return player;
}

bool Players::save() const
{
    if (stateFile.empty())
        return true;

    auto all = json::array();
    for (const auto& [id, player] : byId)
        json::append(all, player.toJson());

    // The draft takes the old file's name only once it is completely written, so a failed write
    // doesn't touch the old state.
    std::string draft = stateFile.string() + ".new";
    return json_dump_file(all.get(), draft.c_str(), JSON_INDENT(2)) == 0
        && std::rename(draft.c_str(), stateFile.c_str()) == 0;
}

}
