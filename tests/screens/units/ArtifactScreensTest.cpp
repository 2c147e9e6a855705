/*
 * Drives the artifact list, the details, the sale and the full-box dialog by touch, as the player
 * "veteran" against a test server. The fixture prepares one artifact in a deck, and its helpers
 * open a scene, find a cell by artifact id and read a label by tag. Taps are followed by waits
 * because scenes and dialogs need time to open before they take the next touch. Sales are checked
 * both in the total on the screen and in the user data. In these tests artifact "2" sells for 300
 * and "3" for 400.
 */
#include "game/assets/AssetFileUtils.h"
#include "game/screens/units/ArtifactBoxExceedsMaxDialog.h"
#include "game/screens/units/ArtifactBoxScene.h"
#include "game/screens/units/ArtifactSellScene.h"
#include "game/screens/units/ArtifactStatusScene.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/unitbox/ArtifactBoxLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/units/Artifact.h"
#include "tests/support/OnlineScreen.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;

namespace {

constexpr float OPENED = 0.6f;
constexpr int MARK_FAVORITE = 2, UNMARK_FAVORITE = 3, PICTURE_AREA = 113, CLEAR = 19, SELL = 16, GOLD = 23;

// The veteran's artifact "1" is put into a deck, and "6" is a favourite.
struct ArtifactScreens : testing::Test {
    ArtifactScreens()
    {
        // The deck row carries the player's own id. This works because members are initialised
        // before the body runs, and screen is declared ahead of player, so the user data is
        // fetched once the screen exists.
        screen.device.update("deck_box", R"([{ "id": ")" + player->getID() + R"(", "deck1": { "artifact1": "1" } }])");
    }

    template <class Scene>
    Ref<Scene> open()
    {
        auto scene = screen.open(Scene::create(screen.token()));
        screen.wait(OPENED);
        return scene;
    }

    // Returns null when no visible cell shows the artifact, which the tests also use to see that
    // it has gone. Matching by id finds the right cell even after the list was rebuilt with new
    // nodes.
    ArtifactNode* cellOf(const std::string& id)
    {
        return dynamic_cast<ArtifactNode*>(screen.findFront([&](Node& node) {
            auto* cell = dynamic_cast<ArtifactNode*>(&node);
            return cell && cell->isVisibleInTree() && cell->getArtifact() && cell->getArtifact()->getID() == id;
        }));
    }

    std::string textOf(int tag) { return screen.find<Label>({ tag })->getString(); }

    support::OnlineScreen screen{ support::NORMAL_DISPLAY, "veteran" };
    UserData* player = UserData::getInstance();
};

}

TEST_F(ArtifactScreens, ATapTellsOfAnArtifactAndItsLockReloadsTheList)
{
    open<ArtifactBoxScene>();
    ASSERT_TRUE(screen.tap(cellOf("2")));
    ASSERT_TRUE(screen.waitUntil([] { return engine::runningSceneAs<ArtifactStatusScene>(); }));
    screen.wait(OPENED);
    EXPECT_TRUE(screen.shows("Ferry Bell"));

    ASSERT_TRUE(screen.tap(screen.find({ MARK_FAVORITE })));
    screen.settle();
    // The artifact is looked up again by its id, so this checks the user data and not just the
    // button.
    EXPECT_TRUE(Artifact::get("2")->getFavorite());
    EXPECT_TRUE(screen.find({ UNMARK_FAVORITE })->isVisible());
    EXPECT_TRUE(engine::runningSceneAs<ArtifactStatusScene>()) << "a tap on the heart closes nothing";

    ASSERT_TRUE(screen.tap(screen.find({ PICTURE_AREA })));
    screen.wait(OPENED);
    // The tap on the picture puts something else in front of the details, and the next tap, in the
    // middle of the screen, leads back to them.
    EXPECT_FALSE(engine::runningSceneAs<ArtifactStatusScene>());
    screen.tap({ 568, 300 });
    screen.wait(OPENED);
    ASSERT_TRUE(engine::runningSceneAs<ArtifactStatusScene>());

    screen.back();
    screen.wait(OPENED);
    ASSERT_TRUE(engine::runningSceneAs<ArtifactBoxScene>());
    // The cell is searched for anew, as the list must show the changed artifact and not the one it
    // had before the details were opened.
    EXPECT_TRUE(cellOf("2")->getArtifact()->getFavorite());
    EXPECT_TRUE(screen.tap(cellOf("3"))) << "the list listens again";
    EXPECT_TRUE(screen.waitUntil([] { return engine::runningSceneAs<ArtifactStatusScene>(); }));
}

