/*
 * Tests the side menu of the home screen: where its rows lead, when they refuse, and how their
 * counts and the alert badge follow what happens in the menus opened from it. A test prepares the
 * player first, then calls open, taps rows with select, and reads their labels with textOfRow.
 * Places that were reached are noted in town.trail, so an empty trail proves that a refused tap
 * went nowhere. Many tests change the player's data while another menu covers this one, because
 * the rows count again when it closes.
 */
#include "game/master/music/MusicOptionMaster.h"
#include "game/screens/home/hub/menu/SmartphoneMenuLayer.h"
#include "game/screens/units/UnitNovelReleaseLineMessageNode.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/HubScreen.h"
#include "tests/support/Masters.h"

using namespace engine;
using namespace korvan;
using namespace korvan::homeTags;
using enum SmartphoneMenuLayer::RowIndex;
using namespace support;

namespace {

class SideMenu : public testing::Test {
protected:
    void open()
    {
        town.enter();
        town.push(SMARTPHONE);
        // A plain pointer, which keeps nothing alive and is null until here. select and textOfRow
        // need open to have run, and the layer must go on holding its menu.
        menu = town.layer->getSmartphoneMenuLayer().get();
    }

    void select(int row)
    {
        town.tap(menu->getBoundingBoxByIndex(row).center());
        // The first test reads the menu's place right after select, so the slide must be over
        // within this second.
        town.wait(1);
    }

    std::string textOfRow(int row) const { return HubScreen::textOf(menu->getItemByIndex(row)); }

    HubScreen town;
    SmartphoneMenuLayer* menu = nullptr;
};

}

TEST_F(SideMenu, StepsAsideForEachMenuOverItAndComesBack)
{
    town.unlockEverything();
    open();
    for (int row : { FRIENDS, UNIT_MEMORIES, QUEST_MEMORIES, OPTIONS }) {
        select(row);
        EXPECT_NEAR(menu->getPositionX(), -30, 0.01) << row;
        // Only the options open as a menu of the home layer itself; the other three rows show up
        // in the trail alone.
        EXPECT_EQ(town.layer->getMenu(HomeMenu::Other) != nullptr, row == OPTIONS);

        town.back();
        town.wait(1);
        EXPECT_NEAR(menu->getPositionX(), 0, 0.01) << row;
        EXPECT_FALSE(town.layer->getMenu(HomeMenu::Other));
    }
    EXPECT_EQ(town.trail, "friends museum questMemories otherMenu");
}

TEST_F(SideMenu, ALockedRowSaysWhy)
{
    const std::pair<int, const char*> REFUSALS[] = { { FRIENDS, "dialog_modal69.9" },
        { MUSIC, "dialog_music_cannot_change" }, { UNIT_MEMORIES, "dialog_modal69.3" },
        { QUEST_MEMORIES, "dialog_modal69.3" } };

    town.setTutorialStep(0);
    town.putFriendRequests(2);
    Masters::put("music_option", R"([{ "id": "10012", "is_unchangeable": true }])");
    open();
    // Two requests are waiting, but the locked row shows no number for them.
    EXPECT_EQ(textOfRow(FRIENDS), "Friends") << "nobody can answer them yet";
    // 128 is about half of the full opacity of 255.
    EXPECT_LT(town.findText("5")->getDisplayedOpacity(), 128) << "the number of songs is as dim as its row";
    for (auto [row, text] : REFUSALS) {
        select(row);
        EXPECT_TRUE(town.answer(text)) << row;
    }
    EXPECT_EQ(town.trail, "");
}

