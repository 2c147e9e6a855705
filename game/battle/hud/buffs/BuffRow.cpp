/*
 * Matches a fixed row of icons to a list of buffs on each update. Icons whose buff has left the
 * list vanish first, then the buffs that have a look fill the slots from the front, and finish
 * clears the slots left over and steps every icon. The icons themselves remember which buff they
 * show, and that is how a lost one is noticed.
 */
#include "game/battle/hud/buffs/BuffRow.h"

#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

namespace {

// An icon that holds no buff has lost none, so empty slots don't puff.
bool showsLostBuff(const BikeBuffNode& icon, const BikeBuffs& buffs)
{
    return icon.getCurrentBuff() && std::ranges::find(buffs, icon.getCurrentBuff()) == buffs.end();
}

}

BuffRow::BuffRow(const AssetToken& token, engine::Node* parent, std::span<const int> slotTags)
{
    // The order of the tags is the order in which slots fill. The row keeps plain pointers to
    // nodes that hang in the parent's tree, so it must not be used after that tree is gone.
    for (int tag : slotTags)
        icons.push_back(childOf(parent, tag)->add(BikeBuffNode::create(token)));
}

void BuffRow::updateBuffIcons(const BikeBuffs& partyBuffs, float seconds)
{
    // Has to run before the slots are filled again, while the icons still hold the buffs of the
    // last update.
    vanishAllBut(partyBuffs);
    size_t used = 0;
    for (const auto& buff : partyBuffs) {
        // ofPartyBuff reads this flag for the shade, so it is renewed first.
        buff->setIsAvailable(buff->checkiIsAvailable(partyBuffs));
        if (const auto look = BuffLook::ofPartyBuff(*buff); look && used < icons.size())
            icons[used++]->show(*look, buff);
    }
    finish(used, seconds);
}

void BuffRow::updateDebuffIcons(const BikeBuffs& enemyBuffs, float seconds)
{
    vanishAllBut(enemyBuffs);
    size_t used = 0;
    // With DEF_PLUS, POISON, DEF_PLUS and HASTE, slots 1, 2 and 4 show icons, and slot 3 is used
    // up but stays empty.
    bool showsDefPlus = false;
    for (const auto& buff : enemyBuffs) {
        const auto look = BuffLook::ofEnemyBuff(*buff);
        if (!look || used == icons.size())
            continue;
        // Rising defences add up to one icon, though each keeps its place in the row.
        if (buff->is(EnemySkillType::DEF_PLUS) && std::exchange(showsDefPlus, true))
            icons[used++]->reset();
        else
            icons[used++]->show(*look, buff);
    }
    finish(used, seconds);
}

void BuffRow::reset()
{
    for (BikeBuffNode* icon : icons) {
        icon->reset();
        // finish resets slots just after vanishAllBut has started their puffs, so a reset can't be
        // relied on to end one; here it is stopped as well.
        icon->stopVanishing();
    }
}

void BuffRow::dropAllBut(const BikeBuffs& buffs)
{
    for (BikeBuffNode* icon : icons) {
        if (showsLostBuff(*icon, buffs))
            icon->reset();
    }
}

void BuffRow::vanishAllBut(const BikeBuffs& buffs)
{
    for (BikeBuffNode* icon : icons) {
        if (showsLostBuff(*icon, buffs))
            icon->vanish();
    }
}

void BuffRow::finish(size_t usedCount, float seconds)
{
    for (size_t index = 0; index < icons.size(); ++index) {
        if (index >= usedCount)
            icons[index]->reset();
        // Empty slots are stepped too, so that a puff can play to its end.
        icons[index]->updateBuffNode(seconds);
    }
}

}
