/*
 * Builds the displays of the battle HUD around one centre panel and steps them each frame from a
 * single update. The displays for other players, raids and notices exist only in battles that need
 * them, so they are tested before use.
 */
#include "game/battle/hud/displays/HudDisplays.h"

#include "game/battle/hud/SoulGaugeNode.h"
#include "game/battle/hud/panel/homeIndicator.h"
#include "game/battle/hud/room/RemotePlayers.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeState.h"

namespace korvan {

using namespace engine;
using namespace centre;

namespace {
constexpr int PANEL_Z = 1;
constexpr float BLINK_SECONDS = 0.25f;
}

HudDisplays::HudDisplays(const AssetToken& token, const std::string& riderKey, Node& hud)
    : hud(hud)
    , panel(token, riderKey, !BikeState::getInstance()->getDeathPartyLapTimes().empty())
    , menu(token, hud)
    , buffs(token, panel.isMulti ? panel.root.get() : panel.root->child(SOLO_BUFF_GROUP),
          panel.isMulti ? MULTI_BUFF_SLOTS : SOLO_BUFF_SLOTS)
    , field(BikeFieldBuffNode::create(token))
    , selfPlayerIndex(PhotonManager::getInstance()->getPlayerIndex())
{
    hud.addChild(panel.root, PANEL_Z);
    // update steps the gauge by hand, so its own schedule is taken off.
    panel.soulGauge->unscheduleUpdate();
    field->setPositionY(getHomeIndicatorLift());
    panel.root->child(FIELD_BUFF)->addChild(field);

    Node* steady = panel.root->child(STEADY);
    Node* danger = panel.leader.getDanger();
    steadyNodes = { std::pair(steady, steady->getPosition()), std::pair(danger, danger->getPosition()) };

    // RemotePlayers receives this object, so it is made in the body, once the members are built.
    if (panel.isMulti)
        others = std::make_unique<RemotePlayers>(*this);
    if (BikeState::getInstance()->isRaidQuest())
        raid.emplace(*panel.root);
    if (others || raid)
        notices.emplace(token, *panel.root, hud);
}

// Defined here, where RemotePlayers is a complete type that the unique_ptr can delete.
HudDisplays::~HudDisplays() = default;

void HudDisplays::update(float seconds)
{
    updater.update(seconds);
    for (const auto& [node, position] : steadyNodes)
        node->setPosition(position - hud.getPosition());
    if ((blinkTime += seconds) > BLINK_SECONDS) {
        // One phase serves the enemy and the skill buttons, so they blink in step.
        blinkPhase = !blinkPhase;
        blinkTime = 0;
    }

    const BikeState& state = *BikeState::getInstance();
    menu.update(seconds);
    hp.update(seconds);
    panel.soulGauge->update(seconds);
    panel.chain.update(seconds);
    enemy.update(seconds, blinkPhase);
    faces.update(seconds, blinkPhase);
    buffs.updateBuffIcons(state.getBuffs(), seconds);
    field->update(seconds);
    // Null when no field lies on the road, which lets the icon vanish.
    field->show(state.getFieldBuff().get());
    score.updateBikeScore(seconds);
    timeLimit.updateTimeLimit(seconds);
    combo.update(seconds);
    barrage.update(seconds);
    effects.step(seconds);
    if (others)
        others->update(seconds);
    if (raid)
        raid->update();
    announcer.update(seconds);
}

}
