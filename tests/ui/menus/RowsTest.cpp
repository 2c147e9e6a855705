/*
 * Fills single rows and badges from sample data and checks the texts, marks and boxes that come
 * out. The fixture stores the sections and sets the clock before each test, so times left and key
 * counts are the same in every run. Texts are compared as one joined string, while marks and
 * neighbours are found by the tag numbers of the layout, which the tests repeat as constants. A
 * row is put on the screen only where time or a finger has to act on it.
 */
#include "game/ui/menu/BadgeNode.h"
#include "game/ui/menu/rows/MenuItemGachaImageNode.h"
#include "game/ui/menu/rows/MenuItemSpecialQuestImageNode.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/ui/menus/SampleMenus.h"

namespace menus {
namespace {

class Rows : public testing::Test {
protected:
    Rows() { putSections(screen); }

    // Every text that can be read on it, in the order of its layout.
    static std::string read(Node* node)
    {
        std::string texts;
        // A text under a hidden parent is left out as well, and so are empty ones, which get no
        // separator: "A", "" and "B" give "A | B". Spaces within a text are kept, hence "x12 " in
        // the expectations.
        node->forEachInSubtree([&](Node& part) {
            if (part.isVisibleInTree() && !part.getReadableText().empty())
                texts += (texts.empty() ? "" : " | ") + std::string(part.getReadableText());
        });
        return texts;
    }

    // The tag has to belong to a direct child of the row's last child. Unlike read, this asks for
    // the part's own flag and ignores hidden parents.
    static bool showsPart(Node* row, int tag) { return row->getChildren().back()->getChildByTag(tag)->isVisible(); }

