/*
 * Changes the labels and marks that lie over a unit's picture. Setters write a text or switch a
 * mark, and marks that share a place are put in a first and a second turn so that they alternate.
 * Changing the level text or the status also runs `setAbilityLabel`, which rebuilds the ability
 * marks from the unit. The level's mode and custom text are kept in fields, so they can be set
 * before there is a unit to show them for.
 */
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/UIUtil.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/showText.h"

namespace korvan {

using namespace engine;
using Turn = UIUtil::Turn;

namespace {

// Indexed by count less one: a count of 1 picks tag 85 and a count of 10 picks tag 76.
constexpr int QUANTITIES[] = { 85, 84, 83, 82, 81, 80, 79, 78, 77, 76 };

// By CenterYellowLabelMode.
constexpr const char* CENTER_YELLOW_TEXTS[] = { "unit_unit_thumbnail.20", "unit_unit_thumbnail.19",
    "unit_unit_thumbnail.22", "unit_unit_thumbnail.21", "unit_unit_thumbnail.barred" };

std::string getLevelText(const Unit2& unit)
{
    bool isAtItsEnd = unit.isLevelMaxCompletelyLimitBroken();
    return tableText(isAtItsEnd ? "unit_unit_thumbnail.13" : "unit_unit_thumbnail.12", unit.getLevel());
}

void hideAndStill(Node* mark)
{
    UIUtil::stopBlink(mark);
    mark->setVisible(false);
}

void showInTurn(Node* mark, Turn turn)
{
    mark->setVisible(true);
    UIUtil::runTakingTurns(mark, turn);
}

}

void UnitNode::setLevelLabelMode(LevelLabelMode mode)
{
    levelLabelMode = mode;
    // The mode is stored even if nothing can be shown yet. This path leaves the ability marks as
    // they were.
    if (!unit || mode == LevelLabelMode::Hidden)
        return getLevelLabel()->setVisible(false);

    showText(getLevelLabel(), mode == LevelLabelMode::Level ? getLevelText(*unit) : customLevelText);
    setAbilityLabel();
}

void UnitNode::setCustomLevelLabelString(const std::string& text)
{
    customLevelText = text;
    // In the other modes the text only waits in its field; writing it here would replace the
    // level's number.
    if (levelLabelMode == LevelLabelMode::Custom)
        getLevelLabel()->setString(text);
    setAbilityLabel();
}

void UnitNode::setStatusLabelVisibility(bool visible)
{
    if (visible) {
        showInTurn(getStatusLabel(), Turn::First);
        UIUtil::runTakingTurns(getLevelLabel(), Turn::Second);
    } else {
        hideAndStill(getStatusLabel());
        blinkQuickly(getLevelLabel());
    }
    setAbilityLabel();
}

void UnitNode::setCenterYellowLabelMode(CenterYellowLabelMode mode)
{
    // Must come before the lookup: Hidden has the value 5, and the table of texts ends at index 4.
    if (mode == CenterYellowLabelMode::Hidden)
        return hideAndStill(getCenterYellowLabel());

    showText(getCenterYellowLabel(), tableText(CENTER_YELLOW_TEXTS[static_cast<int>(mode)]));
    blinkSlowly(getCenterYellowLabel());
}

void UnitNode::setCenterWhiteLabel(const char* textKey, bool visible)
{
    // Hiding one of the three texts hides whichever is up: after `setAddLabelVisibility(true)`, a
    // call of `setRemoveVisible(false)` leaves the label invisible.
    getCenterWhiteLabel()->setString(tableText(textKey));
    getCenterWhiteLabel()->setVisible(visible);
}

void UnitNode::setRelationLabel(const std::string& text)
{
    getRelationLabel()->setString(text);
    showInTurn(getRelationLabel(), Turn::First);
}

void UnitNode::setPossessionCount(int count)
{
    showTextUnlessEmpty(label(POSSESSION_COUNT), count < 1 ? "" : tableText("unit_unit_thumbnail.74", count));
}

void UnitNode::setAbilityLabel()
{
    Label* level = getAbilityLevelLabel();
    // Both marks start from hidden, because a reused thumbnail may still be alternating for a unit
    // at its maximum.
    hideAndStill(level);
    hideAndStill(getAbilityLevelMaxSprite());
    bool shows = unit && unit->getAbilityTotalLevel() >= 1 && !abilityLabelHidden;
    getAbilityLevelUnderlayNode()->setVisible(shows);
    if (!shows)
        return;

    showText(level, std::to_string(unit->getAbilityTotalLevel()));
    // Below the maximum the number stands still, so no animation would bring its opacity back.
    level->setOpacity(255);
    if (unit->isTotalAbilityLevelMax()) {
        showInTurn(level, Turn::First);
        showInTurn(getAbilityLevelMaxSprite(), Turn::Second);
    }
}

void UnitNode::setVisibleCountSprite(int count)
{
    showOneOf(QUANTITIES, count - 1);
}

void UnitNode::setProfileIconVisibility(bool profile, bool voice)
{
    hideAndStill(getProfileIconSprite());
    hideAndStill(getVoiceIconSprite());
    // The voice icon takes the second turn only if the profile icon has the first; alone, it goes
    // first.
    if (profile)
        showInTurn(getProfileIconSprite(), Turn::First);
    if (voice)
        showInTurn(getVoiceIconSprite(), profile ? Turn::Second : Turn::First);
}

void UnitNode::setMultiSkillIconSpriteVisible()
{
    setMultiSkillIconSpriteVisible(unit && unit->getUnitMaster() && unit->getUnitMaster()->getMultiSkillMaster());
}

}
