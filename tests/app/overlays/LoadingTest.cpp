/*
 * Checks what the waiting screens show and when the loader of resources reports that it is done.
 * Layers are put on a test screen, given progress, tips and a kind, and then looked at after a
 * measured time. The tips are rows of a table that most of these checks fill for themselves. The
 * loader's tests count its callbacks and look into the texture cache to tell a finished load from
 * a missing one.
 */
#include "engine/graphics/TextureCache.h"
#include "game/app/loading/AssetDownloadLayer.h"
#include "game/app/loading/AsyncResourceLoader.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Resources.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

namespace {

using namespace korvan;
using namespace support;

// Tags by which screen.find looks up the parts of the loading layer. They must match the tags of
// its nodes.
enum Tag { PERCENTAGE = 3, CENTER_TITLE = 5, UNIT_TITLE = 9, DIVIDER = 24, UNIT_FRAME = 29 };

std::vector<rows::Tips> tipsOf(std::initializer_list<const char*> ids)
{
    std::vector<rows::Tips> tips;
    for (const char* id : ids)
        tips.push_back(rows::Tips::find(id));
    return tips;
}

// A tip has its title in one of two places. A title under a hidden parent doesn't count as shown,
// and with neither visible the result is empty.
std::string shownTip(const Screen& screen)
{
    for (int tag : { CENTER_TITLE, UNIT_TITLE }) {
        if (const auto* title = screen.find({ tag }); title && title->isVisibleInTree())
            return std::string(title->getReadableText());
    }
    return "";
}

class RichLoadingOnDisplay : public testing::TestWithParam<engine::Size> {};

TEST_P(RichLoadingOnDisplay, ShowsWhatItsKindAsksFor)
{
    Screen screen(GetParam());
    auto layer = screen.add(RichLoadingLayer::create(screen.token()));
    // Progress is clamped for display: 150 reads 100%, and -5 further down reads 0%.
    layer->setProgress(150);
    screen.step();
    EXPECT_TRUE(screen.shows("100%"));

    layer->setProgress(42);
    layer->setTipsList(tipsOf({ "2" }));
    screen.wait(0.5f);
    EXPECT_TRUE(screen.shows("42%"));
    EXPECT_TRUE(screen.find({ UNIT_FRAME })->isVisible());
    EXPECT_TRUE(screen.find({ DIVIDER })->isVisible());
    screen.savePicture("loading-tip-and-progress");

    // The progress is still 42, but this kind of layer hides it.
    layer->setType(RichLoadingLayer::RICH_LOADING_TIPS);
    layer->setTipsList(tipsOf({ "11" }));
    screen.step();
    EXPECT_EQ(shownTip(screen), "Time for a break");
    EXPECT_FALSE(screen.shows("42%"));
    EXPECT_FALSE(screen.find({ UNIT_FRAME })->isVisible());
    screen.savePicture("loading-tip-only");

    layer->setType(RichLoadingLayer::RICH_LOADING_PROGRESS_ONLY);
    layer->setProgress(-5);
    layer->setStatusMessage("Unpacking");
    // Six seconds are longer than a tip's turn of five, so a tip that still took turns behind the
    // scenes would appear.
    screen.wait(6);
    EXPECT_EQ(shownTip(screen), "");
    EXPECT_TRUE(screen.shows("0%"));
    EXPECT_TRUE(screen.shows("Unpacking"));
    // The layer itself is fully transparent in this kind, yet its texts are still shown.
    EXPECT_EQ(layer->getOpacity(), 0);
}

INSTANTIATE_TEST_SUITE_P(Both, RichLoadingOnDisplay, testing::Values(NORMAL_DISPLAY, WIDE_DISPLAY),
    [](const auto& display) { return display.index == 0 ? "Normal" : "Wide"; });

TEST(RichLoadingLayer, TipsTakeTurnsInOrderAndOutliveTheirTable)
{
    Screen screen;
    Masters::put("tips", R"([{"id": "1", "title": "A"}, {"id": "2", "title": "B"}, {"id": "3", "title": "C"}])");
    screen.add(RichLoadingLayer::create(nullptr))->setTipsList(tipsOf({ "1", "2", "3" }));
    // Empties the table after the layer has got its tips, so the layer must live on its own
    // copies.
    Masters::loadEmpty();

    std::string seen;
    // Puts the looks at 2.5, 7.5, 12.5 and 17.5 seconds, each in the middle of a five-second turn
    // and far from a change.
    screen.wait(2.5f);
    for (int turn = 0; turn < 4; ++turn) {
        seen += shownTip(screen);
        screen.wait(5);
    }
    // Any of the three tips may come first, but their order is fixed. The fourth letter proves
    // that the turn starts over, as in ABCA.
    EXPECT_TRUE(seen == "ABCA" || seen == "BCAB" || seen == "CABC") << seen;
}

TEST(RichLoadingLayer, ShrinksALargePictureToItsFrameAndLeavesASmallOne)
{
    Screen screen;
    Masters::put("tips", R"([{"id": "1", "image_path": "ui/webview/webview_header_bg.jpg"},
        {"id": "2", "image_path": "common/image/korvan_spinner02.png"}])");
    auto layer = screen.add(RichLoadingLayer::create(nullptr));
    const engine::Node* frame = screen.find({ UNIT_FRAME });

