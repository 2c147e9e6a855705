// Draws everything that the menus and the header can show into build/test/pictures, to be looked at.
#include "game/assets/AssetFileUtils.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/menu/BadgeNode.h"
#include "game/ui/menu/rows/MenuItemGachaImageNode.h"
#include "game/ui/menu/rows/MenuItemInvasionQuestImageNode.h"
#include "game/ui/menu/rows/MenuItemQuestMemoryImageNode.h"
#include "game/userdata/UserData.h"
#include "tests/ui/menus/SampleMenus.h"

namespace menus {
namespace {

// Hands the menu rows that are already built: the tests push them into rows, and initItems copies
// that list when the menu asks for its items. getItemCount reads the same list, so count and items
// agree as long as nothing is pushed after saveMenu has shown the menu.
class GivenRows : public AbsMenuLayer {
public:
    int getItemCount() override { return static_cast<int>(rows.size()); }
    void initItems() override { items = rows; }
    Nodes rows;
};

// Runs every test once for each display size listed at the end, with the size arriving through
// GetParam. A menu test fills the list of rows and calls saveMenu as its last step;
// HeaderInEveryMode leaves the menu aside and puts headers straight on the screen.
class MenuPictures : public testing::TestWithParam<Size> {
protected:
    MenuPictures()
    {
        // Comes first because it also sets the clock to NOW, on which the stamina time below
        // depends.
        putSections(screen);
        screen.device.signIn(R"({ "name": "Juniper Vale", "level": 12 })");
        UserData& player = *UserData::getInstance();
        player.setExperience(900);
        player.setStamina(17);
        // The header counts down from this moment. With 137 seconds gone, 463 remain of ten
        // minutes, which is the 07:43 that HeaderInEveryMode looks for, so the two numbers have to
        // change together.
        player.setStaminaUpdatedAt(NOW - 137);
        player.setHC(99999);
        player.setSC(12345678);
        player.setSC2(4200);

        auto ground = screen.add(AssetFileUtils::getBackgroundSprite(token, "common/bg/0015.jpg.plist"));
        ground->setPosition(visibleSize().center());
    }

    // The row is in the list before it is returned, and the caller can go on filling it until
    // saveMenu.
    MenuItemSimpleNode* addRow(const std::string& message = "")
    {
        auto row = MenuItemSimpleNode::create(token);
        row->setMessage(message);
        menu->rows.push_back(row);
        return row;
    }

    MenuItemSimpleNode* addQuest(const std::string& name)
    {
        auto* row = addRow(name);
        row->setStaminaString("Stamina 15");
        row->setBattleCountString("Battles 3");
        return row;
    }

    // Row is the class to build, so that its own members can be called without a cast. The caller
    // still has to call show on the result.
    template <class Row = MenuItemInvasionQuestImageNode>
    Row* addSection(const std::string& id)
    {
        auto row = Row::create(token, SectionMaster::get(id));
        menu->rows.push_back(row);
        return row;
    }

    void saveMenu(const std::string& name, Resources::Image title)
    {
        screen.add(HeaderNode::create(token))->setCurrencyMode(HeaderNode::USER_INFO);
        menu->setTitleImage(title);
        menu->show();
        screen.wait(0.5f);
        screen.savePicture(name);

        // Needs at least one row, as row 0 is measured. It must lie wholly in the right half: on a
        // display 1000 wide, between 500 and 1000.
        Rect row = menu->getBoundingBoxByIndex(0);
        EXPECT_GT(row.minX(), visibleSize().width / 2);
        EXPECT_LT(row.maxX(), visibleSize().width);
    }

