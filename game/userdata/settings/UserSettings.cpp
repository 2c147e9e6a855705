/*
 * Gives the game its stored settings as typed values and carries out what a change of them
 * entails. Most calls read or write the store at once; list changes through `change`, the
 * prohibited quests and a new token are queued instead, so a read right after them can still see
 * the old value. Supporter times and raid idea areas are handed on to their own code. Where a
 * switch also affects sound or notifications, it is stored first and applied second.
 */
#include "game/userdata/settings/UserSettings.h"

#include "engine/dispatch/Queue.h"
#include "game/base/StringUtil.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/home/HomeCampaignNovelMaster.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/platform/notifications/LocalNotificationUtil.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundVolumeManager.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/raids/RaidDataObject.h"
#include "game/userdata/raids/RaidIdeaArea.h"
#include "game/userdata/settings/UnitBoxSortType.h"
#include "game/userdata/storage/LocalStorage.h"

#include <algorithm>

namespace korvan::settings {

namespace {

using enum UnitBoxSortType;
// The unit orders that artifacts can use; LEVEL, SKILL_LEVEL and COST are left out.
constexpr UnitBoxSortType ARTIFACT_SORT_TYPES[] = { ATTACK, HEAL, ACQUIRE, ELEMENT, HP, RARITY, FAVORITE, RACE, SKILL };
constexpr size_t MOST_CAMPAIGN_NOVELS = 20;
constexpr size_t MOST_RING_SHOP_ITEMS = 50;
// The pages that a reset clears. They are the numbers of RaidTutorialPage, so a page added there
// must be added here as well.
constexpr int RAID_TUTORIAL_PAGES[] = { 1, 2 };
constexpr float NO_FADE = 0;

Ids getMainStoryIds()
{
    Ids ids = StringUtil::split(ALREADY_READ_NOVEL_IDS.get(), ',');
    // An empty text splits into one empty piece, which would otherwise be joined back in as a
    // stray comma.
    std::erase(ids, "");
    return ids;
}

void storeDavoziToken(const std::string& token)
{
    // The encrypted copy is written before the clear one is removed, so the token is not absent
    // from both in between. The removal matters for reading too: `getDavoziToken` prefers the
    // clear copy, and an old one would hide the new token.
    DAVOZI_TOKEN_ENCRYPTED.set(LocalStorage::getEncryptedString(token));
    DAVOZI_TOKEN_IN_THE_CLEAR.remove();
}

}

UnitBoxSortType UserSettings::getDefaultArtifactSortType()
{
    const UnitBoxSortType stored = ARTIFACT_SORT_TYPE.get();
    // A stored order that artifacts lack, such as COST, falls back to ELEMENT; the stored number
    // itself is left as it is.
    return std::ranges::count(ARTIFACT_SORT_TYPES, stored) ? stored : ELEMENT;
}

// Stories

void UserSettings::resetDeathPartyNovelStatus(Done done)
{
    forget(
        done, READ_DEATH_PARTY_GRADE_NOVEL, READ_DEATH_PARTY_RECEIVE_LETTER_NOVEL, READ_DEATH_PARTY_OPEN_SECTION_NOVEL);
}

void UserSettings::resetRaidNovelStatus(Done done)
{
    forget(done, RAID_IDEA_NOVEL, RAID_EVENT_NOVEL, RAID_SPOT_NOVEL, RAID_INCUBATOR_NOVEL, RAID_STORY_CHAPTER_NOVEL);
}

void UserSettings::setReadHomeNovel(std::string_view key, const Id& novelId)
{
    IdList{ key }.change(MOST_CAMPAIGN_NOVELS, [novelId](Ids& ids) {
        ids.push_back(novelId);
        // Drops ids the master no longer knows, the new one included. The partition below
        // dereferences the master entry, so this must run first.
        std::erase_if(ids, [](const auto& id) { return !HomeCampaignNovelMaster::get(id); });
        // `change` trims from the front, so long-term novels are moved to the back to be kept
        // longest. With 21 ids of which 5 are long-term, the one dropped is the first of the 16
        // others.
        std::ranges::stable_partition(
            ids, [](const auto& id) { return !HomeCampaignNovelMaster::get(id)->getIsLongTerm(); });
    });
}

void UserSettings::readNovelId(const Id& novelId)
{
    Ids ids = getMainStoryIds();
    // Newest first, and with no limit on the length, unlike the lists that go through `change`.
    ids.insert(ids.begin(), novelId);
    setAlreadyReadNovelIds(StringUtil::join(ids, ","));
}

void UserSettings::unreadNovelId(const Id& novelId)
{
    Ids ids = getMainStoryIds();
    std::erase(ids, novelId);
    setAlreadyReadNovelIds(StringUtil::join(ids, ","));
}

bool UserSettings::isReadNovelId(const Id& novelId)
{
    return std::ranges::count(StringUtil::split(getAlreadyReadNovelIds(), ','), novelId) > 0;
}

// What the "new" badges have seen

void UserSettings::readAllGacha()
{
    // A set, because a gacha and the loops of another may share an id, which is then stored once.
    std::set<Id> shown;
    for (const auto& gacha : GachaUtil::getSortedGachaList("", Time::now())) {
        shown.insert(gacha->getID());
        for (const Id& id : gacha->getLoopGachaMasterIds())
            shown.insert(id);
    }
    // Replaces the whole list instead of adding to it, so ids of gachas that are no longer listed
    // disappear.
    READ_GACHA_IDS.set(StringUtil::join(shown, ","));
}

void UserSettings::clearReadGachaNew(Done done)
{
    READ_GACHA_IDS.set("");
    callIfSet(done);
}

void UserSettings::addReadRingShopItemIds(const Ids& ids)
{
    READ_RING_SHOP_ITEM_IDS.change(MOST_RING_SHOP_ITEMS, [ids](Ids& seen) {
        for (const Id& id : ids) {
            // Looks in the growing list, so repeats within `ids` are caught too: [a, b] with [b,
            // c, c] becomes [a, b, c]. An id already seen keeps its place and isn't renewed when
            // the list is trimmed to 50.
            if (std::ranges::find(seen, id) == seen.end())
                seen.push_back(id);
        }
    });
}

std::map<UserSettings::Id, bool> UserSettings::getReadSpecialQuestMap()
{
    std::map<Id, bool> seen;
    for (const auto& [id, flag] : READ_SPECIAL_QUEST_MAP.get())
        seen[id] = flag == "1";
    return seen;
}

void UserSettings::replaceReadSpecialQuestMap(const std::map<Id, bool>& seen)
{
    Pairs::Values flags;
    for (const auto& [id, isSeen] : seen)
        flags[id] = isSeen ? "1" : "0";
    READ_SPECIAL_QUEST_MAP.set(flags);
}

void UserSettings::clearReadSpecialQuestMap(Done done)
{
    replaceReadSpecialQuestMap({});
    callIfSet(done);
}

int UserSettings::getUnplayMusicCount()
{
    const auto options = MusicOptionMaster::getCurrent(Time::now());
    return int(std::ranges::count_if(options, [](const auto& option) { return !getIsPlayMusic(option->getId()); }));
}

// Quests and supporters

void UserSettings::saveProhibitedQuestIdList(const Ids& ids)
{
    // The ids are copied into the task, since the caller's list may be gone when it runs.
    engine::mainQueue().async([ids] { PROHIBITED_QUEST_ID_LIST.set(ids); });
}

UserSettings::Ids UserSettings::getAllLastSupportedList()
{
    Ids userIds;
    for (const auto& [userId, time] : lastSupported::getAll())
        userIds.push_back(userId);
    return userIds;
}

void UserSettings::refreshLastSupportedAt(Done done)
{
    lastSupported::removeRested();
    callIfSet(done);
}

void UserSettings::removeLastSupportedAt(const Ids& userIds, Done done)
{
    lastSupported::remove(userIds);
    callIfSet(done);
}

// Raids

bool UserSettings::getFinishedRaidTutorialPage(RaidTutorialPage page)
{
    // The page's number is the id of the entry, so each page has a flag of its own.
    return IS_FINISHED_RAID_TUTORIAL.get(std::to_string(int(page)));
}

void UserSettings::setFinishedRaidTutorialPage(RaidTutorialPage page, bool finished)
{
    IS_FINISHED_RAID_TUTORIAL.set(finished, std::to_string(int(page)));
}

void UserSettings::resetFinishedRaidTutorialPage()
{
    for (int page : RAID_TUTORIAL_PAGES)
        IS_FINISHED_RAID_TUTORIAL.remove(std::to_string(page));
}

std::set<UserSettings::Id> UserSettings::getRescueRaidIdList()
{
    const Ids ids = RESCUE_RAID_ID_LIST.get();
    // The set merges ids that were stored twice and sorts them as text.
    return { ids.begin(), ids.end() };
}

void UserSettings::setRescueRaidIdList(const std::vector<std::shared_ptr<RaidDataObject>>* raids)
{
    // Each id is followed by a comma, so raids 7 and 9 give "7,9,"; the reading side drops the
    // empty piece at the end. `raids` must not be null, while an empty list stores an empty text.
    std::string ids;
    for (const auto& raid : *raids)
        ids += raid->getRaidId() + ',';
    RESCUE_RAID_ID_LIST.set(ids);
}

std::shared_ptr<RaidIdeaArea> UserSettings::getRaidIdeaArea(const Id& areaId)
{
    return RaidIdeaArea::load(areaId);
}

void UserSettings::setRaidIdeaArea(const std::shared_ptr<RaidIdeaArea>& area)
{
    area->save();
}

void UserSettings::resetRaidIdeaArea(const Id& areaId)
{
    RaidIdeaArea::forget(areaId);
}

// Options

void UserSettings::setIsMuteSe(bool muted)
{
    IS_MUTE_SE.set(muted);
    SoundVolumeManager::getInstance()->updateSoundStateWithPlayerCheck();
}

void UserSettings::setIsMuteBgm(bool muted)
{
    // The flag is stored before the manager is asked to update, and the music engine is switched
    // last.
    IS_MUTE_BGM.set(muted);
    SoundVolumeManager::getInstance()->updateSoundStateWithPlayerCheck();
    if (muted)
        BgmEngine::getInstance()->mute(NO_FADE);
    else
        BgmEngine::getInstance()->play(NO_FADE);
}

void UserSettings::setLocalNotificationEnabled(bool value)
{
    LOCAL_NOTIFICATION_ENABLED.set(value);
    // Switching off also cancels the stamina notification. Switching on only stores the flag and
    // schedules nothing here.
    if (!value)
        LocalNotificationUtil::getInstance()->cancelStaminaNotification();
}

std::string UserSettings::getMusicOptionMasterId()
{
    const std::string id = MUSIC_OPTION.get();
    return id.empty() ? DEFAULT_MUSIC_OPTION_MASTER_ID : id;
}

void UserSettings::setMusicOptionMasterId(const Id& id)
{
    // An empty id is stored as the default, so choosing nothing and choosing the default look the
    // same afterwards.
    MUSIC_OPTION.set(id.empty() ? DEFAULT_MUSIC_OPTION_MASTER_ID : id);
}

// What the host tells: the application's version, and the partner app's token

bool UserSettings::getIsAppUpdated()
{
    // Any difference counts, an older version as well as a newer one, and it holds until
    // `updateLastAppVersion` stores the running version.
    return LAST_APP_VERSION.get() != HttpHeaderUtil::getVersionName();
}

void UserSettings::updateLastAppVersion()
{
    LAST_APP_VERSION.set(HttpHeaderUtil::getVersionName());
}

std::string UserSettings::getDavoziToken()
{
    // The clear copy is tried first. If there is one, reading it also moves it into the encrypted
    // setting, so later calls take the decrypting path.
    std::string token = DAVOZI_TOKEN_IN_THE_CLEAR.get();
    if (token.empty())
        return LocalStorage::getDecryptedString(DAVOZI_TOKEN_ENCRYPTED.get());

    storeDavoziToken(token); // an older version left it unprotected
    return token;
}

void UserSettings::setDavoziToken(const std::string& token)
{
    engine::mainQueue().async([token] { storeDavoziToken(token); });
}

void UserSettings::removeDavoziToken()
{
    // Both copies have to go, because `getDavoziToken` would return whichever was left.
    DAVOZI_TOKEN_ENCRYPTED.remove();
    DAVOZI_TOKEN_IN_THE_CLEAR.remove();
}

}
