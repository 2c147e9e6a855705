/*
 * Puts one of two faces into the same holder: the heroine's in a solo run, or the leading unit's
 * picture in a room. showStatus picks the heroine's look from the party's buffs and the caller's
 * flag, while updateTopLeaderFace takes the front unit from the battle state.
 */
#include "game/battle/hud/panel/LeaderPanel.h"

#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/effects/showImage.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/UIUtil.h"

namespace korvan {

using namespace engine;

namespace {

// The first match wins: a death timer with 10 or less left, then poison, then dying. With a timer
// at 12 and poison the answer is POISONED.
BikeFaceNode::MiruStatus getMiruStatus(const BikeBuffs& buffs, bool isDying)
{
    using enum BikeFaceNode::MiruStatus;
    constexpr float DOOM_SECONDS = 10;
    const auto dooms = [](auto& buff) {
        return buff->is(EnemySkillType::DEATH_TIMER) && buff->getExpiration() <= DOOM_SECONDS;
    };
    if (std::ranges::any_of(buffs, dooms))
        return DOOMED;
    if (std::ranges::any_of(buffs, [](auto& buff) { return buff->is(EnemySkillType::POISON); }))
        return POISONED;
    return isDying ? DYING : FINE;
}

}

LeaderPanel::LeaderPanel(const AssetToken& token, Node* holder, Node* danger, const std::string& riderKey, bool isMulti)
    : token(token)
    , holder(holder)
    , danger(danger)
{
    danger->setVisible(false);
    holder->setCascadeOpacityEnabled(true); // the face fades in with the HUD
    heroine = holder->add(BikeFaceNode::createWithMiru(token, riderKey));
    // In a room she is still made and only hidden, so showStatus needs no check for her.
    heroine->setVisible(!isMulti);
    if (!isMulti)
        return;

    leader = holder->add(Sprite::create());
    leader->setAnchorPoint({});
    updateTopLeaderFace();
}

void LeaderPanel::showStatus(bool isDying)
{
    danger->setVisible(isDying);
    heroine->setMiruStatus(getMiruStatus(BikeState::getInstance()->getBuffs(), isDying));
}

void LeaderPanel::updateTopLeaderFace()
{
    const BikeUnits& units = BikeState::getInstance()->getUnits();
    if (!leader || units.empty())
        return;
    showImage(*leader, token, units.front()->getUnit()->getUnitMaster()->getFrameImagePath());
    // The fit depends on the new image's size, so it must follow showImage.
    leader->setScale(UIUtil::getFixScale(holder->getContentSize(), leader->getContentSize()));
}

}
