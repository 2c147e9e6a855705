/*
 * Builds the list of a section's quests and keeps its rows current while it is open. initItems()
 * reads the campaigns first, then picks the quests and only then lets the base class build the
 * rows, since the prices and the choice for a duel's guest depend on what readCampaigns() leaves
 * behind. Each row tells of progress, plays left, cost and missions, and the price it shows is
 * kept in shownPrices for the check on a tap. Timers and user data callbacks then update stamina,
 * play counts and colours without rebuilding the list.
 */
#include "game/screens/quest/QuestMenuBaseLayer.h"

#include "game/base/ColorUtil.h"
#include "game/base/StringResource.h"
#include "game/base/StringUtil.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/events/points/EventPointMissionMaster.h"
#include "game/master/quests/QuestMemoryMaster.h"
#include "game/master/quests/access/DeckRules.h"
#include "game/master/row/Relations.h"
#include "game/master/shops/MonthlyTicketMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/QuestSupporterLayer.h"
#include "game/screens/quest/QuestSupporterRequestManager.h"
#include "game/screens/shop/ShopStaminaRecoverConfirmDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/MissionCheckDialog.h"
#include "game/ui/followUserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/letPointsComeBack.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/events/invasions/InvasionUtil.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/SpecificQuestTriggerHelper.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/shop/MonthlyTicket.h"

namespace korvan {

using namespace engine;

namespace {

// One of the later world's two secret quests takes the other's place once the secret opening is over.
constexpr char SECRET_QUEST_ID[] = "801803";
constexpr char SECRET_SEQUEL_ID[] = "801804";

// True only for a section of that one scenario that holds both quests, so hideSecretQuests() is
// not asked about a section with just one of them.
bool hasSecretQuests(const QuestPlace& place)
{
    const auto ids = place.section->getQuestMasterIds();
    return place.scenario->getID() == ScenarioMaster::VELMORIA_PLEX_2 && std::ranges::count(ids, SECRET_QUEST_ID)
        && std::ranges::count(ids, SECRET_SEQUEL_ID);
}

// A quest without a book entry counts as not played.
bool wasSecretQuestPlayed()
{
    const auto book = QuestBook::get(SECRET_QUEST_ID);
    return book && book->getStatus() != QuestBook::STATUS_NOT_PLAYED;
}

void hideSecretQuests(std::vector<std::shared_ptr<QuestMaster>>& quests)
{
    const auto hide = [&](std::string_view id) {
        std::erase_if(quests, [id](const auto& quest) { return quest->getID() == id; });
    };
    // At most one of the two quests stays. Without a book entry for the first, both go. With an
    // entry, the first stays while it is unplayed, and also after it was played until the secret
    // opening is finished. Once both have happened, only the sequel is left.
    const bool wasPlayed = wasSecretQuestPlayed();
    if (!QuestBook::get(SECRET_QUEST_ID) || (wasPlayed && UserSettings::isFinishedSecretOpening()))
        hide(SECRET_QUEST_ID);
    if (!wasPlayed || !UserSettings::isFinishedSecretOpening())
        hide(SECRET_SEQUEL_ID);
}

// Counts missions, not ids, so repeated ids and ids of other missions add nothing: achieved a, a,
// x against missions a, b gives 1.
int countAmong(const std::vector<std::string>& achievedIds, const auto& missions)
{
    return static_cast<int>(std::ranges::count_if(
        missions, [&](const auto& mission) { return std::ranges::count(achievedIds, mission->getID()) > 0; }));
}

}

void QuestMenuBaseLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    MissionCheckDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    QuestSupporterLayer::getRequiredAssets(files);
    QuestConfirmLayer::getRequiredAssets(files);
    ShopStaminaRecoverConfirmDialog::getRequiredAssets(files);
}

bool QuestMenuBaseLayer::init(const AssetToken& newToken, const QuestPlace& newPlace)
{
    // Set before the base class's init(), because whatever builds the rows reads the place.
    place = newPlace;
    QuestSupporterRequestManager::getInstance()->refreshFriendAndSupporterIfRequired();
    return AbsMenuLayer::init(newToken);
}

void QuestMenuBaseLayer::readCampaigns()
{
    // This runs again at each rebuild and each price check, and without the reset an old weight
    // would outlive its campaign.
    duelStaminaWeight.reset();
    if (place.scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID)
        readDuelCampaigns();
    // A duel comes here too if none of its campaigns is running; the section's campaigns then
    // replace the message that readDuelCampaigns() left.
    if (!duelStaminaWeight) {
        std::vector<std::string> descriptions;
        for (const auto& campaign : QuestCampaign::getValidCampaigns(place.section->getID()))
            descriptions.push_back(campaign->getDescription());
        campaignMessage = StringUtil::join(descriptions, ", ");
    }
}

