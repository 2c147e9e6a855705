#pragma once

#include "game/battle/hud/BikePauseMenuLayer.h"
#include "game/battle/hud/panel/CentrePanel.h"
#include "game/battle/hud/room/RaidCounters.h"

namespace korvan {

// The pause menu's copy of the HUD, as that was at the moment of pausing.
class StillHud {
public:
    StillHud(const AssetToken& token, const std::string& riderKey, engine::Node& menu);

    void show(const BikePauseMenuLayer::HudValues& values);
    // A raid's clock, members and boss go on.
    void followRaid();
    // For the count-down, in which the real HUD shows again, but not yet its faces.
    void keepOnlyFaces() { panel.root->setVisible(false); }

    // At a point of the screen; else null.
    const BikeFaceNode* findFace(engine::Point point) const;

private:
    void showEnemy(const BikePauseMenuLayer::HudValues& values);
    void showEnemyHp(float seconds);
    void showHp(int hp);

    CentrePanel panel;
    std::vector<CentrePanel::PlacedFace> faces;
    std::optional<RaidCounters> raid;
};

}
