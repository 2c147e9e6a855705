/*
 * Gathers the names of what a battle has to have loaded, adding them to the set that the caller
 * hands in. One half asks the layers for what they need whatever the quest is; the other goes by
 * the features of the coming battle, and then by the quest, the boss and the units held in
 * BikeState. Most of the work is passed on to the classes that own the assets, so a layer that
 * needs something new names it itself. Both halves also ask the run's BattleScript whether it can
 * be paused, so their answers depend on the script in force when they are called.
 */
#include "game/battle/scene/BikeScene.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/battle/actions/renderers.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikePauseMenuLayer.h"
#include "game/battle/hud/BikeRemoteUnitLayer.h"
#include "game/battle/hud/BikeTutorialLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/SpecialSkillAnimLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/lessons/storyIds.h"
#include "game/battle/stages/BikeFeverBackgroundLayer.h"
#include "game/battle/stages/BikeMultiSkillBackgroundLayer.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/raids/bosses/RaidResistGroupMaster.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/screens/results/LoseDialogLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

namespace {

using Sound = Resources::Sound;

// For features that need a single sound and nothing else from here. DEATH_TIMER needs an animation
// as well, which getRequiredContentAssets adds after its loop over this table.
constexpr std::pair<BikeAssetFeature::Feature, Sound> FEATURE_SOUNDS[] = {
    { BikeAssetFeature::POISON, Sound::SkillPoisonimpact },
    { BikeAssetFeature::DEATH_TIMER, Sound::Scythe },
    { BikeAssetFeature::LONG_DISTANCE, Sound::BigbossChangemode },
    { BikeAssetFeature::TRAP_RUBBLE, Sound::Knockback },
    { BikeAssetFeature::TIME_LIMIT, Sound::Tinnitus },
};

// Adds the animations named by the boss's resists. A quest without a raid boss, or a boss without
// a resist group, adds nothing.
void addRaidAssets(AssetNames& names, const BikeQuest& quest)
{
    const auto& boss = quest.getRaidEnemyMaster();
    const auto resists = boss ? boss->getRaidResistGroupMaster() : nullptr;
    if (!resists)
        return;
    for (const auto& resist : resists->getRaidResistMasterList()) {
        // A resist may come without an animation; its empty path must not end up among the names
        // to load.
        if (resist && !resist->getConvertSkillQavPath().empty())
            names.insert(resist->getConvertSkillQavPath());
    }
}

// A leader skill may lend the party another unit's voice.
void addLentVoices(AssetNames& names, const BikeUnits& units)
{
    for (const auto& unit : units) {
        for (const auto& component : unit->getLeaderSkillComponents()) {
            // Just the first value names a voice: of the values "12" and "30", the voice of "12"
            // is added and "30" is ignored. The test for an empty list has to come before front(),
            // which has no meaning on one.
            const auto values = component->getMaster()->getSubValueStringList();
            if (component->getType() == LeaderSkillType::CHANGE_VOICE && !values.empty())
                UnitVoiceEngine::getRequiredContentAssets(names, UnitVoiceMaster::get(values.front()));
        }
    }
}

// The quest must be set, as it is used here untested; getRequiredContentAssets checks it before
// the call.
void addAssetsOfRun(AssetNames& names, const BikeState& battle)
{
    const QuestMaster& row = *battle.getQuest()->getQuestMaster();
    BikeQuestSoundProxy::getRequiredContentAssets(names, row.getSoundMasterId());
    BattleVoiceEngine::getRequiredContentAssets(names, row.getFbsQuest().special_voice_battle_master_id());
    addRaidAssets(names, *battle.getQuest());
    addLentVoices(names, battle.getUnits());
    // Units that transform are kept in a list of their own, so a voice lent by a transformed
    // leader would not be found through the first list.
    addLentVoices(names, battle.getAfterTransformationUnits());
}

}

void BikeScene::getRequiredAssets(AssetNames& names)
{
    BikeSoundController::getRequiredAssets(names);
    BikeFeverBackgroundLayer::getRequiredAssets(names);
    BikeEnemyLayer::getRequiredAssets(names);
    BikeUnitLayer::getRequiredAssets(names);
    BikeHudLayer::getRequiredAssets(names);
    BikeHudEffectLayer::getRequiredAssets(names);
    SpecialSkillAnimLayer::getRequiredAssets(names);
    BikeTypographyLayer::getRequiredAssets(names);
    // The same question guards two more layers in getRequiredContentAssets. The typography's basic
    // assets are asked for above in either case, and just its content depends on the answer.
    if (BattleScript::ofRun().canBePaused()) { // else it ends by its script
        BikePauseMenuLayer::getRequiredAssets(names);
        RaidRescueDialog::getRequiredAssets(names);
        LoseDialogLayer::getRequiredAssets(names);
    }
    CommonDialog::getRequiredAssets(names);
    BikeActionController::getRequiredAssets(names);
    BikeTutorialLayer::getRequiredAssets(names);
    addAssets(names, Sound::Fall, Resources::QAV::Dive);
}

void BikeScene::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    NovelLayer::getRequiredContentAssets(names, SOUL_STORY_ID);
    getRequiredRendererAssets(names, features);
    BikeSoundController::getRequiredContentAssets(names, features);
    BikeEnemyLayer::getRequiredContentAssets(names, features);
    BikeHudLayer::getRequiredContentAssets(names, features);
    BikeHudEffectLayer::getRequiredContentAssets(names, features);
    BikeActionController::getRequiredContentAssets(names, features);
    SpecialSkillAnimLayer::getRequiredContentAssets(names, features);
    // The layer of the other players' units is left out of getRequiredAssets, since a run is known
    // to be shared only by its features.
    if (features.getFeatureAvailable(BikeAssetFeature::MULTIPLAYER))
        BikeRemoteUnitLayer::getRequiredAssets(names);
    if (BattleScript::ofRun().canBePaused()) {
        BikeMultiSkillBackgroundLayer::getRequiredContentAssets(names, features);
        BikeTypographyLayer::getRequiredContentAssets(names, features);
    }

    // With DEATH_TIMER as the one available feature, the loop adds Scythe and skips the other four
    // rows, and the line after it adds DeathDamage.
    for (const auto& [feature, sound] : FEATURE_SOUNDS) {
        if (features.getFeatureAvailable(feature))
            addAssets(names, sound);
    }
    if (features.getFeatureAvailable(BikeAssetFeature::DEATH_TIMER))
        addAssets(names, Resources::QAV::DeathDamage);
    // BikeState itself must exist by now, while its quest may still be unset. Then the names end
    // with what the features ask for.
    if (const BikeState& battle = *BikeState::getInstance(); battle.getQuest())
        addAssetsOfRun(names, battle);
}

}
