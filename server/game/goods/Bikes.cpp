/*
 * Adds bikes to the player's `bike_box` and finds out whether a deck uses one. A new bike starts
 * with level 1 main parts, no sub parts, and its skin's name cut to the longest that a bike may
 * have.
 */
#include "server/game/goods/Bikes.h"

#include "game/base/StringUtil.h"
#include "game/userdata/player/chosenNames.h"
#include "server/game/goods/Units.h"

namespace server {

namespace {
constexpr int MOST_BIKES = 100;
constexpr int GARAGE_IS_FULL = 10620104;
}

Row addBike(Call& call, const std::string& skinId, const std::string& mainPartsId)
{
    // Comes before takeId, so that a refused call uses up no id. With 99 bikes the hundredth still
    // fits.
    require(std::ssize(call.player.rows("bike_box")) < MOST_BIKES, GARAGE_IS_FULL, "the garage is full");
    const std::string name = call.tables.find("bike_skin", skinId).text("name");
    const Row bike = json::object({ { "id", takeId(call.player, "bike_box", "id") },
        { "name", korvan::StringUtil::cutUtf16(name, 0, korvan::LONGEST_BIKE_NAME) }, { "bike_skin_master_id", skinId },
        { "bike_main_parts_master_id", mainPartsId }, { "bike_main_parts_level", 1 }, { "favorite", false },
        { "bike_sub_parts", json::array() }, { "created_at", std::to_string(call.now) } });
    call.player.sections.append("bike_box", bike.get());
    call.send("bike_box", bike);
    return bike;
}

bool isBikeInDeck(const Player& player, const std::string& bikeId)
{
    for (auto [name, deck] : json::members(player.row("deck_box"))) {
        if (Row(deck).text("bike") == bikeId)
            return true;
    }
    return false;
}

}
