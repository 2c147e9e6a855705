// The player's own numbers and texts.
#include "engine/settings/Settings.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/UserInfoDAO.h"
#include "game/userdata/rows/RowFields.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

namespace {
using Keys = UserInfoDAO;

// The fallback for a number that the row lacks, so that callers can tell "not known yet" from a
// real 0. They must check for it before calculating with the result.
constexpr int UNKNOWN = -1;
constexpr std::string_view DECK_ID_PREFIX = "deck";
constexpr char RENEW_AGREED_SETTING[] = "renew_agreed";

// The answers of isRenewAgreed, which hands them out as plain ints; callers depend on these
// values.
enum Renewal { NO_RENEWAL, AGREED, NOT_AGREED };

// Where a row is kept. The getters and setters below name a place and a key, and leave the rest to
// read and write.
struct Place {
    const char* type;
    const char* identifier;
};

constexpr Place PLAYER{ UserData::TYPE_INFO, Keys::ID_USER_INFO };
constexpr Place ACCOUNT{ UserData::TYPE_INFO, Keys::ID_USER_ID };
constexpr Place PAID_CURRENCY{ UserData::TYPE_HC, Keys::ID_USER_INFO };
constexpr Place INVITATION{ UserData::TYPE_INVITE_CODE, Keys::ID_USER_INFO };

// Finds the row even if it has been evicted, so the player's own fields stay readable then.
RowFields read(const UserData& store, Place place)
{
    return RowFields(store.findEvenIfEvicted(place.type, place.identifier));
}

// Changes one key and leaves the row's other fields alone. The result tells whether the change was
// stored.
bool write(UserData& store, Place place, const char* key, const json::Value& value)
{
    return store.changeRow(place.type, place.identifier, [&](json_t* row) { json::set(row, key, value); });
}
}

// Takes in a whole player row, replacing the old one. It refuses a row without an id, or with an
// id other than the known one, so one player's data can't overwrite another's.
bool UserData::updateInfos(const JsonPtr& data)
{
    // Taken before the id is read, so that the check and the change belong together for everyone
    // who uses this lock.
    auto lock = lockType(TYPE_INFO);
    std::string id = RowFields(data).text(Keys::KEY_ID);
    std::string knownId = getID();
    if (id.empty() || (!knownId.empty() && id != knownId))
        return false;

    RowChanges changes;
    changes.put(PLAYER.identifier, data);
    // The account row already holds this id, so only the player's row needs replacing.
    if (!knownId.empty())
        return apply(TYPE_INFO, changes);

    JsonPtr oldAccount = findEvenIfEvicted(ACCOUNT.type, ACCOUNT.identifier);
    // Works on a copy so that the stored row stays unchanged until apply. Starting from the old
    // row keeps what was saved before the id was known, such as the channel name and the month
    // card.
    JsonPtr account = oldAccount ? json::deepCopy(oldAccount.get()) : json::object();
    json::set(account, Keys::KEY_ID, id);
    changes.put(ACCOUNT.identifier, account);
    // Both rows go in with one call, and the temporary id follows only once they are stored.
    if (!apply(TYPE_INFO, changes))
        return false;
    UserSettings::setTemporaryUserId(id);
    return true;
}

// The id is read from the account row, not from the player row that updateInfos replaces. It is
// empty until setID or a first updateInfos has stored one.
std::string UserData::getID() const
{
    return read(*this, ACCOUNT).text(Keys::KEY_ID);
}

// Unlike updateInfos, this doesn't compare the new id with a known one. The result speaks of the
// row alone; the temporary id is set either way.
bool UserData::setID(const std::string& id)
{
    bool isStored = write(*this, ACCOUNT, Keys::KEY_ID, id);
    UserSettings::setTemporaryUserId(id);
    return isStored;
}

std::string UserData::getChannelUserName() const
{
    return read(*this, ACCOUNT).text(Keys::CHANNEL_USERNAME);
}

