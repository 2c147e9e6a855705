#include "game/screens/quest/confirm/RunStart.h"

#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/QuestStart.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/duel/DeathPartyTargetSelectLayer.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/confirm/DeckChoice.h"
#include "game/screens/quest/confirm/PendingQuest.h"
#include "game/screens/quest/startRun.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/ui/dialogs/askToAgree.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

BikeLoadingScene::Raid describeRaid(const RaidChoice& raid, const JsonPtr& answer)
{
    return {
        .isOneself = raid.type == RaidQuestType::SPOT,
        .isHost = raid.isHost,
        .isRescue = !raid.rescueTarget.empty(),
        .battleExpiredAt = raid.battleExpiredAt,
        .enemyData = QuestStart::readRaidEnemy(answer),
        .playerData = QuestStart::readRaidScores(answer),
    };
}

// Its boss is beaten, others have taken the last place, or all of its raid is over: the list that led here is out of
// date.
bool isRaidClosed(const GameServerRequest& failed)
{
    return failed.hasError(10650131) || failed.hasError(10650132) || failed.hasError(10650133)
        || failed.hasError(10100211);
}

// The player's data, fetched anew, no longer has it. Another start would end at the title.
bool isRaidGone(const GameServerRequest& failed)
{
    return failed.getHasRefetched() && failed.hasError(10100102);
}

// The rival has hidden, has risen to another grade or is in another's duel since the list was made.
bool isRivalGone(const GameServerRequest& failed)
{
    return failed.hasError(10520101) || failed.hasError(10520102) || failed.hasError(10520109);
}

// No earlier start has paid for the ride either.
bool isPriceDue(const GameServerRequest& failed)
{
    return failed.hasError(10100212);
}

// The server has refused the ride, or has never heard of it.
bool hasCostNothing(const GameServerRequest& failed)
{
    return !failed.getErrors().empty() || failed.getUploadNow() <= 0;
}

}

RunStart::RunStart(PendingQuest& pending, const DeckChoice& decks)
    : pending(pending)
    , choice(pending.choice)
    , decks(decks)
{
}

void RunStart::begin()
{
    const auto& raid = choice.raid;
    if (!raid)
        greet();
    if (raid && (raid->type == RaidQuestType::SPOT || raid->isHost))
        askForRescue();
    else
        start();
}

void RunStart::askForRescue()
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto& event = choice.raid->event;
    const auto dialog =
        RaidRescueDialog::create(pending.token, event && RaidIdeaAreaController::isLessonDueIn(event->getID()));
    const auto startAfter = [this, asked = dialog.get()] {
        choice.raid->rescueTarget = asked->getRescueTarget();
        start();
    };
    askToAgree(*dialog, whileAlive(&pending.screen, startAfter), pending.lock.hold());
}

void RunStart::greet()
{
    playStartSound();
    const bool isOnMap = MainStoryManager::getInstance()->selectPlace(
        choice.scenario->getID(), choice.chapter->getID(), choice.section->getID());
    if (!isOnMap)
        VoiceEngine::getInstance()->play(pending.token, VoiceEngine::START_SPECIAL_QUEST);
}

void RunStart::playStartSound() const
{
    BikeQuestSoundProxy(pending.token, choice.quest->getSoundMasterId()).playQuestStart();
}

void RunStart::start()
{
    playStartSound();
    if (choice.raid)
        VoiceEngine::getInstance()->play(pending.token, VoiceEngine::START_SPECIAL_QUEST);
    TDCCMission::onBegin(choice.quest->getID());
    if (choice.scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID)
        return startDuel();
    if (pending.isTrainingMode) {
        BikeLoggerManager::getInstance()->pushBikeLogData(BikeLogTag::TRAINING_MODE, choice.quest->getID());
        return startTrainingMode();
    }
    sendRequest();
    if (!choice.raid)
        logStart();
}

void RunStart::logStart() const
{
    auto* log = BikeLoggerManager::getInstance();
    for (const std::string& value : { choice.scenario->getID(), choice.chapter->getID(), choice.section->getID(),
             choice.quest->getID(), std::to_string(choice.stamina), std::to_string(pending.difficulty.level) })
        log->appendTempBikeLogData(BikeLogTag::QUEST_START, value);
    log->pushTempBikeLogData(BikeLogTag::QUEST_START);
}