TEST_F(ArtifactScreens, WhatIsInADeckOrAFavouriteCannotBeChosenAndTheRestIsSoldOnce)
{
    open<ArtifactSellScene>();
    // These taps do land on the cells, yet neither artifact is added to the choice, so the total
    // stays at 0.
    for (const char* kept : { "1", "6" })
        ASSERT_TRUE(screen.tap(cellOf(kept)));
    EXPECT_EQ(textOf(GOLD), "0");
    ASSERT_TRUE(screen.tap(screen.find({ SELL })));
    ASSERT_TRUE(screen.answer("dialog_error_zero_artifact"));
    screen.wait(1); // the button is guarded against a double tap

    for (const char* sold : { "2", "3" })
        ASSERT_TRUE(screen.tap(cellOf(sold)));
    EXPECT_EQ(textOf(GOLD), "700");
    // Both values are taken before the sale, so that the checks below measure its effect alone.
    const long gold = player->getSC();
    const int count = static_cast<int>(player->getArtifactBox().size());
    ASSERT_TRUE(screen.tap(screen.find({ SELL })));
    ASSERT_TRUE(screen.waitForText("Yes"));
    screen.wait(OPENED);
    screen.savePicture("artifact-sell-question");
    // The place is worked out once, before the first tap. The second tap must go to the same point
    // even if the button has gone by then, and must not sell again: gold grows by 300 + 400 = 700
    // once, and the box loses two artifacts.
    const Point yes = screen.centerOf(*screen.findText("Yes"));
    screen.tap(yes);
    screen.tap(yes);
    screen.settle();

    EXPECT_EQ(player->getSC(), gold + 700);
    EXPECT_EQ(player->getArtifactBox().size(), count - 2);
    // The scene is checked first, so the label is looked up only while the sale is the running
    // scene.
    ASSERT_TRUE(screen.waitUntil([&] { return engine::runningSceneAs<ArtifactSellScene>() && textOf(GOLD) == "0"; }));
    EXPECT_FALSE(cellOf("2"));
}

TEST_F(ArtifactScreens, ASaleLeavesTheListInItsPlace)
{
    // Adds 59 artifacts, 1001 to 1059, to make the list long enough to scroll. The doubled braces
    // are how fmt writes single ones.
    for (int id = 1001; id < 1060; ++id)
        screen.device.update("artifact_box", fmt::format(R"({{ "id": "{}", "artifact_master_id": "2" }})", id));
    // Both helpers search for the list on each call, because the sale replaces the scene and a
    // stored pointer would belong to the old one.
    const auto getList = [&] { return screen.findFront<ArtifactBoxLayer>()->getScroll(); };
    const auto getPlace = [&] { return getList()->getScrollLayer()->getPositionY(); };
    // Kept for comparison: the sale is over when the running scene is no longer this one.
    auto before = open<ArtifactSellScene>();
    const float top = getPlace();
    getList()->scrollToPoint({ 0, 0 }, false);
    screen.wait(OPENED);
    ASSERT_GT(getPlace(), top);
    ASSERT_TRUE(screen.tap(cellOf("2")));
    ASSERT_TRUE(screen.tap(screen.find({ SELL })));
    ASSERT_TRUE(screen.waitForText("Yes"));
    screen.wait(OPENED);
    screen.tapText("Yes");
    ASSERT_TRUE(screen.waitUntil([&] { return engine::runningScene() != before; }));
    screen.wait(OPENED);
    // The list was scrolled to 0 before the sale. The margin of 130 allows for a row that has
    // disappeared.
    EXPECT_NEAR(getPlace(), 0, 130) << "there may be a row less";
}

