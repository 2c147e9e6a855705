#pragma once

#include "game/master/elements/Element.h"

#include <functional>
#include <memory>

namespace korvan {

// What the ride tells the scene, whose RideEvents hears it. Any of them may be left unset.
struct BikeActionControllerCallbacks {
    std::function<void(Element, float strength)> onGotSphere;
    std::function<void(bool bySphere, int added)> onGotChain;
    std::function<void()> onGotTreasure;
    std::function<void()> onBikeFallen;
    std::function<void()> onBikeTrapCollision;
    std::function<void()> onBikeRubbleKnockBack;
    std::function<void()> playTutorialQuestStartNovel;
    std::function<void(int threshold, bool isResumed, bool isRaidBoost)> onFeverStarted;
    std::function<void()> onFeverFinished;
    std::function<void(bool)> onMultiSkillReceived;
    std::function<void()> onStageInsertionEffectFinished;
    std::function<void()> onPlayerHpChanged;
};

}
