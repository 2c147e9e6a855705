#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/battle/hud/DamageLabelArgs.h"
#include "game/ui/animation/EffectList.h"
#include "game/ui/animation/ManualActionUpdater.h"

namespace korvan {

class BikeAssetFeature;
class NamePlates;

// The outcome of one hit over its target: the damage, digit by digit, or a miss, a block or a dodge; and beside it a
// critical burst, a reduction, a barrage's total or the name of who hit. BikeHudLayer::playDamageLabel makes it.
class BikeHudEffectDamageLabel : public engine::Node {
public:
    using DamageType = DamageLabelArgs::DamageType;

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);

    static engine::Ref<BikeHudEffectDamageLabel> create(const AssetToken& token);

    // Once, when it has its parent and its place.
    void playDamageLabel(const DamageLabelArgs& args, NamePlates& plates);
    void updateLabel(float seconds);

    // For a label without auto fade: it fades as soon as its digits have been read.
    void endDamageLabel() { isEndRequested = true; }
    bool getAllowRemoveDamageLabel() const { return allowsRemoval; }

private:
    void showDigits();
    void showEachDigit(Node& row, size_t index);
    void showReductionLabel();
    void showCriticalLabel();
    void showMissLabel();
    void showBlockLabel();
    void showDodgeLabel();
    void showBarrageTotal();
    void showNamePlate(NamePlates& plates);

    engine::QAVNode* addPart(Node& parent, Resources::QAV file, const std::string& lastEvent, int z = 0);
    void after(float seconds, std::function<void()> call);
    void playSound(Resources::Sound sound) const;
    void startFadeOut();
    void finish();

    bool hasSkillLook() const { return hit.isSkill && !hit.isInstant; }
    float getSpacing() const;
    float getScaleOfDigits() const;
    std::string getDigitStyle(std::string_view move) const;

    AssetToken token;
    DamageLabelArgs hit;
    std::string text;
    float delay = 0;
    ManualActionUpdater updater;
    EffectList parts;
    std::vector<engine::QAV::Movie*> shownDigits;
    std::vector<std::function<void()>> fadeActions; // one for each accessory
    bool isFadePending = false;
    bool isEndRequested = false;
    bool allowsRemoval = false;
};

}
