/*
 * Fills a unit's bar with the experience of a run, frame by frame. init sets up a count that leads
 * from the unit before to the unit after. startAnimation fixes the speed and schedules update,
 * which advances the count, plays level-ups and redraws the bar. At the end, finish stops the
 * updates, shows the grown unit and its values, and calls back.
 */
#include "game/screens/results/units/ResultUnitBar.h"

#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitGrowthMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/results/shared/typography.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

using namespace engine;

namespace {

// A unit at its limit needs nothing more.
ExperienceCount::Curve getCurve(const Unit2& unit)
{
    const auto master = unit.getUnitMaster();
    const auto growth = master ? master->getUnitGrowthMaster() : nullptr;
    const int limit = master ? master->getMaxLevel(unit.getLimitBreakRank()) : 0;
    // With a limit of 40, level 39 still asks the growth table and level 40 gives 0. Without a
    // master the limit is 0 and there is no table, so every level gives 0.
    return [=](int level) { return growth && level < limit ? growth->getNextExperienceByLevel(level) : 0; };
}

}

void ResultUnitBar::getRequiredAssets(AssetNames& files, const Look& look)
{
    UnitNode::getRequiredAssets(files);
    addAssets(files, look.layout, Resources::QAV::TypographyLevelup);
}

void ResultUnitBar::getRequiredContentAssets(AssetNames& files, const Unit& before, const Unit& after)
{
    UnitNode::getRequiredContentAssets(files, before);
    UnitNode::getRequiredContentAssets(files, after);
}

bool ResultUnitBar::init(const AssetToken& granted, Unit unitBefore, Unit unitAfter, const Look& chosen)
{
    token = granted;
    look = chosen;
    before = std::move(unitBefore);
    after = std::move(unitAfter);
    // The curve, and with it the level limit, comes from the unit as it was before the run.
    count = ExperienceCount({ before->getLevel(), before->getCurrentExperience() },
        { after->getLevel(), after->getCurrentExperience() }, getCurve(*before));

    layout = addLayout(*this, token, look.layout);
    setAnchorPoint({ 0.5f, 0.5f });
    setCascadeOpacityEnabled(true);

    thumbnail = layout->child(look.thumbnail)->add(UnitNode::create(token));
    thumbnail->setStatusLabelVisibility(false);
    thumbnail->setUnit(before);
    thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
    showExperience();
    return true;
}

ProgressBarNode* ResultUnitBar::getProgressBar() const
{
    return layout->child<ProgressBarNode>(look.bar);
}

// A unit at its limit has an empty bar.
void ResultUnitBar::showExperience()
{
    getProgressBar()->setValue(count.getNeeded() > 0 ? count.getPercent() : 0);
}

// It never takes longer, also when the unit has grown by more than the run tells of.
void ResultUnitBar::startAnimation(int experience, float duration, Callback onEnd)
{
    // The larger amount sets the speed: 300 told, but 450 to go, in 1.5 seconds makes 300 per
    // second. The duration divides, so it must be above zero.
    perSecond = std::max(experience, count.getDistance()) / duration;
    onEnded = std::move(onEnd);
    scheduleUpdate();
}

void ResultUnitBar::update(float seconds)
{
    count.advance(perSecond * seconds);
    // Checked once per call, so one update plays at most one level-up. The bar is redrawn only
    // afterwards and already shows the new level.
    if (count.isLevelFull()) {
        count.startNextLevel();
        playLevelUpAnimation();
    }
    showExperience();
    if (count.isFinished())
        finish();
}

void ResultUnitBar::playLevelUpAnimation()
{
    if (look.growsAtOnce)
        showGrownUnit();
    MenuSound::play(MenuSound::LEVEL_UP);
    playTypography(token, layout->child(look.levelUp), Resources::QAV::TypographyLevelup);
}

void ResultUnitBar::showGrownUnit()
{
    if (before->getLevel() != after->getLevel())
        thumbnail->setUnit(after);
    thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
}

void ResultUnitBar::finish()
{
    unscheduleUpdate();
    showGrownUnit();
    showGrowth();
    // Comes last, with the field emptied first, so that a callback which starts the animation
    // again keeps its new schedule and its new onEnd.
    callIfSet(std::exchange(onEnded, nullptr));
}

}