    support::Screen screen;
    AssetToken token = screen.token();
};

TEST_F(Rows, ASectionShowsItsTimeItsKeyOrItsMemoryLock)
{
    constexpr int NONE = 0, OPENABLE = 19, USED_UP = 22, OPENED = 25, MEMORY_VEIL = 10;
    // A key used 10 minutes ago leaves 50 of its 60 minutes. Both uses of "yesterday's" are a day
    // old, so it can be opened again, while the key of "keys closed" has a schedule that is over
    // and gets no mark. "open anyway" has a key too, but its own schedule is open, so its time is
    // shown instead.
    const struct {
        const char* section;
        const char* texts;
        int mark;
    } cases[] = {
        { "timed", "Lantern Festival | 3 d left", NONE },
        { "openable", "The Iron Moth", OPENABLE },
        { "opened", "Tidal Giant | 50 min left", OPENED },
        { "used up", "Night Courier", USED_UP },
        { "yesterday's", "", OPENABLE },
        { "keys closed", "", NONE },
        { "open anyway", "3 d left", NONE },
        { "memories", "Sunken Archive | x12 ", MEMORY_VEIL },
    };
    for (auto [section, texts, mark] : cases) {
        auto row = MenuItemSpecialQuestImageNode::create(token, SectionMaster::get(section));
        row->show({});
        EXPECT_EQ(read(row), texts) << section;
        // All four marks are checked for every section, so a wrong one showing beside the right
        // one fails too. NONE is no tag in this list and expects all of them hidden.
        for (int tag : { OPENABLE, USED_UP, OPENED, MEMORY_VEIL })
            EXPECT_EQ(showsPart(row, tag), tag == mark) << section << " " << tag;
        EXPECT_EQ(row->getIsOpenedByQuestOpenKey(), mark == OPENED) << section;
    }
    // Only key 2 is still open: 3600 seconds less the 600 already gone.
    EXPECT_EQ(
        EventPointManager::getInstance()->getQuestKeyOpenIds(), (std::map<std::string, long>{ { "2", NOW + 3000 } }));
}

TEST_F(Rows, AnOpenedSectionsTimeAndMarkTakeTurns)
{
    auto row = screen.add(MenuItemSpecialQuestImageNode::create(token, SectionMaster::get("opened")));
    row->show({});
    Node* mark = screen.find({ 27 }, row);
    // The checks fall 0.8, 2.4 and 4.0 seconds after show, 1.6 apart, so each meets the next turn
    // well away from the fade between them.
    for (bool isTimesTurn : { true, false, true }) {
        screen.wait(0.8f);
        EXPECT_EQ(row->getScheduleLabel()->getOpacity(), isTimesTurn ? 255 : 0);
        EXPECT_EQ(mark->getOpacity(), isTimesTurn ? 0 : 255);
        screen.wait(0.8f);
    }
}

TEST_F(Rows, ASectionIsFilledOnceUntilItIsCleared)
{
    auto row = MenuItemSpecialQuestImageNode::create(token, SectionMaster::get("timed"));
    // Keeps "3 d left" out of the texts below. The label stays hidden through clear, as the last
    // expectation shows.
    row->setScheduleLabelVisible(false);
    row->show({ campaign("A"), campaign("B") });
    row->show({ campaign("C") });
    EXPECT_EQ(read(row), "Lantern Festival | A, B");
    row->clear();
    row->show({ campaign("C") });
    EXPECT_EQ(read(row), "Lantern Festival | C");
}

TEST_F(Rows, AKeyQuestShowsWhatCanBeDoneWithIt)
{
    // "Soon" and "Battles" are set beforehand, so the texts reveal which of them the call hides.
    // An opened key keeps only "Battles", closed keys leave both, and in the other states the base
    // button goes as well.
    const struct {
        const char* section;
        const char* texts;
        bool showsBase;
    } cases[] = {
        { "openable", "Open with a key | 2 left today", false },
        { "yesterday's", "Open with a key | 2 left today", false },
        { "opened", "Battles", true },
        { "used up", "No more today", false },
        { "memories", "x12 ", false },
        { "keys closed", "Soon | Battles", true },
    };
    for (auto [section, texts, showsBase] : cases) {
        auto row = MenuItemSimpleNode::create(token);
        row->setScheduleString("Soon");
        row->setBattleCountString("Battles");
        row->displayQuestOpenQuestItem(SectionMaster::get(section));
        EXPECT_EQ(read(row), texts) << section;
        EXPECT_EQ(row->getBaseButton()->isVisible(), showsBase) << section;
        EXPECT_EQ(screen.find({ 61 }, row)->getChildren().size(), 1u);
    }
}

TEST_F(Rows, MissionsAndEventPointsCountWhatIsAchieved)
{
    auto row = MenuItemSimpleNode::create(token);
    row->setMissionLabel(0, 0);
    row->showEventPointIcon(0, 0);
    EXPECT_EQ(read(row), "");

    // Going from all to none to some makes each state undo the one before. With 1 of 2 the sprite
    // is already on, but the label waits for 2 of 2.
    for (int achieved : { 2, 0, 1 }) {
        row->setMissionLabel(2, achieved);
        EXPECT_EQ(read(row), fmt::format("{}/2", achieved));
        EXPECT_EQ(row->getMissionOnLabel()->isVisible(), achieved == 2);
        EXPECT_EQ(row->getMissionOnSprite1()->isVisible(), achieved > 0);
        EXPECT_EQ(row->getMissionOffSprite1()->isVisible(), achieved == 0);
    }

    row->showEventPointIcon(0, 3);
    // Holding a reference keeps this texture alive, so a new one can't turn up at the same address
    // and pass for it below.
    Ref<Texture> off = row->getMissionOnSprite1()->getTexture();
    EXPECT_EQ(read(row), "0/3");
    row->showEventPointIcon(3, 3);
    EXPECT_NE(row->getMissionOnSprite1()->getTexture(), off.get());
}

TEST_F(Rows, ALongDeckRuleRunsIntoNothing)
{
    using Row = MenuItemSimpleNode;
    static constexpr char RULE[] = "Only beasts of fire or water, each just once.";
    const auto showIn = [](const char* section) {
        return [section](Row& row) {
            row.displayQuestOpenQuestItem(SectionMaster::get(section));
            row.setDeckRuleString(RULE);
        };
    };
    constexpr int BASE = 8, ALL_MISSIONS = 65, SOME_MISSIONS = 66, MEMORIES = 62, NO_MORE_TODAY = 34, WITH_A_KEY = 38;
    // The first two cases set the rule before its neighbour appears and the other three after it,
    // so the rule has to be fitted in either order.
    const struct {
        int neighbour;
        std::function<void(Row&)> fill;
    } cases[] = {
        { ALL_MISSIONS, [](Row& row) { row.setDeckRuleString(RULE), row.setMissionLabel(3, 3); } },
        { SOME_MISSIONS, [](Row& row) { row.setDeckRuleString(RULE), row.showEventPointIcon(10, 12); } },
        { MEMORIES, showIn("memories") },
        { NO_MORE_TODAY, showIn("used up") },
        { WITH_A_KEY, showIn("openable") },
    };
    for (const auto& [neighbour, fill] : cases) {
        auto row = Row::create(token);
        fill(*row);
        const Rect rule = row->getDeckRuleLabel()->getBoundingBox();
        EXPECT_FALSE(rule.intersects(screen.find({ neighbour }, row)->getBoundingBox())) << neighbour;
        EXPECT_LT(rule.maxX(), screen.find({ BASE }, row)->getBoundingBox().maxX()) << neighbour;
    }
}

TEST_F(Rows, ACampaignShrinksOnlyWhereItWouldRunOutOfTheRowOrUnderATag)
{
    constexpr int CAMPAIGN = 3, TAG = 57;
    auto row = MenuItemSimpleNode::create(token);
    Node* campaign = screen.find({ CAMPAIGN }, row);
    const float usual = campaign->getScale();
    // The same row serves both texts, so the tag from the first pass is already there when the
    // longer text is set.
    for (auto [text, fits] :
        { std::pair("Half stamina", true), std::pair("Half stamina, double drops, double EXP", false) }) {
        row->setCampaignMessage(text);
        EXPECT_LT(campaign->getBoundingBox().maxX(), row->getContentSize().width) << text;
        row->setSingleAndMultiQuestSprite(QuestMaster::PlayType::BOTH);
        EXPECT_EQ(campaign->getScale() == usual, fits) << text;
        // A shrunk text may end exactly at the tag's left edge, and the small margin allows for
        // rounding.
        EXPECT_LE(campaign->getBoundingBox().maxX(), screen.find({ TAG }, row)->getBoundingBox().minX() + 0.01f);
    }
}

TEST_F(Rows, ACampaignLeavesRoomForItsTimeLeftWhichGrows)
{
    constexpr int CAMPAIGN = 3;
    auto row = MenuItemSimpleNode::create(token);
    row->setScheduleString(std::string("1 d left"));
    row->setCampaignMessage("Half price, more growth and luck");
    // The second text is longer than the one the campaign was fitted to, so setting the schedule
    // has to fit the campaign again.
    for (const std::string left : { "1 d left", "59 min left" }) {
        row->setScheduleString(left);
        const Rect campaign = screen.find({ CAMPAIGN }, row)->getBoundingBox();
        EXPECT_FALSE(campaign.intersects(row->getScheduleLabel()->getBoundingBox())) << left;
    }
}

TEST_F(Rows, TextsStayAsTheyAreWhereAnotherLayoutHasTheirNeighboursElsewhere)
{
    constexpr int CAMPAIGN = 3, DECK_RULE = 27, TAG = 57, COUNT = 66;
    auto row = MenuItemSimpleNode::create(token);
    // Moves the neighbours away before any text is set: the rule now ends at 440 and grows to the
    // left, with the count at 180. Fitting that assumed the usual places would shrink texts which
    // have room here.
    screen.find({ TAG }, row)->setPositionX(100);
    screen.find({ COUNT }, row)->setPositionX(180);
    screen.find({ DECK_RULE }, row)->setAnchorPoint({ 1, 0.5f });
    screen.find({ DECK_RULE }, row)->setPositionX(440);

    row->setCampaignMessage("Half stamina, double drops");
    row->setDeckRuleString("Only beasts of fire");
    const Rect campaign = screen.find({ CAMPAIGN }, row)->getBoundingBox();
    const Rect rule = row->getDeckRuleLabel()->getBoundingBox();
    row->setSingleAndMultiQuestSprite(QuestMaster::PlayType::BOTH);
    row->setMissionLabel(3, 1);
    EXPECT_EQ(screen.find({ CAMPAIGN }, row)->getBoundingBox(), campaign);
    EXPECT_EQ(row->getDeckRuleLabel()->getBoundingBox(), rule);
    // Two equal boxes would also pass if the rule had been squeezed to nothing from the start.
    EXPECT_GT(rule.size.width, 100);
}

TEST_F(Rows, ReplacedContentsStayStillUnderTheFinger)
{
    auto menu = openMenu(screen, 1);
    menu->row(0)->replaceContents(Node::create());
    screen.press(menu->middleOf(0));
    screen.wait(0.2f);
    // Checked while the finger is still down, since a row that springs back on release would hide
    // the difference.
    EXPECT_FLOAT_EQ(menu->row(0)->getBaseButton()->getScaleY(), 1);
    screen.release();
    EXPECT_EQ(menu->heard, "tap 0");
}

TEST_F(Rows, AGachaShowsItsWelcomePeriodBeforeItsSchedule)
{
    const long now = Time::now();
    screen.device.signIn(fmt::format(R"({{ "created_at": "{}" }})", now));
    // "welcome" has both limits, and the 5 hours after signing up win over the 3 days of the
    // schedule. "timeless" has the same schedule but no show_time, so it shows no text.
    support::Masters::put(
        "gacha2", R"([{ "id": "plain", "show_time": true, "schedule_ids": ["open"], "lottery_count": 1 },
        { "id": "welcome", "show_time": true, "schedule_ids": ["open"], "period_after_registration": 5 },
        { "id": "timeless", "schedule_ids": ["open"] }])");
    settings::READ_GACHA_IDS.set("plain,timeless");

