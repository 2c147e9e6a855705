#pragma once

#include "engine/graphics/nodes/Sprite.h"

namespace korvan {

// A bar that shows a percentage by cutting its picture, and glides to new values. With a follow-up sprite, a loss
// shows at once and that sprite trails behind it. Set the sprites before it enters the stage.
class ProgressBarNode : public engine::Node {
public:
    using Sprite = engine::Sprite;

    static engine::Ref<ProgressBarNode> create() { return engine::make<ProgressBarNode>(); }
    ProgressBarNode();

    // Also gives the bar its size.
    void setForegroundSprite(engine::Ref<Sprite> sprite);
    void setFollowupSprite(engine::Ref<Sprite> sprite);
    void setBackgroundSprite(engine::Ref<Sprite> sprite);
    Sprite* getForegroundSprite() const { return foregroundSprite; }
    Sprite* getFollowupSprite() const { return followupSprite; }

    // Fills from the right edge, for good.
    void setDirectionIsLeft() { directionIsLeft = true; }
    bool getDirectionIsLeft() const { return directionIsLeft; }

    // Makes a loss shrink the foreground itself.
    void setForceForegroundProgress(bool force) { forceForegroundProgress = force; }
    bool getForceForegroundProgress() const { return forceForegroundProgress; }

    void setValue(float percent);
    void setValue(float percent, float seconds);
    float getValue() const { return value; }
    float getCurrentValue() const { return currentValue; }
    float getCurrentDuration() const { return currentDuration; }

    void onEnter() override;
    void update(float seconds) override;

private:
    bool trailsLosses() const { return followupSprite && !forceForegroundProgress; }
    void cut(Sprite* sprite, float percent) const;

    engine::Ref<Sprite> foregroundSprite;
    engine::Ref<Sprite> followupSprite;
    engine::Ref<Sprite> backgroundSprite;
    engine::Size foregroundSize;
    float value = 0;
    float currentValue = 0;
    float currentDuration = 0;
    bool forceForegroundProgress = false;
    bool directionIsLeft = false;
    bool needsUpdate = true;
};

}
