/*
 * Picks the music that fits the battle at this moment and starts it. The sources are asked in
 * order of rank: the last seconds of a time limit, an enemy that has come close, then a
 * transformed unit or a changed enemy, and at last the quest's row for the current battle. A
 * BattleMusic without names means that a source has nothing to offer, which lets the next one have
 * its turn.
 */
#include "game/battle/scene/run/battleMusic.h"

#include "game/assets/assetPath.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/BattleRun.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/playMusic.h"

namespace korvan {

namespace {

struct BattleMusic {
    std::string masterId;
    std::string file;
    std::optional<float> volume; // only for the ringing of a time limit's last seconds

    // Either name is enough, so a row that has only a path still counts as a choice.
    bool isNamed() const { return !masterId.empty() || !file.empty(); }
};

constexpr float HURRY_SECONDS = 10;
constexpr int LOUD_HURRY_SECONDS = 5;

BattleMusic musicOfTransformation(const BikeState& battle)
{
    // The cast turns a negative index into a huge one, so the single comparison with the size
    // covers both ends.
    const auto index = static_cast<size_t>(battle.getTransformedUnitIndex());
    const auto before =
        index < battle.getUnits().size() ? battle.getUnits()[index]->getBeforeTransformationUnit() : nullptr;
    const auto row = before ? before->getUnit()->getUnitTransformationMaster() : nullptr;
    return row ? BattleMusic{ row->getBgmMasterId(), row->getBgmPath() } : BattleMusic{};
}

BattleMusic musicOfBattle(const BikeState& battle)
{
    const auto battles = battle.getQuest()->getQuestMaster()->getFbsQuest().quest_battles();
    const auto index = static_cast<size_t>(battle.getBattleCount());
    if (index >= battles.size())
        return {};
    return { battles[index].music_master_id(), battles[index].bgm_path() };
}

BattleMusic chooseBattleMusic(const BikeState& battle)
{
    // A limit of 0 or less means that there is none. With a limit of 60, this begins once more
    // than 50 seconds have been played.
    if (battle.getTimeLimit() > 0 && battle.getTimeLimit() - battle.getTotalPlayLimitTime() < HURRY_SECONDS) {
        // With 8 seconds remaining the volume is 0.3, with 4 it is 0.75.
        const float volume = battle.getTotalRemainSeconds() < LOUD_HURRY_SECONDS ? 0.75f : 0.3f;
        return { .file = Resources::getPath(Resources::Sound::Tinnitus), .volume = volume };
    }

    BattleMusic ofEnemy;
    if (const auto enemy = battle.getCurrentEnemy()) {
        const auto row = enemy->getSrcEnemy()->getFbsEnemyMaster();
        const BattleMusic close{ row.close_bgm_master_id(), row.close_bgm_path() };
        // Returning here puts the close music above a transformation's, even where the
        // transformation is preferred.
        if (enemy->getSrcEnemy()->getIsLongDistance() && enemy->getDistance() == 0 && close.isNamed())
            return close;
        if (battle.getIsModeChangeEnemy() || battle.getIsChangeHpPhaseEnemy())
            ofEnemy = { row.bgm_master_id(), row.bgm_path() };
    }

    const BattleMusic ofUnit = musicOfTransformation(battle);
    // The preference matters only when both the unit and the enemy have music. Without it the
    // enemy's wins.
    const bool isUnitPreferred = battle.getPrefferedBgmType() == BikeState::PrefferedBgm::TRANSFORMATION;
    if (ofUnit.isNamed() && (isUnitPreferred || !ofEnemy.isNamed()))
        return ofUnit;
    return ofEnemy.isNamed() ? ofEnemy : musicOfBattle(battle);
}

}

void playBattleBgm(const BattleRun& run)
{
    // Cleared before the check for a leader skill, so that the request doesn't stay open while
    // that skill's music goes on.
    run.battle.setRequireToUpdateBgm(false);
    if (run.hasLeaderSkillBgm)
        return;
    const BattleMusic music = chooseBattleMusic(run.battle);
    // Only the time limit's music carries a volume. It has a file but no master id, so it goes
    // straight to the engine.
    if (music.volume)
        BgmEngine::getInstance()->play(
            assetPath(run.token, music.file), true, 0, 0, 0, *music.volume, BgmEngine::USUAL_FADE_OUT);
    else
        playMusic(run.token, music.masterId, music.file);
}

}
