#pragma once

#include "game/battle/hud/buffs/BikeFieldBuffNode.h"
#include "game/battle/hud/displays/EnemyDisplay.h"
#include "game/battle/hud/displays/HitCounter.h"
#include "game/battle/hud/displays/MenuButton.h"
#include "game/battle/hud/displays/PartyHpDisplay.h"
#include "game/battle/hud/displays/ScoreDisplay.h"
#include "game/battle/hud/displays/SkillAnnouncer.h"
#include "game/battle/hud/displays/SkillButtons.h"
#include "game/battle/hud/displays/TimeLimitDisplay.h"
#include "game/battle/hud/labels/NamePlates.h"
#include "game/battle/hud/room/RaidCounters.h"
#include "game/battle/hud/room/RoomNotices.h"
#include "game/ui/animation/EffectList.h"

namespace korvan {

class RemotePlayers;

// All that the HUD shows. The displays hold plain pointers into the panel's nodes, and live exactly as long.
struct HudDisplays {
    HudDisplays(const AssetToken& token, const std::string& riderKey, engine::Node& hud);
    ~HudDisplays();

    void update(float seconds);

    engine::Node& hud;
    CentrePanel panel;
    MenuButton menu;
    PartyHpDisplay hp{ panel };
    EnemyDisplay enemy{ panel };
    SkillButtons faces{ panel };
    ScoreDisplay score{ panel };
    TimeLimitDisplay timeLimit{ panel };
    BuffRow buffs;
    engine::Ref<BikeFieldBuffNode> field;
    BikeComboNode combo{ panel.token, *panel.root };
    BikeBarrageCountNode barrage{ panel.token, *panel.root };
    SkillAnnouncer announcer{ panel.token, *panel.root };
    NamePlates plates{ panel.token, *panel.root };
    EffectList effects;
    ManualActionUpdater updater;
    int selfPlayerIndex; // 1 to 3, as it was when the run began
    std::unique_ptr<RemotePlayers> others; // in a multiplayer run
    std::optional<RaidCounters> raid;
    std::optional<RoomNotices> notices; // in either

private:
    // What stays where it is while the HUD shakes.
    std::array<std::pair<engine::Node*, engine::Point>, 2> steadyNodes;
    // Shared by all faces, so that their marks blink together.
    bool blinkPhase = false;
    float blinkTime = 0;
};

}
