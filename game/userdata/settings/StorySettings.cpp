// The settings that remember which stories the player has been shown.
#include "game/userdata/settings/UserSettings.h"

#include "game/base/StringUtil.h"
#include "game/master/home/HomeCampaignNovelMaster.h"

#include <algorithm>

namespace korvan {

using namespace settings;

namespace {

constexpr size_t MOST_READ_NOVELS = 10;
constexpr size_t MOST_CAMPAIGN_NOVELS = 20;
constexpr char RENEWAL_NOVEL_ID[] = "t_home_second_00";

UserSettings::Ids getMainStoryIds()
{
    // Splitting an empty text leaves one empty piece. Were it kept, adding "x" to an empty list
    // would store "x," instead of "x".
    auto ids = StringUtil::split(ALREADY_READ_NOVEL_IDS.get(), ',');
    std::erase(ids, "");
    return ids;
}

}

bool UserSettings::isReadNovel(std::string_view key, const std::string& novelId)
{
    return std::ranges::count(split(Text{ key }.get(), ','), novelId) > 0;
}

void UserSettings::setReadNovel(std::string_view key, const std::string& novelId)
{
    changeList(key, MOST_READ_NOVELS, [novelId](Ids& ids) { ids.push_back(novelId); });
}

void UserSettings::setReadHomeNovel(std::string_view key, const std::string& novelId)
{
    // The new id is added first, so it passes through the same filter and ordering as the old
    // ones.
    changeList(key, MOST_CAMPAIGN_NOVELS, [novelId](Ids& ids) {
        ids.push_back(novelId);
        // Must come before the partition, which dereferences the master entry of each id that is
        // left.
        std::erase_if(ids, [](const auto& id) { return !HomeCampaignNovelMaster::get(id); });
        // Long-term novels move behind the others, and both groups keep their order: with L
        // long-term, [L, a] plus b becomes [a, b, L].
        std::ranges::stable_partition(
            ids, [](const auto& id) { return !HomeCampaignNovelMaster::get(id)->getIsLongTerm(); });
    });
}

bool UserSettings::isReadRenewalTutorialNovel()
{
    return isReadNovel(READ_RENEWAL_TUTORIAL_NOVEL.key, RENEWAL_NOVEL_ID);
}

void UserSettings::setReadRenewalTutorialNovel()
{
    setReadNovel(READ_RENEWAL_TUTORIAL_NOVEL.key, RENEWAL_NOVEL_ID);
}

void UserSettings::resetDeathPartyNovelStatus(const Done& done)
{
    forget({ READ_DEATH_PARTY_GRADE_NOVEL, READ_DEATH_PARTY_RECEIVE_LETTER_NOVEL, READ_DEATH_PARTY_OPEN_SECTION_NOVEL },
        done);
}

void UserSettings::resetRaidNovelStatus(const Done& done)
{
    forget(
        { RAID_IDEA_NOVEL, RAID_EVENT_NOVEL, RAID_SPOT_NOVEL, RAID_INCUBATOR_NOVEL, RAID_STORY_CHAPTER_NOVEL }, done);
}

void UserSettings::readNovelId(const std::string& novelId)
{
    Ids ids = getMainStoryIds();
    // The newest id goes to the front. Nothing checks for an earlier copy, so an id read twice is
    // listed twice.
    ids.insert(ids.begin(), novelId);
    setAlreadyReadNovelIds(StringUtil::join(ids, ","));
}

void UserSettings::unreadNovelId(const std::string& novelId)
{
    Ids ids = getMainStoryIds();
    // Removes every copy of the id, so one call is enough even after repeated reads.
    std::erase(ids, novelId);
    setAlreadyReadNovelIds(StringUtil::join(ids, ","));
}

bool UserSettings::isReadNovelId(const std::string& novelId)
{
    return std::ranges::count(StringUtil::split(getAlreadyReadNovelIds(), ','), novelId) > 0;
}

UnitNovelReleaseStatusType UserSettings::getUnitNovelReleaseStatus(const std::string& novelId)
{
    return UnitNovelReleaseStatusType(RELEASE_UNIT_NOVEL.get(novelId));
}

void UserSettings::setUnitNovelReleaseStatus(const std::string& novelId, UnitNovelReleaseStatusType status)
{
    // The novel's id selects the entry, so each novel has its own status under the one setting.
    RELEASE_UNIT_NOVEL.set(int(status), novelId);
}

bool UserSettings::isReleasedUnitNovel(const std::string& novelId)
{
    // Relies on the order of the enumeration's numbers: 2000, 3000 and 4000 count as released,
    // 1000 and anything below it do not.
    return getUnitNovelReleaseStatus(novelId) > UnitNovelReleaseStatusType::NOT_RELEASED;
}

}
