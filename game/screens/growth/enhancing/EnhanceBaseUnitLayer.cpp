/*
 * Shows the unit to be enhanced and what the chosen materials would make of it: level, skill,
 * limit break and price. `init` takes the base unit from the shared `EnhanceUnitSelection` and
 * writes what doesn't depend on materials. `updateView` then predicts the outcome, draws the level
 * and skill bars through the same `showCourse`, and writes back to the selection whether the unit
 * has reached its limits. It has to be called again whenever the materials change.
 */
#include "game/screens/growth/enhancing/EnhanceBaseUnitLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/ColorUtil.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/master/growth/levelling.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/enhancing/percentOf.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/ui/units/ExceedLimitGaugeNode.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    LIMIT_BREAK_MARK = 3,
    HP = 6,
    ATTACK = 11,
    HEAL = 16,
    SKILL_CAPTION = 40,
    PRICE = 46,
    GAUGE = 50,
    LIMIT_BREAK = 51,
    PICTURE = 60,
};

constexpr char MAXIMUM[] = "最大"; // nothing more to reach
constexpr char AT_LIMIT[] = "限界"; // only a limit break leads on
constexpr char NO_SKILL[] = "无技能";

}

// The nodes of one of the two bars, and the texts over it.
struct EnhanceBaseUnitLayer::Tags {
    int level;
    int levelUp; // takes the place of the level when it would rise
    int next;
    int gained;
    int currentBar;
    int afterBar;
    const char* levelText;
    const char* levelUpText;
    const char* nextText;
    const char* gainedText;
};

// The values go by position, in the order of the fields in `Tags`: seven would shift unnoticed if
// two numbers were swapped.
constexpr EnhanceBaseUnitLayer::Tags EnhanceBaseUnitLayer::LEVEL{ 21, 1, 23, 25, 27, 28,
    "enhance_Enhance_MaterialConfirm.21", "enhance_Enhance_BaseSelect_level_up", "enhance_Enhance_MaterialConfirm.23",
    "enhance_Enhance_MaterialConfirm.25" };
constexpr EnhanceBaseUnitLayer::Tags EnhanceBaseUnitLayer::SKILL{ 32, 53, 34, 36, 38, 39,
    "enhance_Enhance_MaterialConfirm.32", "enhance_Enhance_BaseSelect_skill_level_up",
    "enhance_Enhance_MaterialConfirm.34", "enhance_Enhance_MaterialConfirm.36" };

// How one of them would run.
struct EnhanceBaseUnitLayer::Course {
    // Where it stands now, and where the materials would take it.
    Growth from;
    Growth to;
    int gained;
    // The highest level within reach now; when `isCapFinal` is false, further limit breaks would
    // raise it.
    int cap;
    bool isCapFinal;
    // A reference, so a course must not outlive the `Reach` it is made from. `updateView` passes
    // it straight on as a temporary.
    const std::function<int(int level)>& nextExperience;

    bool isFull() const { return to.level >= cap; }
    bool rises() const { return to.level > from.level; }
    std::string getLevelText() const
    {
        // At a cap that a limit break can still raise, the number stays: level 60 of 60 reads
        // "60", and turns into the word for the maximum only when the cap is final.
        return from.level >= cap && isCapFinal ? " " + translated(MAXIMUM) : std::to_string(from.level);
    }
    std::string getReachedText() const
    {
        // From 58 to 60 under a cap of 60, this gives the word for the maximum if the cap is final
        // and the one for the limit if not; under a cap of 70 it gives "60".
        if (isFull())
            return " " + translated(isCapFinal ? MAXIMUM : AT_LIMIT);
        return " " + std::to_string(to.level);
    }
};

void EnhanceBaseUnitLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::EnhanceBaseUnitStatus);
    ExceedLimitGaugeNode::getRequiredAssets(files);
}

void EnhanceBaseUnitLayer::getRequiredContentAssets(AssetNames& files)
{
    // No base unit may be chosen yet; then no picture is needed.
    if (const auto& base = EnhanceUnitSelection::getInstance()->getBaseUnit())
        files.insert(base->getUnitMaster()->getImagePath());
}

bool EnhanceBaseUnitLayer::init(const AssetToken& granted)
{
    token = granted;
    unit = EnhanceUnitSelection::getInstance()->getBaseUnit();
    layout = addScreenLayout(*this, token, Resources::Layout::EnhanceBaseUnitStatus);
    setCascadeOpacityEnabled(true);
    // Without a unit the panel stays as the layout has it, and `updateView` does nothing.
    if (unit)
        showUnit();
    return true;
}

// Builds the panel again for the base unit chosen now. The predicted values are missing until
// `updateView` is called.
void EnhanceBaseUnitLayer::renew()
{
    removeAllChildren();
    // The gauge went with the children. `init` sets the pointer only for a unit with limit breaks,
    // so an old one would be left dangling for `showLimitBreak`.
    limitBreakGauge = nullptr;
    // A copy, because `init` assigns its argument to this very member.
    init(AssetToken(token));
}

