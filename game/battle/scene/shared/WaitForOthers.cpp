/*
 * Keeps a loading layer up until hasCome holds for the remote players, then dismisses it and calls
 * onAllHere. begin has to come before update, and once onAllHere was called update needs another
 * begin, because layer is null by then.
 */
#include "game/battle/scene/shared/WaitForOthers.h"

#include "engine/actions/Actions.h"
#include "game/base/StringResource.h"
#include "game/battle/room/PhotonManager.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

namespace {
constexpr float LONGEST_SILENCE = 300; // a story, a slow download or a call fits in
}

WaitForOthers::WaitForOthers() = default;
WaitForOthers::~WaitForOthers() = default;

void WaitForOthers::begin(engine::Scene& scene, HasCome hasPlayerCome, std::function<void()> onAll, float noticeDelay)
{
    hasCome = std::move(hasPlayerCome);
    onAllHere = std::move(onAll);
    // From 0, the first update that finds somebody missing sees a change and sets silence back,
    // which begin itself doesn't do.
    missingCount = 0;
    layer = LoadingLayer::create();
    describe();
    layer->show(&scene);
    if (noticeDelay > 0) { // scaled away rather than hidden, it takes the touches meanwhile
        layer->setScale(0);
        layer->runAction(engine::actions::after(noticeDelay, [shown = layer.get()] { shown->setScale(1); }));
    }
}

void WaitForOthers::update(float seconds)
{
    describe();
    std::vector<int> missing;
    for (const auto& rider : PhotonManager::getInstance()->getRemotePlayers()) {
        if (!hasCome(*rider))
            missing.push_back(rider->playerNr);
    }
    if (missing.empty()) {
        std::exchange(layer, nullptr)->dismiss();
        return onAllHere();
    }

    // A changed count, such as 3 missing riders becoming 2, restarts the silence.
    const bool hasNews = std::exchange(missingCount, missing.size()) != missing.size();
    silence = hasNews ? 0 : silence + seconds;
    if (silence < LONGEST_SILENCE)
        return;
    for (int playerNr : missing)
        PhotonManager::getInstance()->countAsGone(playerNr);
}

void WaitForOthers::describe() const
{
    const bool isReading = PhotonManager::getInstance()->isReadingNovelFromRemotePlayers();
    layer->setMessageAndStatue(
        tableText(isReading ? "multiplay_wait_other_user_reading_novel" : "multiplay_wait_other_user"),
        tableText("common_loading01.26_3"));
}

}