    // Members are initialised in the order of their declaration, and token is taken from screen
    // and menu from token, so these three can't change places.
    support::Screen screen{ GetParam() };
    AssetToken token = screen.token();
    Ref<GivenRows> menu = create<GivenRows>(token);
};

TEST_P(MenuPictures, PlainRows)
{
    auto addEntry = [&](const std::string& title) {
        auto* row = addRow();
        row->setIconTitleLabel(title);
        row->setIconSprite("common/image/common_button_help.normal.png");
        return row;
    };
    auto* mail = addEntry("Mail");
    auto* shop = addEntry("Ring Shop");
    mail->setBadgeCount(150);
    mail->setUnitNovelNewSpriteVisible(true);
    shop->getSaleIcon()->setVisible(true);
    shop->setCampaignMessage("Twice the rings this week");
    shop->getCampaignMessageWindow()->setVisible(true);
    addEntry("Past Events")->lock();
    addRow("Change your name")->setBadgeCount(3);
    addRow("Friendly duel")->setDeathParty();
    menu->setHelpMessage("Hold a row to learn more.");
    saveMenu("menu-plain", Resources::Image::ListHeaderBtfMenu);
}

TEST_P(MenuPictures, QuestRows)
{
    auto* full = addQuest("Across the Salt Bridge");
    full->getNewSprite()->setVisible(true);
    full->setCampaignMessage("Half stamina");
    full->setScheduleString(std::vector<std::string>{ "open" });
    full->setDeckRuleString("Only beasts of fire or water, each just once.");
    // The total comes first here, so this is 0 of 3, whereas showEventPointIcon below takes the
    // achieved number first: 1 of 4.
    full->setMissionLabel(3, 0);
    full->setSingleAndMultiQuestSprite(QuestMaster::PlayType::BOTH);
    auto* done = addQuest("The Last Ferry");
    done->getCompleteSprite()->setVisible(true);
    done->setMissionLabel(3, 3);
    auto* limited = addQuest("Lantern Run");
    limited->setQuestLimitString("2 left");
    limited->showEventPointIcon(1, 4);
    limited->setSingleAndMultiQuestSprite(QuestMaster::PlayType::MULTI);
    for (const char* id : { "openable", "used up", "memories" })
        addRow(SectionMaster::get(id)->getName())->displayQuestOpenQuestItem(SectionMaster::get(id));

    menu->setSubTitle("Lantern Festival");
    menu->setSubTitleVisible(true);
    menu->setMonthlyTicketSprite(true);
    menu->setMonthlyTicketUserExpLabel("Player EXP x1.5");
    menu->setMonthlyTicketUnitExpLabel("Unit EXP x1.5");
    menu->setMonthlyTicketAnimation();
    menu->fadeInBlack();
    saveMenu("menu-quests", Resources::Image::ListHeaderBtfSpecial);
}

TEST_P(MenuPictures, SectionRows)
{
    auto* timed = addSection<MenuItemSpecialQuestImageNode>("timed");
    timed->show({ campaign("Half stamina"), campaign("Double drops") });
    timed->getNewSprite()->setVisible(true);
    timed->showPointMissionLabel();
    timed->setBadgeCount(2);
    for (const char* id : { "openable", "memories", "opened", "used up" })
        addSection(id)->show({});
    saveMenu("menu-sections", Resources::Image::ListHeaderBtfTenseiKorin);
}

TEST_P(MenuPictures, GachaAndMemoryRows)
{
    // Row a gets texts and a time from the schedule "open", which putSections has stored; row b
    // has neither name nor schedule, just a picture path.
    support::Masters::put("gacha2", R"([{ "id": "a", "name": "Starlight Draw", "show_time": true,
        "schedule_ids": ["open"], "home_description": "One rare rider in every ten" },
        { "id": "b", "section_image_path": "gacha/banner/lost_property.png" }])");
    for (const char* id : { "a", "b" }) {
        auto row = MenuItemGachaImageNode::create(token);
        row->show(Gacha2::get(id));
        menu->rows.push_back(row);
    }
    auto* past = addSection<MenuItemQuestMemoryImageNode>("memories");
    past->show();
    past->getCompleteSprite()->setVisible(true);
    menu->setHeaderBgDeathParty();
    saveMenu("menu-gacha", Resources::Image::ListHeaderBtfGacha);
}

TEST_P(MenuPictures, HeaderInEveryMode)
{
    using enum HeaderNode::CurrencyMode;
    float drop = 0;
    auto add = [&](HeaderNode::CurrencyMode mode) {
        auto header = screen.add(HeaderNode::create(token));
        header->setCurrencyMode(mode);
        if (mode != USER_INFO && mode != RESULT)
            header->setTitleImage(
                mode == NO_HOME ? Resources::Image::HeaderLabel1000 : Resources::Image::HeaderLabel0200);
        // The exchange yields the old drop and stores the new one, so each header hangs right
        // below the last: the first at 0, then -76, -152, -221 and so on, down to -566 for
        // NO_HOME.
        header->setPositionY(-std::exchange(drop, drop + (mode == USER_INFO || mode == RESULT ? 76 : 69)));
        return header;
    };
    add(USER_INFO)->setBackChapterVisibility(true);
    auto result = add(RESULT);
    result->setBackVisibility(false);
    result->setHomeVisibility(false);
    result->disablePlusButtons();
    result->showInfo(30, 10, 120, 5, 0, 10000);
    auto none = add(NONE);
    none->setBackStoryVisibility(true);
    none->setRefreshVisibility(true);
    none->setAndVisibleMonthlyTicketPosition({ visibleSize().width / 2 - 300, 604 });
    for (auto mode : { HC, SC1, SC2, RING, SC1_AND_RING })
        add(mode);
    // Stored only now, so that none is given its ticket position before this ticket exists, and
    // last afterwards.
    screen.device.update("monthly_ticket",
        fmt::format(R"([{{ "amenity_label": "a", "ticket_end_datetime": {} }}])", NOW + 20 * Time::DAY));
    auto last = add(NO_HOME);
    last->setCloseVisibility(true);
    last->setAndVisibleMonthlyTicketPosition({ visibleSize().width / 2 - 300, 604 });

    float x = visibleSize().width / 2 + 230;
    // The badges stand 82 apart, at 230, 312 and 394 right of the middle, and the mail badge alone
    // gets a count of three digits.
    for (auto set : { &BadgeNode::setAlertCount, &BadgeNode::setFriendCount, &BadgeNode::setMailCount }) {
        auto badge = screen.add(BadgeNode::create(token));
        badge->setPosition({ std::exchange(x, x + 82), 20 });
        (*badge.*set)(set == &BadgeNode::setMailCount ? 120 : 7);
    }
    screen.step(2);
    screen.savePicture("header-modes");
    EXPECT_TRUE(screen.shows("07:43"));
}

// Test names must differ, and every index but 0 yields Wide, so a third display needs a name of
// its own.
INSTANTIATE_TEST_SUITE_P(Displays, MenuPictures, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](const auto& display) { return display.index == 0 ? "Normal" : "Wide"; });

}
}
