/*
 * Shows the old values of an enhanced unit at once and lets the new ones appear beside them as the
 * sequence reports growth. init takes both units from EnhanceUnitSelection, then builds the
 * layout, writes the old values and starts the sequence, in this order, since the later steps work
 * on that layout. The sequence answers through onGrown, which leads to showAfter, and through
 * onFinished, which trades the skip button for OK. OK passes the scene's lock to EnhanceManager,
 * which ends the scene.
 */
#include "game/screens/growth/enhancing/EnhanceResultScene.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/ColorUtil.h"
#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/growth/enhancing/EnhanceResultSequence.h"
#include "game/screens/growth/enhancing/EnhanceUnitSelection.h"
#include "game/screens/growth/enhancing/FlashingPortrait.h"
#include "game/screens/home/HomeMusic.h"
#include "game/ui/DoubleTapCover.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/units/ExceedLimitGaugeNode.h"
#include "game/ui/units/skillTexts.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan {

using namespace engine;
using enum Resources::QAV;

namespace {

constexpr auto BACKGROUND = Resources::Background::Bg0051;
// Drawn from back to front: the movies of the sequence lie over the layout.
enum Level { BACKGROUND_Z = 1, LAYOUT_Z, SEQUENCE_Z };

enum Tag {
    OK_LABEL = 1,
    OK = 3,
    SKIP = 4,
    SKIP_LABEL = 5,
    SKILL_NAME = 26,
    SKILL_CAPTIONS = 74,
};

// What the unit was worth, and what it is worth now.
struct Row {
    int before;
    int after;
    int arrow;
};
// Tags of layout children in the order of Row: for LEVEL, 16 takes the old value, 14 the new one,
// and 59 is the arrow that appears with the new one.
constexpr Row LEVEL{ 16, 14, 59 };
constexpr Row HP{ 33, 35, 60 };
constexpr Row ATTACK{ 39, 41, 61 };
constexpr Row HEAL{ 45, 47, 62 };
constexpr Row SKILL_LEVEL{ 24, 22, 63 };
constexpr Row SKILL_TURN{ 70, 72, 66 };
constexpr Row ROWS[] = { LEVEL, HP, ATTACK, HEAL, SKILL_LEVEL, SKILL_TURN };

struct Caption {
    std::string_view successType;
    int tag;
};
// At most one caption is shown. A success type that is not in this table leaves all three hidden.
constexpr Caption CAPTIONS[] = { { "normal", 7 }, { "great", 8 }, { "greater", 9 } };
constexpr float CAPTION_SECONDS = 0.5f;

constexpr char MAXIMUM[] = "最大"; // nothing more to reach
constexpr char AT_LIMIT[] = "限界"; // only a limit break leads on

}

void EnhanceResultScene::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    ExceedLimitGaugeNode::getRequiredAssets(files);
    FlashingPortrait::getRequiredAssets(files);
    addAssets(files, BACKGROUND, Resources::Layout::EnhanceResult);
    addAssets(files, EnhanceLevelUp, EnhanceSkillUp, EnhanceFinish, EnhanceLimitBreak, EnhancePremiumBonus);
    addAssets(files, Resources::Sound::Finish, Resources::Sound::LimitBreakSE1);
}

void EnhanceResultScene::getRequiredContentAssets(AssetNames& files)
{
    HomeMusic::getRequiredContentAssets(files);
    const auto* selection = EnhanceUnitSelection::getInstance();
    for (const auto& unit : { selection->getBaseUnit(), selection->getAfterUnit() }) {
        // A unit that the selection does not hold adds no image.
        if (unit)
            files.insert(unit->getUnitMaster()->getImagePath());
    }
    UnitVoiceEngine::getRequiredContentAssets(files, selection->getAfterUnit());
}

bool EnhanceResultScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    const auto* selection = EnhanceUnitSelection::getInstance();
    // Both units must be set by now: showBefore and showAfter read them without a check.
    before = selection->getBaseUnit();
    after = selection->getAfterUnit();
    setAndroidBackKeyEnabled(false);

    showFrame();
    showBefore();
    for (const auto& [successType, tag] : CAPTIONS) {
        Node* caption = layout->child(tag);
        caption->setVisible(successType == selection->getSuccessType());
        caption->setOpacity(0);
        caption->runAction(actions::fadeIn(CAPTION_SECONDS));
    }
    addSequence();
    return true;
}

