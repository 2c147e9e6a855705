/*
 * Plays small scripts on a test screen and checks when a story moves on, what it reports and what
 * it leaves behind. Most tests write a script, start it up to its first scene and then tap, skip
 * or let time run; the reports gather in `statuses`, where "CF" is a story that went through to
 * its end once. Others enter through `playStory` or NovelPlaybackScene, where a callback adds the
 * F or sets a flag or count. The order of settings, start and taps matters, as the tests work with
 * single frames and with buttons that go to sleep.
 */
#include "tests/screens/story/Reading.h"

#include "desktop/pilot/readStory.h"
#include "game/master/schema/novels_rows.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundCore.h"
#include "game/screens/story/NovelPlaybackScene.h"
#include "game/screens/story/playStory.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "tests/support/Ears.h"
#include "tests/support/Game.h"

using namespace engine;
using namespace korvan;
using namespace testing;

namespace {

// The music command stands last, so a skip from any earlier point has to carry it out for the
// music to play.
constexpr char EVERY_WAIT[] = R"( scene harbour voiced
        set left pip_smile
        introduction left char050 chime
        left "One" full=ember_1
        narration "Two"
        qav kindle
        delay 0.2
        wait
 scene battle_small
        left "Three"
        music none 3)";

// Names that lead nowhere are mixed with pictures that exist, so that each failure has something
// after it that must still be reached.
constexpr char NOTHING_IS_THERE[] = R"( scene nowhere voiced
        set left nobody
        set_unit right big9999
        introduction left char050
        set left pip_smile
        introduction left no_card
        left "One" full=silence
        music none 987654
        show_image nothing
        qav nothing
        play_qav top nothing
        exit_loop_qav top
        exit_loop_qav on_bg
        stop_qav top
        left "Two" voice=silence)";

struct Story : Test, Reading {
    // Game time runs in long steps here; only the pictures take real time.
    bool runsOut()
    {
        // Each check first moves the game on by 0.1 seconds; the comma then hands over only
        // `isOver()`.
        return waitUntil([this] { return runFrame(0.1f), isOver(); });
    }

    bool waitsFor(std::string_view text)
    {
        // Eight seconds give a line that would go on by itself time to do so; if its text still
        // stands, it is waiting for a tap.
        wait(8);
        return shows(text) && !isOver();
    }
};

}

TEST_F(Story, TappingAutoSpeakAndDetachingEachReachTheEndOnce)
{
    allowInLog("");
    for (const std::string script : { EVERY_WAIT, NOTHING_IS_THERE }) {
        write(script);
        start();
        EXPECT_TRUE(desktop::readStory(*this));
        EXPECT_EQ(statuses, "CF");

        start("test", [](NovelLayer& story) { story.enableForceAutoSpeak(); });
        EXPECT_TRUE(runsOut());
        EXPECT_EQ(statuses, "CF");

        // The command goes in before the first line break, which makes it the first one below the
        // opening scene. A detached story reports C at once and F at its end, so `statuses` is
        // already "C" after the start.
        write(std::string(script).insert(script.find('\n'), "\n        detach"));
        // Bit 1 is the voices and bit 2 the auto mode, so 0 to 3 cover all four pairs; 2, for
        // instance, is auto without voices.
        for (const int settings : { 0, 1, 2, 3 }) {
            UserSettings::setIsStoryFullVoiceEnabled(settings & 1);
            UserSettings::setIsStoryAutoSpeakEnabled(settings & 2);
            start();
            EXPECT_EQ(statuses, "C");
            EXPECT_TRUE(runsOut()) << settings;
            EXPECT_EQ(statuses, "CF");
        }
        // The next script is first read by tapping, which auto mode would do for it.
        UserSettings::setIsStoryAutoSpeakEnabled(false);
    }
}

