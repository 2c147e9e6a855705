/*
 * Lays the road ahead of the bike and relays it when the battle, the chain, a fever or an enemy
 * calls for other pieces. A stage is chosen per battle, and random pieces of it are appended until
 * enough lies beyond the reader. What the reader has already taken must stay, so changes cut the
 * list at or behind it; marker, where set, is a spot that a recovery or a fever tile holds. Both
 * are indices into parts and have to be kept in step with it.
 */
#include "game/battle/ride/BikeMapSequence.h"

#include "engine/scene/View.h"
#include "game/base/Random.h"
#include "game/base/entryOf.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/stages/StageFeverMaster.h"
#include "game/master/stages/StageMaster.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr int CHAIN_PER_SPEED_RANGE = 10;
constexpr float LAID_BEYOND_THE_SCREEN = 1000;

bool isCaughtUp(const std::shared_ptr<BikeEnemy>& enemy)
{
    return enemy && enemy->getSrcEnemy()->getIsLongDistance() && enemy->getDistance() == 0;
}

struct StageChoice {
    std::shared_ptr<StageMaster> stage;
    bool isClose = false;
};

// A caught-up enemy prefers the close stage but falls back to the ordinary one. isClose stays true
// even then, and the stage can be null, which callers check.
StageChoice chooseStage(int battle)
{
    const BikeQuest& quest = *BikeState::getInstance()->getQuest();
    const bool isClose = isCaughtUp(entryOf(quest.getEnemies(), battle));
    const auto close = isClose ? entryOf(quest.getCloseStageMaster(), battle) : nullptr;
    return { close ? close : entryOf(quest.getStageMasters(), battle), isClose };
}

// Tried in order: the piece of a caught-up enemy, a draw from the battle's pool, one of the common
// fever pieces.
std::shared_ptr<StagePartsMaster> chooseFeverTile(int level)
{
    BikeState& battle = *BikeState::getInstance();
    BikeQuest& quest = *battle.getQuest();
    if (const auto enemy = battle.getCurrentEnemy(); isCaughtUp(enemy)) {
        if (auto close = StagePartsMaster::get(enemy->getSrcEnemy()->getFbsEnemyMaster().fever_stage_parts_master_id()))
            return close;
    }

    auto pool = entryOf(quest.getStageFeverMasters(), battle.getBattleCount());
    if (quest.isRaid() && quest.getIsRaidBoostTime()) {
        pool = quest.getBoostStageFeverMaster();
        // The boost is good for one draw: the flag is used up here, even if the pool then yields
        // nothing.
        quest.setIsRaidBoostTime(false);
    }
    if (auto drawn = pool && level >= 0 ? pool->getRandomMapParts(level) : nullptr)
        return drawn;
    return StagePartsMaster::get("fever0" + std::to_string(Random::getInstance()->getRandomInt(1, 3)));
}

}

int BikeMapSequence::getSpeedRange(int chain)
{
    // Ten links of the chain make one range: 25 gives 2. A negative chain gives 0, a very long one
    // the last level.
    return std::clamp(chain / CHAIN_PER_SPEED_RANGE, 0, StagePool::LEVELS - 1);
}

bool BikeMapSequence::init(bool isResumed, bool isRetry)
{
    BikeState& run = *BikeState::getInstance();
    speedRange = getSpeedRange(run.getChain());

    int battle = std::max(run.getBattleCount(), 0);
    const auto enemy = entryOf(run.getQuest()->getEnemies(), battle);
    if (isResumed && enemy && enemy->getHp() < 1 && !run.enemyIsAlive()) {
        // The enemy was beaten before the run was resumed, so the next battle's stage is loaded.
        // The comparison adds 1, or 0 when no next stage exists and the current one has to do.
        battle += chooseStage(battle + 1).stage != nullptr;
        run.setSavedStagePartsId("");
    }

    loadBattleStage(battle, isResumed, isRetry);
    if (parts.empty())
        return false;
    flatStep = parts.front()->getStepData(0);
    return true;
}

