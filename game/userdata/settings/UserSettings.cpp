#include "game/userdata/settings/UserSettings.h"

#include "engine/dispatch/Queue.h"
#include "game/base/StringUtil.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/userdata/clock/Time.h"

#include <algorithm>

namespace korvan {

using namespace settings;

namespace {

constexpr int ARTIFACT_SORT_TYPES[] = { 1, 2, 3, 4, 6, 7, 8, 10, 11 };
constexpr int USUAL_ARTIFACT_SORT_TYPE = 4;
constexpr size_t MOST_RING_SHOP_ITEMS = 50;
constexpr int RAID_TUTORIAL_PAGES[] = { 1, 2 };

}

bool UserSettings::getBoolValue(std::string_view key, bool missing)
{
    return Flag{ key, CACHED, missing }.get();
}

void UserSettings::setBoolValue(std::string_view key, bool value)
{
    Flag{ key, CACHED }.set(value);
}

int UserSettings::getIntValue(std::string_view key, int missing)
{
    return Number{ key, CACHED, missing }.get();
}

void UserSettings::setIntValue(std::string_view key, int value)
{
    Number{ key, CACHED }.set(value);
}

std::string UserSettings::getStringValue(std::string_view key, const std::string& missing)
{
    return Text{ key, CACHED, missing }.get();
}

void UserSettings::setStringValue(std::string_view key, const std::string& value)
{
    Text{ key, CACHED }.set(value);
}

std::vector<std::string> UserSettings::split(const std::string& text, char separator)
{
    auto pieces = StringUtil::split(text, separator);
    if (pieces.back().empty())
        pieces.pop_back();
    return pieces;
}

std::map<std::string, std::string> UserSettings::getPairs(const Text& setting)
{
    std::map<std::string, std::string> pairs;
    for (const std::string& entry : split(setting.get(), ',')) {
        if (const auto halves = StringUtil::split(entry, ':'); halves.size() > 1)
            pairs[halves[0]] = halves[1];
    }
    return pairs;
}

long UserSettings::getTime(const Text& setting)
{
    return std::strtol(setting.get().c_str(), nullptr, 10);
}

void UserSettings::forget(std::initializer_list<Text> lists, const Done& done)
{
    for (const Text& list : lists)
        list.remove();
    if (done)
        done();
}

// The whole change is posted, so that several in one frame build on each other.
void UserSettings::changeList(std::string_view key, size_t mostIds, std::function<void(Ids&)> change)
{
    engine::mainQueue().async([key = std::string(key), mostIds, change = std::move(change)] {
        const Text list{ key, AT_ONCE };
        Ids ids = split(list.get(), ',');
        change(ids);
        ids.erase(ids.begin(), ids.end() - std::min(ids.size(), mostIds));
        list.set(StringUtil::join(ids, ","));
    });
}

UnitBoxSortType UserSettings::getDefaultArtifactSortType()
{
    const int stored = ARTIFACT_SORT_TYPE.get();
    return UnitBoxSortType(std::ranges::count(ARTIFACT_SORT_TYPES, stored) ? stored : USUAL_ARTIFACT_SORT_TYPE);
}

void UserSettings::setReadFriendIds(const Ids& ids)
{
    READ_FRIEND_IDS.set(StringUtil::join(ids, ","));
}

void UserSettings::readAllGacha()
{
    std::set<std::string> shown;
    for (const auto& gacha : GachaUtil::getSortedGachaList("", Time::getInstance()->getCurrentTime())) {
        shown.insert(gacha->getID());
        for (const std::string& id : gacha->getLoopGachaMasterIds())
            shown.insert(id);
    }
    READ_GACHA_IDS.set(StringUtil::join(shown, ","));
}

void UserSettings::clearReadGachaNew(const Done& done)
{
    READ_GACHA_IDS.set("");
    if (done)
        done();
}

void UserSettings::addReadRingShopItemIds(const Ids& ids)
{
    changeList(READ_RING_SHOP_ITEM_IDS.key, MOST_RING_SHOP_ITEMS, [ids](Ids& seen) {
        for (const std::string& id : ids) {
            if (std::ranges::find(seen, id) == seen.end())
                seen.push_back(id);
        }
    });
}

std::map<std::string, bool> UserSettings::getReadSpecialQuestMap()
{
    std::map<std::string, bool> seen;
    for (const auto& [id, flag] : getPairs(READ_SPECIAL_QUEST_MAP))
        seen[id] = flag == "1";
    return seen;
}

void UserSettings::replaceReadSpecialQuestMap(const std::map<std::string, bool>& seen)
{
    Ids entries;
    for (const auto& [id, isSeen] : seen)
        entries.push_back(id + (isSeen ? ":1" : ":0"));
    READ_SPECIAL_QUEST_MAP.set(StringUtil::join(entries, ","));
}

void UserSettings::clearReadSpecialQuestMap(const Done& done)
{
    replaceReadSpecialQuestMap({});
    if (done)
        done();
}

void UserSettings::saveProhibitedQuestIdList(const Ids& ids)
{
    engine::mainQueue().async([ids] { PROHIBITED_QUEST_ID_LIST.set(StringUtil::join(ids, ",")); });
}

void UserSettings::resetRaidIdeaArea(const std::string& areaId)
{
    RAID_IDEA_EVENT_ID.remove(areaId);
    RAID_IDEA_IS_APPEARED.remove(areaId);
    RAID_IDEA_IS_PLAYED.remove(areaId);
    RAID_IDEA_SCHEDULE_ID.remove(areaId);
}

bool UserSettings::getFinishedRaidTutorialPage(RaidTutorialPage page)
{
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

std::set<std::string> UserSettings::getRescueRaidIdList()
{
    const Ids ids = split(RESCUE_RAID_ID_LIST.get(), ',');
    return { ids.begin(), ids.end() };
}

std::string UserSettings::getMusicOptionMasterId()
{
    const std::string id = MUSIC_OPTION.get();
    return id.empty() ? DEFAULT_MUSIC_OPTION_MASTER_ID : id;
}

void UserSettings::setMusicOptionMasterId(const std::string& id)
{
    MUSIC_OPTION.set(id.empty() ? DEFAULT_MUSIC_OPTION_MASTER_ID : id);
}

}
