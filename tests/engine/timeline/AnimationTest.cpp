/*
 * Plays timelines parsed from text and checks their events, the movies on stage and the values
 * they report. Player holds one animation and collects the names of the events it hears; step()
 * advances the time and returns what was heard during that step. Most tests share one sample whose
 * scene enters, idles in a loop and can be sent to its exit, while others build small texts for a
 * single rule.
 */
#include "engine/timeline/Animation.h"
#include "engine/timeline/Parser.h"

#include <gtest/gtest.h>

#include <random>

using namespace engine::QAV;

namespace {

// The scene enters until 0.5, then loops between 0.5 and 1.5, and reaches "out" at 2 only by a
// jump; there it stops at 2.5, short of the last label. The movie spark counts its events from its
// own start, so its crackle at 0.1 comes at 0.3 of the scene. The digit stands still at num_0
// until it is told to jump.
constexpr const char* SHOW = R"(timeline
movie scene x=100
  key 1 x=200
  label 0 start
  event 0.5 inEnd
  label 0.5 idle
  event 1 beat
  loop 1.5 idle
  label 2 out
  stop out+0.5
  event out+0.5 end
  label 2.5 after
  movie spark from=0.2 until=1.2 y=0 color=#ff0000 # a comment
    key 0.4 y=10 scale=2 out
    event 0.1 crackle
  movie digit during=idle,out
    label 0 num_0
    stop 0
    label 1 num_7
    movie seven during=num_7
      image seven.png tap=poke anchor=0,1
end)";

// Writes down the events it hears.
struct Player : Animation {
    explicit Player(std::string_view text = SHOW)
        : Animation(std::make_shared<Timeline>(parse(text)))
    {
        for (const std::string event : { "inEnd", "beat", "end", "crackle" })
            AddEventHandler(event, [this, event] { heard += event + " "; });
    }

    std::string step(float seconds)
    {
        Exec(seconds);
        return std::exchange(heard, "");
    }

    Movie& movie(std::string_view name) { return *SearchMovieInstance(name); }

    std::string heard;
};

}

TEST(Timeline, EventsOfAllMoviesComeInOrderOfTimeHoweverLongTheStep)
{
    Player inOneStep;
    // The loop returns to 0.5 at 1.5 s and 2.5 s. Spark is then shown afresh, so crackle comes at
    // 0.3, 1.6 and 2.6 s, and beat at 1, 2 and 3 s. Landing on 0.5 does not fire inEnd again.
    EXPECT_EQ(inOneStep.step(3), "crackle inEnd beat crackle beat crackle beat ");

    Player inFrames;
    std::string heard;
    for (int frame = 0; frame < 180; ++frame)
        heard += inFrames.step(1 / 60.f);
    EXPECT_EQ(heard, "crackle inEnd beat crackle beat crackle beat ");
}

TEST(Timeline, AMovieIsFoundOnlyWhileItsParentHasItOnStage)
{
    Player player;
    EXPECT_FALSE(player.SearchMovieInstance("spark"));
    player.step(0.3f);
    EXPECT_TRUE(player.SearchMovieInstance("spark"));
    // With false only direct children are searched, and spark lies one level deeper, inside the
    // scene.
    EXPECT_FALSE(player.GetRootMovie()->SearchMovieInstance("spark", false));
    EXPECT_FALSE(player.movie("spark").SearchMovieInstance("scene"));
    player.step(1);
    EXPECT_FALSE(player.SearchMovieInstance("spark"));
}

TEST(Timeline, MoviesReportTheirOwnValuesByTheirParentsTime)
{
    Player player;
    player.step(0.3f);
    EXPECT_FLOAT_EQ(player.movie("scene").GetX(), 130);
    const Movie& spark = player.movie("spark");
    EXPECT_FLOAT_EQ(spark.GetX(), 0);
    // The key lies at 0.4 of the scene's time and spark starts at 0.2, so 0.3 is halfway. Easing
    // out gives 1 - 0.5 * 0.5 = 0.75 of the way from 0 to 10. The scale, named only by the key, is
    // 2 already.
    EXPECT_FLOAT_EQ(spark.GetY(), 7.5f);
    EXPECT_FLOAT_EQ(spark.GetScaleY(), 2);
    EXPECT_EQ(std::pair(spark.GetRed(), spark.GetBlue()), std::pair(1.f, 0.f));
}