void EnhanceBaseUnitLayer::showUnit()
{
    Node* place = layout->child(PICTURE);
    place->setCascadeOpacityEnabled(true); // the picture fades with the panel
    centerPictureIn(place, token, unit->getUnitMaster()->getImagePath());
    listenForPresses(*place, { .onHeld = [this] { return UnitStatusScene::showUnitStatus(unit, false, false); } });

    layout->write(HP, std::to_string(unit->getMaxHp()));
    layout->write(ATTACK, std::to_string(unit->getAttack()));
    layout->write(HEAL, std::to_string(unit->getHeal()));
    if (unit->getHeal() < 1)
        layout->child(HEAL)->setColor(ColorUtil::disabledStringColor());

    // `updateView` skips the skill's course for such a unit; otherwise it would show some of these
    // nodes again and write over the text.
    if (!unit->getUnitMaster()->getSkillMaster()) {
        layout->hideChildren(
            { SKILL.levelUp, SKILL.next, SKILL.gained, SKILL.currentBar, SKILL.afterBar, SKILL_CAPTION });
        layout->write(SKILL.level, translated(NO_SKILL));
    }
    // Where there are no limit breaks the gauge is never made, and `showLimitBreak` goes by its
    // null pointer.
    if (unit->getUnitMaster()->getMaxLimitBreak() > 0)
        addLimitBreakGauge();
    else
        layout->hideChildren({ LIMIT_BREAK });
}

// It takes turns with the level.
void EnhanceBaseUnitLayer::addLimitBreakGauge()
{
    limitBreakGauge = layout->child(GAUGE)->add(ExceedLimitGaugeNode::create(token, unit));
    for (int tag : { LEVEL.level, LEVEL.levelUp, LEVEL.next })
        UIUtil::runTakingTurns(layout->child(tag), UIUtil::Turn::First);
    UIUtil::runTakingTurns(limitBreakGauge, UIUtil::Turn::Second);
    UIUtil::runTakingTurns(layout->child(LIMIT_BREAK), UIUtil::Turn::Second);
}

void EnhanceBaseUnitLayer::updateView(bool isTemporary)
{
    auto* selection = EnhanceUnitSelection::getInstance();
    if (!unit)
        return;
    // The temporary materials are used for a preview of a choice that hasn't been taken over into
    // the selection's own.
    const Prediction prediction =
        predictEnhancement(isTemporary ? selection->getTemporaryMaterialUnits() : selection->getMaterialUnits());
    const auto& [before, after, gains, price, copies] = prediction;
    const enhancing::Reach reach = getReach(*unit);
    // Taken at the rank after the enhancement, so a copy among the materials lifts the cap at
    // once. If rank 2 allowed level 60 and rank 3 level 70, a unit of rank 2 with one copy would
    // be measured against 70.
    const int cap = reach.getTopLevel(after.limitBreakRank);

    // The cap is final when even the most limit breaks wouldn't lead above it.
    showCourse(LEVEL,
        { { before.level, before.experience }, { after.level, after.experience }, gains.experience, cap,
            cap >= reach.getTopLevel(reach.mostLimitBreaks), reach.nextExperience });
    if (unit->getUnitMaster()->getSkillMaster()) {
        // Limit breaks play no part in the skill's cap here, so it is passed as final.
        showCourse(SKILL,
            { { before.skillLevel, before.skillExperience }, { after.skillLevel, after.skillExperience },
                gains.skillExperience, reach.maxSkillLevel, true, reach.nextSkillExperience });
        selection->setIsBaseUnitSkillExpMax(after.skillLevel >= reach.maxSkillLevel);
    }
    showLimitBreak(prediction);
    layout->write(PRICE, CurrencyUtil::getFormatedSc1(price));
    // Counts the copies chosen so far: rank 3 with one copy is at the limit when four breaks are
    // the most.
    selection->setIsBaseUnitLimitMax(before.limitBreakRank + copies >= reach.mostLimitBreaks);
    selection->setIsBaseUnitExpMax(after.level >= cap);
}

void EnhanceBaseUnitLayer::showCourse(const Tags& tags, const Course& course)
{
    const auto& [from, to, gained, cap, isCapFinal, nextExperience] = course;
    // Asked for the level reached, not the present one, since both the remainder and the second
    // bar belong to that level.
    const int needed = nextExperience(to.level);
    const bool hasRoom = from.level < cap;
    layout->write(tags.level, tableText(tags.levelText, course.getLevelText()));
    layout->write(tags.levelUp, tableText(tags.levelUpText, std::to_string(from.level) + " ", course.getReachedText()));
    layout->child(tags.level)->setVisible(!course.rises());
    layout->child(tags.levelUp)->setVisible(course.rises());
    // With 30 of 100 points at the level reached, 70 are left. A full course shows 0, and the
    // lower bound keeps a surplus from showing as a negative number.
    layout->write(tags.next, tableText(tags.nextText, course.isFull() ? 0 : std::max(needed - to.experience, 0)));
    // A unit that already stands at its cap can't use the points, so 0 is shown whatever the
    // materials would give.
    layout->write(tags.gained, tableText(tags.gainedText, hasRoom ? gained : 0));

    auto* current = layout->child<ProgressBarNode>(tags.currentBar);
    // When the level rises, the old fill belongs to a level left behind, so only the bar for the
    // new one stays.
    current->setVisible(!course.rises());
    current->setValue(percentOf(from.experience, nextExperience(from.level), !hasRoom));
    layout->child<ProgressBarNode>(tags.afterBar)->setValue(percentOf(to.experience, needed, course.isFull()));
}

void EnhanceBaseUnitLayer::showLimitBreak(const Prediction& prediction)
{
    // Set before the gauge is asked for, so the mark is also right for a unit without one.
    layout->child(LIMIT_BREAK_MARK)->setVisible(prediction.copies > 0);
    if (!limitBreakGauge)
        return;
    limitBreakGauge->setValue(true, prediction.before.limitBreakRank);
    limitBreakGauge->setMaterialValue(prediction.copies);
    // The text gives the rank after the enhancement, while the gauge gets the present rank and the
    // copies separately.
    layout->write(LIMIT_BREAK,
        tableText(prediction.copies > 0 ? "enhance_limitbreak_progress_increasing" : "enhance_limitbreak_progress",
            prediction.after.limitBreakRank, unit->getUnitMaster()->getMaxLimitBreak()));
}

}
