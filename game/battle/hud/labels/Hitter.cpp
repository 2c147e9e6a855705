/*
 * Turns the arguments of a hit into the player, unit and artifact to show. A player index below 1
 * means the local player, read from the battle state, and others are searched for among the remote
 * players of the room.
 */
#include "game/battle/hud/labels/Hitter.h"

#include "game/base/entryOf.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/PhotonRemotePlayer.h"
#include "game/battle/rules/BikeState.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

std::optional<Hitter> pick(const DamageLabelArgs& hit, Hitter hitter, const auto& units, const auto& afs)
{
    const bool isSkill = !hit.skillName.empty();
    // Without a skill name the index only tells that there is a unit: 3 then picks entry 0, while
    // with a skill it picks entry 3.
    if (hit.unitIndex != -1)
        hitter.unit = entryOf(units, isSkill ? hit.unitIndex : 0);
    if (isSkill)
        hitter.af = entryOf(afs, hit.afIndex);
    return hitter.unit || hitter.af ? std::optional(hitter) : std::nullopt;
}

}

std::optional<Hitter> Hitter::find(const DamageLabelArgs& hit)
{
    const PhotonManager& room = *PhotonManager::getInstance();
    if (hit.playerIndex < 1) {
        const BikeState& state = *BikeState::getInstance();
        return pick(
            hit, { room.getPlayerIndex(), UserData::getInstance()->getName() }, state.getUnits(), state.getAfs());
    }
    for (const auto& player : room.getRemotePlayers()) {
        if (player->playerIndex == hit.playerIndex)
            return pick(hit, { hit.playerIndex, player->name }, player->units, player->afs);
    }
    return std::nullopt;
}

}
