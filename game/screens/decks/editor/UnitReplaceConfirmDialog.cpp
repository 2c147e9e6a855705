/*
 * Fills the replace dialog with one panel for each unit it is about. setReplaceUnit opens the
 * window and calls setReplaceNode for the current unit, if there is one, and then for the next. A
 * panel joins a thumbnail with the unit's own values and those of its master.
 */
#include "game/screens/decks/editor/UnitReplaceConfirmDialog.h"

#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/skillTexts.h"

namespace korvan {

namespace {
enum Tag { SKILL_LEVEL = 22, LEADER_SKILL_NAME = 30, COST = 37 };
}

void UnitReplaceConfirmDialog::setReplaceUnit(
    const Unit& current, const Unit& next, bool showsMultiSkillIcon, bool showsCost)
{
    // An empty slot gives one panel, a taken one gives two with the current unit first.
    openWindow(current != nullptr);
    if (current)
        setReplaceNode(current, showsMultiSkillIcon, showsCost);
    setReplaceNode(next, showsMultiSkillIcon, showsCost);
}

// The unit must not be null, as it is dereferenced at once.
void UnitReplaceConfirmDialog::setReplaceNode(const Unit& unit, bool showsMultiSkillIcon, bool showsCost)
{
    const UnitMaster& master = *unit->getUnitMaster();
    const auto thumbnail = UnitNode::create(token);
    thumbnail->setUnit(unit);
    thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
    thumbnail->setStatusLabelString(tableText("common_number", master.getCost()));
    if (showsCost)
        thumbnail->setStatusLabelVisibility(true); // the level blinks only where it takes turns with the cost
    if (showsMultiSkillIcon)
        thumbnail->setMultiSkillIconSpriteVisible();

    const auto skill = master.getSkillMaster();
    LayoutLoaderNode& panel =
        addPanel(thumbnail, { unit->getMaxHp(), unit->getAttack(), unit->getHeal(), skill ? skill->getName() : "" });
    panel.write(COST, std::to_string(master.getCost()));
    panel.write(SKILL_LEVEL, tableText("unit_unit_thumbnail.12", unit->getSkillLevel()));
    // The level is written even for a unit without a skill, so the label has to be hidden then.
    panel.child(SKILL_LEVEL)->setVisible(skill != nullptr);
    const auto leaderSkill = master.getLeaderSkillMaster();
    panel.write(LEADER_SKILL_NAME, nameOrNone(leaderSkill));
}

}