void BikeMapSequence::loadBattleStage(int battle, bool isResumed, bool isRetry)
{
    const auto [stage, isClose] = chooseStage(battle);
    if (!stage)
        return;

    const bool hasEnemysPart =
        std::ranges::any_of(parts, [](const Part& part) { return part->getIsRemovedOnBattleProgression(); });
    const bool movesOn = battleIndex < battle || isClose != isCloseStage;
    // The same stage going on into another battle keeps its road. A piece put in for the enemy
    // prevents that, since it must go when the battle does.
    if (stageMaster && movesOn && !hasEnemysPart && stage->getID() == stageMaster->getID())
        return;

    battleIndex = battle;
    isCloseStage = isClose;
    stageMaster = stage;
    // From here the order of calls is the order of riding: lesson, saved piece, random pieces.
    // stageMaster is already set, as the random draw needs it.
    clearParts();
    if (battle == 0 && !isRetry)
        appendTutorialParts();
    if (isResumed && !isRetry)
        appendSavedPart();
    pushBackRequiredMapPartsInstances();
}

bool BikeMapSequence::isSpecificStage() const
{
    // A next battle without a stage counts as no change. stageMaster must have been loaded before
    // this is asked.
    const auto next = chooseStage(BikeState::getInstance()->getBattleCount() + 1).stage;
    return next && next->getID() != stageMaster->getID();
}

void BikeMapSequence::appendSavedPart()
{
    const BikeState& run = *BikeState::getInstance();
    const auto& elements = run.getStagePartsSpheresElement();
    auto* part = append(StagePartsMaster::get(run.getSavedStagePartsId()), run.getSavedStagePartsIsFever(), elements);
    // Without a usable saved piece the road just begins with random ones.
    if (!part)
        return;

    part->setApplicationSavedPosition(run.getSavedStagePartsLeftPos());
    part->setSpeedRange(std::clamp(run.getSavedStagePartsSpeedRange(), 0, StagePool::LEVELS - 1));
    part->setSlideSpeed(run.getSavedStagePartsSlideSpeed());
    part->setTrapDamage(run.getSavedStagePartsTrapDamage());
    part->setIsRemovedOnBattleProgression(run.getSavedStagePartsIsRemovedOnBattleProgression());

    // A piece that was ridden into its last stretch is over.
    const auto* zone = part->getSafetyZoneLeftSide(part->getApplicationSavedPosition());
    // In a piece of 40 blocks, a zone at column 36 with width 4 reaches 40, so the piece is taken
    // out again.
    if (zone && zone->column + zone->width >= part->getPartsLength())
        parts.pop_back();
}

BikeMapPartsInstance* BikeMapSequence::append(
    std::shared_ptr<StagePartsMaster> master, bool isFever, std::span<const Element> elements)
{
    if (!master || master->getPartsLength() < 1)
        return nullptr;
    const auto spheres = BikeState::getInstance()->getQuest()->getQuestMaster()->getSphereMaster();
    return parts.emplace_back(engine::make<BikeMapPartsInstance>(std::move(master), isFever, spheres.get(), elements));
}

bool BikeMapSequence::pushBackMapPartsInstance()
{
    auto* part = append(stageMaster->getRandomMapParts(speedRange));
    if (part)
        part->setSpeedRange(speedRange);
    // False when the stage gave no usable piece, which ends the filling loop.
    return part;
}

void BikeMapSequence::pushBackRequiredMapPartsInstances()
{
    const auto needsMore = [this] {
        int blocks = 0;
        // The reader's own piece isn't counted, as part of it may be used up.
        for (int index = reader.part + 1; index < getPartCount(); ++index)
            blocks += parts[index]->getPartsLength();
        // Exactly enough still asks for more: on a screen of 640 with blocks of 40, 41 blocks make
        // 1640, and another piece is laid.
        return blocks * road::BLOCK_WIDTH <= engine::visibleSize().width + LAID_BEYOND_THE_SCREEN;
    };
    while (needsMore() && pushBackMapPartsInstance()) {}
}

