/*
 * Plays the growth of a unit step by step: a limit break if there was one, then the level bar,
 * then the skill bar if the skill has grown, then the finish. running points at the track in
 * progress and state says what a tap means at the moment. Steps that follow by themselves hang on
 * a single tagged action, which hurryOn and skip stop before they lead on themselves. The sequence
 * moves the bars and gauges of the scene's layout, while the scene writes the values when onGrown
 * is called.
 */
#include "game/screens/growth/enhancing/EnhanceResultSequence.h"

#include "engine/actions/Actions.h"
#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/growth/enhancing/EnhanceUnitSelection.h"
#include "game/screens/growth/enhancing/FlashingPortrait.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/animation/movies.h"
#include "game/ui/units/ExceedLimitGaugeNode.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;
using enum Resources::QAV;

namespace {

enum Tag { PORTRAIT = 10, LEFT = 12, SKILL_LEFT = 20, SKILL_BAR = 55, BAR = 57, GAUGE = 67, LIMIT_BREAK = 68 };

// One tag for all such actions, so that stopping it cancels whatever step is pending.
constexpr int NEXT_STEP = 1; // the tag of the action that leads on by itself
// The pace is the total gain divided by this: 54000 experience gives 100 for each frame.
constexpr float FRAMES_TO_RUN = 540; // for the whole gain, if no level were cut short
constexpr float SECONDS_AT_CAP = 1;

}

EnhanceResultSequence::EnhanceResultSequence(
    AssetToken token, Unit before, Unit after, const Ref<LayoutLoaderNode>& layout)
    : token(std::move(token))
    , before(std::move(before))
    , after(std::move(after))
    , layout(layout)
{
    addPortrait();
    addTracks();
}

void EnhanceResultSequence::addPortrait()
{
    Node* place = layout->child(PORTRAIT);
    portrait = place->add(make<FlashingPortrait>(token, before->getUnitMaster(), place->getContentSize()));
    // Starts at the old rank. The new one is shown once the limit break has been played, hurried
    // or skipped.
    portrait->showLimitBreak(before->getLimitBreakRank());

    const bool canBreakLimit = before->getUnitMaster()->getMaxLimitBreak() > 0;
    layout->setChildrenVisible({ LIMIT_BREAK, GAUGE }, canBreakLimit);
    // limitBreakGauge stays null for a unit that has no limit to break, hence the checks before
    // each later use.
    if (!canBreakLimit)
        return;
    limitBreakGauge = layout->child(GAUGE)->add(ExceedLimitGaugeNode::create(token, before));
    limitBreakGauge->setValue(false, before->getLimitBreakRank());
    limitBreakGauge->setShowIndicatorCallback([this] { showLimitBreak(); });
}

void EnhanceResultSequence::addTracks()
{
    // What each level costs is taken from the grown unit, but the cap of the level track from the
    // old rank. showLimitBreak raises it later, so the bar first shows the room that the unit had
    // before.
    const enhancing::Reach reach = getReach(*after);
    const enhancing::Standing from = getStanding(*before);
    const enhancing::Standing to = getStanding(*after);
    levels = { .bar = layout->child<ProgressBarNode>(BAR),
        .remaining = layout->child<Label>(LEFT),
        .nextExperience = reach.nextExperience,
        .at = { from.level, from.experience },
        .goal = { to.level, to.experience },
        .cap = reach.getTopLevel(from.limitBreakRank),
        .pace = static_cast<float>(after->getTotalExperience() - before->getTotalExperience()) / FRAMES_TO_RUN,
        .levelUpMovie = EnhanceLevelUp };
    skillLevels = { .bar = layout->child<ProgressBarNode>(SKILL_BAR),
        .remaining = layout->child<Label>(SKILL_LEFT),
        .nextExperience = reach.nextSkillExperience,
        .at = { from.skillLevel, from.skillExperience },
        .goal = { to.skillLevel, to.skillExperience },
        .cap = reach.maxSkillLevel,
        .pace =
            static_cast<float>(after->getTotalSkillExperience() - before->getTotalSkillExperience()) / FRAMES_TO_RUN,
        .levelUpMovie = EnhanceSkillUp };
    // Puts both bars where the unit stood before, so that they do not start from empty.
    for (const GrowthTrack* track : { &levels, &skillLevels })
        track->bar->setValue(track->getPercent());
    skillLevels.bar->setVisible(after->getUnitMaster()->getSkillMaster() != nullptr);
    // Written anew in every frame, so no step has to keep the remaining experience up to date.
    scheduleEveryFrame("remaining", [this](float) {
        levels.writeRemaining("enhance_Enhance_Result.20");
        skillLevels.writeRemaining("enhance_Enhance_Result.20");
    });
}

