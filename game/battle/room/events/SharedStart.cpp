#include "game/battle/room/events/SharedStart.h"

#include "game/base/callIfSet.h"
#include "game/battle/room/RoomKeys.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/story/SectionMaster.h"

namespace korvan {

namespace {

using Key = RoomKeys;

JsonPtr parseWithoutLogSettings(const std::string& text)
{
    JsonPtr response = json::parse(text);
    json_object_del(response.get(), "log_setting");
    for (auto [userId, entry] : json::members(response))
        json_object_del(entry, "log_setting");
    return response;
}

}

SharedStart SharedStart::read(const relay::Hashtable& payload)
{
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

relay::Hashtable SharedStart::write() const
{
    return {
        { Key::_pStartQuestGuestUserId1Key, guestUserIds[0] },
        { Key::_pStartQuestGuestUserId2Key, guestUserIds[1] },
        { Key::_pStartQuestScenarioKey, scenarioId },
        { Key::_pStartQuestChapterKey, chapterId },
        { Key::_pStartQuestSectionKey, sectionId },
        { Key::_pStartQuestQuestKey, questId },
        { Key::_pStartQuestSessionKey, sessionId },
        { Key::_pStartQuestDifficultyKey, difficulty },
        { Key::_pStartQuestResponseKey, json::dump(response) },
    };
}

bool SharedStart::isPlayable() const
{
    return json_is_object(response.get()) && ScenarioMaster::get(scenarioId) && ChapterMaster::get(chapterId)
        && findMasterRow(MasterTypes::TYPE_SECTION, sectionId) && QuestMaster::get(questId);
}

void SharedStart::handTo(const PhotonManagerCallbacks& screen) const
{
    callIfSet(screen.onStartQuest, ScenarioMaster::get(scenarioId), ChapterMaster::get(chapterId),
        SectionMaster::get(sectionId), QuestMaster::get(questId), sessionId, difficulty, response);
}

}
