// The getters of UserData that give records: which row each is made from.
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/UnitBook.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/platform/storvex/Ticket.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/bikes/BikePartsBox.h"
#include "game/userdata/bikes/BikeShopItem.h"
#include "game/userdata/bikes/BikeSkinBook.h"
#include "game/userdata/bonuses/LoginBonus2.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/decks/RentalUnit.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyStatus.h"
#include "game/userdata/events/ClearTimeRanking.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/friends/SupportedUser.h"
#include "game/userdata/friends/Supporter.h"
#include "game/userdata/gacha/DrewLotteryCount.h"
#include "game/userdata/gacha/GachaTicketData.h"
#include "game/userdata/gacha/Scratch.h"
#include "game/userdata/gacha/ScratchLotteryCount.h"
#include "game/userdata/mail/Mail.h"
#include "game/userdata/orders/HomeOrder.h"
#include "game/userdata/orders/HomeOrderGroup.h"
#include "game/userdata/quests/Kioku.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/QuestDeckList.h"
#include "game/userdata/quests/QuestDifficultyAchievement.h"
#include "game/userdata/quests/QuestOpenKey.h"
#include "game/userdata/quests/UnlockSection.h"
#include "game/userdata/raids/RaidCost.h"
#include "game/userdata/settings/UserSetting.h"
#include "game/userdata/shop/MonthlyTicket.h"
#include "game/userdata/stories/UnitNovelBook.h"
#include "game/userdata/units/Artifact.h"
#include "game/userdata/units/ArtifactBook.h"

#include <algorithm>