void EnhanceResultSequence::start()
{
    if (!EnhanceUnitSelection::getInstance()->getAmenityLabel().empty())
        play(EnhancePremiumBonus, "show");
    // With the rank unchanged, there is no limit break to show and the level bar starts at once.
    if (after->getLimitBreakRank() == before->getLimitBreakRank())
        return startTrack(levels);

    playEffect(token, Resources::Sound::LimitBreakSE1);
    present(EnhanceLimitBreak);
    // If the movie could not be made, the bars start right away. With the movie, nothing is
    // scheduled here: the sequence waits for a tap, which reaches endLimitBreak through hurryOn.
    if (!presentation)
        return endLimitBreak();
    presentation->getAnimation().AddEventHandler("unitFlash",
        [this] { portrait->playUnitFlash([this] { portrait->showLimitBreak(after->getLimitBreakRank()); }); });
    presentation->getAnimation().AddEventHandler("showIndicatorEffect", [this] {
        if (!limitBreakGauge)
            return;
        // Flashes each newly gained rank: from rank 1 to rank 3, these are 2 and 3.
        for (int rank = before->getLimitBreakRank() + 1; rank <= after->getLimitBreakRank(); ++rank)
            limitBreakGauge->playLimitBreakIndicatorFlash(rank);
    });
}

void EnhanceResultSequence::endLimitBreak()
{
    showLimitBreak();
    startTrack(levels);
}

// The new rank, and the room for levels that it makes.
void EnhanceResultSequence::showLimitBreak()
{
    levels.cap = getReach(*after).getTopLevel(after->getLimitBreakRank());
    // The gauge's callback and skip come here too. Once a track is running, its bar belongs to
    // that track and is not set from here.
    if (state == ResultState::LIMIT_BREAK)
        levels.bar->setValue(levels.getPercent());
    if (limitBreakGauge)
        limitBreakGauge->setValue(false, after->getLimitBreakRank());
}

void EnhanceResultSequence::startTrack(GrowthTrack& next)
{
    // Must be levels or skillLevels themselves and not a copy, since onLevelUp and onTrackEnd tell
    // them apart by address.
    running = &next;
    runBar();
}

void EnhanceResultSequence::runBar()
{
    state = ResultState::BAR_RUNS;
    countUpSound.setPlaying(true);
    // The bar and the pending action get the same time, so onBarEnd comes just when the bar has
    // arrived.
    const float seconds = running->getSecondsToRun();
    running->bar->setValue(running->getPercentToReach(), seconds);
    afterSeconds(seconds, [this] { onBarEnd(); });
}

// Reached when the time is up or by a tap. With a cap above 12, a growth from level 10 to 12
// passes here three times: twice on to onLevelUp, and then to onTrackEnd.
void EnhanceResultSequence::onBarEnd()
{
    countUpSound.setPlaying(false);
    // Set without a duration, so that a bar cut short by a tap jumps to its end.
    running->bar->setValue(running->getPercentToReach());
    if (running->isOnLastLevel())
        onTrackEnd();
    else
        onLevelUp();
}

// Goes on by itself only from the highest level: else the player has time to look.
void EnhanceResultSequence::onLevelUp()
{
    state = ResultState::LEVEL_UP;
    // Has to happen before onGrown, which reports the level just reached. The new level starts
    // with no experience.
    running->at = { running->at.level + 1, 0 };
    const bool isSkill = running == &skillLevels;
    // While the level bar runs, the skill level reported is still the old one, so the scene keeps
    // the skill rows hidden. While the skill bar runs, the level is already the final one.
    onGrown(isSkill ? after->getLevel() : levels.at.level, skillLevels.at.level);
    MenuSound::play(MenuSound::LEVEL_UP);
    present(running->levelUpMovie);
    if (running->isAtCap())
        afterSeconds(SECONDS_AT_CAP, [this] { onTrackEnd(); });
}

