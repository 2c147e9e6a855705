/*
 * Carries the start of a quest from the room master to the guests. makeRequest puts the choice of
 * quest to the game server, write packs that choice and the guests' parts of the answer into an
 * event, and read builds the same struct again on the other side. What read returns is unchecked:
 * isPlayable has to accept it before handTo looks up the rows and gives them to the screen. The
 * response must be filled in before write, which takes the guests' parts from it.
 */
#include "game/battle/room/events/SharedStart.h"

#include "game/base/callIfSet.h"
#include "game/battle/room/RoomKeys.h"
#include "game/battle/room/events/peerValues.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/QuestMemoryMaster.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

using Key = RoomKeys;

// A quest memory has its own price, untouched by campaigns; any other quest has its row's price
// put through the campaigns of its section. A missing row gives 0.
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

// A ride builds each of these when it starts.
bool listsTooMuch(const json_t* part)
{
    return std::ranges::any_of(std::array{ "enemy_list", "treasure_box_list" },
        [part](const char* list) { return json_array_size(json_object_get(part, list)) > peer::MOST_LISTED; });
}

JsonPtr parseWithoutLogSettings(const std::string& text)
{
    JsonPtr response = json::parse(text);
    json_object_del(response.get(), "log_setting");
    // The setting can sit at the top of the answer or in a member's own part, so both are cleared.
    for (auto [userId, entry] : json::members(response))
        json_object_del(entry, "log_setting");
    return response;
}

}

std::shared_ptr<GameServerRequest> SharedStart::makeRequest() const
{
    std::vector<std::string> campaignIds;
    for (const auto& campaign : QuestCampaign::getValidCampaigns(sectionId))
        campaignIds.push_back(campaign->getID());

    auto request = std::make_shared<GameServerRequest>("multi/quest/start");
    request->addParam("scenario_id", scenarioId);
    request->addParam("chapter_id", chapterId);
    request->addParam("section_id", sectionId);
    request->addParam("quest_id", questId);
    request->addParam("supporter_id", "");
    request->addParam("deck_id", UserData::getInstance()->getCurrentDeckId());
    request->addParam("stamina", getStaminaPrice(*this));
    request->addParam("difficulty", difficulty);
    request->addParam("guest_user_ids", guestUserIds);
    request->addParam("qsid", sessionId);
    request->addParam("campaign_ids", campaignIds);
    return request;
}

SharedStart SharedStart::read(const relay::Hashtable& payload)
{
    // The guest list has two entries here even if only one guest was named; the other is then "".
    return { .scenarioId = payload.getText(Key::_pStartQuestScenarioKey),
        .chapterId = payload.getText(Key::_pStartQuestChapterKey),
        .sectionId = payload.getText(Key::_pStartQuestSectionKey),
        .questId = payload.getText(Key::_pStartQuestQuestKey),
        .sessionId = payload.getText(Key::_pStartQuestSessionKey),
        .difficulty = payload.getInt(Key::_pStartQuestDifficultyKey),
        .guestUserIds = { payload.getText(Key::_pStartQuestGuestUserId1Key),
            payload.getText(Key::_pStartQuestGuestUserId2Key) },
        .response = parseWithoutLogSettings(payload.getText(Key::_pStartQuestResponseKey)) };
}

// Strangers read this, so it holds none of the master's own rows and news.
relay::Hashtable SharedStart::write() const
{
    const JsonPtr parts = json::object();
    // Only parts filed under a guest's id are copied. From an answer with the keys host, A, B and
    // news, and A and B as guests, just A and B are sent.
    for (const std::string& id : guestUserIds) {
        if (json_t* part = json_object_get(response.get(), id.c_str()))
            json::set(parts, id, part);
    }
    // The event requires both guest keys, so an empty place is sent as "" and not left out.
    const auto guest = [this](size_t at) { return at < guestUserIds.size() ? guestUserIds[at] : ""; };
    return {
        { Key::_pStartQuestGuestUserId1Key, guest(0) },
        { Key::_pStartQuestGuestUserId2Key, guest(1) },
        { Key::_pStartQuestScenarioKey, scenarioId },
        { Key::_pStartQuestChapterKey, chapterId },
        { Key::_pStartQuestSectionKey, sectionId },
        { Key::_pStartQuestQuestKey, questId },
        { Key::_pStartQuestSessionKey, sessionId },
        { Key::_pStartQuestDifficultyKey, difficulty },
        { Key::_pStartQuestResponseKey, json::dump(parts) },
    };
}

bool SharedStart::isPlayable() const
{
    // A list of 200 entries passes and one of 201 refuses the whole start. A missing list counts
    // as 0.
    for (auto [userId, part] : json::members(response)) {
        if (listsTooMuch(part))
            return false;
    }
    // An answer that is no object has no members for the loop to refuse, so its type is tested
    // here.
    return json_is_object(response.get()) && ScenarioMaster::get(scenarioId) && ChapterMaster::get(chapterId)
        && findMasterRow(MasterTypes::TYPE_SECTION, sectionId) && QuestMaster::get(questId);
}

void SharedStart::handTo(const PhotonManagerCallbacks& screen) const
{
    callIfSet(screen.onStartQuest, ScenarioMaster::get(scenarioId), ChapterMaster::get(chapterId),
        SectionMaster::get(sectionId), QuestMaster::get(questId), sessionId, difficulty, response);
}

}