TEST_F(ArtifactScreens, OneThatIsLockedMeanwhileIsNoLongerChosen)
{
    open<ArtifactSellScene>();
    for (const char* chosen : { "2", "3" })
        ASSERT_TRUE(screen.tap(cellOf(chosen)));
    // A long press opens the details and leaves the choice as it is, where a tap would take "2"
    // out of it.
    screen.hold(screen.centerOf(*cellOf("2")), 0.7f);
    ASSERT_TRUE(screen.waitUntil([] { return engine::runningSceneAs<ArtifactStatusScene>(); }));
    screen.wait(OPENED);
    ASSERT_TRUE(screen.tap(screen.find({ MARK_FAVORITE })));
    screen.settle();
    screen.back();
    screen.wait(OPENED);
    ASSERT_TRUE(engine::runningSceneAs<ArtifactSellScene>());
    // Locking "2" takes its 300 off the total of 700, and a further tap can't bring it back.
    EXPECT_EQ(textOf(GOLD), "400");
    ASSERT_TRUE(screen.tap(cellOf("2")));
    EXPECT_EQ(textOf(GOLD), "400");
}

TEST_F(ArtifactScreens, ARefusedSaleLeavesTheChoiceAndTheScreenAlive)
{
    open<ArtifactSellScene>();
    ASSERT_TRUE(screen.tap(cellOf("2")));
    // The error must be set up before the sale is confirmed, as the request goes out then.
    screen.server.script("sell/artifact", support::fault::error(10350102), 1);
    ASSERT_TRUE(screen.tap(screen.find({ SELL })));
    ASSERT_TRUE(screen.waitForText("Yes"));
    screen.wait(OPENED);
    screen.tapText("Yes");
    screen.settle();
    ASSERT_TRUE(screen.tapText("OK"));
    screen.settle();
    // The artifact is still chosen after the refusal. Clearing the choice afterwards shows that
    // the buttons still react.
    EXPECT_EQ(textOf(GOLD), "300");
    ASSERT_TRUE(screen.tap(screen.find({ CLEAR })));
    EXPECT_EQ(textOf(GOLD), "0");
}

TEST_F(ArtifactScreens, AFullBoxLeadsToTheSale)
{
    auto dialog = ArtifactBoxExceedsMaxDialog::create();
    dialog->show();
    screen.wait(OPENED);
    screen.savePicture("artifact-box-full");
    EXPECT_TRUE(screen.shows(fmt::format("{} artifacts", player->getArtifactBox().size())));
    ASSERT_TRUE(screen.tapText("Sell"));
    EXPECT_TRUE(screen.waitUntil([] { return engine::runningSceneAs<ArtifactSellScene>(); }));
}

TEST(ArtifactPictures, OnBothDisplays)
{
    for (Size display : { support::NORMAL_DISPLAY, support::WIDE_DISPLAY }) {
        support::OnlineScreen screen(display, "veteran");
        // Opens a scene and waits until it has settled, so that the picture isn't taken in the
        // middle of a transition.
        auto picture = [&](Ref<SceneBase> scene, const char* name) {
            screen.open(scene);
            screen.wait(OPENED);
            screen.savePicture(name);
        };
        picture(ArtifactBoxScene::create(screen.token()), "artifact-box");
        picture(ArtifactSellScene::create(screen.token()), "artifact-sale");
        for (const char* id : { "1", "3", "5" })
            picture(ArtifactStatusScene::create(screen.token(), Artifact::get(id), true),
                (std::string("artifact-details-") + id).c_str());
        // Works on the details of artifact "5", which the loop above left open.
        screen.tap(screen.find({ PICTURE_AREA }));
        screen.wait(OPENED);
        screen.savePicture("artifact-full-screen");
    }
}