TEST_F(SideMenu, MailThatReleasesAStoryIsAnnouncedAndCounted)
{
    // Sets the unread count while the mail dialog is open, as reading would, and then closes it.
    // The wait is kept short so that an announcement is still on the screen when the caller goes
    // on.
    auto readMail = [&](int unread) {
        select(MAIL);
        UserData::getInstance()->setUnreadMailCount(unread);
        town.findFront<ModalLayer>()->dismiss();
        town.wait(0.1f);
    };
    UserData::getInstance()->setUnreadMailCount(5);
    open();
    EXPECT_EQ(textOfRow(MAIL), "Mail 5");
    readMail(4);
    EXPECT_EQ(textOfRow(MAIL), "Mail 4");
    EXPECT_FALSE(town.findFront<UnitNovelReleaseLineMessageNode>());

    town.unlockEverything();
    readMail(0);
    // The announcement holds back this tap, so the trail has two visits to the mail and none to
    // the friends. The same tap works once the announcement has gone.
    select(FRIENDS);
    EXPECT_EQ(town.trail, "mail mail");

    EXPECT_TRUE(town.waitUntil([&] { return !town.findFront<UnitNovelReleaseLineMessageNode>(); }));
    EXPECT_EQ(textOfRow(MAIL), "Mail");
    EXPECT_EQ(textOfRow(UNIT_MEMORIES), "Unit memories 3");
    // 3 stories and 5 songs make 8; the mail adds nothing any more.
    EXPECT_EQ(town.textOf(ALERT_BADGE), "8"); // with the music
    select(FRIENDS);
    EXPECT_EQ(town.trail, "mail mail friends");
}

TEST_F(SideMenu, StoriesReadInTheMuseumLeaveBothBadges)
{
    town.unlockEverything();
    // With every song marked as played, the badge counts the stories alone: 4 released less 1 read
    // leaves 3, the same as in the row.
    for (const auto& option : MusicOptionMaster::getCurrent(HubScreen::now()))
        UserSettings::setIsPlayMusic(option->getId(), true);
    town.releaseStories({ "1", "2", "3", "4" });
    open();
    select(UNIT_MEMORIES);
    UserSettings::setUnitNovelReleaseStatus("2", UnitNovelReleaseStatusType::READ);
    town.back();
    town.wait(0.5f);
    EXPECT_EQ(textOfRow(UNIT_MEMORIES), "Unit memories 3");
    EXPECT_EQ(town.textOf(ALERT_BADGE), "3");
}

TEST_F(SideMenu, CountsAgainAsAMenuOverItCloses)
{
    town.unlockEverything();
    town.putFriendRequests(2);
    open();
    EXPECT_EQ(textOfRow(FRIENDS), "Friends 5"); // with three new friends
    select(FRIENDS);
    // The 2 requests vanish and a mail arrives while the friends menu is open. On return 5 becomes
    // 3, the new friends alone.
    UserData::getInstance()->deleteByType(UserData::TYPE_FRIEND_REQUEST);
    UserData::getInstance()->setUnreadMailCount(1);
    town.back();
    town.wait(0.5f);
    EXPECT_EQ(textOfRow(FRIENDS), "Friends 3");
    EXPECT_EQ(textOfRow(MAIL), "Mail 1");
}

TEST_F(SideMenu, ChosenMusicIsPassedOnAndNoLongerCounted)
{
    open();
    town.layer->setMusicChosenCallback([&] { town.note("chosen"); });
    EXPECT_EQ(textOfRow(MUSIC), "Music 5");
    select(MUSIC);
    // For the music the menu leaves the stage altogether instead of sliding aside. The pointer is
    // used again below, so the menu must be kept alive meanwhile.
    EXPECT_FALSE(menu->isOnStage());
    town.back();
    town.wait(1);
    EXPECT_EQ(town.trail, "music chosen");
    EXPECT_EQ(textOfRow(MUSIC), "Music 4");
}

TEST_F(SideMenu, TheSupporterLessonShowsTheLastRowAndKeepsItsMenuOpen)
{
    town.setTutorialStep(3);
    open();
    // A bottom edge at 0 or above means that the last row lies wholly on the screen, where the
    // lesson can point to it.
    EXPECT_GE(menu->getOptionBoundingBox().minY(), 0);
    select(OPTIONS);
    EXPECT_FALSE(town.layer->getMenu(HomeMenu::Other)->getDissmissEnabled());
}
