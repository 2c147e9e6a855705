#include "game/screens/results/duel/leaveDuelResult.h"

#include "game/Openers.h"
#include "game/screens/home/HomeScene.h"

namespace korvan {

void leaveDuelResult(bool wasHost, std::function<void()> onFinished)
{
    if (!onFinished)
        onFinished = [] { HomeScene::returnToHome(); };
    if (wasHost && openers::showDuelProfile)
        openers::showDuelProfile(std::move(onFinished));
    else
        onFinished();
}

}
