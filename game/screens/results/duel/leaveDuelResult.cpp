#include "game/screens/results/duel/leaveDuelResult.h"

#include "game/screens/duel/DeathPartyProfileScene.h"
#include "game/screens/home/HomeScene.h"

namespace korvan {

void leaveDuelResult(bool wasHost, std::function<void()> onFinished)
{
    const auto goHome = [] { HomeScene::returnToHome(); };
    if (!wasHost)
        onFinished ? onFinished() : goHome();
    else if (onFinished)
        DeathPartyProfileScene::showOpponent(std::move(onFinished));
    else
        DeathPartyProfileScene::open({ .onClosed = goHome });
}

}
