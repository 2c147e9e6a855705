// From the start button to the battle, once nothing stands in the way.
#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/QuestStart.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/net/GameServerRequest.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/decks/saveDecks.h"
#include "game/screens/duel/DeathPartyTargetSelectLayer.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/confirm/ConfirmTag.h"
#include "game/screens/quest/startRun.h"
#include "game/screens/quest/world/Worlds.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using namespace confirmTags;

namespace {

// Joins what the player chose with what the server answered. A ride counts as a rescue when a
// rescue target has been named, and the data on enemy and scores comes from the answer alone.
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

}

// The story's screens will stand where the player has left them.
void QuestConfirmLayer::greet()
{
    playStartSound();
    const World* world = World::find(choice.scenario->getID());
    // Without a world that has chapters there is no place in the story to remember, so the voice
    // plays and the selection stays as it was.
    if (!world || !world->hasChapters())
        return VoiceEngine::getInstance()->play(token, VoiceEngine::START_SPECIAL_QUEST);
    auto* story = MainStoryManager::getInstance();
    story->setSelectScenarioId(choice.scenario->getID());
    story->setSelectChapterId(choice.chapter->getID());
    story->setSelectSectionId(choice.section->getID());
}

void QuestConfirmLayer::playStartSound() const
{
    BikeQuestSoundProxy(token, choice.quest->getSoundMasterId()).playQuestStart();
}

void QuestConfirmLayer::start()
{
    playStartSound();
    if (choice.raid)
        VoiceEngine::getInstance()->play(token, VoiceEngine::START_SPECIAL_QUEST);
    TDCCMission::onBegin(choice.quest->getID());
    // A duel branches off before logStart, so none of the entries written there are made for it.
    if (choice.scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID)
        return startDuel();
    logStart();
    isTrainingMode ? startTrainingMode() : sendRequest();
}

void QuestConfirmLayer::logStart() const
{
    auto* log = BikeLoggerManager::getInstance();
    if (choice.raid)
        return;
    if (isTrainingMode)
        return log->pushBikeLogData(BikeLogTag::TRAINING_MODE, choice.quest->getID());
    // The six values are appended in a fixed order and pushed as one entry. Numbers go in as text:
    // a stamina of 12 at level 3 ends the entry with "12" and "3".
    for (const std::string& value : { choice.scenario->getID(), choice.chapter->getID(), choice.section->getID(),
             choice.quest->getID(), std::to_string(choice.stamina), std::to_string(difficulty.level) })
        log->appendTempBikeLogData(BikeLogTag::QUEST_START, value);
    log->pushTempBikeLogData(BikeLogTag::QUEST_START);
}

void QuestConfirmLayer::startDuel()
{
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    const auto opponent = duel ? duel->getOtherUserInfo() : nullptr;
    // A known opponent is needed only where the player doesn't choose one. The duel itself is
    // needed in both cases, as it also supplies the id for the list of rivals.
    if (!duel || (!choosesOpponent && !opponent))
        return refuse(tableText("quest_duel_without_rival"));
    if (!choosesOpponent)
        return sendRequest(opponent->getId());
    isTrainingMode ? startTrainingMode() : chooseOpponent(duel->getDeathPartyMasterId());
}

// The list may report more than one touch, but only one start is under way at a time.
void QuestConfirmLayer::chooseOpponent(const std::string& duelId)
{
    // Taken as local copies, since the callback below captures them by value and may run after
    // this method has returned.
    const std::string questId = choice.quest->getID();
    const std::string deckId = getCurrentDeckId();
    const std::function<void(std::string)> onChosen = whileAlive(this, [this](const std::string& userId) {
        // begin() must succeed before a request goes out, so a second touch during a start under
        // way is dropped.
        if (begin())
            sendRequest(userId);
    });
    openScreen({ this, end() }, filesOf<DeathPartyTargetSelectLayer>(deckId), [=, this](const AssetToken& granted) {
        // Cleared before the list is made, so that this screen isn't marked busy while the player
        // picks a rival.
        isBusy = false;
        return DeathPartyTargetSelectLayer::create(granted, duelId, questId, deckId, onChosen);
    });
}

std::shared_ptr<QuestStart> QuestConfirmLayer::describeStart() const
{
    // Built anew for each start, so the deck and the level are those selected at this moment.
    auto described = std::make_shared<QuestStart>(choice);
    described->deckId = getCurrentDeckId();
    described->difficulty = difficulty.level;
    described->token = token;
    // A retry is a joined raid that still bears the mark of an earlier start. This has to be read
    // before sendRequest sets that mark, or a first attempt would already be described as a retry.
    if (described->raid)
        described->raid->isRetry = described->raid->type == RaidQuestType::JOIN
            && UserSettings::getIsFailedRaidQuestStart(described->raid->id);
    return described;
}

