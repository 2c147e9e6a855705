/*
 * Plays the count of a won run as a chain of steps, each of which starts the next. The news of a
 * new difficulty comes first, then the coins, then the experience with a pause for every level
 * that fills up, and at last onCounted(), where the subclass takes over. Fades, messages and
 * typography hand on through callbacks, while the two counts run in update(), steered by
 * `counting`. As long as `counting` is NONE, update() does nothing, and that is how the panel
 * waits for an animation. Each step of a count also goes to the header through reportCount().
 */
#include "game/screens/results/player/ResultUserPanel.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/findRunBonuses.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/screens/results/player/countRank.h"
#include "game/screens/results/player/playerNews.h"
#include "game/screens/results/shared/bonusMarks.h"
#include "game/screens/results/shared/typography.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/quests/QuestDifficultyAchievement.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

// Hours, minutes and seconds, with the fraction cut off: 3725.9 becomes "1:02:05". A negative time
// reads "0:00:00". Hours stop at 9, so that they keep to one digit.
std::string describeTime(float clearTime)
{
    const int seconds = std::max(static_cast<int>(clearTime), 0);
    return fmt::format("{}:{:02}:{:02}", std::min(seconds / 3600, 9), seconds / 60 % 60, seconds % 60);
}

}

void ResultUserPanel::getRequiredAssets(AssetNames& files, Resources::Layout layoutName)
{
    LineMessageNode::getRequiredAssets(files);
    addAssets(files, layoutName, Resources::QAV::TypographyFirstTimeClear, Resources::QAV::TypographyRankUp);
}

bool ResultUserPanel::init(const AssetToken& granted, Run finished, Resources::Layout layoutName)
{
    token = granted;
    run = std::move(finished);
    layout = loadLayout(token, layoutName);
    // These stay hidden until a later step fades them in. The places for messages and typography
    // are not among them, since what plays there is added when it is due.
    layout->hideChildren(
        { TIME_CAPTION, CLEAR_TIME, SC1_CAPTION, SC1, EXPERIENCE_CAPTION, STREAK, STREAK_WINS, BAR, EXPERIENCE,
            REMAINING, BAR_GROUND, BONUS_EXPERIENCE, BONUS_SC1, TICKET_ICON, TICKET_LABEL, TOTAL_BONUS, TRAINING });
    addChild(layout);
    setVisible(false);

    const BikeQuest& quest = *run.quest;
    bonuses = findRunBonuses(quest, run.isTraining);
    sc1 = RollingNumber(quest.getTotalGainedSc1(), RollingNumber::Pace::Whole);
    bonusSc1 = RollingNumber(bonuses.getBonusSc1(quest.getTotalGainedSc1()), RollingNumber::Pace::Whole);
    // The count ends at the level and experience in the user data, so those must already hold the
    // reward of the run when init() is called. The quest supplies the values from before it.
    experience = countRank({ quest.getBeforeUserLevel(), quest.getBeforeUserExperience() });

    label(CLEAR_TIME)->setString(describeTime(run.clearTime));
    layout->child<ProgressBarNode>(BAR)->setValue(experience.getPercent());
    // Also the answer to isFirstClear(), which a subclass can ask from here on.
    firstClearNews = playerNews::ofFirstClear(quest);
    return true;
}

void ResultUserPanel::startAnimation(Callback onEnd)
{
    onEnded = std::move(onEnd);
    setVisible(true);
    // Gives the header the level, experience and stamina from before the run, as nothing has been
    // counted yet.
    reportCount(0);
    announceDifficulty([this] { showSc1(); });
}

// An invasion's quest tells of the highest difficulty that the player has reached.
void ResultUserPanel::announceDifficulty(Callback onPlayed)
{
    const BikeQuest& quest = *run.quest;
    // Without a stored achievement any difficulty is news. With one, the run must beat the
    // difficulty cleared before: 4 after 3 is told, 3 after 3 is not.
    const bool isNews = quest.getScenarioId() == ScenarioMaster::INVASION_SCENARIO_ID && !run.isTraining
        && (!UserData::getInstance()->getQuestDifficultyAchievement(quest.getQuestId())
            || quest.getDifficulty() > quest.getBeforeClearedDifficulty());
    // The callback has to run here too, or the coins would never appear.
    if (!isNews)
        return onPlayed();
    if (!isShared())
        MenuSound::play(MenuSound::LEVEL_UP);
    playMessages({ tableText("bike_bike_result_difficulty_clear", quest.getDifficulty()) }, std::move(onPlayed));
}