void BikeMapSequence::clearParts()
{
    parts.clear();
    // These index into the list just emptied and would point at pieces that are gone.
    reader = flatStart = stageStart = {};
    marker.reset();
    tutorialPartsCount = 0;
    lastTutorialEvent = { 0, -1 };
}

void BikeMapSequence::keepParts(int count)
{
    // The clamp keeps resize from growing the list, which would add null pieces.
    parts.resize(std::clamp(count, 0, getPartCount()));
}

// The reader's part becomes the last one, and ends at that length.
void BikeMapSequence::shortenReadPart(int length)
{
    keepParts(reader.part + 1);
    parts.back()->setPartsLength(length);
    // A reader at the cut has nothing left to read there and goes to the start of the next piece:
    // { 2, 7 } cut at 7 becomes { 3, 0 }. That piece may not exist yet. If a flat road is coming,
    // the stage has to resume at the same new place.
    if (reader.block < length)
        return;
    reader = { reader.part + 1, 0 };
    if (isFlatRoadAhead())
        stageStart = reader;
}

void BikeMapSequence::updateSpeedRangeByChain(int chain)
{
    // A lesson's pieces are fixed, so the chain doesn't touch the road while they last.
    if (getSpeedRange(chain) == speedRange || tutorialPartsCount > 0)
        return;

    speedRange = getSpeedRange(chain);
    if (isFlatState()) {
        clearParts();
    } else if (reader.block == 0 && BikeState::getInstance()->getInsertedEnemyPart().empty()) {
        // Nothing of the reader's piece has been taken yet, so it can go too, unless an enemy's
        // piece is inserted.
        keepParts(reader.part);
    } else if (reader.part < getPartCount()) {
        // The new pieces join at the next safety zone that no recovery is waiting to pass.
        const BikeMapPartsInstance& part = *parts[reader.part];
        const Place from = std::max(reader, marker.value_or(reader));
        // With the reader at { 1, 5 } and the marker at { 1, 12 }, the search starts at 12. A
        // marker in a later piece leaves this one at full length, as does a piece without a
        // further zone.
        int end = from.part == reader.part ? from.block : part.getPartsLength();
        while (end < part.getPartsLength() && !part.getSafetyZone(end, true))
            ++end;
        shortenReadPart(end);
    }
    pushBackRequiredMapPartsInstances();
}

void BikeMapSequence::prepareKnockback()
{
    clearParts();
    changeState(BikeMapState::Flat);
    // Position and flat blocks start from zero together, since blockAt and locate count from them.
    currentPosition = 0;
    flatBlockCount = 0;
    flatStep = { BikeMapStepType::NORMAL };
    pushBackRequiredMapPartsInstances();
}

void BikeMapSequence::insertEnemyStage(const std::string& partsId, int slideSpeed, int trapDamage)
{
    auto master = StagePartsMaster::get(partsId);
    if (!master)
        return;

    // Cleared only now that the piece is known to exist; an unknown id leaves the road as it was.
    clearParts();
    if (auto* part = append(std::move(master))) {
        // The flag makes loadBattleStage lay a new road even if the next battle has the same
        // stage.
        part->setIsRemovedOnBattleProgression(true);
        part->setSlideSpeed(slideSpeed);
        part->setTrapDamage(trapDamage);
    }
    pushBackRequiredMapPartsInstances();
}

void BikeMapSequence::insertFeverTile(int feverLevel)
{
    auto master = chooseFeverTile(feverLevel);
    if (!master)
        return;

    if (marker)
        keepParts(marker->part + (marker->block > 0));
    else if (reader.part < getPartCount())
        shortenReadPart(reader.block);

    if (auto* tile = append(std::move(master), true)) {
        tile->setSpeedRange(speedRange);
        // While the marker stays at the tile's start, another fever replaces this tile instead of
        // following it.
        marker = Place{ getPartCount() - 1, 0 };
        feverPartsMasterLength = static_cast<int>(tile->getPartsLength() * road::BLOCK_WIDTH);
    }
}

}