    layer->setTipsList(tipsOf({ "1" }));
    EXPECT_NEAR(frame->getChildren().at(0)->getBoundingBox().size.width, frame->getContentSize().width, 0.01);
    layer->setTipsList(tipsOf({ "2" }));
    // The new tip's picture must replace the old one, not join it in the frame.
    ASSERT_EQ(frame->getChildren().size(), 1u);
    EXPECT_EQ(frame->getChildren()[0]->getScale(), 1);
}

TEST(AssetDownloadLayer, BringsTipsOnlyToALongWait)
{
    constexpr float NEVER = 12;
    // Below 70 percent the tips come after 3 seconds, from 70 on after 5. Without a token none
    // come, so NEVER is only the time at which to look.
    const struct {
        bool hasToken;
        int progress;
        float tipsAfter;
    } CASES[] = { { true, 69, 3 }, { true, 70, 5 }, { false, 10, NEVER } };

    Screen screen;
    Masters::loadEmpty();
    Masters::put("tips", R"([{"id": "1", "title": "No"}, {"id": "2", "title": "Yes", "show_on_download": true}])");
    for (const auto& [hasToken, progress, tipsAfter] : CASES) {
        SCOPED_TRACE(progress);
        auto layer = screen.add(engine::create<AssetDownloadLayer>(hasToken ? screen.token() : nullptr));
        layer->setProgress(progress);
        screen.wait(tipsAfter - 0.1f);
        EXPECT_EQ(shownTip(screen), "");
        // For 69 percent the looks fall at 2.9, 3.1 and 8.2 seconds. The last is more than a turn
        // later and still finds "Yes", because the other tip isn't marked for downloads.
        for (float seconds : { 0.2f, 5.1f }) {
            screen.wait(seconds);
            EXPECT_EQ(shownTip(screen), hasToken ? "Yes" : "");
        }
        layer->removeFromParent();
    }
}

TEST(AssetDownloadLayer, AThousandLeaveNothingBehind)
{
    Screen screen;
    const AssetToken token = screen.token();
    screen.expectNothingLeftBehind(1000, [&] {
        auto layer = screen.add(engine::create<AssetDownloadLayer>(token));
        // Asked for by hand, since a layer that lives for one step would be gone long before its
        // tips are due.
        layer->activateTips();
        screen.step();
        layer->removeFromParent();
    });
}

TEST(AsyncResourceLoader, CallsBackOnceWhenAllKindsAreInTheirCaches)
{
    Screen screen;
    // Two of the names can't be loaded. They are logged but must still count as done, or the
    // callback would never come.
    screen.allowInLog("missing.png");
    screen.allowInLog("0260.jpg.plist");
    const std::string picture = "ui/tips/tip_01.png";
    const std::string noPicture = "common/bg/0260.jpg.plist";
    std::vector<std::string> names = { picture, Resources::getPath(Resources::QAV::MagicCircle), picture, noPicture,
        Resources::getPath(Resources::Layout::Loading01), "missing.png" };

    int calls = 0;
    auto loader = AsyncResourceLoader::create();
    // The loader works on the caller's own list and removes the repeated picture, which leaves
    // five of six names.
    loader->initWithVector(screen.token(), [&] { ++calls; }, &names);
    EXPECT_EQ(names.size(), 5u);
    EXPECT_EQ(calls, 0);
    ASSERT_TRUE(screen.waitUntil([&] { return calls > 0; }));
    const std::string path = autoasset::AutoAsset::getInstance()->getAssetPath(nullptr, picture);
    EXPECT_TRUE(engine::TextureCache::getInstance().find(path));
    // More steps after the first call would reveal a second one.
    screen.step(10);
    EXPECT_EQ(calls, 1);

    // The picture is in the cache by now and the second list is empty, so both calls come before
    // initWithFiles returns, and the count goes from 1 to 3 without a step.
    AsyncResourceLoader::create()->initWithFiles(nullptr, [&] { ++calls; }, { picture, picture });
    AsyncResourceLoader::create()->initWithFiles(nullptr, [&] { ++calls; }, {});
    EXPECT_EQ(calls, 3) << "with nothing to wait for, it calls back at once";
}

TEST(AsyncResourceLoader, OneThatIsDroppedCallsNothing)
{
    Screen screen;
    const std::string picture = "ui/tips/tip_01.png";
    // Nobody keeps this loader. Its picture still reaches the cache, and waiting for that shows
    // that the load was over and the callback stayed silent.
    AsyncResourceLoader::create()->initWithFiles(nullptr, [] { ADD_FAILURE(); }, { picture });
    const std::string path = autoasset::AutoAsset::getInstance()->getAssetPath(nullptr, picture);
    EXPECT_TRUE(screen.waitUntil([&] { return engine::TextureCache::getInstance().find(path) != nullptr; }));
}

}