// Host and guest have campaigns of their own. The last weight counts; a negative one is none.
void QuestMenuBaseLayer::readDuelCampaigns()
{
    // Kept even if its event is not found, because isOffered() needs it to tell a guest from a
    // host.
    duel = UserData::getInstance()->getDeathPartyCurrent();
    const auto event = duel ? DeathPartyMaster::get(duel->getDeathPartyMasterId()) : nullptr;
    if (!event)
        return;
    std::vector<std::string> descriptions;
    for (const auto& campaign : duel->isHost() ? event->getSenderDeathPartyCampaignMasterList()
                                               : event->getReceiverDeathPartyCampaignMasterList()) {
        if (!campaign || !Schedule::canPlay(campaign->getScheduleIds()))
            continue;
        descriptions.push_back(campaign->getDescription());
        // A negative weight keeps the one before it, or stands for 1 if there was none. Weights of
        // 0.5 and -1 give 0.5, and -1 alone gives 1, which leaves the price as it is but still
        // keeps the section's campaigns out. A weight of 0 is a real one and makes the ride free.
        duelStaminaWeight =
            campaign->getStaminaWeight() >= 0 ? campaign->getStaminaWeight() : duelStaminaWeight.value_or(1);
    }
    campaignMessage = StringUtil::join(descriptions, ", ");
}

void QuestMenuBaseLayer::onEnter()
{
    if (hasSecretQuests(place) && wasSecretQuestPlayed())
        UserSettings::setStartSecretOpening(true); // which the game then opens with, once
    // The scheduled call comes only later, so stamina is brought up to date once by hand before
    // the rows are entered.
    letStaminaComeBack();
    schedule("stamina", 1, letStaminaComeBack); // the prices' colours follow it
    AbsMenuLayer::onEnter();
    const std::string number = place.section->getNameShort();
    setSubTitle((number.empty() ? "" : number + "  ") + place.section->getName());
    setSubTitleVisible(true);
    setHelpMessage(tableText("quest_long_press_help"));
    followUserData(*menuFrame, [this] { setMonthlyTicket(); });
}

// Whenever the rows are built, they tell what can be ridden now, and at which price.
void QuestMenuBaseLayer::initItems()
{
    readCampaigns();
    listQuests();
    AbsMenuLayer::initItems();
}

void QuestMenuBaseLayer::listQuests()
{
    // Read anew from the section's ids instead of thinning out the old list, so a quest that has
    // become available since then can come in at a refresh.
    quests = getExisting<QuestMaster>(place.section->getQuestMasterIds());
    if (hasSecretQuests(place))
        hideSecretQuests(quests);
    std::erase_if(quests, [this](const Quest& quest) { return !isOffered(quest) || !isInSchedule(quest); });
}

// The guest of a duel rides the one quest that the host has chosen.
bool QuestMenuBaseLayer::isOffered(const Quest& quest) const
{
    // This comes before the other tests, so the guest gets the host's quest even without a book
    // entry of his own, and the room rule is not asked.
    if (isGuestOfDuel())
        return quest->getID() == duel->getQustMasterId();
    if (isSelectedMultiplay && !place.allowsRoom(*quest))
        return false;
    return QuestBook::get(quest->getID()) != nullptr;
}

bool QuestMenuBaseLayer::isGuestOfDuel() const
{
    return duel && !duel->isHost();
}

bool QuestMenuBaseLayer::isInSchedule(const Quest& quest) const
{
    // Quests of an invasion stay listed outside their times. For the others this test also
    // decides, on a tap, whether the quest has run out since the list was built.
    return place.scenario->getID() == ScenarioMaster::INVASION_SCENARIO_ID || quest->getIsInSchedule();
}

bool QuestMenuBaseLayer::isClearedQuest(const Quest& quest) const
{
    return QuestBook::isClearedIn(place.scenario->getID(), quest->getID());
}

