// What the page shows.
#include "game/screens/units/status/UnitStatusLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/setOptionalVisible.h"
#include "game/ui/units/ExceedLimitGaugeNode.h"
#include "game/ui/units/FavoriteHeart.h"
#include "game/ui/units/circles.h"
#include "game/ui/units/skillTexts.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;
using namespace statusTags;

namespace {

constexpr char RACE_SEPARATOR[] = "·";

// Nothing needed counts as nothing reached.
float percentOf(int reached, int needed)
{
    // 30 of 120 gives 25. The casts keep the fraction that a division of whole numbers would drop,
    // and the test avoids dividing by zero.
    return needed > 0 ? 100.f * static_cast<float>(reached) / static_cast<float>(needed) : 0;
}

}

Ref<UnitStatusLayer> UnitStatusLayer::create(const AssetToken& token, bool isOther, bool isUnknownView)
{
    return engine::create<UnitStatusLayer>(token, isOther, isUnknownView);
}

void UnitStatusLayer::getRequiredAssets(AssetNames& files)
{
    AbilityRow::getRequiredAssets(files);
    LineMessageNode::getRequiredAssets(files);
    FavoriteHeart::getRequiredAssets(files);
    getCircleAssets(files);
    addAssets(files, Resources::Layout::UnitInfo, Resources::Sound::Success01);
}

void UnitStatusLayer::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    // A unit unknown to the tables asks for nothing. The gauge is loaded only for units with limit
    // break ranks, by the same test with which setupLimitBreak creates it, so the two have to
    // change together.
    const auto master = UnitMaster::get(unit->getUnitMasterId());
    if (!master)
        return;
    AbilityRow::getRequiredContentAssets(files, unit);
    files.insert(master->getImagePath());
    if (master->getMaxLimitBreak() > 0)
        ExceedLimitGaugeNode::getRequiredAssets(files);
}

bool UnitStatusLayer::init(const AssetToken& granted, bool ofOther, bool masked)
{
    token = granted;
    isOther = ofOther;
    isUnknownView = masked;
    // getLayout is virtual, so a derived page brings its own layout. That layout needs the same
    // tags, because the methods here look up their nodes without checking.
    rootNode = loadLayout(token, getLayout());
    rootNode->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    // These groups start hidden, and later steps show them where the unit has something to put
    // there. The layout has to be loaded first, since setGroupVisible works on rootNode.
    for (Group group : { FAVORITE, BONUSES, VOICE, MATERIAL_SKILL, MATERIAL_LEADER, TRANSFORMATION })
        setGroupVisible(group, false);
    addChild(rootNode);
    return true;
}

// True for a material with neither a skill nor a leader skill. One of the two is enough to make it
// false.
bool UnitStatusLayer::isOnlyToLookAt(const Unit2& unit)
{
    const auto& master = unit.getUnitMaster();
    return unit.isMaterialUnit() && master->getSkillMasterId().empty() && master->getLeaderSkillMasterId().empty();
}

void UnitStatusLayer::setGroupVisible(Group group, bool visible)
{
    setOptionalVisible(*rootNode, group, visible);
}

void UnitStatusLayer::setUnit(const Unit& shown)
{
    // The unit is stored first, because all the steps below read it from the field.
    unit = shown;
    setupUnitDescription();
    setGroupVisible({ FULLSCREEN_PICTURE }, false);
    detailPage::showUnitPicture(*rootNode, PICTURE, PICTURE_COVER, token, *unit, isUnknownView);
    abilities.build(*rootNode, ABILITIES, token, unit, isOther);
    // showVoiceActor both writes the name and tells whether there is one, so the group stays
    // hidden for a unit without.
    setGroupVisible(VOICE, detailPage::showVoiceActor(*rootNode, VOICE_ACTOR, *unit));
    setupTouchListener();
}