    for (auto [id, texts] : { std::pair("plain", "3 d left"), { "welcome", "5 h left" }, { "timeless", "" } }) {
        auto row = MenuItemGachaImageNode::create(token);
        row->show(Gacha2::get(id));
        EXPECT_EQ(read(row), texts);
        // Turning one side into a string compares the characters; two plain literals would be
        // compared by address.
        EXPECT_EQ(row->getNewSprite()->isVisible(), id == std::string("welcome"));
    }
}

TEST_F(Rows, ABadgeFollowsItsCount)
{
    auto badge = BadgeNode::create(token);
    EXPECT_EQ(read(badge), "");
    // Repeated counts must change nothing, 98 is the last number shown as it is, and -1 hides the
    // badge just as 0 does.
    for (auto [count, text] :
        { std::pair(5, "5"), { 5, "5" }, { 0, "" }, { 0, "" }, { 5, "5" }, { 98, "98" }, { 99, "99+" }, { -1, "" } }) {
        badge->setSimpleCount(count);
        EXPECT_EQ(read(badge), text) << count;
    }

    // The count stays 3 while the kind changes, so an equal number must not keep the icon from
    // being swapped.
    badge->setAlertCount(3);
    badge->setMailCount(3);
    Node* icons = badge->getChildren()[0]->getChildByTag(1)->getChildren().back();
    EXPECT_FALSE(icons->getChildByTag(1)->isVisible());
    EXPECT_TRUE(icons->getChildByTag(3)->isVisibleInTree());
    EXPECT_EQ(read(badge), "3");
}

}
}