// Goes into the account row, where it survives the first updateInfos.
bool UserData::setChannelUserName(const std::string& name)
{
    bool isStored = write(*this, ACCOUNT, Keys::CHANNEL_USERNAME, name);
    UserSettings::setTemporaryUserId(name); // names the player in requests until an id is known
    return isStored;
}

bool UserData::hasBuyMonthCard() const
{
    return read(*this, ACCOUNT).truth(Keys::HAS_USER_BUY_MONTH_CARD);
}

bool UserData::sethasBuyMonthCard(bool hasBought)
{
    return write(*this, ACCOUNT, Keys::HAS_USER_BUY_MONTH_CARD, hasBought);
}

int UserData::getMonthCardCount() const
{
    return read(*this, ACCOUNT).integer(Keys::MONTH_CARD_COUNT);
}

bool UserData::setMonthCardCount(int count)
{
    return write(*this, ACCOUNT, Keys::MONTH_CARD_COUNT, count);
}

std::string UserData::getMonthCardExpiredDate() const
{
    return read(*this, ACCOUNT).text(Keys::MONTH_CARD_EXPIRED_DATE);
}

bool UserData::setMonthCardExpiredDate(const std::string& date)
{
    return write(*this, ACCOUNT, Keys::MONTH_CARD_EXPIRED_DATE, date);
}

std::string UserData::getName() const
{
    return read(*this, PLAYER).text(Keys::KEY_NAME);
}

bool UserData::setName(const std::string& name)
{
    return write(*this, PLAYER, Keys::KEY_NAME, name);
}

std::string UserData::getInviteCode() const
{
    return read(*this, INVITATION).text(Keys::KEY_INVITE_CODE);
}

bool UserData::setInviteCode(const std::string& code)
{
    return write(*this, INVITATION, Keys::KEY_INVITE_CODE, code);
}

bool UserData::isInvited() const
{
    return read(*this, PLAYER).truth(Keys::KEY_INVITED);
}

bool UserData::setInvited(bool invited)
{
    return write(*this, PLAYER, Keys::KEY_INVITED, invited);
}

long UserData::getSC() const
{
    return read(*this, PLAYER).number(Keys::KEY_SC, UNKNOWN);
}

bool UserData::setSC(long amount)
{
    return write(*this, PLAYER, Keys::KEY_SC, amount);
}

long UserData::getSC2() const
{
    return read(*this, PLAYER).number(Keys::KEY_SC2, UNKNOWN);
}

bool UserData::setSC2(long amount)
{
    return write(*this, PLAYER, Keys::KEY_SC2, amount);
}

// Paid currency has a row type of its own, so updateInfos, which replaces the player's row,
// doesn't touch it.
long UserData::getHC() const
{
    return read(*this, PAID_CURRENCY).number(Keys::KEY_HC, UNKNOWN);
}

bool UserData::setHC(long amount)
{
    return write(*this, PAID_CURRENCY, Keys::KEY_HC, amount);
}

long UserData::getLevel() const
{
    return read(*this, PLAYER).number(Keys::KEY_LEVEL, UNKNOWN);
}

bool UserData::setLevel(long level)
{
    return write(*this, PLAYER, Keys::KEY_LEVEL, level);
}

long UserData::getExperience() const
{
    return read(*this, PLAYER).number(Keys::KEY_EXPERIENCE, UNKNOWN);
}

bool UserData::setExperience(long experience)
{
    return write(*this, PLAYER, Keys::KEY_EXPERIENCE, experience);
}

long UserData::getStamina() const
{
    return read(*this, PLAYER).number(Keys::KEY_STAMINA, UNKNOWN);
}

bool UserData::setStamina(long stamina)
{
    return write(*this, PLAYER, Keys::KEY_STAMINA, stamina);
}

long UserData::getStaminaUpdatedAt() const
{
    return read(*this, PLAYER).time(Keys::KEY_STAMINA_UPDATED_AT);
}

