#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/platform/sound/CountingSound.h"
#include "game/screens/growth/enhancing/GrowthTrack.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class ExceedLimitGaugeNode;
class FlashingPortrait;
class Unit2;

// How the result of an enhancement unfolds: the limit breaks, then a bar runs through the unit's levels, then one
// through those of its skill. It plays on the layout of its screen, and shows the movies over it.
class EnhanceResultSequence : public engine::Node {
public:
    using Unit = std::shared_ptr<Unit2>;

    EnhanceResultSequence(AssetToken token, Unit before, Unit after, const engine::Ref<LayoutLoaderNode>& layout);

    std::function<void(int level, int skillLevel)> onGrown;
    std::function<void()> onFinished;

    void start();
    // Ends the step that is shown.
    void hurryOn();
    void skip();

private:
    enum class ResultState { LIMIT_BREAK, BAR_RUNS, LEVEL_UP, FINISHED };

    void addPortrait();
    void addTracks();
    void endLimitBreak();
    void showLimitBreak();
    void startTrack(GrowthTrack& next);
    void runBar();
    void onBarEnd();
    void onLevelUp();
    void onTrackEnd();
    void afterSeconds(float seconds, std::function<void()> next);
    void finish();

    engine::Ref<engine::QAVNode> play(Resources::QAV file, const char* label);
    void present(Resources::QAV file);
    void hidePresentation();

    AssetToken token;
    Unit before;
    Unit after;
    engine::Ref<LayoutLoaderNode> layout;
    FlashingPortrait* portrait = nullptr;
    ExceedLimitGaugeNode* limitBreakGauge = nullptr; // null for a unit that has no limit to break
    GrowthTrack levels;
    GrowthTrack skillLevels;
    GrowthTrack* running = nullptr;
    ResultState state = ResultState::LIMIT_BREAK;
    engine::Ref<engine::QAVNode> presentation;
    CountingSound countUpSound;
};

}
