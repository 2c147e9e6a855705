/*
 * Plays the gacha movie with chosen items and checks which screens it passes, which sounds it
 * makes and how it is left. The fixture remembers the scene that runs before a movie is opened,
 * and the tests take the return to that scene as the end. Cases in one test share the screen, so
 * each has to get back there before the next one opens its movie. watch drives a movie by taps and
 * names the screens, while listen lets it run by itself and collects sounds.
 */
#include "game/base/StringUtil.h"
#include "game/screens/gacha/drawing/GachaResultScene.h"
#include "game/screens/units/ArtifactStatusScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "tests/screens/gacha/DrawnPost.h"
#include "tests/support/Ears.h"
#include "tests/support/Masters.h"

using namespace engine;
using namespace korvan;

namespace {

constexpr int OK = 19;

class GachaMovie : public testing::Test {
protected:
    // Taps every few seconds until the player is back, and tells by which screens it went.
    std::string watch(float secondsBetweenTaps)
    {
        // For a movie with a new unit between two old items this becomes "movie page movie result
        // ", with a space after each name.
        std::string road;
        Scene* last = nullptr;
        // The limit of 200 seconds ends the loop for a movie that never returns. The callers'
        // other checks then tell the difference.
        for (float seconds = 0; runningScene() != base && seconds < 200; seconds += secondsBetweenTaps) {
            // exchange hands back the scene of the last round and stores the present one, so a
            // name is added when the scene changes and not at each tap. The first scene is always
            // named, as last starts out null.
            if (std::exchange(last, runningScene()) != runningScene())
                road += getName();
            // The result is left by its button, while the movie and the pages go on at a tap on
            // the given spot.
            if (runningSceneAs<GachaResultScene>())
                screen.tap(screen.find({ OK }));
            else
                screen.tap(Point(300, 200));
            screen.wait(secondsBetweenTaps);
        }
        return road;
    }

    static std::string getName()
    {
        if (runningSceneAs<GachaMovieScene>())
            return "movie ";
        if (runningSceneAs<GachaResultScene>())
            return "result ";
        return runningSceneAs<UnitStatusScene>() || runningSceneAs<ArtifactStatusScene>() ? "page " : "? ";
    }

    // Every sound in the order in which it is first heard.
    std::string listen(float seconds)
    {
        std::vector<std::string> heard;
        for (float passed = 0; passed < seconds; passed += 0.1f) {
            screen.wait(0.1f);
            for (const auto& sound : StringUtil::split(support::Ears::hear(), " ")) {
                // Repeats are dropped here, so a sound that plays for each envelope appears once,
                // at its first place.
                if (!sound.empty() && std::ranges::count(heard, sound) == 0)
                    heard.push_back(sound);
            }
        }
        // Splitting at the common prefix and joining with nothing removes it: "korvan_se_gacha
        // korvan_se_cardopen" becomes "gacha cardopen".
        return StringUtil::join(StringUtil::split(StringUtil::join(heard, " "), "korvan_se_"), "");
    }

    support::Screen screen;
    // Has to stay below screen, because members are initialised in the order of their declaration
    // and the scene exists once the screen does.
    Scene* base = runningScene();
};

}

TEST_F(GachaMovie, GoesThroughEachItemAndBack)
{
    const std::vector<support::DrawnItem> three{ { "26", false }, { "21" }, { "artifact1", false } };
    // A new item adds its page, and after the page of one among several the movie resumes. The
    // result comes up for several items, but not for a single one.
    const struct {
        const char* name;
        std::vector<support::DrawnItem> drawn;
        float secondsBetweenTaps;
        std::string road;
    } CASES[] = {
        { "an old one", { { "26", false } }, 1, "movie " },
        { "a new one", { { "22" } }, 1, "movie page " },
        { "a new artifact", { { "artifact1" } }, 1, "movie page " },
        { "three, one of them new", three, 4, "movie page movie result " },
        { "the same in a hurry", three, 0.3f, "movie page movie result " },
        { "ten", std::vector<support::DrawnItem>(10, { "1", false }), 4, "movie result " },
    };
    for (const auto& each : CASES) {
        SCOPED_TRACE(each.name);
        support::openPost(screen, each.drawn);
        support::slidePost(screen);
        EXPECT_EQ(watch(each.secondsBetweenTaps), each.road);
        // One scene on the stack means that the movie, its pages and the scene pushed beneath them
        // are gone, not just covered.
        EXPECT_EQ(Director::getInstance().getSceneCount(), 1);
    }
}

