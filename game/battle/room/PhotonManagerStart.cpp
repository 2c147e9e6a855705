/*
 * Starts a shared quest for everyone in the room. It builds one SharedStart, sends it to the game
 * server, and once the answer is there adds the response, raises the start to the room and runs
 * the local callbacks. The room is shut before the request leaves, so nobody can join while the
 * server answers. Both handlers run later and therefore check that the connection is still the one
 * that asked.
 */
#include "game/battle/room/PhotonManager.h"

#include "game/Openers.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/RoomConnection.h"
#include "game/battle/room/events/SharedStart.h"
#include "game/battle/room/roomLog.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/QuestMemoryMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/platform/notifications/LocalNotificationUtil.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

namespace {

// A quest memory costs its own stamina as it stands; other quests go through the campaign
// calculation. An id without a master entry costs 0.
int getStaminaPrice(const SharedStart& start)
{
    const auto scenario = ScenarioMaster::get(start.scenarioId);
    if (scenario && scenario->isQuestMemory()) {
        const auto memory = QuestMemoryMaster::get(start.questId);
        return memory ? memory->getStamina() : 0;
    }
    const auto quest = QuestMaster::get(start.questId);
    return quest ? QuestCampaign::calcStamina(start.sectionId, quest->getRow().stamina()) : 0;
}

std::vector<std::string> getGuestUserIds(const PhotonManager::RemotePlayers& players)
{
    std::vector<std::string> userIds;
    for (const auto& player : players) {
        if (player->playerNr > 1)
            userIds.push_back(player->userId);
    }
    return userIds;
}

std::shared_ptr<GameServerRequest> makeRequest(const SharedStart& start, const std::vector<std::string>& guestUserIds)
{
    std::vector<std::string> campaignIds;
    for (const auto& campaign : QuestCampaign::getValidCampaigns(start.sectionId))
        campaignIds.push_back(campaign->getID());

    auto request = std::make_shared<GameServerRequest>("multi/quest/start");
    request->addParam("scenario_id", start.scenarioId);
    request->addParam("chapter_id", start.chapterId);
    request->addParam("section_id", start.sectionId);
    request->addParam("quest_id", start.questId);
    request->addParam("supporter_id", "");
    request->addParam("deck_id", UserData::getInstance()->getCurrentDeckId());
    request->addParam("stamina", getStaminaPrice(start));
    request->addParam("difficulty", start.difficulty);
    request->addParam("guest_user_ids", guestUserIds);
    request->addParam("qsid", start.sessionId);
    request->addParam("campaign_ids", campaignIds);
    return request;
}

}

std::string PhotonManager::getQuestSessionId(const std::string& questId) const
{
    return fmt::format("{}{}{}", UserData::getInstance()->getID(), Time::getInstance()->getCurrentTime(), questId);
}

void PhotonManager::sendStartQuest(const std::string& scenarioId, const std::string& chapterId,
    const std::string& sectionId, const std::string& questId, int difficulty, Callback onFailed)
{
    if (!isInRoom())
        return callIfSet(onFailed);

    // The session id contains the current time, so it is made once here; the request and the event
    // to the room both take it from this object.
    SharedStart start{ scenarioId, chapterId, sectionId, questId, getQuestSessionId(questId), difficulty };
    const std::vector<std::string> guests = getGuestUserIds(remotePlayers);
    // Bounded by the places that the start has; the request below still gets the whole list.
    std::copy_n(guests.begin(), std::min(guests.size(), start.guestUserIds.size()), start.guestUserIds.begin());
    const auto request = makeRequest(start, guests);
    connection->shutRoom();
    roomLog(BikeLogTag::MULTI_QUEST_START, json::dump(request->getParams()));

    // The weak pointer lets a pending request outlive the connection without keeping it alive. The
    // comparison tells a later connection from the one that asked, which being in a room alone
    // wouldn't.
    const auto isStillHere = [this, asking = std::weak_ptr(connection)] {
        return isInRoom() && asking.lock() == connection;
    };
    const auto onAnswer = [=, this](GameServerRequest& answered) mutable {
        // Runs before the check, as the server has answered the start whether or not the player is
        // still in the room.
        LocalNotificationUtil::getInstance()->updateStaminaNotification();
        if (!isStillHere())
            return callIfSet(onFailed);
        // The response has to be in place before write(), or the others would get the start
        // without it.
        start.response = answered.getResponse();
        raise(RoomEvent::START_QUEST, start.write());
        start.handTo(callbacks);
    };
    HttpClient::getInstance()->send(request, onAnswer, [=, this](GameServerRequest& refused) {
        callIfSet(onFailed);
        if (isStillHere())
            breakUpRoom();
        refused.handleErrors([](bool) { openers::returnToHome(); }, true, false);
    });
}

}
