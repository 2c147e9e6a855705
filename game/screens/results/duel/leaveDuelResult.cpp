#include "game/screens/results/duel/leaveDuelResult.h"

#include "game/screens/duel/DeathPartyProfileScene.h"
#include "game/screens/home/HomeScene.h"

namespace korvan {

// The home comes a frame after it was asked for. A profile that had closed by then would show the result once more.
void leaveDuelResult(bool wasHost, std::function<void()> onFinished)
{
    if (wasHost && onFinished)
        DeathPartyProfileScene::showOpponent(std::move(onFinished));
    else if (wasHost)
        DeathPartyProfileScene::open({ .onClosed = [] { HomeScene::returnToHome(); } });
    else if (onFinished)
        onFinished();
    else
        HomeScene::returnToHome();
}

}
