// What a tap and a long press on a quest do.
#include "game/assets/AssetPreloader.h"
#include "game/base/StringResource.h"
#include "game/master/row/Relations.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/multiplayer/MultiplayRoomSettingDialog.h"
#include "game/screens/quest/QuestMenuBaseLayer.h"
#include "game/screens/quest/pickedQuest.h"
#include "game/screens/quest/questRefusals.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/MissionCheckDialog.h"
#include "game/ui/dialogs/refusals.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/quests/MissionData.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan {

// New tables may have come since the list was opened. A quest whose time has run out goes from it.
void QuestMenuBaseLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    // Looked up by id, so that the checks and the choice below work with the current table's quest
    // and not with the one the row was built from. An id that is gone gives null and only
    // refreshes the list.
    const auto quest = getNamed<QuestMaster>(quests[index]->getID());
    if (!quest || !isInSchedule(quest))
        return refreshItemNode();
    playSelectSound();
    if (isSectionOver())
        return showLockedDialog(token, "api_unscheduled_error");
    // Plays are checked before the price, so a quest that fails both tells only of its plays. Each
    // check shows its own dialog when it refuses, which is why nothing more is said here.
    if (!checkPlaysLeft(quest) || !checkPrice(quest))
        return;
    AssetPreloader::preloadUpcomingQuest(quest->getID());
    if (!checkDecksAndBoxes(token))
        return;
    // checkPrice() has just read the campaigns again, so this cost may be lower than the one on
    // the row but not higher.
    const QuestChoice choice{ place, quest, getStaminaCost(quest) };
    // Stamina is checked here only on the way to a room; openPickedQuest() is handed the choice
    // without that check.
    if (!isSelectedMultiplay)
        openPickedQuest(*this, choice);
    else if (checkStamina(token, choice.stamina))
        MultiplayRoomSettingDialog::open(choice);
}

// An invasion's rows tell of its times themselves, and memories have none.
bool QuestMenuBaseLayer::isSectionOver() const
{
    const bool hasTimes =
        place.scenario->getID() != ScenarioMaster::INVASION_SCENARIO_ID && !place.scenario->isQuestMemory();
    return hasTimes && !Schedule::canPlay(place.section->getScheduleIds());
}

// A campaign may have ended. Nobody pays more than the row has said.
bool QuestMenuBaseLayer::checkPrice(const Quest& quest)
{
    readCampaigns();
    const int price = getStaminaCost(quest);
    // try_emplace() gives back the recorded price, or records the current one if there is none, in
    // which case the quest passes. With 10 on the row and 8 now, the tap goes on at 8. With 20 now
    // it is refused, and once the refreshed row has recorded 20, the next tap passes.
    if (price <= shownPrices.try_emplace(quest->getID(), price).first->second)
        return true;
    stayInPlace([this] { refreshItemNode(); });
    showLockedDialog(token, "api_stamina_is_not_match_error");
    return false;
}

bool QuestMenuBaseLayer::checkPlaysLeft(const Quest& quest) const
{
    const auto book = QuestBook::get(quest->getID());
    // Without a book entry or a limit there is nothing to use up, so only a limited quest with no
    // plays left is stopped.
    if (!book || !book->isLimitQuest() || book->getPlaysLeft() > 0)
        return true;
    const bool countsClears = book->getLimitType() == QuestLimitMaster::LimitTypeEnum::CLEAR;
    const auto* text = countsClears ? "dialog_error_quest_limit_clear" : "dialog_error_quest_limit_start";
    CommonDialog::create(token, tableText(text))->show();
    return false;
}

bool QuestMenuBaseLayer::onLongPressedSimpleItem(int index, MenuItemSimpleNode*)
{
    playSelectSound();
    const Quest& quest = quests[index];
    auto* event = EventPointManager::getInstance();
    MissionCheckDialog::Missions missions;
    const auto list = [&](const auto& masters) {
        for (const auto& mission : masters)
            missions.push_back(MissionData::create(mission));
    };
    // The same choice as in showMissions(): an event's missions replace the quest's own. If the
    // event is accomplished, neither list is taken, and the dialog below says that there is no
    // mission.
    if (!event->isEventPointQuest(quest->getID(), place.section->getID(), false))
        list(getMissions(*quest));
    else if (!event->getIsAccomplished())
        list(event->getEventPointMissionList(quest->getID()));

    if (missions.empty())
        CommonDialog::create(token, tableText("dialog_no_mission"))->show();
    else
        MissionCheckDialog::create(token, missions, quest->getID())->show();
    return true;
}

}