void ResultUserPanel::playMessages(const std::vector<std::string>& texts, Callback onPlayed)
{
    LineMessageNode::playEach(
        token, this, layout->child(MESSAGES), texts, std::move(onPlayed), UIUtil::KEEP_LINE_MESSAGE_DURATION);
}

void ResultUserPanel::fadeIn(std::initializer_list<Tag> tags) const
{
    for (const Tag tag : tags)
        BikeBattleResultLayer::playFadeInAnimation(layout->child(tag));
}

void ResultUserPanel::showSc1()
{
    // The first step of the count overwrites these. If the run brought no coins there is no such
    // step, and the zeros stay.
    label(SC1)->setString("0");
    label(BONUS_SC1)->setString("0");
    if (bonuses.hasStreak())
        showStreak();
    if (run.isTraining)
        fadeIn({ TRAINING });
    fadeIn({ TIME_CAPTION, CLEAR_TIME, SC1_CAPTION, SC1 });
    const float wait =
        isShared() ? BikeBattleResultLayer::TAP_TO_NEXT_DELAY : 2 * BikeBattleResultLayer::FADE_IN_ANIMATION_DURATION;
    // Updates are scheduled only here, so no count can begin before the wait is over. They then go
    // on through the pauses, in which `counting` is NONE.
    runAction(after(wait, [this] {
        counting = Count::SC1;
        scheduleUpdate();
    }));
}

void ResultUserPanel::showStreak()
{
    label(STREAK_WINS)->setString(tableText("bike_bike_result_01.15", bonuses.wins));
    // Alone, the streak's mark and the ticket's share their place in turn, the ticket only if it
    // raises the experience.
    if (isShared())
        blinkBonusMark(layout->child(STREAK));
    else
        showBonusMarks({ layout->child(STREAK) }, true, { layout->child(TICKET_ICON), layout->child(TICKET_LABEL) },
            bonuses.raisesUserExperience());
    fadeIn({ STREAK_WINS, BONUS_SC1 });
}

void ResultUserPanel::update(float seconds)
{
    if (counting == Count::SC1)
        countSc1(seconds);
    else if (counting == Count::EXPERIENCE)
        countExperience(seconds);
}

void ResultUserPanel::countSc1(float seconds)
{
    // Asked before advancing, so the final amounts are on screen for a frame before the experience
    // follows. With nothing to count, the panel moves on at once.
    if (sc1.isAtTarget() && bonusSc1.isAtTarget()) {
        ticking.setPlaying(false);
        return showExperience();
    }
    // The header wants what came in since the last report, so the steps of coins and bonus are
    // added up and not their totals.
    const int gained = sc1.advance(seconds) + bonusSc1.advance(seconds);
    label(SC1)->setString(CurrencyUtil::getFormatedSc1(sc1.getValue()));
    label(BONUS_SC1)->setString(
        tableText("bike_bike_result_bonus", LayoutLoader::getFormatedNumber(bonusSc1.getValue())));
    ticking.setPlaying(true);
    reportCount(gained);
}

void ResultUserPanel::showExperience()
{
    // Holds update() back until the bar has faded in; the callback at the end of this method then
    // starts the count.
    counting = Count::NONE;
    showExperienceNumbers();
    // Must come after showExperienceNumbers(), which writes to this label as well.
    label(BONUS_EXPERIENCE)->setString("0");
    fadeIn({ EXPERIENCE_CAPTION, EXPERIENCE, BAR_GROUND });
    if (experience.getNeeded() > 0)
        fadeIn({ REMAINING });
    if (raisesExperience())
        fadeIn({ BONUS_EXPERIENCE });
    // With a streak, showStreak() has already dealt with the ticket.
    if (bonuses.raisesUserExperience() && !bonuses.hasStreak())
        fadeIn({ TICKET_ICON, TICKET_LABEL });
    BikeBattleResultLayer::playFadeInAnimation(layout->child(BAR), 0, [this] { counting = Count::EXPERIENCE; });
}

