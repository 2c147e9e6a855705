/*
 * Turns the finished battle in BikeState into one SceneParams and starts the battle-end flow with
 * it. gotoNextScene first sets the plain flags and the duel, then lets the describe helpers add
 * the place, stories, score, first clear and raid. The helpers read values back from the same
 * params, such as getIsWin, so the flags must be set before they run. Some return early and leave
 * their fields at the defaults.
 */
#include "game/battle/scene/BikeNextScene.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/isRaidTimeOver.h"
#include "game/flow/SceneManager.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"

namespace korvan {

namespace {

// A newly opened section or chapter is shown in place of the one just played.
void describePlace(SceneParams& params, const BikeQuest& quest)
{
    params.setScenarioId(quest.getScenarioMaster() ? quest.getScenarioMaster()->getID() : quest.getScenarioId());
    params.setQuestId(quest.getQuestId());
    params.setIsLastChapter(quest.getIsLastOfChapter());
    // Reads back the scenario id and the last-chapter flag set just above, so those lines must
    // stay first. A fresh win that opens a new section of the same chapter gives an empty section
    // id and keeps the chapter. If a new chapter opens too, both ids are empty.
    const bool movesOn = params.getIsWin() && !params.getIsResume() && !params.getIsLastChapter()
        && params.getScenarioId() == ScenarioMaster::MAIN_SCENARIO_ID && quest.isNewSectionUnlocked();
    params.setChapterId(movesOn && quest.isNewChapterUnlocked() ? "" : quest.getChapterId());
    params.setSectionId(movesOn ? "" : quest.getSectionId());
}

void describeStories(SceneParams& params, const BikeQuest& quest)
{
    const auto detail = quest.getQuestDifficultyDetail();
    // Beating a harder level than before is enough by itself: difficulty 3 after a best of 2 sets
    // the epilogue. Playing 2 again sets it only if shouldPlayNovel agrees.
    if (detail && (quest.getDifficulty() > quest.getBeforeClearedDifficulty() || quest.shouldPlayNovel()))
        params.setEpilogueNovelId(detail->getEpilogueNovelMasterId());
    const auto stories = quest.getQuestMaster()->getQuestNovelMaster();
    if (stories && params.getIsWin() && quest.shouldPlayNovel())
        params.setPlaybackNovelId(stories.after_novel_id());
}

void describeRankChange(SceneParams& params, const BikeQuest& quest)
{
    int oldRank = 0, newRank = 0, otherOldRank = 0, otherNewRank = 0;
    std::string otherName, otherLeader;
    int64_t otherScore = 0;
    // Fills the seven variables by reference. When it returns false there is no change to tell of,
    // and none of the zeros above reach the params.
    if (!quest.getRankChange(oldRank, newRank, otherOldRank, otherNewRank, otherName, otherLeader, otherScore))
        return;

    params.setRankChange(true);
    params.setPlayerOldRank(oldRank);
    params.setPlayerNewRank(newRank);
    params.setOtherOldRank(otherOldRank);
    params.setOtherNewRank(otherNewRank);
    params.setOtherName(otherName);
    params.setOtherLeaderUnit(otherLeader);
    params.setOtherScore(otherScore);
    if (const auto leader = UnitMaster::get(otherLeader))
        params.setOtherLeaderUnitImage(leader->getFrameImagePath());
}

void describeScore(SceneParams& params, const BikeState& battle)
{
    const BikeQuest& quest = *battle.getQuest();
    // Stays null outside a death party, which makes each later test of duel fail without asking
    // for the mode again.
    const auto duel = battle.isDeathParty() ? params.getDeathPartyCurrent() : nullptr;
    params.setIsSendDeathPartyInvitation(duel && duel->getMatchingStatus() == DeathPartyCurrent::INVITATION_PENDING);
    params.setShowDeathPartyResult(duel && duel->getMatchingStatus() == DeathPartyCurrent::RESULT_READY);

    const auto& ranking = quest.getRankingMaster();
    // Three cases show a score: a ranking with a result, a duel in training, and a duel whose
    // status is one of the two tested above. Otherwise the rest is skipped.
    params.setShowScore((ranking && quest.getRankingResultAvailable()) || (duel && battle.getIsTrainingMode())
        || params.getIsSendDeathPartyInvitation() || params.getShowDeathPartyResult());
    if (!params.getShowScore())
        return;

    // Frozen before the params receive the same object, so that the later scenes read a settled
    // score.
    if (BikeScore* score = battle.getBikeScore())
        score->freezeScore();
    params.setBikeScore(battle.getBikeScore());
    params.setIsTraining(battle.getIsTrainingMode());
    params.setIsDeathParty(battle.isDeathParty());
    // A lost run appears in the ranking only if that ranking counts retired runs.
    params.setShowRanking(params.getIsWin() || (ranking && ranking->getEnableRetireScoring()));
    describeRankChange(params, quest);
}

void describeFirstClear(SceneParams& params, const BikeQuest& quest)
{
    if (!quest.isFirstClear())
        return;
    params.setIsFirstCleared(true);
    // Looks for a music option, among those current right now, that is opened by this very quest.
    params.setIsOpenMusic(std::ranges::any_of(MusicOptionMaster::getCurrent(Time::now()),
        [&](const auto& music) { return music->getOpenQuestMasterId() == quest.getQuestId(); }));
}

void describeRaid(SceneParams& params, const BikeState& battle)
{
    params.setIsRaid(true);
    params.setRaidScore(battle.getRaidScore());
    // A loss shows the result only if it came in the last battle and the raid's time is over. The
    // score map is needed for that result alone.
    params.setShowRaidResult(params.getIsWin() || (battle.getIsRaidLastBattle() && isRaidTimeOver(battle)));
    if (params.getShowRaidResult())
        params.setRaidScoreMap(battle.getRaidScoreMap());
}

}

void BikeNextScene::gotoNextScene(bool isWin, bool isResume, bool isMultiLobby)
{
    const BikeState& battle = *BikeState::getInstance();
    const auto lesson = UserData::getInstance()->getCurrentTutorialContent();
    auto params = SceneParams::create();
    params->setIsWin(isWin);
    params->setIsResume(isResume);
    params->setIsMultiLobby(isMultiLobby);
    // A lesson of the bike type doesn't count as a tutorial here.
    params->setIsTutorial(lesson && !lesson->isBikeType());
    params->setDeathPartyCurrent(UserData::getInstance()->getDeathPartyCurrent());
    params->setBikeQuest(battle.getQuest());

    describePlace(*params, *battle.getQuest());
    describeStories(*params, *battle.getQuest());
    describeScore(*params, battle);
    describeFirstClear(*params, *battle.getQuest());
    if (battle.isRaidQuest())
        describeRaid(*params, battle);
    SceneManager::getInstance()->startBattleEnd(params);
}

}
