/*
 * Supplies what the menu tests have in common: a fixed clock, sections in known states and a menu
 * that writes down taps and holds. Every date in the sample data is reckoned from NOW, so texts
 * such as "3 d left" don't depend on when the tests run. A test calls putSections before it builds
 * rows from a section, or openMenu when it needs rows to touch, and then compares what is shown or
 * what the menu has heard.
 */
#pragma once

#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/gacha/Gacha2.h"
#include "game/master/story/SectionMaster.h"
#include "game/ui/menu/AbsMenuLayer.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>

namespace menus {

using namespace engine;
using namespace korvan;

// Its last hour lies within one day in nearly every time zone.
inline constexpr long NOW = 1'800'043'200;

inline void setClock(long time = NOW)
{
    Time::getInstance()->setServerTime(std::to_string(time));
    Time::getInstance()->notifyUpdate();
}

// Text rows named "Row 0" and so on, which notes what is done to them.
class TextMenu : public AbsMenuLayer {
public:
    // The count is set after construction and is 0 until then, so it has to be in place before the
    // menu is shown. Inside the class a bare create would find this function, hence the engine::
    // in front.
    static Ref<TextMenu> create(const AssetToken& token, int count = 12)
    {
        auto menu = engine::create<TextMenu>(token);
        menu->count = count;
        return menu;
    }

    int getItemCount() override { return count; }
    // Gives null when the item at the index is not a simple row.
    MenuItemSimpleNode* row(int index) const { return dynamic_cast<MenuItemSimpleNode*>(getItemByIndex(index)); }
    Point middleOf(int index) const { return getBoundingBoxByIndex(index).center(); }

    int count = 0;
    int first = 0; // its number
    bool hasDetails = true; // which a long press shows
    std::string heard;

private:
    // Texts use first + index, while heard uses the bare index: with first at 5, the row reading
    // "Row 7" is noted as "tap 2".
    void updateSimpleItemNode(int index, MenuItemSimpleNode* item) override
    {
        item->setMessage(fmt::format("Row {}", first + index));
        item->setSubject(std::to_string(first + index));
    }
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* item) override { note("tap", index, item); }
    bool onLongPressedSimpleItem(int index, MenuItemSimpleNode* item) override
    {
        note("hold", index, item);
        return hasDetails;
    }

    // Also checks that the callback got the very row that stands at the index. Entries are joined
    // in order, as in "tap 0, hold 2".
    void note(std::string_view what, int index, MenuItemSimpleNode* item)
    {
        EXPECT_EQ(item, row(index));
        heard += fmt::format("{}{} {}", heard.empty() ? "" : ", ", what, index);
    }
};

inline Ref<TextMenu> openMenu(support::Screen& screen, int count = 12)
{
    auto menu = TextMenu::create(screen.token(), count);
    menu->showWithBlack();
    screen.wait(0.2f);
    return menu;
}

// One section in each state that a row can show. "open" ends in three days, and keys open twice a day.
inline void putSections(support::Screen& screen)
{
    setClock();
    // The extra hour keeps the time left above three full days, so it still reads "3 d left" after
    // a test has let some seconds pass.
    support::Masters::put("schedule",
        fmt::format(
            R"([{{ "id": "open", "open_at": 1, "close_at": {} }}, {{ "id": "over", "open_at": 1, "close_at": 2 }}])",
            NOW + 3 * Time::DAY + Time::HOUR));
    support::Masters::put("quest_open", R"([{ "id": "1", "daily_limit": 2 }, { "id": "2", "daily_limit": 2 },
        { "id": "3", "daily_limit": 2 }, { "id": "4", "daily_limit": 2 }, { "id": "5", "schedule_ids": ["over"] }])");
    support::Masters::put("section", R"([
        { "id": "timed", "name": "Lantern Festival", "schedule_ids": ["over", "open"] },
        { "id": "openable", "name": "The Iron Moth", "schedule_ids": ["over"], "quest_open_master_id": "1" },
        { "id": "opened", "name": "Tidal Giant", "schedule_ids": ["over"], "quest_open_master_id": "2" },
        { "id": "used up", "name": "Night Courier", "schedule_ids": ["over"], "quest_open_master_id": "3" },
        { "id": "yesterday's", "schedule_ids": ["over"], "quest_open_master_id": "4" },
        { "id": "keys closed", "schedule_ids": ["over"], "quest_open_master_id": "5" },
        { "id": "open anyway", "schedule_ids": ["open"], "quest_open_master_id": "1" },
        { "id": "memories", "name": "Sunken Archive", "required_kioku": 12, "schedule_ids": ["over"],
          "quest_open_master_id": "1" }])");
    // The times put keys 2, 3 and 4 into three states: opened with 50 minutes to go, out of uses
    // for today, and usable again since yesterday. Key 3 relies on one hour before NOW being the
    // same day.
    screen.device.update("quest_book",
        fmt::format(R"([{{ "b": "1" }}, {{ "b": "2", "g": 1, "h": "{}" }}, {{ "b": "3", "g": 2, "h": "{}" }},
            {{ "b": "4", "g": 2, "h": "{}" }}])",
            NOW - 10 * Time::MINUTE, NOW - Time::HOUR, NOW - Time::DAY));
}

// Each call replaces the stored campaign "1", yet campaigns returned earlier keep their own
// description, so several can be shown together. The text is pasted into JSON as it is and must
// not contain quotes or backslashes.
inline std::shared_ptr<QuestCampaign> campaign(const std::string& description)
{
    support::Masters::put("quest_campaign", fmt::format(R"([{{ "id": "1", "description": "{}" }}])", description));
    return QuestCampaign::get("1");
}

}
