/*
 * Fills and reveals a group of nodes inside a borrowed layout, to describe the multi skill of one
 * unit. The group starts hidden; show writes the texts and places the picture before it makes the
 * parts visible, while hide switches visibility alone, so the old texts stay until the next show
 * overwrites them.
 */
#include "game/screens/multiplayer/room/MultiSkillWindow.h"

#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/centerIn.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

using engine::Label;

namespace {
enum Tag { UNIT = 12, NAME = 22, TURN = 26, DESCRIPTION = 31, FRAME = 34 };
constexpr std::initializer_list<int> PARTS = { UNIT, NAME, TURN, DESCRIPTION, FRAME };
}

MultiSkillWindow::MultiSkillWindow(LayoutLoaderNode& layout)
    : layout(layout)
{
    hide();
}

void MultiSkillWindow::show(const AssetToken& token, const std::shared_ptr<Unit2>& unit)
{
    MenuSound::play(MenuSound::DECIDE01);
    // No step of this chain is checked for null: the unit must have a master with a multi skill,
    // which holds for a non-null getMultiSkillUnit() of a card.
    const auto skill = unit->getUnitMaster()->getMultiSkillMaster()->getFbsSkillMaster();
    layout.write(NAME, skill.name());
    layout.write(DESCRIPTION, skill.description());
    layout.write(TURN, tableText("unit_common_unit_info.70", unit->getMultiSkillWait()));
    const auto thumbnail = UnitNode::create(token);
    thumbnail->setUnit(unit);
    centerIn(layout.child(UNIT), thumbnail);
    layout.setChildrenVisible(PARTS, true);
}

void MultiSkillWindow::hide()
{
    layout.setChildrenVisible(PARTS, false);
}

}
