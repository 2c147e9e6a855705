/*
 * Lets marks take turns without a timer: each gets an endless action of the same length, shifted
 * by its place. play() keeps plain pointers, so the old marks must still exist when it is next
 * called with other ones.
 */
#include "game/screens/home/hub/board/TakingTurns.h"

#include "engine/actions/Actions.h"

namespace korvan {

using namespace engine::actions;

namespace {

constexpr int TURN_ACTION = 1;
constexpr float STAY = 1.5f;
constexpr float FADE = 0.2f;
constexpr float TURN = FADE + STAY + FADE;

// The first mark is there from the start, so its fade-in ends the round.
engine::Ref<engine::Action> makeRound(int place, int count)
{
    if (place == 0)
        return sequence({ delay(STAY), fadeOut(FADE), delay((count - 1) * TURN), fadeIn(FADE) });
    // A round lasts count * TURN for each place. With two marks that is 3.8 s: the first fades out
    // from 1.5 to 1.7, and the second waits 1.7, fades in until 1.9, stays until 3.4, is gone at
    // 3.6 and idles for the last 0.2.
    return sequence({ delay(place * TURN - FADE), fadeIn(FADE), delay(STAY), fadeOut(FADE),
        delay((count - 1 - place) * TURN + FADE) });
}

}

void TakingTurns::play(const Marks& newMarks)
{
    if (newMarks == marks)
        return;
    // The old marks get their full opacity back, as they may have been stopped in mid-fade or may
    // now stand alone.
    for (engine::Node* mark : std::exchange(marks, newMarks)) {
        mark->stopActionByTag(TURN_ACTION);
        mark->setOpacity(255);
    }

    const int count = static_cast<int>(marks.size());
    for (int place = 0; count > 1 && place < count; ++place) {
        marks[place]->setCascadeOpacityEnabled(true);
        marks[place]->setOpacity(place == 0 ? 255 : 0);
        marks[place]->runAction(forever(makeRound(place, count)), TURN_ACTION);
    }
}

}