// Whoever lacks stamina and gems may buy a pass over the list.
void QuestMenuBaseLayer::setMonthlyTicket()
{
    const auto ticket = UserData::getInstance()->getLatestMonthlyTicket(Time::now());
    const std::string label = ticket ? ticket->getAmenityLabel() : "";
    // The new label is stored and compared with the old one in one step, so repeated calls for the
    // same ticket end here and leave the sprites and labels alone.
    if (std::exchange(shownTicket, label) == label)
        return;
    const auto bonus = getNamed<MonthlyTicketMaster>(label);
    if (!bonus || !std::ranges::count(bonus->getExpChapterMasterIds(), place.chapter->getID()))
        return;
    // A weight of 1 gains nothing, and without a message there is no text to show, so both
    // conditions must hold. With 1.5 and a text for the player but 1 for the units, the player's
    // label is set alone and no animation starts.
    const bool helpsPlayer = bonus->getUserExpWeight() > 1 && !bonus->getUserExpMessage().empty();
    const bool helpsUnits = bonus->getUnitExpWeight() > 1 && !bonus->getUnitExpMessage().empty();
    setMonthlyTicketSprite(helpsPlayer || helpsUnits);
    if (helpsPlayer)
        setMonthlyTicketUserExpLabel(bonus->getUserExpMessage());
    if (helpsUnits)
        setMonthlyTicketUnitExpLabel(bonus->getUnitExpMessage());
    if (helpsPlayer && helpsUnits)
        setMonthlyTicketAnimation();
}

// The rows

void QuestMenuBaseLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* row)
{
    // The number counts the rows from 1 after filtering, so hidden quests leave no gap in it.
    row->setMessage(std::to_string(index + 1) + ". " + quests[index]->getName());
    if (!campaignMessage.empty())
        row->setCampaignMessage(campaignMessage);
    setDeckRuleString(index, row);
    setMenuContent(index, row);
}

void QuestMenuBaseLayer::setDeckRuleString(int index, MenuItemSimpleNode* row)
{
    row->setDeckRuleString(DeckRules::of(*quests[index]).description);
}

void QuestMenuBaseLayer::setMenuContent(int index, MenuItemSimpleNode* row)
{
    const Quest& quest = quests[index];
    const auto book = QuestBook::get(quest->getID());
    // Progress goes first, because showLimit() has to know whether the row carries a mark: only
    // then is the limit text animated as well.
    const bool hasMark = showProgress(quest, book.get(), *row);
    if (book && book->isLimitQuest())
        showLimit(book, hasMark, *row);
    showCost(quest, *row);
    showMissions(index, book.get(), *row);
}

bool QuestMenuBaseLayer::isUnplayed(const QuestBook& book) const
{
    return book.getStatusIn(place.scenario->getID()) == QuestBook::STATUS_NOT_PLAYED;
}

bool QuestMenuBaseLayer::showProgress(const Quest& quest, const QuestBook* book, MenuItemSimpleNode& row) const
{
    const bool takesTurns = book && book->isLimitQuest();
    const bool isNew = book && isUnplayed(*book);
    const bool isComplete = !isNew && InvasionUtil::isCompletedQuest(quest);
    const bool wasLost =
        !place.scenario->isQuestMemory() && SpecificQuestTriggerHelper::hasOpenedByLosing(quest->getID());
    // Cleared is the weakest mark and gives way to the other three. The mark for an opening by
    // losing does not look at new or complete, so it can stand beside either of them.
    const bool isCleared = !isNew && !isComplete && !wasLost && isClearedQuest(quest);
    row.getNewSprite()->setVisible(isNew);
    row.getCompleteSprite()->setVisible(isComplete);
    row.getClearSprite()->setVisible(isCleared);
    row.getClearByLoseSprite()->setVisible(wasLost);
    // Only limited quests animate their marks, as showLimit() animates the limit text beside them.
    // One action is started at most: new goes before complete, and complete before the two clear
    // marks.
    if (takesTurns && isNew)
        row.setNewSpriteAction();
    else if (takesTurns && isComplete)
        row.setCompleteSpriteAction();
    else if (takesTurns && (wasLost || isCleared))
        row.setClearSpriteAction();
    return isNew || isComplete || wasLost || isCleared;
}

// Midnight, or whenever else the limit begins anew, brings new plays while the list is open.
void QuestMenuBaseLayer::showLimit(const std::shared_ptr<QuestBook>& book, bool blinks, MenuItemSimpleNode& row) const
{
    const bool countsClears = book->getLimitType() == QuestLimitMaster::LimitTypeEnum::CLEAR;
    const char* text = countsClears ? "menu_quest_limit_clear" : "menu_quest_limit_start";
    // The lambda remembers the last number in shown. The first call finds it empty and so draws;
    // later calls redraw only on a change, such as from 0 to 3 plays. It is handed to the schedule
    // after that first call, so the scheduled one starts out knowing the number. It shares
    // ownership of the book but holds the row by reference, which is why the row itself has to
    // carry the schedule.
    auto showPlays = [&row, book, text, shown = std::optional<int>()]() mutable {
        const int left = book->getPlaysLeft();
        if (std::exchange(shown, left) == left)
            return;
        row.setQuestLimitString(tableText(text, left));
        // One of the two buttons is on at a time: the normal one with 1 play left, the disabled
        // one with 0.
        row.getBaseButton()->setVisible(left > 0);
        row.getBaseButton()->setEnabled(left > 0);
        row.getDisableBaseButton()->setVisible(left <= 0);
        row.getDisableBaseButton()->setEnabled(left <= 0);
    };
    showPlays();
    row.schedule("showPlays", 1, showPlays);
    if (blinks)
        row.setQuestLimitAction();
}

