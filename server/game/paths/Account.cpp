#include "game/base/LazyJSON.h"
#include "server/game/Paths.h"
#include "server/game/Signatures.h"

namespace server {

namespace json = korvan::json;

// A device that has forgotten its player's id, as after a change of accounts, registers again to learn it. This server
// has no account service to ask whose account it is, so the key must be the same too.
void registerPlayer(Call& call)
{
    std::string publicKey = call.text("token");
    if (!isPublicKey(publicKey))
        return call.refuse(BAD_REQUEST, "the token is no public key");
    if (!isSignedBy(publicKey, call.signedText, call.request.header("X-KORVAN-SIGNATURE")))
        return call.refuse(AUTHENTICATION_FAILED, "not signed with that key");

    std::string account = call.text("platform_name") + "/" + call.text("account");
    Player& player = call.players.findOrAdd(publicKey, account, call.now);
    player.lastSignature = call.request.header("X-KORVAN-SIGNATURE");
    call.set("user_id", player.id);
}

void logIn(Call& call)
{
    // The publisher's own channel logs in before it knows whether there is a player, and takes "" for no.
    bool mayBeNew = json_object_get(call.params, "files_dir") != nullptr;
    if (!call.player && !mayBeNew)
        return call.refuse(AUTHENTICATION_FAILED, "unknown player");
    call.set("user_id", call.player ? call.player->id : "");
}

void sendUserData(Call& call)
{
    updateMissions(call);
    for (auto [section, rows] : json::members(call.player->sections))
        call.send(section);
    call.set("prohibited_quest_id_list", json::array());
    if (call.outdatedCode != 0) {
        std::string code = std::to_string(call.outdatedCode);
        call.set("version_check", json::object({ { "code", code }, { "message", "update required" } }));
    }

    // A calendar means nothing without its month's row, and a client that must go to the store would lose the bonus.
    if (call.outdatedCode == 0)
        sendSignInSection(call);
    if (call.outdatedCode != CLIENT_UPDATE_REQUIRED)
        handOutLoginBonus(call);
}

void storeSettings(Call& call)
{
    for (json_t* setting : json::items(LazyJSON::getArrayByPath(call.params, "setting_list"))) {
        auto row = json::object({
            { "setting_id", std::to_string(LazyJSON::getIntegerByPath(setting, "setting_id")) },
            { "status", LazyJSON::getIntegerByPath(setting, "status") },
        });
        call.player->put("user_setting", "setting_id", row);
        call.send("user_setting", row.get());
    }
}

}