TEST_F(Story, ASkipAtAnyMomentEndsItOnceAndLeavesItsLastMusicPlaying)
{
    UserSettings::setStorySkipEnabled(true);
    UserSettings::setIsStoryAutoSpeakEnabled(true);
    write(EVERY_WAIT);
    wait(0.5f); // until the screen takes touches
    const int nodes = Node::getLiveCount();
    // Each round skips half a second later than the one before: moment 14 runs up to 56 frames of
    // 0.125 seconds, or 7 seconds. The loop ends with the first round in which the story was over
    // before Skip could be tapped.
    for (int moment = 0, skips = 1; skips > 0; ++moment) {
        // Silence at the start of a round proves that the music found at its end was started by
        // this very story.
        BgmEngine::getInstance()->stop(0);
        skips = 0;
        auto story = start();
        story->setEnableFadeoutButton(false);
        story->setOnSkipTappedCallback([&] { ++skips; });
        for (int frame = 0; frame < moment * 4 && !isOver(); ++frame)
            runFrame(0.125f);
        if (moment == 14)
            savePicture("story-buttons");
        EXPECT_TRUE(waitUntil([&] { return tapText("Skip"), runFrame(0.1f), isOver(); }));
        // The node count can only return to its old value once this reference is gone and the two
        // long frames have let the layer finish.
        story = nullptr;
        runFrame(5);
        runFrame(5);
        EXPECT_EQ(statuses, "CF") << moment;
        EXPECT_LE(skips, 1);
        EXPECT_THAT(BgmEngine::getInstance()->getCurrentPlaying(), HasSubstr("boss01"));
        EXPECT_EQ(Node::getLiveCount(), nodes);
    }
}

TEST_F(Story, OneBeforeAScreensOwnMusicStartsNoneWhenItIsSkipped)
{
    UserSettings::setStorySkipEnabled(true);
    write(" scene harbour\n  narration \"One\"\n  music none 3");
    for (const bool startsMusic : { false, true }) {
        BgmEngine::getInstance()->stop(0);
        bool isFinished = false;
        playStory(
            *runningScene(), 0, "test", { .onFinished = [&] { isFinished = true; }, .startsMusic = startsMusic }, true);
        ASSERT_TRUE(waitUntil([&] { return findFront<NovelSandboxView>(); }));
        wait(1); // or the button would take this for a double tap
        ASSERT_TRUE(tapText("Skip") && waitUntil([&] { return isFinished; }));
        runFrame(5);
        // With `startsMusic` the caller brings its own music, so a skip must not start the
        // story's; without it the skipped music command still takes effect.
        EXPECT_EQ(BgmEngine::getInstance()->getCurrentPlaying().empty(), startsMusic);
    }
}

TEST_F(Story, ASkipInTheFrameInWhichAVoiceIsDueLeavesItUnspoken)
{
    UserSettings::setStorySkipEnabled(true);
    write(" scene battle_small voiced\n  left \"Half a second late\" full=vesper_1");
    const auto isSilent = [] { return SoundCore::getInstance()->isEmpty(SoundCore::STORY_VOICE); };
    bool wasSilent = true;
    // The skip comes one frame later in each round until the voice is already heard at the moment
    // of the skip. The round before that hit the last silent frame, where a voice could still slip
    // out after the skip. The final check makes sure that the search got as far as the voice.
    for (int frames = 24; wasSilent && frames < 60; ++frames) {
        start()->setOnSkipTappedCallback([&] { wasSilent = isSilent(); });
        step(frames);
        tapText("Skip");
        step(2);
        EXPECT_TRUE(isOver() && (isSilent() || !wasSilent)) << frames;
    }
    EXPECT_FALSE(wasSilent);
}

TEST_F(Story, ALineTakesNoTapBeforeItIsTypedAndNoneThatWakesTheButtons)
{
    write(R"( scene
        left "A line that takes half a second to type"
        right "Second"
        wait
        left "Third")");
    start();
    // The line is still being typed, so this tap is lost; the one after 0.6 seconds finds it
    // complete and brings the second line.
    tap(ANYWHERE);
    wait(0.6f);
    EXPECT_FALSE(shows("Second"));
    tap(ANYWHERE);
    EXPECT_TRUE(waitsFor("Second"));

    for (const bool isThere : { false, false, true }) { // waking, the line, the wait
        tap(ANYWHERE);
        wait(0.3f);
        EXPECT_EQ(shows("Third"), isThere);
    }
    // "Third" replaces the older line on its own side, the left, while the one on the right stays.
    wait(0.7f);
    EXPECT_FALSE(shows("half a second"));
    EXPECT_TRUE(shows("Second"));
}

