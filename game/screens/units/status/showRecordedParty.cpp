/*
 * Turns the plain values of a recorded party back into units and artifacts, and hangs their
 * thumbnails in the slots of a layout. The asset gathering and the display both rebuild through
 * `makeRecordedUnit` and `getRecordedArtifacts`, so they agree on which entries are there. An
 * entry whose master data is not found becomes null and its slot is left without a thumbnail.
 * Presses on a thumbnail open the status page of the unit or artifact.
 */
#include "game/screens/units/showRecordedParty.h"

#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/ArtifactStatusScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

// Null means that the master id is not known here, and the callers must check for it.
std::shared_ptr<Unit2> makeRecordedUnit(const RecordedParty::Unit& unit)
{
    if (!getNamed<UnitMaster>(unit.masterId))
        return nullptr;
    return std::make_shared<Unit2>(unit.masterId, unit.level, unit.skillLevel, unit.limitBreakRank, unit.abilities);
}

std::array<std::shared_ptr<Artifact>, 3> getRecordedArtifacts(const RecordedParty& party)
{
    std::array<std::shared_ptr<Artifact>, 3> artifacts;
    const auto leader = makeRecordedUnit(party.getUnits()[RecordedParty::LEADER]);
    // The leader decides how many artifacts count, and without a leader none do. With 2 slots,
    // indexes 0 and 1 are filled and index 2 stays null.
    const size_t room = leader ? leader->getArtifactSlot() : 0;
    for (size_t index = 0; index < std::min(room, artifacts.size()); ++index) {
        const auto artifact = Artifact::create(party.getArtifacts()[index]);
        artifacts[index] = artifact->getArtifactMaster() ? artifact : nullptr;
    }
    return artifacts;
}

void addRecordedPartyAssets(AssetNames& files, const RecordedParty& party)
{
    for (int slot = RecordedParty::LEADER; slot < RecordedParty::FRIEND; ++slot) {
        if (const auto unit = makeRecordedUnit(party.getUnits()[slot]))
            UnitNode::getRequiredContentAssets(files, unit);
    }
    for (const auto& artifact : getRecordedArtifacts(party)) {
        if (artifact)
            ArtifactNode::getRequiredContentAssets(files, artifact);
    }
}

UnitNode* showRecordedUnit(
    engine::Node* slot, const AssetToken& token, const RecordedParty::Unit& recorded, bool isShared)
{
    const auto unit = makeRecordedUnit(recorded);
    if (!unit)
        return nullptr;
    const auto thumbnail = UnitNode::create(token);
    thumbnail->setUnit(unit);
    thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
    // This is the default for a recorded unit. `showRecordedParty` replaces it with one that
    // passes false when the party is the player's own.
    thumbnail->setOnLongPressed([](const auto& held) { UnitStatusScene::showRecordedUnit(held, true); });
    if (isShared)
        thumbnail->setMultiSkillIconSpriteVisible();
    UIUtil::fitAddChild(slot, thumbnail);
    return thumbnail;
}

void showRecordedParty(LayoutLoaderNode& layout, const AssetToken& token, const RecordedParty& party,
    const PartySlots& slots, bool isShared)
{
    for (size_t index = 0; index < slots.units.size(); ++index) {
        // Only the first slot can get the multi skill icon, and only in a shared party.
        UnitNode* unit =
            showRecordedUnit(layout.child(slots.units[index]), token, party.getUnits()[index], isShared && index == 0);
        if (!unit)
            continue;
        if (slots.isOwn)
            unit->setOnLongPressed([](const auto& held) { UnitStatusScene::showRecordedUnit(held, false); });
        // This must follow the choice of handler above, because it takes over whichever one is
        // set. The handler is copied into `openPage` before it is cleared, so the same page opens
        // at a tap and no longer at a long press.
        if (slots.opensAtTap) {
            const auto openPage = [unit, open = unit->getOnLongPressed()] { open(unit->getUnit()); };
            unit->setOnLongPressed({});
            listenForPresses(*unit, { .onStayedInside = openPage });
        }
    }

    const auto artifacts = getRecordedArtifacts(party);
    for (size_t index = 0; index < artifacts.size(); ++index) {
        // A tag of 0 means that the layout has no place for this artifact.
        if (!artifacts[index] || slots.artifacts[index] == 0)
            continue;
        const auto thumbnail = ArtifactNode::create(token);
        thumbnail->setFavoriteSpriteEnabled(false);
        thumbnail->setArtifact(artifacts[index]);
        thumbnail->setOnLongPressed([transition = slots.toArtifact](const auto& held) {
            MenuSound::play(MenuSound::DECIDE01);
            ArtifactStatusScene::show(held, false, {}, transition);
        });
        UIUtil::fitAddChild(layout.child(slots.artifacts[index]), thumbnail);
    }
}

}
