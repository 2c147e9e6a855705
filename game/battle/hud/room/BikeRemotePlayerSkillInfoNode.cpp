/*
 * Fills a window from another player's record and can be called again whenever that record
 * changes. init creates an empty face in each slot, so it has to come before show, which then only
 * sets up a face anew when its unit or artifact is a different one. Waits and remaining uses are
 * first written into the record's own units and artifacts, from which the faces are then
 * refreshed.
 */
#include "game/battle/hud/room/BikeRemotePlayerSkillInfoNode.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/units/skillTexts.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { FIRST_AF_SLOT = 3, FIRST_UNIT_SLOT = 8, USER_NAME = 10, SKILL_DESCRIPTION = 11, SKILL_NAME = 13 };

// With a full soul gauge, that of the form into which the leader can transform.
std::shared_ptr<SkillMaster> findMultiSkill(const PhotonRemotePlayer& player)
{
    const auto& leader = player.units.front();
    if (!leader)
        return nullptr;
    // Without a multi skill for the transformed form, the choice falls through to the leader's
    // present skill.
    if (player.soulGaugeRatio >= 1 && leader->getUnit()->getCanTransform()) {
        if (auto skill = leader->getTransformationMultiSkillMaster())
            return skill;
    }
    return leader->canUseMultiSkillAtMultiQuest() ? leader->getSkill() : nullptr;
}

}

void BikeRemotePlayerSkillInfoNode::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Layout::MultiFriendskillwindow);
}

bool BikeRemotePlayerSkillInfoNode::init(const AssetToken& assetToken)
{
    token = assetToken;
    root = addLayout(*this, token, Resources::Layout::MultiFriendskillwindow);

    // The slots' tags count down.
    const auto fill = [this](auto& faces, int tag) {
        // The reference to the pointer lets the loop store each new face in the array itself. The
        // first unit's face goes to tag 8, the second to tag 7, and the artifacts start at tag 3
        // in the same way.
        for (BikeFaceNode*& face : faces) {
            const auto empty = BikeFaceNode::createWithGenerateAf(token);
            UIUtil::fitAddChild(root->child(tag--), empty);
            face = empty;
        }
    };
    fill(unitFaces, FIRST_UNIT_SLOT);
    fill(afFaces, FIRST_AF_SLOT);
    return true;
}

void BikeRemotePlayerSkillInfoNode::show(const PhotonRemotePlayer& player)
{
    root->write(USER_NAME, player.name);
    for (size_t index = 0; index < player.units.size(); ++index)
        showUnit(player, index);
    for (size_t index = 0; index < player.afs.size(); ++index)
        showAf(player, index);
    showMultiSkill(findMultiSkill(player));
}

void BikeRemotePlayerSkillInfoNode::showUnit(const PhotonRemotePlayer& player, size_t index)
{
    const auto& unit = player.units[index];
    // The cast turns a negative deck position into a huge number, so this one comparison rejects
    // both ends of the range.
    if (!unit || static_cast<size_t>(unit->getDeckPosIndex()) >= unitFaces.size())
        return;

    // Waits are listed in the order of the record's units, while faces are found by deck position.
    // The states are read under the same check, so they must be at least as many as the counts.
    if (index < player.skillWaitCounts.size()) {
        unit->setSkillWait(player.skillWaitCounts[index]);
        unit->setSkillState(player.skillWaitStates[index]);
    }
    BikeFaceNode* face = unitFaces[unit->getDeckPosIndex()];
    if (face->getUnit() != unit)
        face->setUpUnit(unit, true);
    face->updateFaceNode(0, true, true, player.isSkillLocking(unit->getDeckPosIndex()));
}

void BikeRemotePlayerSkillInfoNode::showAf(const PhotonRemotePlayer& player, size_t index)
{
    // A generated artifact stays in the record after it has gone, but its count doesn't.
    const auto& af = player.afs[index];
    const bool isCounted = index < player.afRemainingCounts.size();
    BikeFaceNode* face = afFaces[index];
    // As long as no waits have been listed, a missing count says nothing and the artifact is
    // shown. Afterwards, with three counts for four artifacts, the fourth is hidden.
    face->setVisible(af && (isCounted || player.skillWaitCounts.empty()));
    if (!face->isVisible())
        return;

    if (isCounted)
        af->setRemainingSkillCount(player.afRemainingCounts[index]);
    if (face->getAf() != af)
        face->setUpAf(af, true);
    face->updateAfNode(0, true);
}

void BikeRemotePlayerSkillInfoNode::showMultiSkill(std::shared_ptr<SkillMaster> skill)
{
    // The outer optional tells "nothing written yet" from "no skill": on the first call even a
    // null skill differs from it, so the text for a missing skill gets written.
    if (std::exchange(shownSkill, skill) == std::optional(skill))
        return;
    root->write(SKILL_NAME, skill ? skill->getName() : tableText("multiplay_not_exist_multi_skill"));
    root->write(SKILL_DESCRIPTION, descriptionOrNothing(skill));
}

}
