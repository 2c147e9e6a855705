#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/animation/EffectSlot.h"

#include <array>

namespace korvan {

class BikeAssetFeature;

// The big texts of a battle, with the jingles, voices and music that go with them. Showing one again replaces it.
class BikeTypographyLayer : public engine::Layer {
public:
    static engine::Ref<BikeTypographyLayer> create(const AssetToken& token)
    {
        return engine::create<BikeTypographyLayer>(token);
    }
    bool init(const AssetToken& token);

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const BikeAssetFeature& features);

    void updateTypographyLayer(float seconds);

    // Nothing for the last battle, which gets the warning; `onEnd` doesn't run then.
    void showBattleStartAnimation(std::function<void()> onEnd = {});
    void showWarningAnimation();
    // Neither shows anything in a raid.
    void showWinAnimation() { showVictory(WIN); }
    void showCongratulationsAnimation() { showVictory(CONGRATULATIONS); }
    void showLoseAnimation();
    void showBattleClearAnimation(std::function<void()> onEnd);
    void showFeverModeAnimation(int chainCount, bool isBoost);
    void hideFeverModeAnimation();
    void showRaidTimeUpAnimation(bool isLastBattle);

private:
    enum Text { WIN, LOSE, CONGRATULATIONS, BATTLE_START, WARNING, BATTLE_CLEAR, FEVER, RAID_TIME_UP, TEXT_COUNT };

    engine::QAVNode* show(Text text, Resources::QAV file, std::function<void()> onEnd = {});
    void showVictory(Text text);

    AssetToken token;
    std::array<EffectSlot, TEXT_COUNT> texts;
};

}
