// Accounts by which players move to another device.
#include "game/userdata/player/AccountPasswordUtil.h"
#include "server/game/Area.h"
#include "server/game/Password.h"

namespace server {

namespace {

using korvan::JsonPtr;

constexpr int ACCOUNT_IS_TAKEN = 19150101;
constexpr int WRONG_PASSWORD = 19150103;
constexpr int OWN_ACCOUNT = 19150109;

constexpr char ACCOUNT[] = "migration_account"; // a kind of record, by the account's id, and a player's note of that id

void tellAccount(Call& call)
{
    // The account's id in the player's notes is the way back from player to account;
    // registerAccount writes both directions.
    const std::string id = call.player.notes.text(ACCOUNT);
    call.answer.set("has_account", !id.empty());
    call.answer.set("migration_account", id);
}

// The same once more, after a lost answer, is no new account.
void registerAccount(Call& call)
{
    const std::string id = call.params.text("migration_account");
    const std::string password = call.params.text("password");
    require(korvan::AccountPasswordUtil::isAccountValid(id), BAD_REQUEST, "no id for an account");
    require(!password.empty(), BAD_REQUEST, "no password");

    const Row account = call.store.open(ACCOUNT, id);
    // The id, the player and the password must all agree for a repeat to pass as done. With
    // another password the call goes on and is refused below.
    if (account.text("player") == call.player.id && isPasswordOf(account.object("password"), password))
        return;
    require(!call.player.notes.has(ACCOUNT), BAD_REQUEST, "the player has an account");
    // The record is opened before it is known to be free, so it is the "player" field that tells
    // whether somebody has it.
    require(!account.has("player"), ACCOUNT_IS_TAKEN, "somebody has this account");
    account.set("player", call.player.id);
    // The store gets what hashPassword makes of the password, not the password itself.
    account.set("password", hashPassword(password).get());
    call.player.notes.set(ACCOUNT, id);
}

void changePassword(Call& call)
{
    // Found through the caller's own notes, so the request can't name another player's account.
    const Row account = call.store.find(ACCOUNT, call.player.notes.text(ACCOUNT));
    const std::string password = call.params.text("new_password");
    require(!password.empty(), BAD_REQUEST, "no new password");
    require(isPasswordOf(account.object("password"), call.params.text("old_password")), WRONG_PASSWORD,
        "not the old password");
    account.set("password", hashPassword(password).get());
}

void movePlayerHere(Call& call)
{
    const Row account = call.store.find(ACCOUNT, call.params.text("migration_account"));
    // An unknown account and a wrong password are answered alike, with one code and one message.
    require(isPasswordOf(account.object("password"), call.params.text("password")), WRONG_PASSWORD,
        "no such account, or not its password");
    const Player player = call.findPlayer(account.text("player"));
    // Compared while the call still stands for the player this device had before.
    require(player.id != call.player.id, OWN_ACCOUNT, "the player is here already");

    call.world.players.move(call, player, call.params.text("token"));
    // From here on the call speaks for the player who has moved in. The gems counted below would
    // otherwise be those of the previous one.
    call.player = player;
    call.answer.set("user",
        json::object({ { "id", player.id }, { "name", player.info().text("name") },
            { "level", player.info().integer("level") }, { "hc", countHeld(call, Good::Hc) } }));
}

void findByPlayerId(Call& call)
{
    const Player found = call.findPlayer(call.params.text("user_id"));
    const Row info = found ? found.info() : Row();
    const JsonPtr shown = json::object({ { "name", info.text("name") }, { "level", info.integer("level") } });
    // A player who isn't found is answered with null, not with the blank row built above.
    call.answer.set("user", found ? shown.get() : json_null());
}

}

Area areaOfMigration()
{
    return { {
        { "migration/account", tellAccount },
        { "migration/register", registerAccount },
        { "migration/password", changePassword },
        { "migration/migrate", movePlayerHere, Access::Device },
        { "user/search", findByPlayerId, Access::Anyone },
    } };
}

}
