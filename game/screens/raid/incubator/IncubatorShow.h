#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// How well a step has gone, as the server draws it.
enum class IncubatorSuccess { NONE, NORMAL, GREAT, GREATER };
IncubatorSuccess readIncubatorSuccess(const std::string& word);

// The unit in the incubator, the glow around it, and what is played after a step. It covers the screen.
class IncubatorShow : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);

    // The picture fills `frame`, a box in world points.
    static engine::Ref<IncubatorShow> create(const AssetToken& token, const std::string& picture, engine::Rect frame)
    {
        return engine::create<IncubatorShow>(token, picture, frame);
    }
    bool init(const AssetToken& token, const std::string& picture, engine::Rect frame);

    // The share of the way that is done: the glow has three looks.
    void setProgress(float share);

    // A step to that share. It lasts at least as long as a bar takes to fill, for which it ticks.
    void play(IncubatorSuccess success, float share, std::function<void()> onEnd);

    static constexpr float FILLING_SECONDS = 1;

private:
    void playUnit();
    void playResult(IncubatorSuccess success);
    void followUnit();
    void endPart();

    AssetToken token;
    engine::Ref<engine::Sprite> unit;
    engine::Ref<engine::Sprite> flash;
    engine::Ref<engine::QAVNode> glow;
    engine::Ref<engine::QAVNode> unitMoves;
    engine::Ref<engine::QAVNode> result;
    std::function<void()> onFinished;
    float progress = 0;
    int partsPlaying = 0;
};

}