void UnitStatusLayer::setUnitFullscreen(const Unit& shown)
{
    unit = shown;
    isFullscreen = true;
    setupUnitDescription();
    // Hiding has to follow the description, which shows groups such as LIMIT_BREAK and
    // MATERIAL_SKILL again. The picture goes into a node that hideNormalScreen leaves alone.
    hideNormalScreen();
    detailPage::showUnitPicture(*rootNode, FULLSCREEN_PICTURE, PICTURE_COVER, token, *unit, isUnknownView);
    setupTouchListener();

    // Comes after the hiding, which has just taken this group away as well.
    if (isOnlyToLookAt(*unit))
        setGroupVisible(NUMBER_AND_RACES, true);
}

void UnitStatusLayer::setupUnitDescription()
{
    detailPage::showUnit(*rootNode, DETAILS, *unit, RACE_SEPARATOR, isUnknownView);
    detailPage::showStats(*rootNode, STATS, *unit);
    setupLevel();
    setupLimitBreak();
    // The place in this order matters. setupLimitBreak sets the visibility of its group, so hiding
    // before it could be undone; the two skill steps afterwards show the blocks meant for
    // materials, which hideNormalUnitTags doesn't touch.
    if (unit->isMaterialUnit())
        hideNormalUnitTags();
    setupSkillSection();
    setupLeaderSkill();
}

void UnitStatusLayer::setupLevel()
{
    const int next = unit->getNextExperience();
    const int current = unit->getCurrentExperience();
    const bool isAtMaximum = unit->isLevelMaxLimitBroken();
    write(LEVEL,
        tableText("unit_common_unit_info.51", unit->getLevel(),
            unit->getUnitMaster()->getMaxLevel(unit->getLimitBreakRank())));
    // With 120 of 500 reached, the text gets the missing 380 and the gauge stands at 24. At the
    // maximum the text is hidden and the gauge is full, whatever the numbers say.
    write(EXPERIENCE, tableText("unit_common_unit_info.69", next - current));
    rootNode->child(EXPERIENCE)->setVisible(!isAtMaximum);
    rootNode->child<ProgressBarNode>(EXPERIENCE_GAUGE)->setValue(isAtMaximum ? 100 : percentOf(current, next));
}

void UnitStatusLayer::setupSkillSection()
{
    const UnitMaster& master = *unit->getUnitMaster();
    const auto skill = master.getSkillMaster();
    // The page begins with the single skill, so only that button can show, and only if there is a
    // multi skill to switch to. The other button appears in updateSkillSection.
    setGroupVisible({ SINGLE_SKILL_BUTTON, SKILL_KIND }, master.getMultiSkillMaster() != nullptr);
    setGroupVisible({ MULTI_SKILL_BUTTON }, false);
    write(SKILL_KIND, tableText("unit_skill_single"));

    if (!skill) {
        write(SKILL_NAME, tableText("common_none"));
        setGroupVisible(SKILL_DETAILS, false);
        setGroupVisible(SKILL_GAUGE, false);
        return;
    }
    // Materials leave here, before level, wait and experience are written, since those groups are
    // hidden for them.
    if (unit->isMaterialUnit())
        return setupMaterialSkill(*skill);

    const int next = unit->getNextSkillExperience();
    const int current = unit->getCurrentSkillExperience();
    const bool isAtMaximum = unit->isSkillLevelMax();
    const auto& row = skill->getFbsSkillMaster();
    write(SKILL_NAME, tableText("common_number", row.name()));
    write(SKILL_DESCRIPTION, row.description());
    write(SKILL_WAIT, tableText("unit_common_unit_info.70", unit->getSkillWait()));
    write(SKILL_LEVEL, tableText("unit_common_unit_info.68", unit->getSkillLevel(), skill->getMaxLevel()));
    write(SKILL_EXPERIENCE, tableText("unit_common_unit_info.69", next - current));
    rootNode->child(SKILL_EXPERIENCE)->setVisible(!isAtMaximum);
    rootNode->child<ProgressBarNode>(SKILL_EXPERIENCE_GAUGE)->setValue(isAtMaximum ? 100 : percentOf(current, next));
}

void UnitStatusLayer::setupMaterialSkill(const SkillMaster& skill)
{
    const auto& row = skill.getFbsSkillMaster();
    const std::string name = tableText("common_number", row.name());
    const std::string description = row.description();
    // Without a name or a description the block stays hidden, as init left it.
    if (name.empty() || description.empty())
        return;
    setGroupVisible(MATERIAL_SKILL, true);
    write(MATERIAL_SKILL_NAME, name);
    write(MATERIAL_SKILL_DESCRIPTION, description);
}

