/*
 * Answers questions about the player from rows kept by type: the account, what a level allows, the
 * tutorial, the unit stories, mail and rankings. Tutorial and story questions go to helpers that
 * are made for one call and work on this object. A few values, such as the mail counts and the
 * newly released stories, are kept beside the rows and don't follow them by themselves. init
 * registers the tables and has to come before anything that reads them.
 */
#include "game/userdata/UserData.h"

#include "engine/settings/Settings.h"
#include "game/master/player/UserInfoMaster.h"
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/master/profiles/UnitNovelResolveReleaseConditionMaster.h"
#include "game/platform/notifications/PushNotification.h"
#include "game/userdata/friends/friendBox.h"
#include "game/userdata/mail/Mail.h"
#include "game/userdata/player/TutorialLessons.h"
#include "game/userdata/player/userTables.h"
#include "game/userdata/rows/isOfRankings.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/stories/UnitNovelRelease.h"
#include "game/userdata/units/Books.h"

#include <algorithm>

namespace korvan {

namespace {
using StoryResolver = UnitNovelResolveReleaseConditionMaster;

enum Renewal { NO_RENEWAL, AGREED, NOT_AGREED };
}

// Made on first use and not deleted here, so it is still there for code that runs while the
// program ends.
UserData* UserData::getInstance()
{
    static auto* instance = new UserData;
    return instance;
}

void UserData::init(long cacheLimit)
{
    auto add = [&](const std::string& type) { registerCreater(type, userTables::open(type)); };
    std::ranges::for_each(userTables::getTypes(), add);
    // Those of the rankings came up during an earlier start, perhaps with another folder.
    for (const std::string& type : getTypes())
        if (isOfRankings(type) && isRegistered(type))
            add(type);
    // Comes after all the registering, so that it covers each type, and before the mail count,
    // which already reads rows.
    initAll(cacheLimit);

    tutorialPage = 0;
    localTutorialProgress = -1;
    lessonPutOff = false;
    updateMailCount(); // whoever resumes a run downloads no mail
    reconstructRankingList = false;
    deleted = false;
}

bool UserData::write(Place place, const char* key, const json::Value& value)
{
    return changeRow(place.type, place.identifier, [&](json_t* row) { json::set(row, key, value); });
}

// The account and the player

bool UserData::updateInfos(const JsonPtr& data)
{
    // Held from the look at the known id to the write, so that the decision and the change rest on
    // the same rows.
    auto lock = lockType(TYPE_INFO);
    std::string id = RowFields(data).text(KEY_ID);
    std::string knownId = getID();
    // Data without an id is refused, and so is another player's: once "A" is known, data for "B"
    // changes nothing.
    if (id.empty() || (!knownId.empty() && id != knownId))
        return false;

    RowChanges changes;
    changes.put(PLAYER.identifier, data);
    // With a known id, the account needs no change, and the player's row goes in alone.
    if (!knownId.empty())
        return apply(TYPE_INFO, changes);

    // The account may hold other fields by now, such as a channel user name, so the id is added to
    // what is there. It goes into a copy, so that the stored row isn't touched before the changes
    // are applied.
    JsonPtr oldAccount = findEvenIfEvicted(ACCOUNT.type, ACCOUNT.identifier);
    JsonPtr account = oldAccount ? json::deepCopy(oldAccount.get()) : json::object();
    json::set(account, KEY_ID, id);
    changes.put(ACCOUNT.identifier, account);
    // Both rows go in with one call, and the settings hear of the id only after that has worked.
    if (!apply(TYPE_INFO, changes))
        return false;
    UserSettings::setTemporaryUserId(id);
    return true;
}

// The result tells only whether the row was stored; the settings get the id either way.
bool UserData::setID(const std::string& id)
{
    bool isStored = write(ACCOUNT, KEY_ID, id);
    UserSettings::setTemporaryUserId(id);
    return isStored;
}

bool UserData::setChannelUserName(const std::string& name)
{
    bool isStored = write(ACCOUNT, CHANNEL_USERNAME, name);
    UserSettings::setTemporaryUserId(name); // names the player in requests until an id is known
    return isStored;
}

// Compares the renewal with the player's own times. For a renewal at 100, an account created at
// 150 counts as agreed, and so does one created at 50 and last used at 120. One created at 50 and
// last used at 80 depends on the stored setting, as does one created at exactly 100. A renewal at
// 0 means there is none, and an unknown last access counts as agreed.
int UserData::isRenewAgreed(long renewedAt) const
{
    if (renewedAt == 0)
        return NO_RENEWAL;

    long accessedAt = getLastAccessedAt();
    long createdAt = getUserInfoRegistrationCreatedAt();
    bool hasPlayedUnderThem = createdAt > renewedAt || (createdAt < renewedAt && renewedAt < accessedAt);
    if (accessedAt == UNKNOWN || hasPlayedUnderThem)
        return AGREED;
    return engine::Settings::getInstance()->getBool("renew_agreed") ? AGREED : NOT_AGREED;
}

// Level and capacities. Without the masters, as before the first download, a level allows nothing.

std::shared_ptr<UserInfoMaster> UserData::getUserInfoMaster() const
{
    return getNamed<UserInfoMaster>(getUserInfoMasterId());
}

std::shared_ptr<UserInfoLevelMaster> UserData::getUserInfoLevelMaster() const
{
    return getUserInfoLevelMasterAt(static_cast<int>(getLevel()));
}

// Null without the player's master, so callers have to check before they read a level's values.
std::shared_ptr<UserInfoLevelMaster> UserData::getUserInfoLevelMasterAt(int level) const
{
    auto master = getUserInfoMaster();
    return master ? master->getByLevel(level) : nullptr;
}

int UserData::getMaxFriendBoxSize() const
{
    return friendBox::getSize();
}

int UserData::getLimitFriendBoxSize() const
{
    return friendBox::getLargestSize();
}

int UserData::getMaxSupporterSize() const
{
    auto master = getUserInfoMaster();
    return master ? master->getMaxSupporterSize() : 0;
}

// The tutorial, and what cleared quests open

std::shared_ptr<TutorialContentMaster> UserData::getFirstTutorialContent() const
{
    // Each of these questions makes a helper of its own, so there is none to keep up to date when
    // the rows change.
    return TutorialLessons(*this).getFirst();
}

std::shared_ptr<TutorialContentMaster> UserData::getCurrentTutorialContent() const
{
    return TutorialLessons(*this).getCurrent();
}

TutorialType UserData::getCurrentTutorialType() const
{
    return TutorialLessons(*this).getCurrentType();
}

int UserData::getTargetProgressByTutorialType(TutorialType type) const
{
    return TutorialLessons(*this).find(type);
}

bool UserData::isProgressUnlocked(int target) const
{
    return TutorialLessons(*this).isReached(target);
}

bool UserData::isTutorialEnd() const
{
    return TutorialLessons(*this).areOver();
}

void UserData::syncPushTutorailChannel() const
{
    TutorialLessons(*this).syncPushChannels();
}

// Does nothing until that quest is cleared. No note is kept here, so each later call subscribes
// again.
void UserData::syncPushQuestChannel() const
{
    if (isQuestCleared(MAIN_SCENARIO_CHAPTER_3_LAST_QUEST_ID))
        PushNotification::subscribeClearedChannel();
}

bool UserData::isQuestCleared(const std::string& questId) const
{
    return books::isQuestCleared(findByIdentifier(TYPE_QUEST_BOOK, questId));
}

// Unit stories

void UserData::setupUnitNovelReleaseStatus()
{
    // Goes through all the stories, while the functions for a single id below look only at those
    // that ask for it.
    if (isUnitProfileUnlocked())
        calcUnitNovelReleaseStatus(UnitNovelMaster::getAll());
}

void UserData::calcUnitNovelReleaseStatus(const List<UnitNovelMaster>& stories)
{
    UnitNovelRelease(*this).update(stories);
}

// The map leads from an id to the release conditions that name it, so only the stories behind
// those are worked out again. The three functions that follow do the same with other maps. None of
// the four checks isUnitProfileUnlocked itself, unlike the setup above and the queue below.
void UserData::setUnitNovelReleaseStatusByUnitMasterId(const std::string& id)
{
    UnitNovelRelease(*this).updateThoseAskingFor(&StoryResolver::unitMasterIdMap, id);
}

void UserData::setUnitNovelReleaseStatusByArtifactMasterId(const std::string& id)
{
    UnitNovelRelease(*this).updateThoseAskingFor(&StoryResolver::artifactMasterIdMap, id);
}

void UserData::setUnitNovelReleaseStatusByUnitNovelMasterId(const std::string& id)
{
    UnitNovelRelease(*this).updateThoseAskingFor(&StoryResolver::unitNovelMasterIdMap, id);
}

void UserData::setUnitNovelReleaseStatusByQuestMasterId(const std::string& id)
{
    UnitNovelRelease(*this).updateThoseAskingFor(&StoryResolver::questMasterIdMap, id);
}

void UserData::setUnitNovelReleaseStatusByReleaseConditionQueue()
{
    if (isUnitProfileUnlocked())
        UnitNovelRelease(*this).updateFromQueue();
}

// The list is kept as well as announced, for whoever takes it later with
// popNewReleaseUnitNovelMasters. Each call replaces it, even with an empty one, so take it before
// the next call.
void UserData::processNewReleaseUnitNovelMasters(const std::function<void(List<UnitNovelMaster>)>& announce)
{
    newReleaseUnitNovelMasters = UnitNovelRelease::announceNew();
    if (announce)
        announce(newReleaseUnitNovelMasters);
}

// Hands the list over and leaves an empty one, so a second call in a row gets nothing.
UserData::List<UnitNovelMaster> UserData::popNewReleaseUnitNovelMasters()
{
    return std::exchange(newReleaseUnitNovelMasters, {});
}

// What is read straight from the rows, without their records

int UserData::getBikeShopSetCount(const std::string& productId) const
{
    return RowFields(findByIdentifier(TYPE_BIKE_SHOP_COUNT, productId)).integer("bike_set_count");
}

int UserData::getBikeShopPartsCount(const std::string& productId) const
{
    return RowFields(findByIdentifier(TYPE_BIKE_SHOP_COUNT, productId)).integer("bike_parts_count");
}

int UserData::getMultiQuestAssistBonusCurrentCount() const
{
    return RowFields(findOwnRow(TYPE_MULTI_QUEST_ASSIST_BONUS)).number("current_count");
}

int UserData::getMultiQuestAssistBonusMaxCount() const
{
    return RowFields(findOwnRow(TYPE_MULTI_QUEST_ASSIST_BONUS)).number("max_count");
}

long UserData::getLatestMailReceivedAt() const
{
    // Also the answer when there is no mail.
    long latest = 0;
    for (const JsonPtr& mail : findRows(TYPE_MAIL))
        latest = std::max(latest, RowFields(mail).time("can_read_at"));
    return latest;
}

// Counts the rows into two members that stay as they are until the next call, so it has to run
// again after the mail has changed.
void UserData::updateMailCount()
{
    std::vector<JsonPtr> mails = findRows(TYPE_MAIL);
    auto isUnread = [](const JsonPtr& mail) { return Mail::getStatus(mail.get()) == Mail::UNREAD; };
    unreadMailCount = static_cast<int>(std::ranges::count_if(mails, isUnread));
    totalMailCount = static_cast<int>(mails.size());
}

int UserData::getRingShopPurchaseCount(const std::string& itemId) const
{
    return RowFields(findByIdentifier(TYPE_RING_SHOP_PURCHASE_COUNT, itemId)).integer("count");
}

std::string UserData::getCurrentEventPointId() const
{
    return RowFields(findOwnRow(TYPE_EVENT_POINT)).text("event_point_master_id");
}

// The rankings' own types

bool UserData::registerCreaterAndCacheRankingDataByType(const std::string& type)
{
    if (!userTables::isValidType(type))
        return false;

    // The look and the registering share one lock: of two callers with the same new type, the
    // second waits, finds it registered and leaves it alone.
    std::lock_guard lock(rankingTypesMutex);
    if (isRegistered(type))
        return true;

    // The steps of init for one type alone, and in the same order: the table has to be registered
    // before its cache is set up and filled.
    registerCreater(type, userTables::open(type));
    initEach(type, STARTING_CACHE_LIMIT);
    reloadDataToCacheByType(type);
    return true;
}

void UserData::dropAllRankingData(const std::vector<std::string>& rankingIds)
{
    for (const std::string& id : rankingIds) {
        // Each ranking has two types. A table from an earlier start may not be registered in this
        // one, so that is done first; a type that isn't valid is passed over.
        for (const std::string& type : { getTypeOfRankingDetail(id), getTypeOfRankingTopDetail(id) }) {
            if (registerCreaterAndCacheRankingDataByType(type))
                dropTableByType(type);
        }
    }
}

}
