#pragma once

#include "game/battle/hud/buffs/BikeBuffNode.h"
#include "game/battle/rules/BattleRecords.h"

namespace korvan {

// A row of icons that follows a list of buffs. Those that take no icon, or find no slot, are left out.
class BuffRow {
public:
    // One icon goes into each of these children of the parent.
    BuffRow(const AssetToken& token, engine::Node* parent, std::span<const int> slotTags);

    void updateBuffIcons(const BikeBuffs& partyBuffs, float seconds);
    void updateDebuffIcons(const BikeBuffs& enemyBuffs, float seconds);

    // Without a puff: all icons, or those whose buffs are no longer in the list.
    void reset();
    void dropAllBut(const BikeBuffs& buffs);

private:
    void vanishAllBut(const BikeBuffs& buffs);
    void finish(size_t usedCount, float seconds);

    std::vector<BikeBuffNode*> icons;
};

}