// The screen is held until the answer is here: the run has been paid for by then.
void QuestConfirmLayer::sendRequest(const std::optional<std::string>& duelOpponentId)
{
    // Has to come before the mark is set further down, because describeStart reads the same mark
    // to tell a retry from a first attempt.
    const auto described = describeStart();
    described->duelOpponentId = duelOpponentId;
    // The captured Ref keeps the screen alive until the answer comes. The same description that
    // built the request also reads the answer, so the two can't differ in deck, level or raid.
    const auto onStarted = [screen = Ref(this), described](GameServerRequest& answered) {
        const JsonPtr answer = answered.getResponse();
        const auto& raid = described->raid;
        screen->enter({ .quest = described->accept(answer),
            .raid = raid ? std::optional(describeRaid(*raid, answer)) : std::nullopt });
    };
    // The ride may be paid for even if the game ends before the answer comes. The mark goes when the battle begins, and
    // when the server refuses the ride or never hears of it, unless an earlier start has set it.
    const std::string raidId = described->raid ? described->raid->id : "";
    // True only if this start is the one that sets the mark. On a first try the raid is unmarked,
    // so this is true and a refusal may clear it. If that try ends without a clear answer, the
    // next one finds the mark, gets false here and leaves it in place when it fails.
    const bool marksRide = !raidId.empty() && !UserSettings::getIsFailedRaidQuestStart(raidId);
    if (marksRide)
        UserSettings::setIsFailedRaidQuestStart(raidId);
    // end() is called here, while the request is being prepared. What it returns is kept and
    // called on failure; after a successful start, enter() dismisses the screen instead.
    const auto onFailed = [free = end(), marksRide, raidId](GameServerRequest& failed) {
        const bool hasLeftDevice = failed.getUploadNow() > 0;
        // Errors in the answer, or nothing uploaded, mean that this start wasn't paid for. If 300
        // bytes went out and no error came back, the outcome is unknown and the mark stays.
        if (marksRide && (!failed.getErrors().empty() || !hasLeftDevice))
            UserSettings::resetIsFailedRaidQuestStart(raidId);
        failed.handleErrors(nullptr);
        free();
    };
    LoadingLayer::send(described->buildRequest(), onStarted, onFailed);
}

// The battle rides with the deck that the server knows as the current one.
void QuestConfirmLayer::startTrainingMode()
{
    // The start is described when this runs, not when it is created, so it reads the state as it
    // is after the decks have been saved.
    const auto train = [screen = Ref(this)] { screen->enter({ screen->describeStart()->train(), true }); };
    // A fixed party doesn't use the player's deck, and a deck that is already current needs no
    // saving, so both begin at once.
    if (choice.quest->hasFixedParty() || getCurrentDeckId() == UserData::getInstance()->getCurrentDeckId())
        return train();

    // The battle is handed over as a callback instead of being started here, so that it waits for
    // the save.
    saveDecks(UserData::getInstance()->getDeckJsonForRequest(), getCurrentDeckId(), train, end());
}

void QuestConfirmLayer::enter(const StartedRun& run)
{
    // A refused run leaves before anything is removed, so this screen and the one below it stay
    // where they are.
    if (!run.quest)
        return refuse(tableText("quest_start_without_enemy"));
    startRun(run);
    // The screen below is held weakly and may be gone by now. This screen is dismissed last, when
    // nothing more of it is needed.
    if (const auto returnsTo = below.lock())
        returnsTo->removeFromParent();
    dismiss();
}

bool QuestConfirmLayer::shouldStartTutorial()
{
    const TutorialType lesson = UserData::getInstance()->getCurrentTutorialType();
    return lesson == TutorialType::QUEST || lesson == TutorialType::SUPPORTER;
}

void QuestConfirmLayer::startTutorial()
{
    // The decks are locked for both lessons, but only the quest lesson goes on to point at the
    // start button.
    lockDecks();
    if (UserData::getInstance()->getCurrentTutorialType() != TutorialType::QUEST)
        return;
    const auto pointer = TutorialLayer::create(UIUtil::getGlobalBoundingRect(node->child(START)));
    // A touch first reports the lesson to the server. When that succeeds, the lesson is completed
    // locally and the start button's own handler runs, so the lesson takes the same way into
    // battle as an ordinary press. Both steps are tied to the life of this screen, which may close
    // in between.
    pointer->setCallback(whileAlive(this, [this] {
        auto* scene = SceneBase::getRunning();
        scene->sendTutorialAPI("",
            whileAlive(this,
                [this, scene](const auto&) {
                    scene->completeLocalTutorial();
                    onStartPressed();
                }),
            true);
    }));
    addChild(pointer, ZOrder::TOP - 1);
}

}
