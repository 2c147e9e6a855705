#pragma once

#include "game/master/gacha/Gacha2.h"

namespace korvan {

// Which gachas the player is offered at a moment, in which order, and what is left of the limited ones. Times are
// epoch seconds of the server's clock. The rules take a row of the table; `getRow` of a Gacha2 gives it.
class GachaUtil {
public:
    using Row = const rows::Gacha2&;
    using List = std::vector<std::shared_ptr<Gacha2>>;

    // What the gacha screen shows: the ordinary gachas, or those of the lesson about gachas while that is on.
    static List getAvailableGachaList(long time);
    static List getSortedTutorialGachaList(long time);
    // The offers of one menu, in the order to show them. The ordinary menu has the type "".
    static List getSortedGachaList(const std::string& menuType, long time);
    static bool hasGachaInList(const List& list, const std::string& id);
    // The place of a gacha in a list; 0 when it isn't there.
    static int findPage(const List& list, const std::string& id);

    // Whether the schedules and the limits allow it; false for no row.
    static bool shouldShowGacha(Row row, long time);
    static Gacha2::LimitType getLimitType(Row row);

    // For some hours after the player's registration, if that fell into one of the schedules. These two ask about now.
    static bool canDrawWelcomeGacha(Row row);
    static bool canDrawWelcomeCountGacha(Row row);
    static bool canDrawCountGacha(Row row, bool checksSchedule, long time);

    static long getWelcomeGachaTimeLimitSeconds(Row row); // -1 for a gacha without such a period
    // As a clock: "76:00:05". This and the texts below are "" when nothing is left.
    static std::string getWelcomeGachaTimeLimitStringFormat(Row row);
    // In whole hours or minutes; in a list of a menu, also in days.
    static std::string getWelcomeGachaTimeLimitString(Row row, bool isForMenuList);
    static std::string getWelcomeGachaTimeLimitStringForMenuList(Row row);

    static int getCountGachaRestCount(Row row);
    static std::string getCountGachaRestCountString(Row row);
    static int getDrewCountByUiType(const std::string& gachaId, GachaUiType type);

    // From a record that counts single and multiple draws apart.
    static int getCountOf(GachaUiType type, const auto& record)
    {
        return type == GachaUiType::SINGLE ? record.getSingleCount() : record.getMultipleCount();
    }

    // When the first of the schedules that is open closes; "" for one without an end. Time 0 stands for now.
    static std::string getCloseAtString(const std::vector<std::string>& scheduleIds, long time = 0);

    // A draw without a scratch card, or without a limit to its scratches, never runs out of them.
    static bool hasScratchesLeft(const std::shared_ptr<GachaContent>& draw);
    // The cards on which the player may still scratch.
    static std::vector<std::string> getRestScratchIds();
};

}