void ResultUserPanel::countExperience(float seconds)
{
    gainedExperience += experience.advanceByTime(seconds);
    layout->child<ProgressBarNode>(BAR)->setValue(experience.getPercent());
    showExperienceNumbers();
    // Set before the report below, so that the header gets the refilled stamina in the same frame
    // in which the level fills up. In company playLevelUp() sets it, after this report.
    if (!isShared()) // in company the header follows after the news
        hasLevelledUp |= experience.isLevelFull();
    reportCount(0);

    ticking.setPlaying(!experience.isFinished() && !experience.isLevelFull());
    // The end of the count is asked first, so once it is reached no level-up is played from here.
    if (experience.isFinished()) {
        counting = Count::NONE;
        onCounted();
    } else if (experience.isLevelFull()) {
        playLevelUp();
    }
}

// Splits the experience into the plain part and what the bonus added. With a factor of 1.5, a gain
// of 301 shows 200 and a bonus of 101. The bonus is what is left after rounding down, so the two
// always add up to the whole gain.
void ResultUserPanel::showExperienceNumbers()
{
    // The steps are summed as fractions and may miss the exact amount slightly, so the finished
    // count shows the real distance.
    const double gained = experience.isFinished() ? experience.getDistance() : gainedExperience;
    const auto withoutBonus = static_cast<long>(gained / bonuses.getUserExperienceFactor());
    label(EXPERIENCE)->setString(LayoutLoader::getFormatedNumber(withoutBonus));
    label(BONUS_EXPERIENCE)
        ->setString(tableText(
            "bike_bike_result_bonus", LayoutLoader::getFormatedNumber(static_cast<long>(gained) - withoutBonus)));
    label(REMAINING)->setString(
        tableText("bike_bike_result_01.20", LayoutLoader::getFormatedNumber(experience.getRemaining())));
    label(REMAINING)->setVisible(experience.getRemaining() > 0);
}

// Stops the count until typography and messages have played. The news are made before
// startNextLevel(), because ofLevelUp() expects the level that has just been filled and compares
// it with the one after.
void ResultUserPanel::playLevelUp()
{
    counting = Count::NONE;
    hasLevelledUp = true;
    onRankUp();
    MenuSound::play(MenuSound::LEVEL_UP);
    const auto goOn = [this] {
        experience.startNextLevel();
        counting = Count::EXPERIENCE;
    };
    playTypography(token, layout->child(LEVEL_UP), Resources::QAV::TypographyRankUp,
        [this, goOn] { playMessages(playerNews::ofLevelUp(experience.getLevel()), goOn); });
}

void ResultUserPanel::playFirstClear(Callback onPlayed)
{
    // Takes away the typography of a level-up before that of the first clear appears.
    layout->child(LEVEL_UP)->removeAllChildren();
    MenuSound::play(MenuSound::LEVEL_UP);
    // The hc reaches the header only after the messages have told of it. With none to pay, the
    // callback still runs, so the caller can go on either way.
    const auto pay = [this, onPlayed = std::move(onPlayed)] {
        if (const auto hc = static_cast<int>(run.quest->getFirstClearHc()); hc > 0)
            callIfSet(updateHeader, 0, 0, 0, hc, 0, 0);
        onPlayed();
    };
    playTypography(token, layout->child(FIRST_CLEAR), Resources::QAV::TypographyFirstTimeClear,
        [this, pay] { playMessages(firstClearNews, pay); });
}

void ResultUserPanel::end() const
{
    callIfSet(onEnded);
}

void ResultUserPanel::playEndAnimation(Callback onHidden)
{
    // In company the typography stays in the layout and fades out with it.
    if (!isShared()) {
        layout->child(LEVEL_UP)->removeAllChildren();
        layout->child(FIRST_CLEAR)->removeAllChildren();
    }
    BikeBattleResultLayer::playFadeOutAnimation(layout, std::move(onHidden));
}

// The hc is always 0 here, since playFirstClear() pays it on its own.
void ResultUserPanel::reportCount(int gainedSc1) const
{
    int stamina = run.quest->getBeforeStamina();
    const auto limits = UserData::getInstance()->getUserInfoLevelMasterAt(experience.getLevel());
    // A level-up refills the stamina to the maximum of the counted level but never lowers it: 30
    // of 50 becomes 50, while 80 of 50 stays 80. Without a row for the level, the value from
    // before the run stays.
    if (hasLevelledUp && limits)
        stamina = std::max(stamina, limits->getMaxStamina());
    callIfSet(updateHeader, experience.getLevel(), experience.getExperience(), stamina, 0, gainedSc1, 0);
}

}
