/*
 * Finds opponents for the call's player and answers whether someone may be invited at all. A visit
 * puts the player at the head of the store's list for the grade; listOpponents goes through that
 * list, leaves out whoever can't be challenged now, and fills the places left with sample riders.
 * The invitation options live in each player's own settings and apply to the real duellists
 * offered here.
 */
#include "server/game/duels/Opponents.h"

#include "server/game/duels/Duel.h"
#include "server/game/duels/Rivals.h"
#include "server/game/duels/Standing.h"
#include "server/game/goods/Units.h"
#include "server/game/state/Friendships.h"
#include "server/game/state/Riders.h"

#include <algorithm>

namespace server {

namespace {

constexpr char DUELLISTS[] = "duellists"; // of the store: the last visitors of each grade
constexpr size_t KEPT_DUELLISTS = 50;
constexpr size_t OFFERED = 3;

constexpr char SETTINGS[] = "user_setting";
constexpr char FRIENDS_MAY_INVITE[] = "1";
constexpr char OTHERS_MAY_INVITE[] = "2";

bool isAvailable(const Call& call, const Player& player, int grade)
{
    // The player may not be found, so that test comes first. The grade is compared anew because an
    // id stays in the list of a grade that its player has left.
    return player && player.id != call.player.id && isOpenToInvitation(player, call.player.id)
        && !Duel::findOf(call, player) && getStanding(call, player).integer("grade") == grade;
}

Row describeTarget(const Call& call, const Player& player)
{
    const Row lender = describeLender(call, player);
    const Row leader = lender.object("leader_unit");
    // A copy, since getStanding hands out the live row: a name or level set on that would end up
    // in the player's standing.
    const Row target = json::deepCopy(getStanding(call, player));
    target.set("id", player.id);
    target.set("name", lender.text("name"));
    target.set("level", lender.integer("level"));
    target.set("last_accessed_at", int64_t(lender.time("last_accessed_at")));
    target.set("leader_unit",
        json::object({ { "id", leader.text(unit::ID) }, { "user_id", player.id },
            { "unit_master_id", leader.text(unit::MASTER_ID) }, { "level", leader.integer(unit::LEVEL) },
            { "skill_level", leader.integer(unit::SKILL_LEVEL) } }));
    return target;
}

}

void registerDuellist(const Call& call)
{
    const std::string grade = std::to_string(getStanding(call, call.player).integer("grade"));
    const Row list = call.store.open(DUELLISTS, grade);
    std::vector<std::string> ids = list.texts("ids");
    // Erased first, so that a returning player moves to the front instead of standing there twice.
    // With 50 others in the list, the one who came longest ago drops out.
    std::erase(ids, call.player.id);
    ids.insert(ids.begin(), call.player.id);
    // The minimum matters for short lists, which a plain resize to 50 would pad with empty ids.
    ids.resize(std::min(ids.size(), KEPT_DUELLISTS));
    list.set("ids", ids);
}

std::vector<Row> listOpponents(const Call& call)
{
    const int grade = getStanding(call, call.player).integer("grade");
    std::vector<Row> opponents;
    const auto offer = [&](const Player& player) {
        if (opponents.size() < OFFERED)
            opponents.push_back(describeTarget(call, player));
    };
    for (const std::string& id : call.store.find(DUELLISTS, std::to_string(grade)).texts("ids")) {
        if (const Player player = call.findPlayer(id); isAvailable(call, player, grade))
            offer(player);
    }
    // Once three are in, offer ignores the rest: two duellists leave room for one rival.
    for (const std::string& id : listRivals(call, grade))
        offer(call.findPlayer(id));
    return opponents;
}

void openInvitations(const Player& player)
{
    for (const char* id : { FRIENDS_MAY_INVITE, OTHERS_MAY_INVITE }) {
        // Only a row without a status is switched on, so calling this again keeps what the player
        // has chosen.
        const Row setting = player.open(SETTINGS, "setting_id", id);
        if (!setting.has("status"))
            setting.set("status", 1);
    }
}

bool isOpenToInvitation(const Player& player, const std::string& hostId)
{
    const char* option = areFriends(player, hostId) ? FRIENDS_MAY_INVITE : OTHERS_MAY_INVITE;
    const Row setting = player.find(SETTINGS, "setting_id", option);
    return !setting || setting.integer("status") != 0;
}

}
