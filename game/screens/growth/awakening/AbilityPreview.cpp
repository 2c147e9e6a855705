/*
 * Fills the confirmation layout for one AbilityStep by hiding the views that don't apply and
 * writing into the rest by tag number. show() picks the view from the ability's skill change, if
 * it has one. Each view then describes the ability at the level reached, and where there are two
 * panels also at the level before. Nothing here brings a hidden group back or takes an old icon
 * off, so show() suits a freshly loaded layout and a single call.
 */
#include "game/screens/growth/awakening/AbilityPreview.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/skills/growth/SkillGrowthMaster.h"
#include "game/screens/growth/awakening/AbilityStep.h"
#include "game/ui/units/skillTexts.h"
#include "game/ui/widgets/ProgressBarNode.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

using Tags = std::initializer_list<int>;

constexpr Tags NEW_ABILITY = { 4, 5, 7, 9, 10 };
constexpr Tags RISING_ABILITY = { 11, 12, 13, 15, 17, 18, 19, 20, 22, 24, 25 };
constexpr Tags SKILLS = { 91, 92, 94, 96, 97, 99, 101, 103, 104, 105, 107, 109, 110, 111, 112, 114, 116, 117, 118, 120,
    122, 123, 125, 127, 129, 130, 131, 133, 135, 136, 137, 138, 140, 142, 143 };
constexpr Tags LEADER_SKILLS = { 58, 59, 61, 63, 64, 66, 67, 68, 69, 71, 73, 74, 75, 77, 79, 80, 82, 83, 84, 85, 87, 89,
    90 };
constexpr Tags UNUSED_WITH_SKILLS = { 99, 125 };

constexpr Color ASLEEP{ 128, 128, 128 };

}

struct AbilityPreview::Side {
    int icon;
    int name;
    int text;
};

// Tags of one skill panel. showSkills uses two sets, one for the skill held now and one for the
// skill to come.
struct AbilityPreview::SkillTags {
    int name;
    int level;
    int text;
    int wait;
    int missingExperience;
    int bar;
};

// The page and the step are kept by reference, so both must outlive the preview.
AbilityPreview::AbilityPreview(LayoutLoaderNode& page, const AssetToken& token, const AbilityStep& step)
    : page(page)
    , token(token)
    , step(step)
{
}

bool AbilityPreview::show()
{
    const auto change = step.ability->findSkillChange();
    if (!change) {
        page.hideChildren(SKILLS);
        page.hideChildren(LEADER_SKILLS);
        showAbility();
        return true;
    }

    page.hideChildren(NEW_ABILITY);
    page.hideChildren(RISING_ABILITY);
    const std::string newId = change->getNewSkillId(step.level);
    // Any other type of skill change is shown as a change of leader skill.
    if (change->getType() == AbilityFunctionType::CHANGE_SKILL) {
        page.hideChildren(LEADER_SKILLS);
        showSkills(newId);
    } else {
        page.hideChildren(SKILLS);
        showLeaderSkills(newId);
    }
    return false;
}

void AbilityPreview::showAbility()
{
    // A step to level 1 fills a single panel. A step to level 3 compares two: level 2 goes into
    // 12, 13 and 15, level 3 into 19, 20 and 22.
    const bool isNew = step.level == 1;
    page.hideChildren(isNew ? RISING_ABILITY : NEW_ABILITY);
    if (isNew)
        showSide({ .icon = 4, .name = 5, .text = 7 }, step.level);
    else
        showSides({ .icon = 12, .name = 13, .text = 15 }, { .icon = 19, .name = 20, .text = 22 });
}

void AbilityPreview::showSides(const Side& before, const Side& after)
{
    showSide(after, step.level);
    // Level 1 gets here only from the skill views, since showAbility handles it with one panel.
    // There is no level 0 to describe, so the panel before gets a grey icon, a text for "none" and
    // no description.
    if (step.level > 1)
        return showSide(before, step.level - 1);
    addIcon(before.icon, true);
    page.write(before.name, tableText("ability_AbilityConfirm_update_none"));
    page.hideChildren({ before.text });
}

