/*
 * Fades marks in with the result layer's own animation and, where two sets share a place, gives
 * each mark an endless loop in which one set goes out as the other comes in.
 */
#include "game/screens/results/shared/bonusMarks.h"

#include "engine/actions/Actions.h"
#include "game/screens/results/BikeBattleResultLayer.h"

namespace korvan {

using namespace engine::actions;

namespace {

constexpr float FADE_SECONDS = 0.2f;
constexpr float STAY_SECONDS = 1.2f;

// Once the marks have come in and stayed for a while.
void takeTurns(engine::Node* mark, engine::Ref<engine::Action> first, engine::Ref<engine::Action> then)
{
    const float fadedIn = 2 * BikeBattleResultLayer::FADE_IN_ANIMATION_DURATION;
    mark->runAction(sequence({ delay(fadedIn + STAY_SECONDS),
        forever(sequence({ first, delay(STAY_SECONDS), then, delay(STAY_SECONDS) })) }));
}

}

void showBonusMarks(const BonusMarks& ofStreak, bool hasStreak, const BonusMarks& ofTicket, bool hasTicket)
{
    // With both, only the streak's marks come in here; with neither, the empty list shows nothing.
    for (engine::Node* mark : hasStreak ? ofStreak : hasTicket ? ofTicket : BonusMarks())
        BikeBattleResultLayer::playFadeInAnimation(mark);
    if (!hasStreak || !hasTicket)
        return;
    for (engine::Node* mark : ofStreak)
        takeTurns(mark, fadeOut(FADE_SECONDS), fadeIn(FADE_SECONDS));
    for (engine::Node* mark : ofTicket) {
        // These marks skip the fade-in above, so they are made visible but fully transparent. They
        // wait as long as the streak's marks do, which keeps the two loops in opposite phase.
        mark->setVisible(true);
        mark->setOpacity(0);
        takeTurns(mark, fadeIn(FADE_SECONDS), fadeOut(FADE_SECONDS));
    }
}

void blinkBonusMark(engine::Node* mark)
{
    BikeBattleResultLayer::playFadeInAnimation(mark);
    takeTurns(mark, fadeOut(FADE_SECONDS), fadeIn(FADE_SECONDS));
}

}