TEST(Timeline, AStoppedChildKeepsItsPlaceWhileItsParentLoopsAndJumps)
{
    Player player;
    player.step(0.6f);
    EXPECT_FALSE(player.SearchMovieInstance("seven"));
    EXPECT_TRUE(player.movie("digit").GotoAndStop("num_7"));
    // An unknown label is answered with false and leaves the digit at num_7.
    EXPECT_FALSE(player.movie("digit").GotoAndPlay("num_8"));
    player.step(5);
    // The loop is behind the scene now: it plays half a second, fires its last event and stops,
    // with digit still showing num_7.
    player.movie("scene").GotoAndPlay("out");
    EXPECT_EQ(player.step(5), "end ");
    EXPECT_EQ(player.movie("scene").GetLabel(), "out");
    EXPECT_TRUE(player.SearchMovieInstance("seven"));

    player.Reset();
    EXPECT_EQ(player.step(0.6f), "crackle inEnd ");
    EXPECT_EQ(player.movie("digit").GetLabel(), "num_0");
}

TEST(Timeline, AHandlerMayJumpStepAgainAndReplaceItself)
{
    Player player;
    // The handler replaces itself while it runs, so its captured word must stay alive. The jump
    // goes to 2, the nested step to 2.25, and the 0.2 s left of the outer step to 2.45. The end at
    // 2.5 is thus due only in the next step.
    player.AddEventHandler("inEnd", [&player, word = std::string(40, 'x')](Movie& sender) {
        player.AddEventHandler("inEnd", [] { FAIL(); });
        sender.GotoAndPlay("out");
        player.Exec(0.25f);
        player.heard += word.substr(39);
    });
    EXPECT_EQ(player.step(0.7f), "crackle x");
    EXPECT_EQ(player.step(0.05f), "end ");
}

TEST(Timeline, AHandlerThatKeepsJumpingBackDoesNotHangTheStep)
{
    Player player("timeline\nlabel 0 again\nevent 0 beat\nend");
    int beats = 0;
    // Each jump lands on the event's own time and fires it again with no time passing, so the step
    // must give up by itself.
    player.AddEventHandler("beat", [&](Movie& sender) { beats += sender.GotoAndPlay("again"); });
    player.Exec(0);
    EXPECT_GT(beats, 1);
}

TEST(Timeline, APausedAnimationStandsStill)
{
    Player player;
    player.SetPaused(true);
    EXPECT_EQ(player.step(1), "");
    player.SetPaused(false);
    EXPECT_EQ(player.step(0.3f), "crackle ");
}

TEST(Timeline, MutatedFilesAreRefusedOrPlayWithoutHarm)
{
    constexpr std::string_view LETTERS = "0123456789 \n.,+-=#xe";
    std::mt19937 random(1);
    int played = 0;
    for (int round = 0; round < 3000; ++round) {
        std::string text = SHOW;
        const size_t at = random() % text.size();
        // A round replaces one byte with a random one or with a character common in the format,
        // cuts out up to 11 characters, or repeats up to 39 from elsewhere in the text.
        switch (round % 4) {
        case 0: text[at] = static_cast<char>(random()); break;
        case 1: text[at] = LETTERS[random() % LETTERS.size()]; break;
        case 2: text.erase(at, random() % 12); break;
        default: text.insert(at, text.substr(random() % text.size(), random() % 40));
        }
        try {
            Player player(text);
            player.step(10);
            if (Movie* scene = player.SearchMovieInstance("scene"))
                scene->GotoAndPlay("out");
            player.step(1);
            player.ForEachShown([](const Animation::Placement&) {});
            ++played;
        } catch (const ParseError&) {
        }
    }
    // Enough of the texts must still parse, or the playing part would hardly be tested.
    EXPECT_GT(played, 300);
}

TEST(Animation, AChildsLastEventFiresHoweverTheTimesAreRounded)
{
    for (int from = 1; from <= 9; ++from) {
        for (int length = 1; length <= 9; ++length) {
            // The event sits exactly at the child's end, where sums of tenths such as 0.1 + 0.2
            // are not exact. The 120 frames last 2 s, enough for the latest end at 1.8.
            Player player(fmt::format("timeline\nmovie hit from={} until={}\n event {} end\nend", from / 10.,
                (from + length) / 10., length / 10.));
            for (int frame = 0; frame < 120; ++frame)
                player.Exec(1 / 60.f);
            EXPECT_EQ(player.heard, "end ") << from << " " << length;
        }
    }
}

TEST(Animation, AChildThatEndsWithALoopsRoundPlaysInEveryRound)
{
    // The child ends at the very moment the loop turns, so it has no time off stage between rounds
    // and must still start again.
    Player player("timeline\nloop 1\nmovie spark until=1\n event 0.5 crackle\nend");
    EXPECT_EQ(player.step(3), "crackle crackle crackle ");
}
