#include "game/screens/results/duel/leaveDuelResult.h"

#include "game/screens/duel/DeathPartyProfileScene.h"
#include "game/screens/home/HomeScene.h"

namespace korvan {

void leaveDuelResult(bool wasHost, std::function<void()> onFinished)
{
    if (!onFinished)
        onFinished = [] { HomeScene::returnToHome(); };
    if (wasHost)
        DeathPartyProfileScene::showOpponent(std::move(onFinished));
    else
        onFinished();
}

}
