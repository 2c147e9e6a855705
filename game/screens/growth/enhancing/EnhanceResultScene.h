#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/base/Resources.h"
#include "game/platform/sound/CountingSound.h"
#include "game/screens/growth/enhancing/GrowthTrack.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class ExceedLimitGaugeNode;
class FlashingPortrait;

// What an enhancement has made of a unit. Its limit breaks, then a bar runs through its levels, then one through those
// of its skill. A tap hurries each step on, and skipping shows the end at once.
class EnhanceResultScene : public SceneBase {
public:
    using Unit = std::shared_ptr<Unit2>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);

private:
    enum class ResultState { LIMIT_BREAK, BAR_RUNS, LEVEL_UP, FINISHED };

    void showFrame();
    void showBefore();
    void showAfter(int level, int skillLevel);
    void write(int tag, const std::string& text);
    void writeAfter(int label, int arrow, const std::string& text);
    void onOkPressed();

    // The sequence: EnhanceResultSequence.cpp

    void addTracks();
    void start();
    void endLimitBreak();
    void showLimitBreak();
    void startTrack(GrowthTrack& next);
    void runBar();
    void onBarEnd();
    void onLevelUp();
    void onTrackEnd();
    void afterSeconds(float seconds, Callback next);
    void onTapped();
    void onSkipPressed();
    void finish();

    engine::Ref<engine::QAVNode> play(Resources::QAV file, const char* label);
    void present(Resources::QAV file);
    void hidePresentation();

    AssetToken token;
    Unit before;
    Unit after;
    engine::Ref<LayoutLoaderNode> layout;
    FlashingPortrait* portrait = nullptr;
    ExceedLimitGaugeNode* limitBreakGauge = nullptr;
    GrowthTrack levels;
    GrowthTrack skillLevels;
    GrowthTrack* running = nullptr;
    ResultState state = ResultState::LIMIT_BREAK;
    engine::Ref<engine::QAVNode> presentation;
    CountingSound countUpSound;
    Lock lock;
};

}