TEST_F(Story, TheAutoButtonGoesOnAtTheVoicesEndAndItsOwnTapNeverReachesTheLine)
{
    write(R"( scene voiced
        left "First" full=vesper_1
        left "Second" full=vesper_2
        left "Third")");
    start();
    wait(0.3f);
    tapText("Auto");
    wait(0.3f);
    EXPECT_THAT(support::Ears::hear(), HasSubstr("vesper_1"));
    // Had the tap on the button reached the line as well, the second line would be here already,
    // before the first voice has ended.
    EXPECT_FALSE(shows("Second"));
    ASSERT_TRUE(waitForText("Second"));
    tapText("Auto");
    EXPECT_FALSE(UserSettings::isStoryAutoSpeakEnabled());
    EXPECT_TRUE(waitsFor("Second"));
    EXPECT_FALSE(shows("Third"));
}

TEST_F(Story, WithoutVoicesAnIntroductionWaitsForATapLikeALine)
{
    UserSettings::setIsStoryFullVoiceEnabled(false);
    UserSettings::setIsStoryAutoSpeakEnabled(true);
    write(" scene harbour\n  set left pip_smile\n  introduction left char050\n  left \"One\"");
    start();
    wait(8);
    EXPECT_FALSE(shows("One"));
    // The tap is repeated because the first one may do no more than wake the buttons.
    EXPECT_TRUE(waitUntil([this] { return tap(ANYWHERE), shows("One"); }));
}

TEST_F(Story, TheMusicIsLowWhileAVoicedStoryPlays)
{
    write(" scene battle voiced\n  music none 3\n  left \"Hi\" full=ember_1");
    start();
    wait(3);
    EXPECT_NEAR(BgmEngine::getInstance()->getVolume(), 0.6, 0.01);
    ASSERT_TRUE(desktop::readStory(*this));
    // The music needs this time to rise from 0.6 back to 1.
    wait(2.1f);
    EXPECT_NEAR(BgmEngine::getInstance()->getVolume(), 1, 0.01);
}

TEST_F(Story, WhatLiesBelowIsHiddenWhileTheFirstPicturesLoad)
{
    write(" scene harbour\n  wait");
    // Made without `start()`, which would wait for the first scene; here the opacity is read
    // before a single frame has run.
    const auto story = add(NovelLayer::create(tokenFor("test"), "test", nullptr, true));
    story->playNovel();
    EXPECT_EQ(story->getOpacity(), 255);
}

TEST_F(Story, AtItsEndASceneGoesDarkFromWhereItIs)
{
    const auto redOfTheSun = [this] { return capture().getPixel(850, 300).r; };
    // If the story became transparent instead of dark, this white would shine through and raise
    // the red that is measured.
    add(ColorLayer::create(withAlpha(Color::WHITE, 255)));
    for (const std::string place : { "harbour", "battle" }) {
        write(" scene " + place + "\n  left \"One\"\n scene harbour\n  wait");
        const auto story = start();
        wait(0.3f); // the harbour is still dark
        const int before = redOfTheSun();
        tap(ANYWHERE);
        step(2);
        EXPECT_FALSE(shows("One"));
        EXPECT_NEAR(redOfTheSun(), before, 15) << place;
        story->removeFromParent();
    }
}

TEST_F(Story, OneThatWasReadIsOverAtOnceUnlessItIsAUnitsOrReplayIsOn)
{
    UserSettings::setAlreadyReadNovelIds(",old,,");
    // A story that is passed over reports C and F within `start()`, one that plays is still at its
    // wait. The last argument turns off `neverSkip`, which would otherwise play every story again.
    const auto plays = [this](const std::string& id) {
        write(" scene enemy\n  wait", id);
        const auto story = start(id, {}, false);
        story->removeFromParent();
        return statuses != "CF";
    };
    EXPECT_TRUE(plays("test"));
    // The empty entries are dropped, and "test" is listed although it was removed before its end.
    EXPECT_EQ(UserSettings::getAlreadyReadNovelIds(), "old,test");
    EXPECT_FALSE(plays("test"));
    EXPECT_TRUE(plays("unitnovel_1") && plays("unitnovel_1"));
    UserSettings::setStoryReplay(true);
    EXPECT_TRUE(plays("test"));
}

