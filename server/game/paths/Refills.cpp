// What a gem buys at once: stamina, and room for units and friends.
#include "server/game/Area.h"
#include "server/game/goods/Rank.h"
#include "server/game/state/Friendships.h"

namespace server {

namespace {

// Both codes refuse a purchase before the gem is taken, since each function checks its limit ahead
// of take().
constexpr int STAMINA_IS_FULL = 10410101;
constexpr int BOX_CANNOT_GROW = 10420101;
constexpr int PRICE = 1; // whatever the request says
constexpr int PLACES = 5;

// On top of what is there: a run may cost more than the maximum.
void refillStamina(Call& call)
{
    const int maximum = getLimits(call).integer("max_stamina");
    // Only a player below the maximum may buy, and then a whole maximum is given: with a maximum
    // of 100, one who holds 99 is given 100 more, while one who holds 100 is refused.
    require(countHeld(call, Good::Stamina) < maximum, STAMINA_IS_FULL, "the stamina is full");
    take(call, { Good::Hc, PRICE });
    give(call, { Good::Stamina, maximum });
}

void enlargeUnitBox(Call& call)
{
    constexpr char SIZE[] = "max_number_of_units";
    const Row info = call.player.info();
    const Row levels = call.tables.find("user_info_master", info.text("user_info_master_id"));
    const int limit = levels.integer("max_unit_box_size");
    require(info.integer(SIZE) < limit, BOX_CANNOT_GROW, "the unit box can't grow");
    take(call, { Good::Hc, PRICE });
    // The last enlargement may bring fewer places for the same gem: with a limit of 100, a box of
    // 98 grows by 2, not 5.
    info.set(SIZE, std::min(info.integer(SIZE) + PLACES, limit));
    call.send("user_info");
}

void enlargeFriendBox(Call& call)
{
    const Row levels = call.tables.find("user_info_master", call.player.info().text("user_info_master_id"));
    const Row lastLevel = levels.object("level_table." + std::to_string(levels.integer("max_level")));
    // What is stored is the number of added places, not the size of the box, so the limit is what
    // remains above the friends that the last level allows. With a box of at most 100 and 60
    // friends at the last level, 40 can be bought, whatever the player's present level.
    const int limit = levels.integer("max_friend_box_size") - lastLevel.integer("max_number_of_friends");
    const Row added = call.player.open("user_setting", "setting_id", ADDED_FRIEND_SLOTS_SETTING);
    require(added.integer("status") < limit, BOX_CANNOT_GROW, "the friend box can't grow");
    take(call, { Good::Hc, PRICE });
    added.set("status", std::min(added.integer("status") + PLACES, limit));
    call.send("user_setting", added);
}

}

Area areaOfRefills()
{
    return { {
        { "shop/stamina", refillStamina },
        { "shop/unit_box", enlargeUnitBox },
        { "shop/friend_box", enlargeFriendBox },
    } };
}

}