TEST_F(GachaMovie, EachStepHasItsSound)
{
    // A single envelope starts with "gacha", and several start with the sounds of sliding, putting
    // and opening one. Nobody taps during the seven seconds, so the second unit's own sound,
    // tamashiiget06, is not reached in the last case.
    const struct {
        std::vector<support::DrawnItem> drawn;
        std::string sounds;
    } CASES[] = {
        { { { "26", false } }, "gacha cardopen tamashiiget01" },
        { { { "31", false } }, "gacha cardopen tamashiiget06" },
        { { { "26", false }, { "31", false } }, "envelope_slide envelope_put envelope_open cardopen tamashiiget01" },
    };
    for (const auto& each : CASES) {
        support::openPost(screen, each.drawn);
        support::slidePost(screen);
        EXPECT_EQ(listen(7), each.sounds);
        screen.tapText("Skip");
        screen.wait(0.3f);
        screen.tap(screen.find({ OK }));
        screen.wait(1);
    }
}

// A new one still gets its whole reveal, with the sound that belongs to it.
TEST_F(GachaMovie, AnOpeningThatIsCutShortSoundsSo)
{
    // Unit 31 makes tamashiiget06 when its opening runs undisturbed. Under hurried taps a new one
    // keeps that sound, and an old one changes to tamashiiget08.
    for (const auto& [isNew, sound] : { std::pair(true, "tamashiiget06"), std::pair(false, "tamashiiget08") }) {
        support::openPost(screen, { { "31", isNew }, { "26", false } });
        support::slidePost(screen);
        std::string heard;
        // Stops at the first reveal, so that the sound of the second envelope cannot be taken for
        // it. A hundred taps are about ten seconds.
        for (int taps = 0; taps < 100 && heard.find("tamashiiget") == std::string::npos; ++taps) {
            screen.tap(Point(300, 200));
            screen.wait(0.1f);
            heard = support::Ears::hear();
        }
        EXPECT_NE(heard.find(sound), std::string::npos) << heard;
        screen.tapText("Skip");
        screen.wait(0.3f);
        screen.tap(screen.find({ OK }));
        screen.wait(1);
    }
}

TEST_F(GachaMovie, IsSkippedOnceAtAnyMoment)
{
    for (const float seconds : { 0.f, 0.4f, 1.5f, 3.f, 5.f, 8.f, 12.f }) {
        SCOPED_TRACE(seconds);
        support::openPost(screen, { { "21", false }, { "26", false } });
        // At zero the envelope still lies unopened, so skipping is tried before the first slide
        // too.
        if (seconds > 0)
            support::slidePost(screen);
        screen.wait(seconds);
        // Read before the first tap, which may take the button away. The second tap then falls on
        // whatever has come up there, and the result must still be running after it.
        const Point skip = screen.centerOf(*screen.findText("Skip"));
        screen.tap(skip);
        screen.tap(skip);
        screen.wait(0.2f);
        ASSERT_TRUE(runningSceneAs<GachaResultScene>());
        const Point ok = screen.centerOf(*screen.find({ OK }));
        screen.tap(ok);
        // A second OK must not close the scene below as well.
        screen.tap(ok);
        screen.wait(0.5f);
        EXPECT_EQ(runningScene(), base);
    }
}

// The extra reward's line holds the movie on the screen, and by then its way out is chosen.
TEST_F(GachaMovie, CannotBeSkippedWhileItLeaves)
{
    support::Masters::put("gacha_reward", R"([{ "id": "7", "description": "And a cup of cocoa!" }])");
    GachaNextSceneParameters next;
    next.setExtraRewardId("7");
    support::openPost(screen, { { "26", false } }, next);
    // The place is noted while the button is surely there, since it is tapped later, when the
    // movie is already on its way out.
    const Point skip = screen.centerOf(*screen.findText("Skip"));
    support::slidePost(screen);
    ASSERT_TRUE(screen.waitForText("And a cup of cocoa!"));
    screen.tap(skip);
    screen.wait(2);
    // Had the late tap counted, the result would be waiting here for its OK.
    EXPECT_EQ(runningScene(), base);

    // A reward id without a master row must not hold the movie up: it ends by itself within eight
    // seconds, without a tap.
    next.setExtraRewardId("unknown");
    support::openPost(screen, { { "26", false } }, next);
    support::slidePost(screen);
    screen.wait(8);
    EXPECT_EQ(runningScene(), base);
}

TEST_F(GachaMovie, GoesStraightOnWithoutAnyItem)
{
    // Stands in for the scene that openPost would push, which the movie leaves along with itself.
    Director::getInstance().pushScene(SceneBase::create());
    screen.step(2);
    GachaMovieScene::play({}, std::make_shared<GachaNextSceneParameters>());
    EXPECT_TRUE(screen.waitUntil([&] { return runningScene() == base; }));
}

TEST_F(GachaMovie, AnEnvelopeThatIsLetGoComesBack)
{
    support::openPost(screen, { { "26", false } });
    const Point middle = visibleSize().center();
    screen.drag(middle, middle + Point(60, 0));
    screen.wait(1);
    // After the short drag the envelope has to be back in the middle, where this slide starts.
    support::slidePost(screen);
    EXPECT_EQ(watch(1), "movie ");
}