TEST_F(Story, OneOverAScreenIsToldAgainUntilItWasToldToItsEnd)
{
    write(" scene harbour\n  left \"One\"");
    Director::getInstance().pushScene(SceneBase::create());
    step();
    const auto begin = [this] {
        statuses.clear();
        playStory(*runningScene(), 0, "test", { .onFinished = [this] { statuses += 'F'; } });
        EXPECT_TRUE(waitUntil([this] { return findFront<NovelSandboxView>() || isOver(); }));
    };
    begin();
    findFront<NovelLayer>()->removeFromParent(); // the game was closed
    begin();
    CommonDialog::create(nullptr, "The line was lost.")->show();
    // The first press closes the dialog; the second finds only the story and must neither end it
    // nor leave the scene below, so two scenes remain.
    for (int pressed = 0; pressed < 2; ++pressed) {
        wait(0.6f);
        back();
    }
    EXPECT_FALSE(shows("The line was lost."));
    ASSERT_EQ(Director::getInstance().getSceneCount(), 2);
    ASSERT_TRUE(desktop::readStory(*this));
    EXPECT_TRUE(isOver());
    begin();
    EXPECT_FALSE(findFront<NovelLayer>());
    back();
    step();
    EXPECT_EQ(Director::getInstance().getSceneCount(), 1);
}

TEST_F(Story, APauseHoldsItAndARemovedOneLeavesNothingBehind)
{
    write(EVERY_WAIT);
    UserSettings::setIsStoryAutoSpeakEnabled(true);
    expectNothingLeftBehind(3, [this] {
        const auto story = start();
        wait(6.2f);
        story->recursivePause(true);
        wait(3);
        EXPECT_TRUE(shows("One") && !shows("Two"));
        story->removeFromParent();
    });
    // A story that is removed midway reports neither C nor F.
    EXPECT_EQ(statuses, "");
}

TEST_F(Story, CallersHearOfAStoryThatDoesNotExistAsOfOneThatEnded)
{
    support::Masters::put("novel", R"([{ "id": "empty" }])");
    for (const std::string id : { "", "no such", "empty" }) {
        int ends = 0;
        playStory(*runningScene(), 0, id, { .onFinished = [&] { ++ends; } });
        NovelPlaybackScene::push(token(), id, [&] { ++ends; });
        step(3);
        // Both ways in must call back exactly once, and the scene that was asked for must not stay
        // on the stack.
        EXPECT_EQ(ends, 2) << id;
        EXPECT_EQ(Director::getInstance().getSceneCount(), 1);
    }
}

TEST_F(Story, ItsOwnSceneIgnoresTheBackKeyAndADetach)
{
    write(" scene enemy\n  detach\n  left \"Bye\"");
    NovelPlaybackScene::push(token(), "test", [this] { statuses += 'F'; });
    ASSERT_TRUE(waitForText("Bye"));
    back();
    step();
    // The detach has been passed by now, yet the callback has not come: this scene reports only
    // the true end.
    EXPECT_TRUE(runningSceneAs<NovelPlaybackScene>() && !isOver());
    EXPECT_TRUE(runsOut());
}

TEST_F(Story, EverySampleStoryPlaysToItsEndFromItsOwnFilesWithoutAWarning)
{
    std::vector<std::string> ids;
    for (const rows::Novel story : rows::Novel::all())
        ids.push_back(story.id());
    for (const std::string& id : ids) {
        start(id)->setEnableFadeoutButton(false);
        // A whole story needs more than the usual patience, even with half a second of game time
        // and a tap in each check.
        EXPECT_TRUE(waitUntil([this] { return runFrame(0.5f), tap(ANYWHERE), isOver(); }, 4 * PATIENCE)) << id;
    }
}

class Showcase : public TestWithParam<Size> {};

TEST_P(Showcase, Pictures)
{
    support::Game game(GetParam());
    EXPECT_TRUE(game.walk("story"));
}

// The names go by position, so they must keep the order of the sizes.
INSTANTIATE_TEST_SUITE_P(OnBoth, Showcase, Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](auto row) { return row.index == 0 ? "normal" : "wide"; });
