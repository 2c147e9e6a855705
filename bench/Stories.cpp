/*
 * Times a story screen in two ways: the average frame while a line is typed, and the longest
 * single tap on the way through a whole story. Both repeat their work for ROUNDS rounds, keep the
 * lowest result and hand it to bench::limit with a budget in seconds.
 */
#include "bench/Comparison.h"
#include "engine/graphics/Renderer.h"
#include "tests/screens/story/Reading.h"

namespace {

constexpr double TYPING_BUDGET = 0.0001;
constexpr double FRAME_BUDGET = 0.0167;
constexpr int TYPING_FRAMES = 43;
constexpr int ROUNDS = 5;

}

MEASUREMENT(StoryTyping)
{
    Reading screen;
    screen.write(R"( scene harbour pan_left
        set left otto_smile
        set right ember_smile
        left "Thirty letters in the first line" "and twenty-seven in the next")");

    // The start value for std::min; a round averaging over a second a frame would be reported as
    // 1.
    double typing = 1;
    for (int round = 0; round < ROUNDS; ++round) {
        const auto story = screen.start();
        typing = std::min(typing, bench::timeOf([&] { screen.step(TYPING_FRAMES); }) / TYPING_FRAMES);
        // Outside the timed call, like the start, so neither counts as typing.
        story->removeFromParent();
    }
    bench::limit("A frame while a story's line of 60 letters is typed", typing, TYPING_BUDGET);
}

// Of each round its longest frame, and of the rounds the least disturbed.
MEASUREMENT(StorySceneChanges)
{
    Reading screen;
    double longest = 1;
    for (int round = 0; round < ROUNDS; ++round) {
        double longestOfRound = 0;
        screen.start("first_round")->enableForceAutoSpeak();
        while (!screen.isOver())
            longestOfRound = std::max(longestOfRound, bench::workOf([&] { screen.tap(Reading::ANYWHERE); }));
        longest = std::min(longest, longestOfRound);
    }
    bench::limit("The longest pair of frames of the showcase story, through 13 scenes", longest, FRAME_BUDGET);
}
