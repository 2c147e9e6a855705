/*
 * Runs a page of missions from its fade-in to its fade-out. init() hides the parts and fills a row
 * per mission; startAnimation() fades the rows in one after another, then celebrate() stamps and
 * flashes the newly cleared ones. After a fixed time the subclass's announce() takes over and must
 * call onEnded, since nothing here does. playEndAnimation() then clears the page away.
 */
#include "game/screens/results/missions/ResultMissionPage.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/master/events/points/EventPointMissionMaster.h"
#include "game/master/quests/missions/QuestMissionMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/screens/results/shared/typography.h"
#include "game/screens/results/shared/whiteFlash.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/quests/MissionData.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float CELEBRATION_SECONDS = 1.32f; // the flash, the clear marks, and a second to look at them

// The parts that init() hides and startAnimation() fades in. clearAnimation is left out: it is the
// holder in which the clear mark is played later, and it gets a fade-in of its own.
std::vector<int> getParts(const ResultMissionPage::Row& row)
{
    return { row.stamp, row.missed, row.name, row.caption, row.reward, row.frame, row.decorations[0],
        row.decorations[1] };
}

// Despite its name, this state marks missions of the quest as well: judge() in
// makeMissionPages.cpp gives it to those cleared in this run.
bool isNewlyCleared(const std::shared_ptr<MissionData>& mission)
{
    return mission->getMissionState() == MissionData::EVENT_POINT_MISSION_ACHIEVED;
}

}

void ResultMissionPage::getRequiredAssets(AssetNames& files, const Look& look)
{
    LineMessageNode::getRequiredAssets(files);
    addAssets(files, look.layout, Resources::QAV::TypographyMissionClear);
}

// Takes at most ROWS missions, because look.rows is indexed by mission without a check.
bool ResultMissionPage::init(const AssetToken& granted, Missions shown, const Look& chosen)
{
    token = granted;
    missions = std::move(shown);
    look = chosen;
    layout = loadLayout(token, look.layout);
    addChild(layout);
    setVisible(false);
    // All rows are hidden first and fillRow() shows those in use, so a page with one mission keeps
    // two rows out of sight.
    for (const Row& row : look.rows) {
        for (const int tag : getParts(row))
            layout->child(tag)->setVisible(false);
    }
    layout->child(look.banner)->setVisible(false);
    for (const int tag : look.unused)
        layout->child(tag)->setVisible(false);
    for (size_t i = 0; i < missions.size(); ++i)
        fillRow(look.rows[i], *missions[i]);
    return true;
}

void ResultMissionPage::fillRow(const Row& row, const MissionData& mission) const
{
    const auto& ofQuest = mission.getQuestMission();
    layout->setChildrenVisible({ row.frame, row.caption, row.name, row.reward }, true);
    // A mission must have one of the two masters: without a quest mission, the point mission is
    // used unchecked.
    layout->write(row.name, ofQuest ? ofQuest->getName() : mission.getEventPointMission()->getName());
    layout->write(row.reward, describeReward(mission));
    layout->child(row.stamp)->setVisible(isStamped(mission));
    layout->child(row.missed)->setVisible(mission.getMissionState() == MissionData::NOT_ACHIEVED);
}

void ResultMissionPage::startAnimation(Callback onEnd)
{
    // Kept for announce(), which calls it once the last news is told.
    onEnded = std::move(onEnd);
    setVisible(true);
    for (size_t i = 0; i < missions.size(); ++i) {
        const float delay = float(i) * BikeBattleResultLayer::NEXT_ANIMATION_DELAY;
        const Row& row = look.rows[i];
        for (const int tag : getParts(row)) {
            // A stamp that init() left hidden is passed over here. For a newly cleared mission,
            // playWhiteOutAndClearQAV() shows it later.
            if (tag != row.stamp || layout->child(tag)->isVisible())
                BikeBattleResultLayer::playFadeInAnimation(layout->child(tag), delay);
        }
        BikeBattleResultLayer::playFadeInAnimation(layout->child(row.clearAnimation), delay);
    }
    // Three rows start after 0, 1 and 2 delays, so allStand is 3 delays. With the default pause of
    // one more, the celebration begins after 4.
    const float allStand = float(missions.size()) * BikeBattleResultLayer::NEXT_ANIMATION_DELAY;
    runAction(actions::after(allStand + getPauseBeforeCelebration(), [this] { celebrate(); }));
}

float ResultMissionPage::getPauseBeforeCelebration() const
{
    return BikeBattleResultLayer::NEXT_ANIMATION_DELAY;
}

// Goes on even if nothing on this page is new: report() and announce() then get an empty list, and
// announce() must still lead to onEnded, or the result would stop here.
void ResultMissionPage::celebrate()
{
    Missions newlyCleared;
    for (size_t i = 0; i < missions.size(); ++i) {
        if (!isNewlyCleared(missions[i]))
            continue;
        newlyCleared.push_back(missions[i]);
        playWhiteOutAndClearQAV(look.rows[i]);
    }
    if (!newlyCleared.empty())
        BikeBattleResultLayer::playFadeInAnimation(
            layout->child(look.banner), BikeBattleResultLayer::FADE_IN_ANIMATION_DURATION);
    report(newlyCleared);
    // The list is local, so the delayed call needs its own copy.
    runAction(actions::after(CELEBRATION_SECONDS, [this, newlyCleared] { announce(newlyCleared); }));
}

void ResultMissionPage::playWhiteOutAndClearQAV(const Row& row) const
{
    // The stamp must be visible before it flashes, since until now it may have been hidden. The
    // clear mark and its sound follow from the flash's callback.
    sprite(row.stamp)->setVisible(true);
    flashWhite(sprite(row.stamp), [this, holder = layout->child(row.clearAnimation)] {
        playTypography(token, holder, Resources::QAV::TypographyMissionClear);
        MenuSound::play(MenuSound::LEVEL_UP);
    });
}

void ResultMissionPage::playEndAnimation(Callback onHidden)
{
    BikeBattleResultLayer::playFadeOutAnimation(layout);
    // onHidden waits for the whole fade and a short rest after it, so what comes next doesn't
    // overlap the fading page.
    runAction(
        actions::after(BikeBattleResultLayer::FADE_OUT_ANIMATION_DURATION + BikeBattleResultLayer::TAP_TO_NEXT_DELAY,
            std::move(onHidden)));
}

}
