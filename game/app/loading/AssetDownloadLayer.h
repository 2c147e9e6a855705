#pragma once

#include "game/app/loading/RichLoadingLayer.h"
#include "game/ui/Backable.h"

namespace korvan {

// What AssetFileUtils::prepareAssets lays over the scene while files download. Nothing gets past it, neither a touch
// nor the back key; but when it goes, be it with its scene, the player can act again. Tips come only when the wait
// turns out long, and only to a layer that has a token.
class AssetDownloadLayer : public RichLoadingLayer, public Backable {
public:
    // Tips start after the first time; a download that is nearly done by then gets until the second.
    static constexpr float UNAVAILABLE_TIME = 3;
    static constexpr float UNAVAILABLE_LIMIT_TIME = 5;
    static constexpr int UNAVAILABLE_SKIP_PERCENTAGE = 70;

    bool init(const AssetToken& token);
    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;
    void activateTips();

    bool takesBackKey() const override { return false; }
    void handleBackKey() override {}

private:
    enum class Tips { Waiting, Deferred, Activated };

    float elapsed = 0;
    Tips tipsState = Tips::Waiting;
};

}