void AbilityPreview::showSide(const Side& side, int level)
{
    const AbilityDescriptionRow description = step.describe(level);
    addIcon(side.icon);
    page.write(side.name, description.getName());
    page.write(side.text, description.getDescription());
}

void AbilityPreview::addIcon(int holder, bool isAsleep)
{
    Node* frame = page.child(holder);
    const auto icon = AssetFileUtils::getSprite(token, step.ability->getIconPath());
    // The icon becomes a child of the frame, so its position is in the frame's own coordinates.
    icon->setPosition(frame->getContentSize().center());
    if (isAsleep)
        icon->setColor(ASLEEP);
    frame->addChild(icon);
}

// The new skill begins at the level and the experience of the old one.
void AbilityPreview::showSkills(const std::string& newId)
{
    constexpr SkillTags NOW{ .name = 92, .level = 105, .text = 107, .wait = 101, .missingExperience = 97, .bar = 103 };
    constexpr SkillTags THEN{
        .name = 118, .level = 131, .text = 133, .wait = 127, .missingExperience = 123, .bar = 129
    };
    showSides({ .icon = 111, .name = 112, .text = 114 }, { .icon = 137, .name = 138, .text = 140 });
    page.hideChildren(UNUSED_WITH_SKILLS);

    if (const auto skill = step.unit->getUnitMaster()->getSkillMaster()) {
        showSkill(NOW, *skill);
    } else {
        page.write(NOW.name, tableText("common_none"));
        // These are the tags of NOW except its name, plus 104, which showSkill doesn't write
        // either.
        page.hideChildren({ 97, 101, 103, 104, 105, 107 });
    }
    if (const auto skill = getNamed<SkillMaster>(newId))
        showSkill(THEN, *skill);
}

void AbilityPreview::showSkill(const SkillTags& tags, const SkillMaster& skill)
{
    // Both panels use the unit's present level, but the highest level, the wait and the experience
    // curve come from the skill passed in.
    const int level = step.unit->getSkillLevel();
    const auto waits = skill.getSkillWaitGrowthMaster();
    const auto* wait = waits ? waits->findLevel(level) : nullptr;
    page.write(tags.name, skill.getName());
    page.write(tags.text, skill.getDescription());
    page.write(tags.level, tableText("unit_common_unit_info.68", level, skill.getMaxLevel()));
    page.write(tags.wait, wait ? tableText("unit_common_unit_info.70", wait->getWait()) : "");

    const auto curve = getNamed<SkillGrowthMaster>(skill.getRow().skill_growth_master_id());
    const int needed = curve ? curve->getNextExperienceByLevel(level) : 0;
    const int held = step.unit->getCurrentSkillExperience();
    // At the highest level the missing experience is hidden and the bar is full, whatever the
    // curve says.
    const bool isFull = level >= skill.getMaxLevel();
    page.child(tags.missingExperience)->setVisible(!isFull);
    page.write(tags.missingExperience, tableText("unit_common_unit_info.69", std::max(needed - held, 0)));
    // With 200 needed and 50 held, 150 is missing and the bar stands at 25. Without a curve the
    // need is 0, and the test keeps that from being a divisor.
    const float share = needed > 0 ? 100.f * static_cast<float>(held) / static_cast<float>(needed) : 0;
    page.child<ProgressBarNode>(tags.bar)->setValue(isFull ? 100 : share);
}

void AbilityPreview::showLeaderSkills(const std::string& newId)
{
    showSides({ .icon = 68, .name = 69, .text = 71 }, { .icon = 84, .name = 85, .text = 87 });
    const auto now = step.unit->getUnitMaster()->getLeaderSkillMaster();
    page.write(59, nameOrNone(now));
    page.write(64, descriptionOrNothing(now));
    const auto then = getNamed<LeaderSkillMaster>(newId);
    // An id that matches no leader skill leaves both labels blank.
    page.write(75, then ? then->getName() : "");
    page.write(80, then ? then->getDescription() : "");
}

}