void EnhanceResultScene::addSequence()
{
    sequence = add(make<EnhanceResultSequence>(token, before, after, layout), SEQUENCE_Z);
    // Both callbacks are set before start, because the sequence calls them without asking whether
    // they are there.
    sequence->onGrown = [this](int level, int skillLevel) { showAfter(level, skillLevel); };
    sequence->onFinished = [this] {
        layout->hideChildren({ SKIP, SKIP_LABEL });
        layout->setChildrenVisible({ OK, OK_LABEL }, true);
        DoubleTapCover::lay(*this); // OK lies where "Skip" was
    };
    // A tap anywhere hurries the sequence. The listener can stay after the end, as hurryOn returns
    // at once when all is finished.
    addListener({
        .onBegan = [](const Touch&) { return true; },
        .onEnded = [this](const Touch&) { sequence->hurryOn(); },
    });
    layout->onTap(SKIP, [this] { sequence->skip(); });
    sequence->start();
}

void EnhanceResultScene::showFrame()
{
    addBackdrop(*this, token, BACKGROUND, BACKGROUND_Z)->setHeaderVisible(false);

    layout = addScreenLayout(*this, token, Resources::Layout::EnhanceResult, LAYOUT_Z);
    layout->onTap(OK, [this] { onOkPressed(); });
    // Hidden until onFinished, so the player leaves by OK only after the sequence has ended or
    // been skipped.
    layout->hideChildren({ OK, OK_LABEL });
}

// Writes the old column and hides the new one with its arrows. A heal below 1 is written in the
// disabled colour. Without a skill, the captions are hidden and the skill's level and turns are
// left blank, while nameOrNone still fills the name.
void EnhanceResultScene::showBefore()
{
    layout->write(LEVEL.before, tableText("enhance_Enhance_Result.16", before->getLevel()));
    layout->write(HP.before, tableText("common_number", before->getMaxHp()));
    layout->write(ATTACK.before, tableText("common_number", before->getAttack()));
    layout->write(HEAL.before, tableText("common_number", before->getHeal()));
    if (before->getHeal() < 1)
        layout->child(HEAL.before)->setColor(ColorUtil::disabledStringColor());

    const auto skill = before->getUnitMaster()->getSkillMaster();
    layout->write(SKILL_NAME, nameOrNone(skill));
    layout->child(SKILL_CAPTIONS)->setVisible(skill != nullptr);
    layout->write(SKILL_LEVEL.before, skill ? tableText("enhance_Enhance_Result.24", before->getSkillLevel()) : "");
    layout->write(SKILL_TURN.before, skill ? tableText("common_number", before->getSkillWait()) : "");
    for (const Row& row : ROWS)
        layout->hideChildren({ row.after, row.arrow });
}

// Shows the values at the level the sequence has reached, not the final ones. If the unit grows
// from 10 to 13 and stands at 11, the rows show level 11 with its HP, attack and heal. The work is
// done on a copy, so that the unit shared with EnhanceUnitSelection keeps its real level.
void EnhanceResultScene::showAfter(int level, int skillLevel)
{
    Unit2 shown = *after;
    shown.setLevel(level);
    shown.setSkillLevel(skillLevel);
    // Must follow the two setters, as HP, attack and heal are worked out from the level.
    shown.calcParameters();
    // Rows appear only for what has grown: if just the skill gained a level, the four rows for
    // level, HP, attack and heal stay hidden.
    if (level > before->getLevel()) {
        writeAfter(LEVEL.after, LEVEL.arrow,
            shown.isLevelMaxCompletelyLimitBroken() ? translated(MAXIMUM)
                : shown.isLevelMaxLimitBroken()     ? translated(AT_LIMIT)
                                                    : std::to_string(level));
        writeAfter(HP.after, HP.arrow, std::to_string(shown.getMaxHp()));
        writeAfter(ATTACK.after, ATTACK.arrow, std::to_string(shown.getAttack()));
        writeAfter(HEAL.after, HEAL.arrow, std::to_string(shown.getHeal()));
    }
    if (skillLevel > before->getSkillLevel()) {
        writeAfter(SKILL_LEVEL.after, SKILL_LEVEL.arrow,
            shown.isSkillLevelMax() ? translated(MAXIMUM) : std::to_string(skillLevel));
        writeAfter(SKILL_TURN.after, SKILL_TURN.arrow, std::to_string(shown.getSkillWait()));
    }
}

// The arrow was hidden together with its label in showBefore, so both are shown here together.
void EnhanceResultScene::writeAfter(int label, int arrow, const std::string& text)
{
    layout->write(label, tableText("common_number", text));
    layout->setChildrenVisible({ label, arrow }, true);
}

void EnhanceResultScene::onOkPressed()
{
    // The lock goes to EnhanceManager below. As long as it is held there, further taps on OK do
    // nothing.
    if (lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    HomeMusic::play(token, true);
    EnhanceManager::getInstance()->endEnhanceResultScene(lock.hold());
}

}
