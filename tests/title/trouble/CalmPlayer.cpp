/*
 * Plays without a plan until a condition holds. Each round of playUntil() tests the condition
 * first, and otherwise play() does the work of one frame: it leaves the splash, presses a button
 * now and then, or fells the enemy and steers.
 */
#include "tests/title/trouble/CalmPlayer.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/scene/BikeScene.h"
#include "game/screens/results/BattleResultScene.h"
#include "game/screens/results/LoseDialogLayer.h"
#include "game/title/SplashScene.h"
#include "game/title/scene/OpeningScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "tests/support/isAtHomeOrMap.h"

using namespace korvan;

namespace {

constexpr int FRAMES_BETWEEN_TAPS = 20;

void fellEnemy()
{
    auto* battle = BikeState::getInstance();
    // A blow as large as the enemy's HP fells it at once. It is dealt only while the scene is idle
    // and the enemy alive.
    if (BikeScene::getRunning()->getSceneState() == BikeSceneState::Idle && battle->enemyIsAlive())
        battle->dealsDamageToEnemy(battle->getCurrentEnemy()->getHp(), false, 0);
}

}

bool CalmPlayer::comeHome()
{
    return playUntil(
        [this] { return support::isAtHomeOrMap() && desktop::Pilot::isIdle() && !game.findFront<CommonDialog>(); });
}

bool CalmPlayer::playUntil(const desktop::Pilot::Condition& holds)
{
    return game.waitUntil([&] {
        if (holds())
            return true;
        play();
        return false;
    });
}

void CalmPlayer::play()
{
    if (engine::runningSceneAs<SplashScene>())
        return SplashScene::goToOpeningScene();
    if (++frame % FRAMES_BETWEEN_TAPS == 0)
        answerDialogs();
    if (engine::runningSceneAs<BikeScene>() && BikeScene::getRunning()) {
        fellEnemy();
        rider.rideFrame();
    }
}

void CalmPlayer::answerDialogs()
{
    // A lost ride is continued directly, unless another dialog has to be answered first.
    if (const auto* lost = game.findFront<LoseDialogLayer>(); lost && !game.findFront<CommonDialog>())
        return lost->getScreen().onContinue();
    engine::Node* front = game.findFront<AbsDialog>(); // a button below it can't be pressed
    // The order decides: Yes goes before No, so No is pressed only where none of the other labels
    // can be.
    for (const std::string_view button : { "Yes", "OK", "Retry", "Close", "No" }) {
        const auto saysIt = [button](engine::Node& node) {
            return node.getReadableText() == button && node.isVisibleInTree();
        };
        if (game.tap(game.findFront(saysIt, front)))
            return;
    }

    const bool isAtPrompt = game.title() && game.title()->getCurrentState() == TitleState::SHOW_START_BUTTON;
    // Without a button to press, a plain tap is made only in these places. Elsewhere it might open
    // something nobody asked for.
    if (isAtPrompt || BikeScene::getRunning() || engine::runningSceneAs<BattleResultScene>())
        game.tapToStart();
}
