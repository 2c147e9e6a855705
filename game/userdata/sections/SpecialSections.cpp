/*
 * Applies the sections whose entries need more than a plain row store. The functions first read
 * their entries into a batch, a list of cards or a list of strings, and return false on a
 * malformed one; only then do they write to the user data or notify the screens. Scratch cards are
 * handed to the generic row section first, and their lottery counts follow. Sections that don't
 * list whole types ignore the set of replaced types.
 */
#include "game/userdata/sections/SpecialSections.h"

#include "engine/dispatch/Queue.h"
#include "game/Openers.h"
#include "game/platform/sdk/Analytics.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/UserInfoDAO.h"
#include "game/userdata/rows/RowFields.h"
#include "game/userdata/sections/Entry.h"
#include "game/userdata/sections/RowSections.h"

namespace korvan::sections {

namespace {
constexpr char KEY_SCRATCH_ID[] = "scratch_master_id";
constexpr char MONTH_CARD_REWARD_REASON[] = "月卡每日";

json::items elementsOf(json_t* answer, const char* key)
{
    return json::items(json_object_get(answer, key));
}

// A batch without changes counts as stored and never reaches the user data.
bool store(const char* type, const RowChanges& changes)
{
    return changes.isEmpty() || UserData::getInstance()->apply(type, changes);
}

// The rows carry no identifier of their own that is used here: every entry goes under the fixed
// identifier the caller gives.
bool applyLoginBonus(json_t* answer, const char* key, const char* identifier)
{
    RowChanges changes;
    for (json_t* element : elementsOf(answer, key)) {
        auto entry = Entry::read(element);
        // Only an update must bring data. A delete without data passes and removes the row, while
        // an entry of either kind whose data is a JSON null is accepted and changes nothing.
        if (!entry || (!entry->isDelete && !entry->data))
            return false;
        if (!json_is_null(entry->data))
            changes.put(identifier, entry->isDelete ? nullptr : json::share(entry->data));
    }
    return store(UserData::TYPE_LOGIN_BONUS, changes);
}

// Adds the rows of one entry to the batch. A row needs an id and integers in both "single" and
// "multiple", even when it is to be deleted. After false the batch may be half filled, so the
// caller must drop it.
bool addLotteryCounts(const Entry& entry, RowChanges& counts)
{
    for (json_t* row : json::items(entry.data)) {
        std::string id = idIn(row, KEY_SCRATCH_ID);
        bool hasCounts =
            json_is_integer(json_object_get(row, "single")) && json_is_integer(json_object_get(row, "multiple"));
        if (id.empty() || !hasCounts)
            return false;
        counts.put(id, entry.isDelete ? nullptr : json::share(row));
    }
    return true;
}

bool applyScratchLotteryCounts(json_t* answer, const ReplacedTypes& replaced)
{
    RowChanges cards;
    RowChanges counts{ .removesAllFirst = replaced.contains(UserData::TYPE_SCRATCH_LOTTERY_COUNT), .changes = {} };
    for (json_t* element : elementsOf(answer, "scratch_lottery_count")) {
        auto entry = Entry::read(element);
        if (!entry || !json_is_array(entry->data) || !addLotteryCounts(*entry, counts))
            return false;
        // A delete that names no rows means all of them, and it clears the cards along with the
        // counts. A delete that lists rows removes just those counts.
        if (entry->isDelete && json_array_size(entry->data) == 0) {
            cards.removeAll();
            counts.removeAll();
        }
    }
    return store(UserData::TYPE_SCRATCH, cards) && store(UserData::TYPE_SCRATCH_LOTTERY_COUNT, counts);
}

struct MonthCard {
    int dailyReward;
    std::string expiryDate;
};

// Keeps the entries with a text expiry date, in their order. Data such as {"hc": 50}, with a
// missing or null date, is passed over; a date that is a number, or data that is no object, makes
// the whole section malformed.
std::optional<std::vector<MonthCard>> readMonthCards(json_t* section)
{
    std::vector<MonthCard> cards;
    for (json_t* element : json::items(section)) {
        json_t* data = json_object_get(element, "data");
        json_t* date = json_object_get(data, "expire_date");
        if (json_is_string(date))
            cards.push_back({ RowFields(json::share(data)).integer("hc"), json_string_value(date) });
        else if (!json_is_object(data) || (date && !json_is_null(date)))
            return std::nullopt;
    }
    return cards;
}

// Changes the account row in place. The expiry date is replaced each time, but a reward of 0
// leaves the stored count as it was.
bool storeMonthCard(const MonthCard& card)
{
    return UserData::getInstance()->changeRow(UserData::TYPE_INFO, UserInfoDAO::ID_USER_ID, [&](json_t* account) {
        json::set(account, UserInfoDAO::HAS_USER_BUY_MONTH_CARD, true);
        // The home tells of the gems, perhaps only after later answers, which bring none.
        if (card.dailyReward > 0)
            json::set(account, UserInfoDAO::MONTH_CARD_COUNT, card.dailyReward);
        json::set(account, UserInfoDAO::MONTH_CARD_EXPIRED_DATE, card.expiryDate);
    });
}
}

bool applyUserInfo(json_t* answer, const ReplacedTypes&)
{
    json_t* newest = nullptr;
    for (json_t* element : elementsOf(answer, "user_info")) {
        auto entry = Entry::readRow(element);
        // All entries must speak of the same player. Ids 7 and 7 store the second entry, while 7
        // and 8 refuse the section before anything is stored.
        if (!entry || (newest && idIn(entry->data, UserInfoDAO::KEY_ID) != idIn(newest, UserInfoDAO::KEY_ID)))
            return false;
        newest = entry->data;
    }
    return !newest || UserData::getInstance()->updateInfos(json::share(newest));
}

bool applyLoginBonuses(json_t* answer, const ReplacedTypes&)
{
    return applyLoginBonus(answer, "login_bonus2", "loginbonus2")
        && applyLoginBonus(answer, "monthly_ticket_login_bonus", "monthly_ticket_login_bonus");
}

// The cards go first, because an empty delete among the counts clears the stored cards afterwards.
bool applyScratch(json_t* answer, const ReplacedTypes& replaced)
{
    constexpr RowSection CARDS{ "scratch", UserData::TYPE_SCRATCH, KEY_SCRATCH_ID };
    return CARDS.apply(json_object_get(answer, CARDS.key), replaced.contains(CARDS.type))
        && applyScratchLotteryCounts(answer, replaced);
}

bool applySignIn(json_t* answer, const ReplacedTypes&)
{
    // Collected in full before the first is posted, so a malformed entry at the end keeps the
    // earlier ones from the screens. As text, the records don't tie the posted tasks to the
    // answer's JSON.
    std::vector<std::string> records;
    for (json_t* element : elementsOf(answer, "sign_in")) {
        json_t* data = json_object_get(element, "data");
        if (!json_is_object(data))
            return false;
        records.push_back(json::dump(data));
    }
    for (const std::string& record : records)
        engine::mainQueue().async([record] { openers::initDailySignBonus(record); });
    return true;
}

bool applyMonthCard(json_t* answer, const ReplacedTypes&)
{
    json_t* section = json_object_get(answer, "month_card_bonus");
    if (!json_is_array(section))
        return true;

    auto cards = readMonthCards(section);
    // The last dated card decides what the account row keeps. A section without dated cards is
    // sound and stores nothing.
    bool isSound = cards && (cards->empty() || storeMonthCard(cards->back()));
    // The flag is cleared for an empty array, a malformed section and a failed store alike; only
    // the empty array still counts as success.
    if (!isSound || json_array_size(section) == 0) {
        UserData::getInstance()->sethasBuyMonthCard(false);
        return isSound;
    }
    // Reached only after the store worked. Each card with a reward above 0 is reported, not just
    // the last.
    for (const MonthCard& card : *cards) {
        if (card.dailyReward > 0)
            TDCCVirtualCurrency::onReward(card.dailyReward, MONTH_CARD_REWARD_REASON);
    }
    return true;
}

// The section is the whole line-up, as bare rows.
bool applyBikeShopItems(json_t* answer, const ReplacedTypes& replaced)
{
    json_t* section = json_object_get(answer, "bike_shop_item");
    // Without an array the line-up stays as it is, unless the answer replaces this type: then the
    // batch below holds no items and empties the shop.
    if (!json_is_array(section) && !replaced.contains(UserData::TYPE_BIKE_SHOP_ITEM))
        return true;

    RowChanges lineUp;
    lineUp.removeAll();
    for (json_t* item : json::items(section))
        lineUp.put(idIn(item, "id"), json::share(item));
    return store(UserData::TYPE_BIKE_SHOP_ITEM, lineUp);
}

}
