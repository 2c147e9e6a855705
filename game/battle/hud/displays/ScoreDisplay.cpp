/*
 * Turns the score changes reported by BikeState into labels that queue up, dissolve one at a time
 * and feed a count-up of the score. Each gain carries the total that holds after it, so absorbing
 * a label sets the target without adding anything up. The chain drives itself through action
 * callbacks: a label at rest asks for its turn, dissolving it slides up the next, and absorbing it
 * asks once more. updateBikeScore steps the actions first, then takes new changes, then lines up
 * the labels and counts.
 */
#include "game/battle/hud/displays/ScoreDisplay.h"

#include "engine/actions/Actions.h"
#include "engine/text/Label.h"
#include "game/base/NumberUtil.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/effects/showImage.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"

#include <climits>

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {
constexpr Point SLIDE_IN{ 145, 0 };
constexpr Point LINE{ 0, 27 };
constexpr Point RISE{ 0, 35 };
constexpr Point FLASH_CORNER{ 19, 573 };
constexpr float MOVE_SECONDS = 0.2f;
constexpr float WAIT_SECONDS = 0.8f;
constexpr float COUNT_UP_SECONDS = 0.3f;
constexpr float FLASH_SECONDS = 0.5f;
}

ScoreDisplay::ScoreDisplay(CentrePanel& panel)
    : token(panel.token)
    , root(*panel.root)
    , scoreLabel(root.child<Label>(centre::SCORE))
    , pattern(root.child<Label>(centre::SCORE_ADDITION))
{
    // Starting from the present score means that nothing is counted up for points already held.
    if (const BikeScore* score = BikeState::getInstance()->getBikeScore())
        shownScore = score->getRawScore();
}

void ScoreDisplay::updateBikeScore(float seconds)
{
    updater.update(seconds);
    for (const auto [change, total] : BikeState::getInstance()->getScoreChanges()) {
        if (change >= 0)
            addAddition(change, total);
        else
            scoreLabel->setString(NumberUtil::getNumberStringWithCommas(shownScore = total));
    }
    // Each label's height is taken from the one before it, so only the front label needs the
    // upward move and the rest follow. It runs after the new labels are added, which puts them on
    // their own lines in the same update.
    for (size_t index = 1; index < pending.size(); ++index)
        pending[index].label->setPositionY(pending[index - 1].label->getPositionY() - LINE.y);
    if (countUpSeconds > 0)
        countUp(seconds);
}

void ScoreDisplay::addAddition(int64_t gain, int64_t total)
{
    const auto label = Label::create();
    label->setBitmapFont(assetPath(token, Resources::Font::Num01));
    label->setStyle(pattern->getStyle());
    label->setString("+" + NumberUtil::getNumberStringWithCommas(gain));
    label->setAnchorPoint(pattern->getAnchorPoint());
    // Starts one slide's length to the left of the pattern, so that the move ends on the pattern's
    // x.
    label->setPosition(pattern->getPosition() - SLIDE_IN);
    root.addChild(label, pattern->getLocalZOrder());
    pending.push_back({ label, total });
    slide(label, SLIDE_IN);
}

void ScoreDisplay::slide(Label* label, Point distance)
{
    const auto askForTurn = [this, label] {
        if (!pending.empty() && pending.front().label == label)
            dissolveIfItsTurn(1);
    };
    updater.registerAction(label, sequence({ moveBy(MOVE_SECONDS, distance), after(WAIT_SECONDS, askForTurn) }));
}

// The first addition goes once it has come to rest: when no action runs on it but the one, if any, that asks.
void ScoreDisplay::dissolveIfItsTurn(int askingActions)
{
    // A label that becomes the front while still sliding in has two actions. The first to finish
    // finds a count of 2 and is turned down; the last finds 1 and goes.
    if (!isDissolving && !pending.empty() && updater.getActionCount(pending.front().label) <= askingActions)
        dissolveScoreAddition();
}

void ScoreDisplay::dissolveScoreAddition()
{
    // Copied, because pop_front destroys the entry while its label still has to animate.
    const Addition first = pending.front();
    pending.pop_front();
    isDissolving = true;
    updater.registerAction(first.label,
        sequence({ parallel({ easeOut(moveBy(MOVE_SECONDS, RISE), 2.5f), fadeOut(MOVE_SECONDS) }),
            call([this, total = first.total] { absorb(total); }), removeSelf() }));
    if (!pending.empty())
        slide(pending.front().label, LINE);
}

void ScoreDisplay::absorb(int64_t total)
{
    countUpSeconds = COUNT_UP_SECONDS;
    targetScore = total;
    isDissolving = false;

    const auto flash = Sprite::create();
    showImage(*flash, token, Resources::Image::ScoreFrame);
    flash->setAnchorPoint({});
    flash->setPosition(FLASH_CORNER);
    root.addChild(flash, INT_MAX);
    updater.registerAction(flash, sequence({ fadeOut(FLASH_SECONDS), removeSelf() }));
    // A front label that asked during the dissolve was refused by isDissolving, so the question is
    // put again here. No action of its own is asking now, hence 0.
    dissolveIfItsTurn(0);
}

void ScoreDisplay::countUp(float seconds)
{
    // Each step covers its share of the time left. With 300 points to go in 0.3 seconds, a step of
    // 0.1 adds 100, and the next adds half of the remaining 200. The last step sets the target
    // exactly, so rounding leaves no remainder.
    if (seconds >= countUpSeconds)
        shownScore = targetScore;
    else
        shownScore += saturatingInt<int64_t>(static_cast<double>(targetScore - shownScore) * seconds / countUpSeconds);
    countUpSeconds -= seconds;
    scoreLabel->setString(NumberUtil::getNumberStringWithCommas(shownScore));
}

}