void RunStart::startDuel()
{
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    const auto opponent = duel ? duel->getOtherUserInfo() : nullptr;
    if (!duel || (!pending.choosesOpponent && !opponent))
        return pending.refuse(tableText("quest_duel_without_rival"));
    if (!pending.choosesOpponent)
        return sendRequest(opponent->getId());
    if (pending.isTrainingMode)
        startTrainingMode();
    else
        chooseOpponent(duel->getDeathPartyMasterId());
}

// The list may report more than one touch, but only one start is under way at a time.
void RunStart::chooseOpponent(const std::string& duelId)
{
    const std::string questId = choice.quest->getID();
    const std::string deckId = decks.getCurrentDeckId();
    const std::function<void(std::string)> onChosen = whileAlive(&pending.screen, [this](const std::string& userId) {
        if (!pending.lock.isHeld())
            sendRequest(userId);
    });
    openScreen({ &pending.screen, pending.lock.hold() }, filesOf<DeathPartyTargetSelectLayer>(deckId),
        [=, this](const AssetToken& granted) {
            const auto list = DeathPartyTargetSelectLayer::create(granted, duelId, questId, deckId, onChosen);
            rivals = list;
            return list;
        });
}

std::shared_ptr<QuestStart> RunStart::describeStart() const
{
    auto described = std::make_shared<QuestStart>(choice);
    described->deckId = decks.getCurrentDeckId();
    described->difficulty = pending.difficulty.level;
    described->token = pending.token;
    if (described->raid)
        described->raid->isRetry = described->raid->type == RaidQuestType::JOIN
            && UserSettings::getIsFailedRaidQuestStart(described->raid->id);
    return described;
}

// The screen is held until the answer is here: the run has been paid for by then.
void RunStart::sendRequest(const std::optional<std::string>& duelOpponentId)
{
    const auto described = describeStart();
    described->duelOpponentId = duelOpponentId;
    const Ref screen(&pending.screen);
    const auto onStarted = [this, screen, described](GameServerRequest& answered) {
        const JsonPtr answer = answered.getResponse();
        const auto& raid = described->raid;
        enter({ .quest = described->accept(answer),
            .raid = raid ? std::optional(describeRaid(*raid, answer)) : std::nullopt });
    };
    // The ride may be paid for even if the game ends before the answer comes. The mark goes when the battle begins, and
    // when this start has cost nothing, unless an earlier one has set it.
    const std::string raidId = described->raid ? described->raid->id : "";
    const bool marksRide = !raidId.empty() && !UserSettings::getIsFailedRaidQuestStart(raidId);
    if (marksRide)
        UserSettings::setIsFailedRaidQuestStart(raidId);
    const auto onFailed = [this, screen, raidId, marksRide, free = pending.lock.hold()](GameServerRequest& failed) {
        if (isPriceDue(failed) || (marksRide && hasCostNothing(failed)))
            UserSettings::resetIsFailedRaidQuestStart(raidId);
        if (choice.raid && isRaidClosed(failed))
            pending.isExpired = true;
        free();
        failed.handleErrors(whatFollows(failed));
    };
    DeckManager::getInstance()->saveLeftChange(); // or the server would pay the units that it knows of
    LoadingLayer::send(described->buildRequest(), onStarted, onFailed);
}

// What comes once the player has read why there is no ride: the raids, a new list of rivals, or nothing.
std::function<void(bool)> RunStart::whatFollows(const GameServerRequest& failed)
{
    if (choice.raid && isRaidGone(failed))
        return whileAlive(&pending.screen, [this](bool) { pending.leaveEndedRaid(); });
    if (!isRivalGone(failed))
        return nullptr;
    return [list = rivals](bool) {
        if (const auto shown = list.lock())
            shown->reloadMatchingList();
    };
}

// The battle rides with the deck that the server knows as the current one.
void RunStart::startTrainingMode()
{
    const auto train = [this, screen = Ref(&pending.screen)] { enter({ describeStart()->train(), true }); };
    if (choice.quest->hasFixedParty() || decks.getCurrentDeckId() == UserData::getInstance()->getCurrentDeckId())
        return train();

    DeckManager::saveDecks(
        UserData::getInstance()->getDeckJsonForRequest(), decks.getCurrentDeckId(), train, pending.lock.hold());
}

void RunStart::enter(const StartedRun& run)
{
    if (!run.quest)
        return pending.refuse(tableText("quest_start_without_enemy"));
    startRun(run);
    if (const auto returnsTo = pending.below.lock())
        returnsTo->removeFromParent();
    pending.screen.dismiss();
}

}