std::vector<std::shared_ptr<QuestMissionMaster>> QuestMenuBaseLayer::getMissions(const QuestMaster& quest) const
{
    // A memory quest without an entry of its own falls back to the quest's normal missions.
    // getStaminaCost() differs here: without an entry it gives 0.
    const auto memory = place.scenario->isQuestMemory() ? QuestMemoryMaster::get(quest.getID()) : nullptr;
    return memory ? memory->getQuestMissionMasterList() : quest.getQuestMissionMasterList();
}

int QuestMenuBaseLayer::getStaminaCost(const Quest& quest) const
{
    if (place.scenario->isQuestMemory()) {
        const auto memory = QuestMemoryMaster::get(quest->getID());
        return memory ? memory->getStamina() : 0;
    }
    const int cost = quest->getFbsQuest().stamina();
    // A duel's weight takes the place of the section's campaigns and is not combined with them.
    // The result is rounded up, so a cost of 15 at a weight of 0.5 is 7.5 and becomes 8.
    return duelStaminaWeight ? static_cast<int>(std::ceil(*duelStaminaWeight * static_cast<float>(cost)))
                             : QuestCampaign::calcStamina(place.section->getID(), cost);
}

void QuestMenuBaseLayer::showCost(const Quest& quest, MenuItemSimpleNode& row)
{
    const int cost = getStaminaCost(quest);
    // checkPrice() holds the player to this number, so it has to be the one written on the row.
    shownPrices[quest->getID()] = cost;
    row.setStaminaString(tableText("menu_quest_stamina", cost));
    row.setBattleCountString(tableText("menu_quest_battle_count", quest->getFbsQuest().quest_battles().size()));
    // The cost is captured by value: a change in stamina recolours the row, but a new price shows
    // only when the row is filled again.
    followUserData(row, [cost, &row] {
        const bool isInReach = UserData::getInstance()->getStamina() >= cost;
        row.setStaminaAndBattleColor(isInReach ? ColorUtil::normalStringColor() : ColorUtil::disabledStringColor());
    });
}

// Only the first row looks whether another event has begun.
void QuestMenuBaseLayer::showMissions(int index, const QuestBook* book, MenuItemSimpleNode& row) const
{
    const Quest& quest = quests[index];
    auto* event = EventPointManager::getInstance();
    if (event->isEventPointQuest(quest->getID(), place.section->getID(), index == 0)) {
        const auto missions = event->getEventPointMissionList(quest->getID());
        // The event's missions stand in for the quest's own. Once the event is accomplished, the
        // row shows neither.
        if (!event->getIsAccomplished())
            row.showEventPointIcon(
                countAmong(event->getClearedMissionHistory(quest->getID()), missions), std::ssize(missions));
    } else {
        const auto missions = getMissions(*quest);
        row.setMissionLabel(std::ssize(missions), book ? countAmong(book->getClearedMissionList(), missions) : 0);
        // Of the quests that isOffered() lets through, only the one of a duel's guest can lack a
        // book entry. Its row is locked and gets no sprite for single or multiplayer play.
        if (!book)
            return row.lock();
    }
    if (place.allowsRoom(*quest))
        row.setSingleAndMultiQuestSprite(quest->getPlayType());
}

// For lessons

int QuestMenuBaseLayer::findRow(const std::string& questId) const
{
    // A quest that the filters have taken out gives -1, and tapQuestNode() then does nothing.
    const auto found = std::ranges::find(quests, questId, &QuestMaster::getID);
    return found == quests.end() ? -1 : static_cast<int>(found - quests.begin());
}

Rect QuestMenuBaseLayer::getQuestNodeRect(const std::string& questId) const
{
    return getBoundingBoxByIndex(findRow(questId));
}

void QuestMenuBaseLayer::tapQuestNode(const std::string& questId)
{
    if (const int index = findRow(questId); index >= 0)
        onSelectedItem(index, getItemByIndex(index));
}

}
