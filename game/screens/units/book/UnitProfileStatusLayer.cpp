/*
 * Fills the status tab of a unit's page from a prepared layout: level, stats, skills, leader skill
 * and limit break, or question marks for a masked unit. setUnitStatus drives it all: it picks the
 * visible blocks, writes the texts, then shortens the layout where blocks are missing, and last
 * adds the touch area that flips showMultiSkill. A flip comes back through setShowMultiSkill and
 * rewrites just the skill section. unit and isMasked have to be set before the other steps, since
 * these read them.
 */
#include "game/screens/units/book/UnitProfileStatusLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/book/stretchDown.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/units/ExceedLimitGaugeNode.h"
#include "game/ui/units/detailPage.h"
#include "game/ui/units/skillTexts.h"

namespace korvan {

using namespace engine;

namespace {

// Node numbers in the layout. Those of the skill's level and waits also end the keys of their
// texts, so 40 goes with "profile_unit_profile_status.40".
enum Tag {
    LEVEL = 1,
    UNUSED = 26,
    SKILL_NAME = 35,
    SKILL_MAX_LEVEL = 40,
    SKILL_BEST_WAIT = 42,
    SKILL_FIRST_WAIT = 44,
    SKILL_DESCRIPTION = 46,
    LEADER_NAME = 52,
    LEADER_DESCRIPTION = 55,
    LEADER_FRAME = 58,
    LIMIT_BREAK_GAUGE = 59,
    SKILL_KIND = 63,
    SHOWS_SINGLE = 65,
    SKILL_SWITCH_AREA = 66,
    SHOWS_MULTI = 67,
    TRANSFORMATION_KIND = 68,
    TRANSFORMATION_NAME = 70,
    TRANSFORMATION_DESCRIPTION = 73,
    LEADER_NAME_BELOW = 78,
    LEADER_DESCRIPTION_BELOW = 81,
    LEADER_FRAME_BELOW = 83,
};

constexpr detailPage::StatTags STATS{
    .hp = 7,
    .hpBonus = 5,
    .attack = 21,
    .attackBonus = 19,
    .heal = 14,
    .healBonus = 12,
    .cost = 28,
};

using Group = std::initializer_list<int>;
constexpr Group SKILL_FRAME{ 48, 49 };
constexpr Group SKILL_DETAILS{ SKILL_DESCRIPTION, SKILL_MAX_LEVEL, SKILL_FIRST_WAIT, SKILL_BEST_WAIT };
constexpr Group LIMIT_BREAK{ LIMIT_BREAK_GAUGE, 60, 61 };
// The leader skill stands right below the skill, or below the skill of the other form.
constexpr Group LEADER_SKILL{ 50, LEADER_NAME, 54, LEADER_DESCRIPTION, 57, LEADER_FRAME };
// The same six parts as LEADER_SKILL at a lower place. setUnitStatus shows one of the two groups,
// never both.
constexpr Group LEADER_SKILL_BELOW{ 76, LEADER_NAME_BELOW, 80, LEADER_DESCRIPTION_BELOW, 82, LEADER_FRAME_BELOW };
constexpr Group TRANSFORMATION{ TRANSFORMATION_KIND, TRANSFORMATION_NAME, 72, TRANSFORMATION_DESCRIPTION, 74, 75 };

// Height that the skill frame loses, and the leader skill moves up, when a unit has no skill at
// all.
constexpr float HEIGHT_OF_SKILL_DETAILS = 133;
// The level moves up by this much when the limit break gauge is shown.
constexpr float ROOM_FOR_GAUGE = 8;

}

void UnitProfileStatusLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::UnitProfileStatus, Resources::Font::UIStroke);
}

void UnitProfileStatusLayer::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    // The same rank test as in showLimitBreak, which creates the gauge from this token. If one
    // changes, the other has to follow, or the gauge lacks its files.
    if (unit->getLimitBreakRank() > 0)
        ExceedLimitGaugeNode::getRequiredAssets(files);
}

bool UnitProfileStatusLayer::init(const AssetToken& granted)
{
    token = granted;
    statusNode = loadLayout(token, Resources::Layout::UnitProfileStatus);
    addChild(statusNode);
    return true;
}

void UnitProfileStatusLayer::write(int labelTag, const std::string& text)
{
    detailPage::write(*statusNode, labelTag, text);
}

