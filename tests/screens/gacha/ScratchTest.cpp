/*
 * Plays the stamp card against a test server, from choosing a stamp to the prize, a lost answer
 * and a new card. give writes the same card to the device and to the server, and has to come
 * before open, which builds the screen from it. After that the tests tap stamps by their place,
 * wait for the prize, and compare the device's card with the number of calls the server has
 * received.
 */
#include "game/userdata/gacha/Scratch.h"
#include "game/app/web/WebViewLayer.h"
#include "game/screens/gacha/GachaScratchDetailScene.h"
#include "game/screens/gacha/GachaScratchScene.h"
#include "game/screens/gacha/scratching/GachaScratchIndexNode.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/OnlineScreen.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;

namespace {

constexpr char CAMPAIGN[] = "1";
constexpr int CARD = 66;

class Scratching : public testing::TestWithParam<Size> {
protected:
    // A card of nine stamps, some of which are open, or of one more than those.
    void give(int scratches, const std::vector<std::string>& found = {}, long chanceTimeStartedAt = 0)
    {
        std::string cells;
        // Makes at least nine stamps and at least one more than are open, so there is one left to
        // scratch: three open ones give nine in all, twelve give thirteen.
        for (size_t index = 0; index < std::max<size_t>(9, found.size() + 1); ++index)
            cells += fmt::format(R"({}{{ "index": {}, "scratch_item_master_id": "{}" }})", index ? "," : "", index,
                index < found.size() ? found[index] : "");
        const std::string row = fmt::format(R"({{ "scratch_master_id": "{}", "rest_scratch_count": {},
            "chance_time_started_at": {}, "is_chance_time": {}, "scratch_card": [{}] }})",
            CAMPAIGN, scratches, chanceTimeStartedAt, chanceTimeStartedAt > 0, cells);
        screen.device.update("scratch", row);
        // The server decides about the scratch, so its card has to agree with the one the device
        // shows.
        screen.server.editPlayer(
            [&](server::Player& player) { player.put("scratch", "scratch_master_id", support::parseJson(row)); });
    }

    void open()
    {
        Director::getInstance().pushScene(GachaScratchScene::create(screen.token(), CAMPAIGN));
        screen.step(2);
        screen.wait(0.3f);
    }

    // From the left of the upper row.
    Point getStamp(size_t index)
    {
        // Collected anew at each call, so no pointer to a stamp outlives a change of the card. An
        // index without a stamp throws.
        std::vector<GachaScratchIndexNode*> stamps;
        runningScene()->forEachInSubtree([&](Node& node) {
            if (auto* stamp = dynamic_cast<GachaScratchIndexNode*>(&node))
                stamps.push_back(stamp);
        });
        return stamps.at(index)->getWorldBoundingBox().center();
    }

    void scratch(size_t index)
    {
        // The first tap chooses the stamp, and the second on the same one scratches it.
        screen.tap(getStamp(index));
        screen.tap(getStamp(index));
    }

    // The prize's line comes last, and then a tap goes on.
    void takePrize(const std::string& name)
    {
        ASSERT_TRUE(screen.waitForText("You received"));
        // Time for the prize to settle before the picture, and then for its last line to come,
        // before which a tap would not go on.
        screen.wait(0.6f);
        screen.savePicture(name);
        screen.wait(2);
        screen.tap(Point(40, 40));
        screen.wait(1);
    }

    static std::string getPrize(int index)
    {
        return Scratch::get(CAMPAIGN)->getScratchCardAttrByIndex(index)->getScratchItemId();
    }

    // Counts requests that have reached the server, including one whose answer was lost.
    size_t countCalls() { return screen.server.arrivals("scratch/open").size(); }

    support::OnlineScreen screen{ GetParam(), "veteran" };
};

}

