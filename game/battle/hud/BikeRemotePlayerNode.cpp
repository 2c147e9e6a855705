/*
 * Passes a player's record on to two helpers that share one layout: the view draws the figures,
 * and the balloon announces units and skills. updateNode steps both and feeds the view, from the
 * scripted partner if there is one and otherwise from PhotonManager by player number. The
 * balloon's calls come from outside as things happen and don't touch the figures.
 */
#include "game/battle/hud/BikeRemotePlayerNode.h"

#include "game/assets/assetPath.h"
#include "game/battle/hud/SoulGaugeNode.h"
#include "game/battle/hud/TutorialPartner.h"
#include "game/battle/hud/room/RemoteBalloon.h"
#include "game/battle/hud/room/RemotePartyView.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

std::string getPicture(const BikeUnit& unit)
{
    return unit.getUnit()->getUnitMaster()->getFrameImagePath();
}

}

void BikeRemotePlayerNode::getRequiredAssets(AssetNames& names)
{
    using enum Resources::QAV;
    BikeBuffNode::getRequiredAssets(names);
    SoulGaugeNode::getRequiredAssets(names);
    addAssets(names, Resources::Layout::MultiFriendwindowHorizontal, Resources::Font::UIStroke, MultiFever,
        MultiSkillThumbnailEffect, HpDamage, MultiChain, MultiChainEnhanced);
}

Ref<BikeRemotePlayerNode> BikeRemotePlayerNode::create(
    const AssetToken& token, int playerIndex, int playerNr, bool isTutorial, bool hasTransformableUnit)
{
    return engine::create<BikeRemotePlayerNode>(token, playerIndex, playerNr, isTutorial, hasTransformableUnit);
}

// Both are defined here, where the helpers' headers are included: the class's own header only
// declares those types, and a unique_ptr needs the whole type to delete its object.
BikeRemotePlayerNode::BikeRemotePlayerNode() = default;
BikeRemotePlayerNode::~BikeRemotePlayerNode() = default;

bool BikeRemotePlayerNode::init(
    const AssetToken& token, int index, int number, bool isTutorial, bool hasTransformableUnit)
{
    playerIndex = index;
    playerNr = number;
    auto* root = addLayout(*this, token, Resources::Layout::MultiFriendwindowHorizontal);
    setCascadeOpacityEnabled(true);

    view = std::make_unique<RemotePartyView>(token, *root, hasTransformableUnit);
    balloon = std::make_unique<RemoteBalloon>(token, *root);
    if (isTutorial) {
        partner = std::make_unique<TutorialPartner>();
        view->startWithHp(partner->getRecord().hp);
    }
    // A step of no length fills in the figures at once, so the panel has them before its first
    // real update.
    updateNode(0);
    return true;
}

void BikeRemotePlayerNode::updateNode(float seconds)
{
    balloon->update(seconds);
    view->update(seconds);
    // If the room has no player of this number, neither branch runs and the panel keeps the
    // figures it last showed.
    if (partner) {
        view->show(partner->update(seconds)); // whose HP only echo the player's own: no danger
    } else if (const auto player = PhotonManager::getInstance()->getRemotePlayer(playerNr)) {
        view->show(*player);
        view->showDanger(*player);
    }
}

void BikeRemotePlayerNode::showBaloonReady(const std::shared_ptr<BikeUnit>& unit, bool isTransformation)
{
    using enum RemoteBalloon::Kind;
    if (unit)
        balloon->show(isTransformation ? READY_TO_TRANSFORM : READY, unit->getIndex(), getPicture(*unit));
}

void BikeRemotePlayerNode::showBaloonSkill(
    const std::shared_ptr<BikeUnit>& unit, const std::string& skillId, bool playsThumbnailEffect)
{
    // Without a unit `skill` is null as well, so the one check below also covers the later uses of
    // `unit`. An empty id isn't looked up.
    const auto skill = unit && !skillId.empty() ? SkillMaster::get(skillId) : nullptr;
    if (!skill)
        return;
    balloon->show(RemoteBalloon::Kind::UNIT_SKILL, unit->getIndex(), getPicture(*unit), skill->getName());
    if (playsThumbnailEffect)
        balloon->playThumbnailEffect();
}

void BikeRemotePlayerNode::showBaloonSkill(const std::shared_ptr<BikeAf>& af, bool hidesName, bool playsThumbnailEffect)
{
    if (!af || !af->getSkill())
        return;
    // Hiding the name leaves out the text alone: the balloon still gets the artifact's index and
    // picture.
    balloon->show(RemoteBalloon::Kind::AF_SKILL, af->getIndex(), af->getAf()->getFrameImagePath(),
        hidesName ? "" : af->getSkill()->getName());
    if (playsThumbnailEffect)
        balloon->playThumbnailEffect();
}

void BikeRemotePlayerNode::playMultiSkillEffect(const std::vector<std::string>& files, float scale)
{
    // The files are started on the leader in the order of the list, at the same scale; an empty
    // list plays nothing.
    for (const std::string& file : files)
        view->playOnLeader(file, scale);
}

void BikeRemotePlayerNode::setIsExecTutorialBuff(bool isRunning)
{
    if (partner)
        partner->setBuffed(isRunning);
}

}
