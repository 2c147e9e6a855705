/*
 * Adds a side panel with the ranking to a quest menu whose section has one. Both ways of showing
 * the menu end in request, which either opens the panel at once or refreshes the ranking first.
 * The panel can therefore appear later than the menu, or not at all, and the other methods allow
 * for it being null.
 */
#include "game/screens/events/RankingQuestMenuLayer.h"

#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/events/rankings/SimpleRankingLayer.h"
#include "game/screens/events/rankings/refreshRanking.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/events/Ranking.h"

namespace korvan {

void RankingQuestMenuLayer::getRequiredAssets(AssetNames& files)
{
    QuestMenuBaseLayer::getRequiredAssets(files);
    SimpleRankingLayer::getRequiredAssets(files);
}

void RankingQuestMenuLayer::getRequiredContentAssets(AssetNames& files, const QuestPlace& place)
{
    if (const auto ranking = place.section->getRanking())
        SimpleRankingLayer::getRequiredContentAssets(files, *ranking);
}

void RankingQuestMenuLayer::show()
{
    QuestMenuBaseLayer::show();
    if (!place.scenario->isQuestMemory())
        request(true);
}

void RankingQuestMenuLayer::showWithoutAnimation(bool withBlack)
{
    QuestMenuBaseLayer::showWithoutAnimation(withBlack);
    request(false);
}

// In leagues the player moves with everybody's rides. Any other ranking shows what the device has, unless a new term
// has begun since.
void RankingQuestMenuLayer::request(bool isAnimated)
{
    const auto ranking = place.section->getRanking();
    // A section without a ranking, or one outside its schedule, gets no panel.
    if (!ranking || !Schedule::canPlay(ranking->getScheduleIds()))
        return;
    if (ranking->getLeagueSettingId().empty() && !Ranking::get(ranking->getId())->isOutdated(ranking->getScheduleIds()))
        return showPanel(isAnimated);
    // The answer may come after this layer is gone, and whileAlive keeps the callback from running
    // then.
    refreshRanking(ranking->getId(), "", engine::whileAlive(this, [=, this] { showPanel(isAnimated); }), {});
}

void RankingQuestMenuLayer::showPanel(bool isAnimated)
{
    // The layer can still exist but have left the stage while the request ran.
    if (!isOnStage())
        return;
    sidePanel = add(SimpleRankingLayer::create(token, place.section->getRanking()));
    if (isAnimated)
        sidePanel->slideIn();
}

void RankingQuestMenuLayer::dismiss()
{
    if (sidePanel)
        sidePanel->slideOut();
    QuestMenuBaseLayer::dismiss();
}

engine::Rect RankingQuestMenuLayer::getTouchableRect()
{
    // Without a panel the rectangle is empty.
    return sidePanel ? sidePanel->getTouchableRect() : engine::Rect();
}

}
