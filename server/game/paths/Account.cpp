#include "server/game/Area.h"
#include "server/game/goods/Rank.h"
#include "server/game/state/Friendships.h"

namespace server {

namespace {

// A device that has forgotten its player's id, as after a change of accounts, registers again to learn it. This server
// has no account service to ask whose account it is, so the key must be the same too.
void registerPlayer(Call& call)
{
    const std::string account = call.params.text("platform_name") + "/" + call.params.text("account");
    call.player = call.world.players.findOrAdd(call, call.params.text("token"), account);
    call.answer.set("user_id", call.player.id);
}

void logIn(Call& call)
{
    // The publisher's own channel logs in before it knows whether there is a player, and takes "" for no.
    require(call.player || call.params.has("files_dir"), AUTHENTICATION_FAILED, "unknown player");
    call.answer.set("user_id", call.player.id);
}

void sendUserData(Call& call)
{
    regenerateStamina(call);
    tellAreas(&Area::onUserData, call);
    for (auto [section, rows] : json::members(call.player.sections))
        call.send(section);
    if (call.outdatedCode != 0) {
        const std::string code = std::to_string(call.outdatedCode);
        call.answer.set("version_check", json::object({ { "code", code }, { "message", "update required" } }));
    }
}

void storeSettings(Call& call)
{
    for (const Row& setting : call.params.list("setting_list")) {
        const std::string id = std::to_string(setting.integer("setting_id"));
        require(id != ADDED_FRIEND_SLOTS_SETTING, BAD_REQUEST, "places for friends are bought");
        const Row row = call.player.open("user_setting", "setting_id", id);
        row.set("status", setting.integer("status"));
        call.send("user_setting", row);
    }
}

}

Area areaOfAccount()
{
    return { {
        { "user/register", registerPlayer, Access::Device },
        { "user/login", logIn, Access::Anyone },
        { "user_data", sendUserData, Access::Player },
        { "user/setting", storeSettings },
        { "time", nullptr, Access::Anyone },
    } };
}

}
