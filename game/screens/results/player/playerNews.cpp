/*
 * Puts together the lines that tell of a level-up or a first clear. Both functions only read the
 * user data, the master rows and the quest, and return finished texts in the order in which they
 * are to be shown.
 */
#include "game/screens/results/player/playerNews.h"

#include "game/base/StringResource.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/master/units/ArtifactMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

std::vector<std::string> playerNews::ofLevelUp(int level, bool tellsOfDecks)
{
    const UserData* player = UserData::getInstance();
    // `level` is the one just completed, so the news come from comparing its row with the next. If
    // either is missing, as after the last level, no limit is mentioned.
    const auto before = player->getUserInfoLevelMasterAt(level);
    const auto after = player->getUserInfoLevelMasterAt(level + 1);
    std::vector<std::string> lines;
    if (before && after) {
        // Adds a line only where the limit rises: from 50 to 52 it tells of `shown`, from 50 to 50
        // it says nothing.
        const auto add = [&](int (UserInfoLevelMaster::*limit)() const, const char* key, int shown) {
            if ((*after.*limit)() > (*before.*limit)())
                lines.push_back(tableText(key, shown));
        };
        add(&UserInfoLevelMaster::getMaxStamina, "bike_bike_result_01.12.1", after->getMaxStamina());
        add(&UserInfoLevelMaster::getMaxCost, "bike_bike_result_01.12.2", after->getMaxCost());
        // The rows only decide whether there is news; the number shown is the player's own box
        // size.
        add(&UserInfoLevelMaster::getMaxNumberOfFriends, "bike_bike_result_01.12.3", player->getMaxFriendBoxSize());
        if (tellsOfDecks)
            add(&UserInfoLevelMaster::getMaxDeckBoxSize, "bike_bike_result_01.12.5", after->getMaxDeckBoxSize());
    }
    // Stands outside the comparison, so the result is never empty.
    lines.push_back(tableText("bike_bike_result_01.12.4"));
    return lines;
}

std::vector<std::string> playerNews::ofFirstClear(const BikeQuest& quest)
{
    std::vector<std::string> lines;
    if (quest.getFirstClearHc() > 0)
        lines.push_back(tableText("bike_bike_result_01.14.2", quest.getFirstClearHc()));
    if (const auto unit = quest.getFirstClearUnit())
        lines.push_back(tableText("bike_bike_result_01.14.3", unit->getName()));
    if (const auto artifact = quest.getFirstClearArtifact())
        lines.push_back(tableText("bike_bike_result_01.14.3", artifact->getName()));
    if (const auto ticket = quest.getFirstClearGachaTicket())
        lines.push_back(
            tableText("bike_bike_result_01.14.4", ticket->getName(), quest.getFirstClearGachaTicketCount()));
    if (quest.getFirstClearKioku() > 0)
        lines.push_back(tableText("bike_bike_result_04.31.7", quest.getFirstClearKioku()));
    // A quest can grant several skins, and each gets its own line.
    for (const auto& skin : quest.getFirstClearBikeSkinList())
        lines.push_back(tableText("bike_bike_result_01.14.5", skin->getName()));
    return lines;
}

}
