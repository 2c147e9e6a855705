/*
 * Plays a second party in the tutorial by filling in the kind of record that a remote player has.
 * The constructor builds the units and sums up their HP. Each update() compares the local battle
 * with what it saw last, queues the differences as echoes with a random delay, and writes those
 * that are due into the record.
 */
#include "game/battle/hud/TutorialPartner.h"

#include "game/base/Random.h"
#include "game/base/saturatingInt.h"
#include "game/base/translated.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"

namespace korvan {

namespace {

constexpr float DELAYS[] = { 1, 1.5f, 2 };
constexpr float BUFF_SECONDS = 15;

}

TutorialPartner::TutorialPartner()
{
    record.name = translated("协力者");
    record.playerIndex = PLAYER_INDEX;
    // The index moves on only when a unit was made, so a failed member leaves no gap: the next one
    // takes its place.
    for (int index = 0; const Member& member : PARTY) {
        const JsonPtr row = BikeState::getMultiTutorialUnitJson(index, member.unitMasterId, member.level, 1);
        if (const auto unit = Unit2::create(row.get())) {
            record.units[index] = std::make_shared<BikeUnit>(unit, index, index, false, true);
            record.skillWaitCounts.push_back(record.units[index]->getCurrentSkillInitialWaitCount());
            record.skillWaitStates.push_back(record.units[index]->getSkill() ? SkillState::CHARGING : SkillState::NONE);
            record.maxHp += unit->getMaxHp();
            ++index;
        }
    }
    record.hp = record.limitedMaxHp = record.maxHp;
}

const PhotonRemotePlayer& TutorialPartner::update(float seconds)
{
    const BikeState& state = *BikeState::getInstance();
    // Only a new highest chain is passed on; when the local chain breaks, the partner's count
    // stays.
    if (state.getChain() > highestChain)
        echo(&PhotonRemotePlayer::chainCount, highestChain = state.getChain());
    // The loss is stored on every call but echoed only when it has changed, healing included. With
    // 1200 HP lost, a partner of 5000 goes to 3800; the result stops at 0.
    if (const int lost = state.getMaxHp() - saturatingInt(state.getHp()); std::exchange(damage, lost) != lost)
        echo(&PhotonRemotePlayer::hp, std::max(record.maxHp - lost, 0));

    for (Echo& each : echoes)
        each.secondsLeft -= seconds;
    // Only the front is looked at, so a later echo waits for the earlier ones. One sent at 0 s
    // with a delay of 2 holds back one sent at 0.5 s with a delay of 1 until 2 s. Otherwise an old
    // HP value could overwrite a newer one.
    for (; !echoes.empty() && echoes.front().secondsLeft <= 0; echoes.erase(echoes.begin()))
        record.*echoes.front().field = echoes.front().value;

    // The buff's time runs only while there is a recording time; otherwise the subtraction is
    // skipped.
    if (state.getRecordingTime() && (buffSecondsLeft -= seconds) <= 0)
        record.buffs.clear();
    return record;
}

void TutorialPartner::setBuffed(bool isBuffed)
{
    // Cleared in either case, so a second call starts the 15 seconds afresh instead of adding
    // another buff.
    record.buffs.clear();
    if (!isBuffed)
        return;
    buffSecondsLeft = BUFF_SECONDS;
    record.buffs.push_back({ .element = static_cast<int>(Element::FIRE),
        .enemySkillType = static_cast<int>(EnemySkillType::UNKNOWN),
        .skillComponentType = static_cast<int>(SkillComponentType::BUFF_ATTACK),
        .isMultiBuff = true,
        .isAvailable = true });
}

void TutorialPartner::echo(int PhotonRemotePlayer::* field, int value)
{
    echoes.push_back({ DELAYS[Random::getInstance()->getRandomInt(0, std::ssize(DELAYS) - 1)], field, value });
}

}