// Rewrites only what differs between the single and the multi skill; level and experience stay as
// setupSkillSection wrote them. Without a skill the buttons keep their state, the name and
// description are written as for none, and the wait becomes 0.
void UnitStatusLayer::updateSkillSection()
{
    const UnitMaster& master = *unit->getUnitMaster();
    const bool hasMultiSkill = master.getMultiSkillMaster() != nullptr;
    const auto skill = showMultiSkill ? master.getMultiSkillMaster() : master.getSkillMaster();
    if (skill) {
        setGroupVisible({ SINGLE_SKILL_BUTTON }, hasMultiSkill && !showMultiSkill);
        setGroupVisible({ MULTI_SKILL_BUTTON }, showMultiSkill);
    }
    const int wait = showMultiSkill ? unit->getMultiSkillWait() : unit->getSkillWait();
    write(SKILL_KIND, tableText(showMultiSkill ? "unit_skill_multi" : "unit_skill_single"));
    write(SKILL_NAME, tableText("common_number", skill ? skill->getName() : ""));
    write(SKILL_DESCRIPTION, descriptionOrNothing(skill));
    write(SKILL_WAIT, tableText("unit_common_unit_info.70", skill ? wait : 0));
}

void UnitStatusLayer::switchSkillSection()
{
    // The flag turns first, because updateSkillSection reads it. That method is virtual, so a page
    // for a transforming unit changes its transformation skill with the same press.
    showMultiSkill = !showMultiSkill;
    MenuSound::play(MenuSound::DECIDE01);
    updateSkillSection();
}

void UnitStatusLayer::setupLeaderSkill()
{
    const auto skill = unit->getUnitMaster()->getLeaderSkillMaster();
    // Only a material that has a leader skill uses the separate block. One without goes on to the
    // normal labels, which setupUnitDescription has already hidden for materials.
    if (skill && unit->isMaterialUnit()) {
        setGroupVisible(MATERIAL_LEADER, true);
        write(MATERIAL_LEADER_SKILL, skill->getDescription());
        return;
    }
    write(LEADER_SKILL_NAME, skill ? tableText("common_number", skill->getName()) : tableText("common_none"));
    write(LEADER_SKILL_DESCRIPTION, descriptionOrNothing(skill));
}

void UnitStatusLayer::setupLimitBreak()
{
    const bool hasRanks = unit->getUnitMaster()->getMaxLimitBreak() > 0;
    setGroupVisible(LIMIT_BREAK, hasRanks);
    // Units without ranks must stop here, since the files of the gauge are not requested for them.
    if (!hasRanks)
        return;
    const auto gauge = ExceedLimitGaugeNode::create(token, unit);
    gauge->setValue(false, unit->getLimitBreakRank());
    rootNode->child(LIMIT_BREAK_GAUGE)->addChild(gauge);
}

void UnitStatusLayer::hideProgressBar()
{
    setGroupVisible(LEVEL_GAUGE, false);
    setGroupVisible(SKILL_GAUGE, false);
}

// What a material unit has of these stands in blocks of its own.
void UnitStatusLayer::hideNormalUnitTags()
{
    for (Group group : { LEVEL_GAUGE, WORTH, SKILL_GAUGE, SKILL_DETAILS, SKILL_FRAME, LEADER_SKILL, LIMIT_BREAK })
        setGroupVisible(group, false);
}

void UnitStatusLayer::hideNormalScreen()
{
    hideNormalUnitTags();
    // The last group is put together on the spot from single nodes. PICTURE_COVER is not among
    // them, because the fullscreen picture uses it too.
    for (Group group : { FAVORITE, NUMBER_AND_RACES, BONUSES, SKILL_SWITCH, VOICE, MATERIAL_SKILL, MATERIAL_LEADER,
             TRANSFORMATION, Group{ PICTURE, ABILITY_INFO, 88 } })
        setGroupVisible(group, false);
}

}