void UnitProfileStatusLayer::setUnitStatus(const Unit& shown, FastScrollView* scroll, bool masked)
{
    unit = shown;
    isMasked = masked;
    const bool hasOtherForm = detailPage::getTransformation(*unit) != nullptr;
    statusNode->setChildrenVisible(LEADER_SKILL, !hasOtherForm);
    statusNode->setChildrenVisible(LEADER_SKILL_BELOW, hasOtherForm);
    statusNode->setChildrenVisible(TRANSFORMATION, hasOtherForm);
    // For a masked unit these stay hidden, as updateSkillSection never runs for it. The hidden
    // SKILL_KIND also keeps the skill switch off.
    statusNode->setChildrenVisible({ UNUSED, SKILL_KIND, SHOWS_SINGLE, SHOWS_MULTI }, false);
    // Written here for the masked case; showTransformationSkill overwrites it when values are
    // shown.
    write(TRANSFORMATION_KIND, tableText("unit_skill_transformation_single"));

    if (isMasked)
        showQuestionMarks();
    else
        showValues();
    showLimitBreak();
    // Has to come before fitBlocks, which subtracts from this size.
    setContentSize(statusNode->getContentSize());
    fitBlocks();
    addSkillSwitch(scroll);
}

void UnitProfileStatusLayer::showValues()
{
    // The highest level depends on the limit break rank, so the rank of the given unit counts
    // here, not its current level.
    const int bestLevel = unit->getUnitMaster()->getMaxLevel(unit->getLimitBreakRank());
    write(LEVEL, tableText("profile_unit_profile_status.1", bestLevel));
    detailPage::showStats(*statusNode, STATS, *unit);
    showLeaderSkill();
    updateSkillSection();
}

void UnitProfileStatusLayer::showQuestionMarks()
{
    write(LEVEL, tableText("profile_unit_profile_status.1", "???"));
    for (int tag : { STATS.hp, STATS.attack, STATS.heal, STATS.cost })
        write(tag, "????");
    for (int tag : { SKILL_NAME, SKILL_DESCRIPTION, TRANSFORMATION_NAME, TRANSFORMATION_DESCRIPTION, LEADER_NAME,
             LEADER_DESCRIPTION, LEADER_NAME_BELOW, LEADER_DESCRIPTION_BELOW })
        write(tag, detailPage::UNKNOWN_NAME);
    // Builds the text key from the tag: SKILL_FIRST_WAIT gives "profile_unit_profile_status.44",
    // the key that showSkill uses with the real number.
    for (int tag : { SKILL_MAX_LEVEL, SKILL_FIRST_WAIT, SKILL_BEST_WAIT })
        write(tag, tableText("profile_unit_profile_status." + std::to_string(tag), "??"));
    statusNode->setChildrenVisible({ STATS.hpBonus, STATS.attackBonus, STATS.healBonus }, false);
}

void UnitProfileStatusLayer::showLeaderSkill()
{
    const auto skill = unit->getUnitMaster()->getLeaderSkillMaster();
    // Both places are written, whichever is visible, so this needn't know whether the unit has
    // another form.
    for (int tag : { LEADER_NAME, LEADER_NAME_BELOW })
        write(tag, nameOrNone(skill));
    for (int tag : { LEADER_DESCRIPTION, LEADER_DESCRIPTION_BELOW })
        write(tag, descriptionOrNothing(skill));
}

void UnitProfileStatusLayer::showLimitBreak()
{
    const bool shows = unit->getLimitBreakRank() > 0 && !isMasked;
    statusNode->setChildrenVisible(LIMIT_BREAK, shows);
    if (!shows)
        return;
    const auto gauge = ExceedLimitGaugeNode::create(token, unit);
    statusNode->child(LIMIT_BREAK_GAUGE)->addChild(gauge);
    gauge->setValue(false, unit->getLimitBreakRank());
    // The shift is relative to the present position, so a second run would raise the level by
    // another 8. That is one reason why setUnitStatus is called once.
    Node* level = statusNode->child(LEVEL);
    level->setPositionY(level->getPositionY() + ROOM_FOR_GAUGE);
}

void UnitProfileStatusLayer::setShowMultiSkill(bool show)
{
    showMultiSkill = show;
    // A masked unit only remembers the choice. Updating would replace its question marks with the
    // real skill.
    if (!isMasked)
        updateSkillSection();
}

void UnitProfileStatusLayer::updateSkillSection()
{
    const UnitMaster& master = *unit->getUnitMaster();
    const auto multiSkill = master.getMultiSkillMaster();
    // The wish for the multi skill counts only if the unit has one; otherwise the single skill
    // stays, without a kind label or switch marks. With a multi skill, exactly one of SHOWS_SINGLE
    // and SHOWS_MULTI is visible.
    const bool isMulti = showMultiSkill && multiSkill;
    statusNode->setChildrenVisible({ SKILL_KIND }, multiSkill != nullptr);
    statusNode->setChildrenVisible({ SHOWS_SINGLE }, multiSkill && !isMulti);
    statusNode->setChildrenVisible({ SHOWS_MULTI }, isMulti);
    write(SKILL_KIND, tableText(isMulti ? "unit_skill_multi" : "unit_skill_single"));
    showSkill((isMulti ? multiSkill : master.getSkillMaster()).get());
    showTransformationSkill();
}

