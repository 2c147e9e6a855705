/*
 * Creates a battle's layers in a fixed stacking order, steps them and takes them away again. One
 * list owns them, while the named pointers only give access and are valid until the removal.
 * Building must have succeeded before any update, because the updates use nearly all pointers
 * unchecked. A failed build leaves the layers it could make in the scene, and the removal clears
 * those as well.
 */
#include "game/battle/scene/run/BattleLayers.h"

#include "engine/base/Log.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/battle/hud/BikeBackgroundEffectLayer.h"
#include "game/battle/hud/BikeBlackOutLayer.h"
#include "game/battle/hud/BikeColorBlinkLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeFieldEffectLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeRemoteUnitLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/SpecialSkillAnimLayer.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/battle/stages/BikeFeverBackgroundLayer.h"
#include "game/battle/stages/BikeMultiSkillBackgroundLayer.h"
#include "game/battle/stages/StageCatalogue.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

bool BattleLayers::build(engine::Node& scene, const AssetToken& token, const BikeQuest& quest)
{
    bool isComplete = true;
    const auto add = [&](const auto& layer, int z) {
        // Once false, it stays false, but the building goes on. If the layers at 8 and 13 both
        // fail, both are logged, and the call still returns false.
        isComplete = isComplete && layer;
        if (layer)
            scene.addChild(all.emplace_back(layer), z);
        else
            engine::logWarning("The battle lacks its layer {}", z);
        return layer.get();
    };

    const QuestMaster& row = *quest.getQuestMaster();
    sound = add(BikeSoundController::create(token), 0);
    background = add(StageCatalogue::createBackgroundLayer(row, token), 0);
    fieldEffect = add(BikeFieldEffectLayer::create(token), 1);
    feverBackground = add(BikeFeverBackgroundLayer::create(token), 2);
    blackOut = add(BikeBlackOutLayer::create(), 3);
    if (quest.isMultiplay())
        multiSkillBackground = add(BikeMultiSkillBackgroundLayer::create(token), 4);
    backgroundEffect = add(BikeBackgroundEffectLayer::create(), 5);
    battleAnim = add(engine::make<engine::Layer>(), 6);
    // Only some stages have this layer, so its absence is tested before add, which would count it
    // as a failure.
    if (const auto sea = StageCatalogue::createBackgroundSubLayer(row, token))
        backgroundSub = add(sea, 7);
    enemy = add(BikeEnemyLayer::create(token), 8);
    unit = add(BikeUnitLayer::create(token), 9);
    if (quest.isMultiplay())
        remoteUnit = add(BikeRemoteUnitLayer::create(token), 10);
    unitEffect = add(BikeUnitEffectLayer::create(token), 11);
    action = add(StageCatalogue::createActionLayer(row, token), 12);
    hud = add(BikeHudLayer::create(token, row.getFbsQuest().character_type()), 13);
    hudEffect = add(BikeHudEffectLayer::create(token), 14);
    colorBlink = add(BikeColorBlinkLayer::create(), 15);
    // The gap up to 22 is for what the scene lays over the battle: story 19, lose screen 20 and
    // tutorial 21 come above the typography but below the cut-ins.
    typography = add(BikeTypographyLayer::create(token), 17);
    specialSkill = add(SpecialSkillAnimLayer::create(token), 22);
    // Must come before the set-up below, which uses the pointers without asking.
    if (!isComplete)
        return false;

    const auto features = quest.getAssetFeature();
    if (features->getFeatureAvailable(BikeAssetFeature::TRAP_PLUMECRASH))
        sound->loadPlumecrashsSound();
    if (features->getFeatureAvailable(BikeAssetFeature::TRAP_WHISKERTON))
        sound->loadWhiskertonSound();
    action->setUpSphereNode(StageCatalogue::getSphereSetId(row));
    action->setBikeSoundController(sound);
    hud->setVisible(false);
    // The layers are hidden, not left out, since update steps the two effect layers in this mode
    // too.
    if (UserSettings::isBattleLightweightMode()) {
        fieldEffect->setVisible(false);
        backgroundEffect->setVisible(false);
        battleAnim->setVisible(false);
    }
    return true;
}

void BattleLayers::remove()
{
    // Detaches first, as the reset below empties the list. After it all pointers are null, and no
    // update may run until build has succeeded again.
    for (const auto& layer : all)
        layer->removeFromParent();
    *this = {};
}

// Remote units are missing here because BikeScene::update steps them itself, even in frames that a
// cut-in holds.
void BattleLayers::update(float seconds) const
{
    action->updateFrameOut(seconds);
    backgroundEffect->updateEffect(seconds);
    fieldEffect->update(seconds);
    feverBackground->updateFeverBackground(background, seconds);
    if (multiSkillBackground)
        multiSkillBackground->updateMultiSkillBackground(seconds);
    enemy->updateEnemyLayer(seconds, action->getPositionY());
    // The enemy layer gets the ride field's height in every step, so the two can move together.
    blackOut->updateBlackOutLayer(seconds);
    unit->updateUnitLayer(seconds);
    unitEffect->updateUnitEffectLayer(seconds);
    updateHud(seconds);
    colorBlink->updateColorBlinkLayer(seconds);
    typography->updateTypographyLayer(seconds);
}

void BattleLayers::updateHud(float seconds) const
{
    hud->updateHudLayer(seconds);
    // Follows the hud's own update, since the effects are given the hud and so see its state of
    // this frame.
    hudEffect->updateHudEffectLayer(hud, seconds);
}

}
