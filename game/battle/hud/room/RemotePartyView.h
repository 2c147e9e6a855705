#pragma once

#include "game/battle/hud/buffs/BikeBuffNode.h"
#include "game/battle/hud/faces/NumberLabel.h"
#include "game/battle/hud/panel/ChainStyles.h"
#include "game/battle/hud/panel/hpBars.h"
#include "game/battle/room/PhotonRemotePlayer.h"
#include "game/ui/animation/ActionSlot.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class SoulGaugeNode;

// Brings the nodes of another player's panel in line with that player's record, changing only what differs.
class RemotePartyView {
public:
    RemotePartyView(const AssetToken& token, LayoutLoaderNode& root, bool hasTransformableUnit);

    // Without this the number rolls up from 0.
    void startWithHp(int hp);
    void update(float seconds);
    void show(const PhotonRemotePlayer& player);
    // Blinks below half of the HP, and turns grey without any.
    void showDanger(const PhotonRemotePlayer& player);
    void playOnLeader(const std::string& file, float scale = 1);

private:
    void showLeader(const std::shared_ptr<BikeUnit>& unit);
    void showHp(const PhotonRemotePlayer& player);
    void showChain(const PhotonRemotePlayer& player);
    void updateSoulGauge(float ratio);
    void showBuffs(const std::vector<RemotePlayerBuffInfo>& buffs);

    AssetToken token;
    LayoutLoaderNode& root;
    engine::Label* name;
    std::shared_ptr<BikeUnit> leader;

    ProgressBarNode* hpBar;
    ProgressBarNode* limitBar;
    std::array<engine::Node*, 3> limitMarks; // the last belongs to the soul gauge
    HpLimit limit;
    NumberLabel hpLabel;
    RollingHp roll;
    HpStreaks streaks;
    int shownHp = 0;
    engine::Node* dyingLight;
    engine::Node* shadow;
    ActionSlot dyingBlink;

    engine::Node* chainGroup;
    ChainStyles chain;
    EffectSlot chainEffect;
    SoulGaugeNode* soulGauge;
    bool isFever = false;
    std::vector<BikeBuffNode*> buffIcons;
    std::vector<RemotePlayerBuffInfo> shownBuffs;
};

}