void UnitProfileStatusLayer::showSkill(const SkillMaster* skill)
{
    // Hides or brings back the four detail labels on each call, since a switch can go from a
    // missing single skill to an existing multi skill.
    statusNode->setChildrenVisible(SKILL_DETAILS, skill != nullptr);
    if (!skill)
        return write(SKILL_NAME, tableText("common_none"));

    const auto& row = skill->getFbsSkillMaster();
    const auto& waits = skill->getSkillWaitGrowthMaster();
    // Gives 0 when the skill has no wait table or the table has no row for that level. With a
    // highest level of 6, the two waits below are those of levels 1 and 6.
    const auto waitAt = [&](int level) {
        const auto* growth = waits ? waits->findLevel(level) : nullptr;
        return growth ? growth->getWait() : 0;
    };
    write(SKILL_NAME, row.name());
    write(SKILL_DESCRIPTION, row.description());
    write(SKILL_MAX_LEVEL, tableText("profile_unit_profile_status.40", skill->getMaxLevel()));
    write(SKILL_FIRST_WAIT, tableText("profile_unit_profile_status.44", waitAt(1)));
    write(SKILL_BEST_WAIT, tableText("profile_unit_profile_status.42", waitAt(skill->getMaxLevel())));
}

// Without a multi skill of its own, the other form keeps showing its single one.
void UnitProfileStatusLayer::showTransformationSkill()
{
    const auto transformation = detailPage::getTransformation(*unit);
    if (!transformation)
        return;
    const auto multiSkill = showMultiSkill ? transformation->getTransformationMultiSkillMaster() : nullptr;
    const auto skill = multiSkill ? multiSkill : transformation->getTransformationSkillMaster();
    write(TRANSFORMATION_KIND,
        tableText(multiSkill ? "unit_skill_transformation_multi" : "unit_skill_transformation_single"));
    write(TRANSFORMATION_NAME, nameOrNone(skill));
    write(TRANSFORMATION_DESCRIPTION, descriptionOrNothing(skill));
}

// A unit with one form needs no room for another's skill, and one without any skill none for its details.
void UnitProfileStatusLayer::fitBlocks()
{
    // With another form the layout is used at full height, as the leader skill then stands in the
    // lower place.
    if (detailPage::getTransformation(*unit))
        return;
    // The distance between the bottom edges of the two leader frames is the room left empty. If
    // they lie at 300 and 120, the tab gets 180 shorter.
    cutBottom(statusNode->child(LEADER_FRAME)->getBoundingBox().minY()
        - statusNode->child(LEADER_FRAME_BELOW)->getBoundingBox().minY());

    const UnitMaster& master = *unit->getUnitMaster();
    // A masked unit keeps the room, because its question marks stand in the skill details. Either
    // skill is enough to need them, as the switch can show the multi skill.
    if (isMasked || master.getSkillMaster() || master.getMultiSkillMaster())
        return;
    // The negative height pulls the frame's bottom edge up by 133 while its top stays.
    for (int tag : SKILL_FRAME)
        stretchDown(*statusNode->child(tag), -HEIGHT_OF_SKILL_DETAILS);
    // The leader skill follows the raised edge by the same 133, which leaves that much empty at
    // the bottom for cutBottom.
    for (int tag : LEADER_SKILL) {
        Node* part = statusNode->child(tag);
        part->setPositionY(part->getPositionY() + HEIGHT_OF_SKILL_DETAILS);
    }
    cutBottom(HEIGHT_OF_SKILL_DETAILS);
}

void UnitProfileStatusLayer::cutBottom(float height)
{
    // Children are placed from the bottom, so the layout moves down by what is cut. Its top then
    // still meets the top of the smaller tab: at 500 high, a cut of 133 leaves 367 and puts the
    // layout at -133.
    statusNode->setPositionY(statusNode->getPositionY() - height);
    setContentSize({ getContentSize().width, getContentSize().height - height });
}

void UnitProfileStatusLayer::addSkillSwitch(FastScrollView* scroll)
{
    // A touch counts only while the tab is visible, the unit has a multi skill to switch to, and
    // the finger is inside the scroll window. Without the last test, a switch area scrolled out of
    // sight would still react. The lambda keeps the plain scroll pointer, so the scroll view has
    // to live as long as this listener.
    const auto isOnSwitch = [this, scroll](Point location) {
        return isVisibleInTree() && statusNode->child(SKILL_KIND)->isVisible()
            && scroll->getViewRect().contains(location)
            && UIUtil::containLocation(statusNode->child(SKILL_SWITCH_AREA), location);
    };
    addListener({ .swallows = true, .onBegan = [this, isOnSwitch](const Touch& touch) {
                     if (!isOnSwitch(touch.location))
                         return false;
                     MenuSound::play(MenuSound::DECIDE01);
                     // The switch acts when the finger goes down, not when it lifts.
                     setShowMultiSkill(!showMultiSkill);
                     return true;
                 } });
}

}