namespace korvan {

// Units, materials and artifacts

UserData::List<Unit2> UserData::getUnitBox() const
{
    List<Unit2> units;
    // A row from which Unit2::create makes nothing is left out, so this list can be shorter than
    // getUnitBoxSize(), which counts the stored identifiers without building a record.
    for (const JsonPtr& row : findRows(TYPE_UNIT)) {
        if (auto unit = Unit2::create(row.get()))
            units.push_back(std::move(unit));
    }
    return units;
}

std::shared_ptr<Unit2> UserData::getUnitById(const std::string& id) const
{
    // The record is built directly, even from a null row, so the result is never a null pointer.
    // The temporary JsonPtr lives until the end of the statement, which keeps the row valid while
    // the constructor reads it.
    return std::make_shared<Unit2>(findByIdentifier(TYPE_UNIT, id).get());
}

std::shared_ptr<Unit2> UserData::getUnitByIdOrNull(const std::string& id) const
{
    // The null for an unknown id comes from Unit2::create, the same check that getUnitBox relies
    // on to skip rows.
    return Unit2::create(findByIdentifier(TYPE_UNIT, id).get());
}

// Counts within the list it is given, not the whole box, so a caller can pass a filtered
// selection. The projection dereferences each entry, so the list must hold no null pointers.
int UserData::getGainedUnitProfileCountFromUnits(const List<Unit2>& units) const
{
    return static_cast<int>(std::ranges::count(units, Unit2::GAINED, &Unit2::getGainedProfileStatus));
}

// Merges two ways of storing: units have a row each, while materials have one row per stack with
// the amount inside. Three unit rows with the same master id give 3, and one stack of 12 gives 12.
// An id of which the player holds nothing is absent from the map, not 0.
std::unordered_map<std::string, int> UserData::getUnitCounts() const
{
    std::unordered_map<std::string, int> counts;
    // Reads the master id straight from the row, which avoids building a Unit2 for each. Rows that
    // getUnitBox would skip are therefore counted here.
    for (const JsonPtr& unit : findRows(TYPE_UNIT))
        ++counts[RowFields(unit).text(KEY_UNITBOX_UNIT_MASTER_ID)];
    // Order doesn't matter for a map, so the stacks are taken unsorted. The amount is assigned,
    // not added, because a stack already carries its total.
    for (const auto& stack : getMaterialBox(false))
        counts[stack->getUnitMasterId()] = stack->getCount();
    return counts;
}

UserData::List<MaterialUnit> UserData::getMaterialBox(bool sorted) const
{
    auto stacks = toRecords<MaterialUnit>(findRows(TYPE_MATERIAL_UNIT));
    // A used up stack can remain as a row with count 0. Dropping it here, before the sort, means
    // that callers such as getUnitCounts and getMaterialUnits only see stacks of at least 1.
    std::erase_if(stacks, [](const auto& stack) { return stack->getCount() < 1; });
    if (sorted)
        MaterialUnit::sortForDisplay(stacks);
    return stacks;
}

// Unlike getUnitById, this gives null for an unknown id, so the result must be checked. A row with
// count 0 is still found here, though getMaterialBox leaves it out.
std::shared_ptr<MaterialUnit> UserData::getMaterialUnitById(const std::string& id) const
{
    return toRecord<MaterialUnit>(findByIdentifier(TYPE_MATERIAL_UNIT, id));
}

// Gives one unit per stack, not one per piece: a stack of 12 adds a single entry. Stacks without a
// unit are skipped, so positions here needn't match those in getMaterialBox.
UserData::List<Unit2> UserData::getMaterialUnits() const
{
    List<Unit2> units;
    for (const auto& stack : getMaterialBox(false)) {
        if (auto unit = stack->getUnit())
            units.push_back(std::move(unit));
    }
    return units;
}

UserData::List<Artifact> UserData::getArtifactBox() const
{
    return toRecords<Artifact>(findRows(TYPE_ARTIFACT));
}

std::shared_ptr<Artifact> UserData::getArtifactById(const std::string& id) const
{
    // The roles are the reverse of those for units: here `create` serves the lookup that gives a
    // blank record, and toRecord the one that gives null.
    return Artifact::create(findByIdentifier(TYPE_ARTIFACT, id).get());
}

std::shared_ptr<Artifact> UserData::getArtifactByIdOrNull(const std::string& id) const
{
    return toRecord<Artifact>(findByIdentifier(TYPE_ARTIFACT, id));
}

std::shared_ptr<UnitBook> UserData::getUnitBookByUnitMasterId(const std::string& id) const
{
    // Book rows are stored under the master id itself, so this is a direct lookup and not a
    // search. Null means that there is no row for that master id; the artifact and story books
    // below work the same way.
    return toRecord<UnitBook>(findByIdentifier(TYPE_UNIT_BOOK, id));
}

std::shared_ptr<ArtifactBook> UserData::getArtifactBookByArtifactMasterId(const std::string& id) const
{
    return toRecord<ArtifactBook>(findByIdentifier(TYPE_ARTIFACT_BOOK, id));
}

std::shared_ptr<UnitNovelBook> UserData::getUnitNovelBookByUnitNovelMasterId(const std::string& id) const
{
    return toRecord<UnitNovelBook>(findByIdentifier(TYPE_UNIT_NOVEL_BOOK, id));
}

// Decks

int UserData::getCurrentDeckIndex() const
{
    return DeckBox::getIndexOfDeck(getCurrentDeckId());
}

std::shared_ptr<DeckBox> UserData::getDeckBox() const
{
    // All decks sit together in one row under the player's id. It is null until that row is there,
    // which the methods below each have to allow for.
    return toRecord<DeckBox>(findOwnRow(TYPE_DECK));
}

Deck UserData::getCurrentDeck() const
{
    auto box = getDeckBox();
    // Without a box an empty Deck stands in, so getUnitIdsInCurrentDeck and getCurrentBikeBox can
    // call on the result without a check.
    return box ? box->getDeckById(getCurrentDeckId()) : Deck();
}

std::vector<std::string> UserData::getUnitIdsInCurrentDeck() const
{
    return getCurrentDeck().getUnitIds();
}

JsonPtr UserData::getDeckJsonForRequest() const
{
    auto box = getDeckBox();
    return box ? box->toJsonForRequest() : nullptr;
}

// The limit depends on the player's level, so both the decks and the level's master are needed. If
// either is missing the answer is false: unknown data doesn't count as over the cost.
bool UserData::hasCostOverDeck() const
{
    auto box = getDeckBox();
    auto level = getUserInfoLevelMaster();
    return box && level && box->hasCostOver(level->getMaxCost());
}

std::shared_ptr<RentalUnit> UserData::getRentalUnit() const
{
    return toRecord<RentalUnit>(findOwnRow(TYPE_RENTAL_UNIT));
}

// Bikes

std::shared_ptr<BikeBox> UserData::getCurrentBikeBox() const
{
    // The current bike has no row of its own here; it follows the current deck, so changing the
    // deck id can change the bike too.
    return getCurrentDeck().getBikeBox();
}

UserData::List<BikeBox> UserData::getBikeBoxList() const
{
    return toRecords<BikeBox>(findRows(TYPE_BIKE_BOX));
}

UserData::List<BikeMainPartsBox> UserData::getBikeMainPartsBoxList() const
{
    return toRecords<BikeMainPartsBox>(findRows(TYPE_BIKE_MAIN_PARTS_BOX));
}

std::shared_ptr<BikeMainPartsBox> UserData::getBikeMainPartsBox(const std::string& id) const
{
    return toRecord<BikeMainPartsBox>(findByIdentifier(TYPE_BIKE_MAIN_PARTS_BOX, id));
}

UserData::List<BikeSubPartsBox> UserData::getBikeSubPartsBoxList() const
{
    return toRecords<BikeSubPartsBox>(findRows(TYPE_BIKE_SUB_PARTS_BOX));
}

std::shared_ptr<BikeSubPartsBox> UserData::getBikeSubPartsBox(const std::string& id) const
{
    return toRecord<BikeSubPartsBox>(findByIdentifier(TYPE_BIKE_SUB_PARTS_BOX, id));
}

UserData::List<BikeSkinBook> UserData::getBikeSkinBookList() const
{
    return toRecords<BikeSkinBook>(findRows(TYPE_BIKE_SKIN_BOOK));
}

std::shared_ptr<BikeSkinBook> UserData::getBikeSkinBook(const std::string& id) const
{
    return toRecord<BikeSkinBook>(findByIdentifier(TYPE_BIKE_SKIN_BOOK, id));
}

UserData::List<BikeShopItem> UserData::getBikeShopItemList() const
{
    return toRecords<BikeShopItem>(findRowsLatestFirst(TYPE_BIKE_SHOP_ITEM));
}

// Quests

std::shared_ptr<QuestBook> UserData::getQuestBookByQuestMasterId(const std::string& id) const
{
    return toRecord<QuestBook>(findByIdentifier(TYPE_QUEST_BOOK, id));
}

std::shared_ptr<QuestDifficultyAchievement> UserData::getQuestDifficultyAchievement(const std::string& questId) const
{
    return toRecord<QuestDifficultyAchievement>(findByIdentifier(TYPE_QUEST_DIFFICULTY_ACHIEVEMENT, questId));
}

std::shared_ptr<QuestDeckList> UserData::getQuestDeckList(const std::string& questId) const
{
    return toRecord<QuestDeckList>(findByIdentifier(TYPE_QUEST_DECK_LIST, questId));
}

std::shared_ptr<QuestDeckMultiList> UserData::getQuestDeckMultiList(const std::string& questId) const
{
    return toRecord<QuestDeckMultiList>(findByIdentifier(TYPE_QUEST_DECK_MULTI_LIST, questId));
}

std::shared_ptr<ClearTimeRanking> UserData::getClearTimeRanking(const std::string& questId) const
{
    return toRecord<ClearTimeRanking>(findByIdentifier(TYPE_CLEAR_TIME_RANKING, questId));
}

std::shared_ptr<UnlockSection> UserData::getUnlockSection() const
{
    return toRecord<UnlockSection>(findOwnRow(TYPE_UNLOCK_SECTION));
}

int UserData::getKioku() const
{
    // The record is built on the stack even when there is no row, so its constructor has to accept
    // null. getQuestOpenKey does the same.
    return Kioku(findOwnRow(TYPE_KIOKU).get()).getCurrentKioku();
}

int UserData::getQuestOpenKey() const
{
    return QuestOpenKey(findOwnRow(TYPE_QUEST_OPEN_KEY).get()).getCount();
}

// Friends and mail

UserData::List<Friend> UserData::getFriendBox() const
{
    return toRecords<Friend>(findRows(TYPE_FRIENDS));
}

std::shared_ptr<Friend> UserData::getFriendById(const std::string& id) const
{
    // A missing row reaches Friend::create as null. To ask only whether someone is a friend, use
    // hasFriendById, which tests the row and builds nothing.
    return Friend::create(findByIdentifier(TYPE_FRIENDS, id).get());
}

UserData::List<FriendRequest> UserData::getFriendRequestBox() const
{
    return toRecords<FriendRequest>(findRowsLatestFirst(TYPE_FRIEND_REQUEST));
}

UserData::List<Supporter> UserData::getSupporterBox() const
{
    return toRecords<Supporter>(findRows(TYPE_SUPPORTER));
}

UserData::List<SupportedUser> UserData::getSupportedUserBox() const
{
    return toRecords<SupportedUser>(findRowsLatestFirst(TYPE_SUPPORTED_USER));
}

std::shared_ptr<Davozi> UserData::getDavozi() const
{
    return Davozi::create(findOwnRow(TYPE_DAVOZI).get());
}

UserData::List<Mail> UserData::getMailBox() const
{
    // Mail isn't requested latest first, unlike friend requests and supported users, so don't take
    // the first entry for the newest.
    return toRecords<Mail>(findRows(TYPE_MAIL));
}

// The home

UserData::List<HomeOrderGroup> UserData::getHomeOrderGroupList() const
{
    return toRecords<HomeOrderGroup>(findRows(TYPE_HOME_ORDER_GROUP));
}

std::shared_ptr<HomeOrderGroup> UserData::getHomeOrderGroup(const std::string& groupId) const
{
    return toRecord<HomeOrderGroup>(findByIdentifier(TYPE_HOME_ORDER_GROUP, groupId));
}

UserData::List<HomeOrder> UserData::getHomeOrderList() const
{
    return toRecords<HomeOrder>(findRows(TYPE_HOME_ORDER));
}

std::shared_ptr<HomeOrder> UserData::getHomeOrder(const std::string& groupId, const std::string& orderId) const
{
    // An order is identified by its group and its own id together. The key must come from
    // generateKey, as the order id alone wouldn't find the row.
    return toRecord<HomeOrder>(findByIdentifier(TYPE_HOME_ORDER, HomeOrder::generateKey(groupId, orderId)));
}

std::shared_ptr<LoginBonus2> UserData::getLoginBonus2() const
{
    // Both login bonuses share one row type and are told apart by fixed identifiers, not by the
    // player's id, so findOwnRow wouldn't find them.
    return LoginBonus2::create(findByIdentifier(TYPE_LOGIN_BONUS, LoginBonus2::ORDINARY).get());
}

std::shared_ptr<LoginBonus2> UserData::getMonthlyTicketLoginBonus() const
{
    return LoginBonus2::create(findByIdentifier(TYPE_LOGIN_BONUS, LoginBonus2::OF_MONTHLY_TICKET).get());
}

std::shared_ptr<UserSetting> UserData::getSetting(const std::string& settingId) const
{
    return toRecord<UserSetting>(findByIdentifier(TYPE_USER_SETTING, settingId));
}

// Gacha and shops

UserData::List<GachaTicketData> UserData::getCurrentGachaTicketList() const
{
    List<GachaTicketData> tickets;
    // Nothing is filtered by amount: a row with count 0 is passed on like the others, so callers
    // that want usable tickets must look at the count.
    for (const JsonPtr& row : findRows(TYPE_GACHA_TICKET)) {
        const RowFields fields(row);
        tickets.push_back(GachaTicketData::create(fields.text("gacha_ticket_master_id"), fields.integer("count")));
    }
    return tickets;
}

std::shared_ptr<DrewLotteryCount> UserData::getDrewLotteryCount() const
{
    return toRecord<DrewLotteryCount>(findOwnRow(TYPE_LOTTERY_COUNT));
}

std::shared_ptr<Scratch> UserData::getScratch(const std::string& scratchId) const
{
    // The record class does its own lookup from the id; nothing of this object is passed to it.
    // The same goes for ScratchLotteryCount below.
    return Scratch::get(scratchId);
}

std::shared_ptr<ScratchLotteryCount> UserData::getScratchLotteryCount(const std::string& scratchId) const
{
    return ScratchLotteryCount::get(scratchId);
}

UserData::List<MonthlyTicket> UserData::getAllMonthlyTicket(long now) const
{
    auto tickets = toRecords<MonthlyTicket>(findRows(TYPE_MONTHLY_TICKET));
    // The end time itself still counts as valid: with `now` at 1000, a ticket ending at 999 is
    // dropped and one ending at 1000 is kept. `now` must be in the same unit and on the same clock
    // as the end times.
    std::erase_if(tickets, [now](const auto& ticket) { return ticket->getTicketEndDatetime() < now; });
    return tickets;
}

std::shared_ptr<MonthlyTicket> UserData::getLatestMonthlyTicket(long now) const
{
    List<MonthlyTicket> valid = getAllMonthlyTicket(now);
    // Latest means the latest start, not the latest end: of valid tickets starting at 100 and 200
    // the second is given, and on a tie the first one found. The check for empty must come first,
    // since max_element would then return the end iterator, which can't be dereferenced.
    return valid.empty() ? nullptr : *std::ranges::max_element(valid, {}, &MonthlyTicket::getTicketStartDatetime);
}

std::shared_ptr<MonthlyTicket> UserData::getMonthlyTicket(const std::string& label) const
{
    // Looks up by label alone, so an expired ticket is returned as well; only the two getters that
    // take `now` check the end time.
    return toRecord<MonthlyTicket>(findByIdentifier(TYPE_MONTHLY_TICKET, label));
}

bool UserData::setMonthlyTicket(const storvex::Ticket& ticket)
{
    const JsonPtr bought = MonthlyTicket(ticket).toJson();
    // The row is keyed by the amenity label, the same label that getMonthlyTicket takes. The
    // update overwrites the keys that the bought ticket has and leaves other keys of the row as
    // they were.
    return changeRow(
        TYPE_MONTHLY_TICKET, ticket.amenityLabel(), [&](json_t* row) { json_object_update(row, bought.get()); });
}

// Duels and raids

std::shared_ptr<DeathPartyStatus> UserData::getDeathPartyStatus() const
{
    return toRecord<DeathPartyStatus>(findOwnRow(TYPE_DEATH_PARTY_STATUS));
}

std::shared_ptr<DeathPartyCurrent> UserData::getDeathPartyCurrent() const
{
    return toRecord<DeathPartyCurrent>(findOwnRow(TYPE_DEATH_PARTY_CURRENT));
}

std::shared_ptr<RaidCost> UserData::getRaidCost() const
{
    return toRecord<RaidCost>(findOwnRow(TYPE_RAID_COST));
}

bool UserData::setRaidCost(int cost, long updatedAt)
{
    // The time is stored as text, as setStaminaUpdatedAt does, while the cost stays a number.
    JsonPtr row = json::object({ { "cost", cost }, { "cost_updated_at", std::to_string(updatedAt) } });
    // Written under the player's id, where getRaidCost looks for it. This bypasses saveRecord, so
    // an existing row is updated even while the whole state is being downloaded anew.
    return insertOrUpdateAndResize(TYPE_RAID_COST, getID(), row);
}

}