void EnhanceResultSequence::onTrackEnd()
{
    running->jumpToGoal();
    // The skill bar can follow only the level bar. After the skill track, or without any skill
    // growth, the sequence is over.
    if (running == &levels && skillLevels.hasGrown())
        startTrack(skillLevels);
    else
        finish();
}

void EnhanceResultSequence::afterSeconds(float seconds, std::function<void()> next)
{
    // Leaves at most one step pending. Two of them would lead the sequence on twice.
    stopActionByTag(NEXT_STEP);
    runAction(actions::after(seconds, std::move(next)), NEXT_STEP);
}

// A tap takes the place of what would come by itself.
void EnhanceResultSequence::hurryOn()
{
    if (state == ResultState::FINISHED)
        return;
    stopActionByTag(NEXT_STEP);
    // A running bar is just brought to its end, and the level-up that may follow is still shown.
    // It takes another tap to go on from there.
    if (state == ResultState::BAR_RUNS)
        return onBarEnd();

    hidePresentation();
    portrait->stopUnitFlash();
    if (state == ResultState::LIMIT_BREAK) {
        if (limitBreakGauge)
            limitBreakGauge->stopLimitBreakIndicatorFlash();
        // The flash stopped above may have been the one that would have shown the new rank when it
        // ended, so the rank is set here directly.
        portrait->showLimitBreak(after->getLimitBreakRank());
        endLimitBreak();
    } else if (running->isAtCap()) {
        onTrackEnd();
    } else {
        // The bar still stands at the end of the last level, and the next one has to fill from
        // empty.
        running->bar->setValue(0);
        runBar();
    }
}

// Brings portrait, gauge and both tracks to their final state whatever step was running, then
// reports the final levels in one call, so the scene fills in all rows that have grown before
// finish shows OK.
void EnhanceResultSequence::skip()
{
    if (state == ResultState::FINISHED)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    stopActionByTag(NEXT_STEP);
    portrait->showLimitBreak(after->getLimitBreakRank());
    showLimitBreak();
    levels.jumpToGoal();
    skillLevels.jumpToGoal();
    onGrown(after->getLevel(), after->getSkillLevel());
    finish();
}

void EnhanceResultSequence::finish()
{
    // Set first, so that any further tap or skip returns at once.
    state = ResultState::FINISHED;
    countUpSound.setPlaying(false);
    onFinished();
    if (limitBreakGauge)
        limitBreakGauge->stopLimitBreakIndicatorFlash();
    // Stopped before the finish movie is presented, because that movie may start a flash of its
    // own.
    portrait->stopUnitFlash();
    playEffect(token, Resources::Sound::Finish);
    present(EnhanceFinish);
    if (before->getLimitBreakRank() < after->getLimitBreakRank()) {
        const auto word = play(EnhanceLimitBreak, "finish");
        stopAtLabel(word, "scene", "finish");
    }
    after->sayEnhanceVoice(token, before);
}

// Returns null if the animation could not be created, and callers have to allow for that. A
// created one becomes a child of this node, placed at the top edge of the visible area.
Ref<QAVNode> EnhanceResultSequence::play(Resources::QAV file, const char* label)
{
    auto animation = QAVNode::create(assetPath(token, file));
    if (animation) {
        animation->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
        addChild(animation);
        playLabel(animation, "scene", label);
    }
    return animation;
}

// Keeps one main movie at a time: the one before is removed at once. The bonus and the closing
// limit break word go through play instead, so they are not replaced here.
void EnhanceResultSequence::present(Resources::QAV file)
{
    if (presentation)
        presentation->removeFromParent();
    presentation = play(file, "start");
    if (presentation)
        presentation->getAnimation().AddEventHandler("unitFlash", [this] { portrait->playUnitFlash(); });
}

void EnhanceResultSequence::hidePresentation()
{
    // presentation is cleared first, so a new movie can be presented while this one is still
    // playing its way out.
    const auto hidden = std::exchange(presentation, nullptr);
    if (!hidden)
        return;
    // The movie removes itself when its hiding has ended. The handler holds a plain pointer, as a
    // Ref inside the movie's own handler would keep the movie alive.
    hidden->getAnimation().AddEventHandler("end", [movie = hidden.get()] { movie->removeFromParent(); });
    playLabel(hidden, "scene", "hide");
}

}