TEST_P(Scratching, TwoTapsScratchAStampUntilNoneIsLeft)
{
    const Scene* below = runningScene();
    give(2, { "4", "", "5" }); // too few to find all winners
    open();
    EXPECT_TRUE(screen.shows("To scratch now: 1")) << "the other one comes after it";
    screen.tap(getStamp(0)); // open already
    // Choosing stamp 4 after stamp 3 moves the choice. Neither has had its second tap, so nothing
    // is sent yet.
    screen.tap(getStamp(3));
    screen.tap(getStamp(4));
    screen.savePicture("scratch-1-chosen");
    EXPECT_EQ(countCalls(), 0u) << "each stamp has been tapped once";
    screen.tap(getStamp(4));
    // Stamp 4 is being scratched, and a tap on another must not send a second call meanwhile.
    screen.tap(getStamp(5));
    takePrize("scratch-2-prize");
    EXPECT_EQ(countCalls(), 1u);
    EXPECT_NE(getPrize(4), "");
    screen.savePicture("scratch-3-again");

    // Its answer is lost, so the player tries again, and gets that same prize.
    screen.allowInLog("");
    screen.server.script("scratch/open", support::fault::lostAnswer(), 1);
    // The server has done the first request when the answer is lost, so the retry must not use up
    // another scratch.
    scratch(7);
    ASSERT_TRUE(screen.answer("dialog_retry_minus_one"));
    takePrize("scratch-4-last");
    EXPECT_NE(getPrize(7), "");
    // Two scratches were given and two stamps opened, the retry included.
    EXPECT_EQ(Scratch::get(CAMPAIGN)->getRestScratchCount(), 0);
    // With no scratch left the screen closes by itself.
    EXPECT_TRUE(screen.waitUntil([&] { return runningScene() == below; }));
}

TEST_P(Scratching, AFullCardIsCoveredAgain)
{
    give(2, { "1", "2", "4", "4", "4", "5", "5", "5" });
    open();
    // Stamp 8 is the ninth and last. One of the two scratches is left for the card that follows.
    scratch(8);
    takePrize("scratch-5-winner");
    ASSERT_TRUE(screen.waitForText("Every stamp is scratched"));
    screen.wait(0.5f);
    screen.savePicture("scratch-6-new-card");
    ASSERT_TRUE(screen.tapText("OK"));
    screen.wait(1);
    // The device's card has been emptied, and its first stamp can be scratched again.
    EXPECT_EQ(getPrize(0), "");
    scratch(0);
    EXPECT_TRUE(screen.waitForText("You received"));
}

TEST_P(Scratching, MoreStampsThanTheLayoutHasPlacesForShareTheRoom)
{
    give(1, { "1", "2", "4", "4", "4", "5", "5", "5", "5", "5", "5", "5" });
    open();
    screen.savePicture("scratch-9-thirteen");
    // Twelve are open, so index 12 is the closed thirteenth.
    scratch(12);
    takePrize("scratch-10-thirteenth");
    EXPECT_TRUE(screen.waitForText("Every stamp is scratched"));
}

// Looked at, not compared.
TEST_P(Scratching, Pictures)
{
    give(3, { "1", "2", "3", "4", "5" }, Time::getInstance()->getCurrentTime(true));
    open();
    screen.wait(4);
    // In chance time the three scratches are offered at once, while outside it a player with two
    // is offered one.
    EXPECT_TRUE(screen.shows("To scratch now: 3"));
    screen.savePicture("scratch-7-chance-time");
    scratch(8);
    // Eight pictures at 0.4 seconds cover the first 3.2 seconds of the reveal.
    for (int next = 0; next < 8; ++next) {
        screen.wait(0.4f);
        screen.savePicture(fmt::format("scratch-reveal-{}", next));
    }

    GachaScratchDetailScene::open(CAMPAIGN);
    ASSERT_TRUE(screen.waitUntil([] { return runningSceneAs<GachaScratchDetailScene>() != nullptr; }));
    screen.wait(0.5f);
    screen.savePicture("scratch-8-details");
    EXPECT_TRUE(screen.find({ CARD }));

    ASSERT_TRUE(screen.tapText("How it works"));
    // Pressed at once after opening, and so ignored. The next press comes 0.6 seconds later and
    // closes the page.
    screen.back();
    screen.wait(0.3f);
    EXPECT_TRUE(screen.findFront<WebViewLayer>()) << "too soon to be meant for the page";
    screen.wait(0.3f);
    screen.back();
    screen.wait(1);
    EXPECT_FALSE(screen.findFront<WebViewLayer>());
}

INSTANTIATE_TEST_SUITE_P(OnBoth, Scratching, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
