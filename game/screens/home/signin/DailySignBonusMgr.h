#pragma once

#include "game/master/bonuses/DailySignBonusMaster.h"

#include <functional>
#include <set>

namespace korvan {

// The device's copy of this month's sign-in calendar. The server owns it and hands out every reward; "today" is the
// day of its last answer. An index is a day's number less one. Engine thread only.
class DailySignBonusMgr {
public:
    using Reward = std::shared_ptr<DailySignBonusMaster>;
    using Rewards = std::vector<Reward>;

    static constexpr int SIGNED = 1;
    static constexpr size_t MONTH_REWARD_COUNT = 2;

    struct Date {
        int year = 0;
        int month = 0;
        int day = 0;

        // "YYYYMMDD". All zero for anything that isn't a day of the calendar.
        static Date parse(std::string_view digits);
        explicit operator bool() const { return day != 0; }
    };

    static DailySignBonusMgr* getInstance();

    // Replaces everything. A text without a date or without its list of days leaves the state not valid.
    void init(const std::string& stateText);
    bool isValid() const { return date && knowsSignedDays; }
    void setAsInvalid() { *this = {}; }

    // Asks the server with nothing on the screen. A failure calls nothing.
    static void fetchQuietly(std::function<void()> onKnown);

    int getyeah() const { return date.year; }
    int getmonth() const { return date.month; }
    int getday() const { return date.day; }
    void setday(int today) { date.day = today; }
    int gethowmanyDays() const { return getDaysOfyearMonth(date.year, date.month); }
    int getmonthBonusDays() const { return monthBonusDays; }

    const Rewards& getBonusList() const { return bonusList; }
    const Rewards& getAdditionalBonusList() const { return additionalBonusList; }
    int getDaysCountOfMonths() const { return static_cast<int>(bonusList.size()); }

    // Null, -1 and false for an index outside the month.
    Reward getDayReward(int index) const;
    int getSomeDayHasSigned(int index) const;
    bool makeOneDaySigned(int index);

    bool isTodaySigned() const { return signedDays.contains(date.day); }
    int getSignedDaysCount() const { return static_cast<int>(signedDays.size()); }
    bool hasEnoughSignedDays() const { return getSignedDaysCount() >= monthBonusDays; }
    bool hasGetMonthReward() const { return monthRewardTaken; }
    void setHasGetMonthReward(bool isTaken) { monthRewardTaken = isTaken; }

    // What waits for the player: today's sign and the month's rewards count one each.
    int getBadgeCount() const;

    static std::string getMappedPictureByType(int type) { return DailySignBonusMaster::getMappedPictureByType(type); }
    static int getDaysOfyearMonth(int year, int month);

private:
    void readMonthRow();

    Date date;
    int monthBonusDays = 0;
    Rewards bonusList;
    Rewards additionalBonusList;
    std::set<int> signedDays;
    bool knowsSignedDays = false;
    bool monthRewardTaken = false;
};

}
