/*
 * Fills a layout with the thumbnail, values and skills of one unit while the panel is being made.
 * The constructor loads the layout first, because the show methods write into its nodes by tag.
 * Nothing here updates the texts afterwards, so a unit that changes needs a new panel.
 */
#include "game/screens/growth/evolving/UnitPanel.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/ColorUtil.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/screens/growth/evolving/showKnownUnit.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/skillTexts.h"

namespace korvan {

using namespace engine;

namespace {

// Tags of nodes in EvolveUnitInfoSmall01; they have to match that layout.
enum Tag {
    THUMBNAIL = 1,
    HP = 4,
    ATTACK = 10,
    HEAL = 16,
    SKILL_LEVEL = 22,
    SKILL = 24,
    LEADER_SKILL = 30,
    COST = 37,
    MULTI_SKILL = 44,
};

}

void UnitPanel::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::EvolveUnitInfoSmall01);
}

UnitPanel::UnitPanel(const AssetToken& token, const std::shared_ptr<Unit2>& unit)
    : unit(unit)
    , layout(loadLayout(token, Resources::Layout::EvolveUnitInfoSmall01))
{
    // Passes the opacity of the panel on to its children, so that a fade reaches the layout.
    setCascadeOpacityEnabled(true);
    addChild(layout);
    showThumbnail(token);
    showValues();
    showSkills();
}

void UnitPanel::showThumbnail(const AssetToken& token)
{
    const auto thumbnail = UnitNode::create(token);
    // The level mode is set only when showKnownUnit() reports the unit as known.
    if (showKnownUnit(*thumbnail, unit))
        thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
    thumbnail->setFavoriteSpriteVisibility(unit->getFavorite());
    layout->child(THUMBNAIL)->addChild(thumbnail);
}

void UnitPanel::showValues()
{
    layout->write(HP, std::to_string(unit->getMaxHp()));
    layout->write(ATTACK, std::to_string(unit->getAttack()));
    layout->write(HEAL, std::to_string(unit->getHeal()));
    layout->write(COST, std::to_string(unit->getUnitMaster()->getCost()));
    // Healing of 0 or less is written in the disabled colour; from 1 up it keeps the colour of the
    // layout.
    if (unit->getHeal() < 1)
        layout->child<Label>(HEAL)->setColor(ColorUtil::disabledStringColor());
}

void UnitPanel::showSkills()
{
    const auto& master = *unit->getUnitMaster();
    const auto skill = master.getSkillMaster();
    const auto multiSkill = master.getMultiSkillMaster();
    const auto leaderSkill = master.getLeaderSkillMaster();
    // Any of the skills may be missing. The level and the multi skill then go blank, while the
    // names of the skill and leader skill are left to nameOrNone(). The level hangs on the skill,
    // so it isn't shown without one.
    layout->write(SKILL_LEVEL, skill ? tableText("unit_unit_thumbnail.12", unit->getSkillLevel()) : "");
    layout->write(SKILL, nameOrNone(skill));
    layout->write(MULTI_SKILL, multiSkill ? multiSkill->getName() : "");
    layout->write(LEADER_SKILL, nameOrNone(leaderSkill));
}

}