// Times are stored as decimal text, unlike the amounts around them, and getStaminaUpdatedAt reads
// them back with time().
bool UserData::setStaminaUpdatedAt(long time)
{
    return write(*this, PLAYER, Keys::KEY_STAMINA_UPDATED_AT, std::to_string(time));
}

std::string UserData::getQuestRewardSignature() const
{
    return read(*this, PLAYER).text(Keys::KEY_QUEST_REWARD_SIGNATURE);
}

long UserData::getUserInfoRegistrationCreatedAt() const
{
    return read(*this, PLAYER).time(Keys::KEY_CREATED_AT);
}

long UserData::getLastQuestStartedAt() const
{
    return read(*this, PLAYER).time(Keys::KEY_LAST_QUEST_STARTED_AT);
}

// Falls back to -1, which isRenewAgreed relies on to recognise a player with no recorded access.
long UserData::getLastAccessedAt() const
{
    return read(*this, PLAYER).time(Keys::KEY_LAST_ACCESSED_AT, UNKNOWN);
}

std::string UserData::getUserInfoMasterId() const
{
    return read(*this, PLAYER).text(Keys::KEY_USER_INFO_MASTER_ID);
}

long UserData::getLimitOfHoldingUnits() const
{
    return read(*this, PLAYER).number(Keys::KEY_LIMIT_OF_HOLDING_UNITS, UNKNOWN);
}

bool UserData::setLimitOfHoldingUnits(long limit)
{
    return write(*this, PLAYER, Keys::KEY_LIMIT_OF_HOLDING_UNITS, limit);
}

std::string UserData::getTutorialSequenceId() const
{
    return read(*this, PLAYER).text(Keys::KEY_TUTORIAL_SEQUENCE_ID);
}

bool UserData::setTutorialSequenceId(const std::string& id)
{
    return write(*this, PLAYER, Keys::KEY_TUTORIAL_SEQUENCE_ID, id);
}

// The stored progress, -1 if there is none. The tutorial code prefers a local progress where one
// is set.
int UserData::getTutorialProgress() const
{
    return read(*this, PLAYER).integer(Keys::KEY_TUTORIAL_PROGRESS, UNKNOWN);
}

bool UserData::setTutorialProgress(int progress)
{
    return write(*this, PLAYER, Keys::KEY_TUTORIAL_PROGRESS, progress);
}

std::string UserData::getCurrentDeckId() const
{
    return read(*this, PLAYER).text(Keys::KEY_CURRENT_DECK_ID);
}

bool UserData::setCurrentDeckId(const std::string& id)
{
    return write(*this, PLAYER, Keys::KEY_CURRENT_DECK_ID, id);
}

// Deck ids count from 1 and indexes from 0: "deck3" leaves "3" and gives 2. An id too short to
// hold the prefix, such as an empty one, gives 0. Only the length of the prefix is checked, not
// its letters.
int UserData::getCurrentDeckIndex() const
{
    std::string id = getCurrentDeckId();
    if (id.size() < DECK_ID_PREFIX.size())
        return 0;
    return std::max(RowFields::leadingNumber(id.substr(DECK_ID_PREFIX.size())), 0) - 1;
}

// Decides whether the player has agreed to a renewal made at the given time; 0 means that there is
// none.
int UserData::isRenewAgreed(long renewedAt) const
{
    if (renewedAt == 0)
        return NO_RENEWAL;

    long accessedAt = getLastAccessedAt();
    long createdAt = getUserInfoRegistrationCreatedAt();
    // With a renewal at 100, a player created at 200 counts as agreed, and so does one created at
    // 50 and last seen at 150. One created at 50 and last seen at 80 doesn't, nor does one created
    // at exactly 100; for these the saved setting decides.
    bool hasPlayedUnderThem = createdAt > renewedAt || (createdAt < renewedAt && renewedAt < accessedAt);
    if (accessedAt == UNKNOWN || hasPlayedUnderThem)
        return AGREED;
    return engine::Settings::getInstance()->getBool(RENEW_AGREED_SETTING) ? AGREED : NOT_AGREED;
}

}
