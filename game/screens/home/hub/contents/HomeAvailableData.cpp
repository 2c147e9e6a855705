/*
 * Gathers the ids of banners, campaign messages and quest campaigns from the master tables, and
 * works out which invasion section to advertise. The cached getters first call dropStaleLists(),
 * then scan a table only if its list is missing, and return copies. Their lists are filtered by
 * schedule roughly, so callers still have to check what is open now and what suits the player. The
 * invasion banner functions are static and touch none of the cache.
 */
#include "game/screens/home/hub/contents/HomeAvailableData.h"

#include "game/base/leadingNumber.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/events/invasions/InvasionBannerMaster.h"
#include "game/master/home/HomeBannerMaster.h"
#include "game/master/home/HomeCampaignMessageMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/screens/home/hub/contents/HomeContents.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/events/invasions/InvasionUtil.h"
#include "game/userdata/quests/QuestBook.h"

#include <algorithm>

namespace korvan {

namespace {

bool isWelcomeMessage(const HomeCampaignMessageMaster& message)
{
    const std::vector<std::string> gachaIds = message.getVisibleGachaMasterIdList();
    // all_of is true for an empty list, so a message without gachas has to be ruled out first.
    return !gachaIds.empty() && std::ranges::all_of(gachaIds, hasWelcomePeriod);
}

bool startsWithDifficulties(const std::string& sectionId)
{
    auto section = SectionMaster::get(sectionId);
    // The first quest speaks for the whole section; later ones are not looked at.
    return !section->getQuests().empty() && section->getQuests().front()->getQuestDifficultyMaster();
}

bool isBannerWithinReach(const std::string& bannerId)
{
    auto banner = InvasionBannerMaster::get(bannerId);
    if (!banner)
        return false;
    const std::vector<std::string> questIds = banner->getVisibleQuestMasterIdList();
    return QuestBook::hasPlayableQuestOrNull(questIds) && InvasionUtil::isClearedPrevQuests(questIds);
}

}

HomeAvailableData::Keys HomeAvailableData::getBannerKeys(long now)
{
    dropStaleLists();
    if (lists.banners)
        return *lists.banners;

    // The list is stored before it is filled, so a table without a match is remembered as empty
    // and not scanned again. The time matters only for this scan: asked at 100, a window from 150
    // to 200 is kept, and it is still listed when asked at 300.
    Keys& keys = lists.banners.emplace();
    for (const auto& banner : HomeBannerMaster::getAll())
        if (!banner->getImagePath().empty() && Schedule::isCurrentOrFuture(banner->getScheduleIds(), now))
            keys.push_back(leadingNumber(banner->getID()));
    return keys;
}

HomeAvailableData::Keys HomeAvailableData::getInvasionQuestCampaignKeys(long now)
{
    dropStaleLists();
    if (lists.invasionCampaigns)
        return *lists.invasionCampaigns;

    Keys& keys = lists.invasionCampaigns.emplace();
    for (const auto& campaign : QuestCampaign::getAll())
        if (Schedule::isCurrentOrFuture(campaign->getScheduleIds(), now)
            && std::ranges::any_of(campaign->getSectionMasterIds(), startsWithDifficulties))
            keys.push_back(leadingNumber(campaign->getID()));
    return keys;
}

HomeAvailableData::InvasionBanner HomeAvailableData::getInvasionBannerData()
{
    const UserData* player = UserData::getInstance();
    if (!player->isInvasionQuestUnlocked())
        return nullptr;

    auto sections = InvasionSectionMenuLayer::getAvailableSections();
    // Reaching the requirement exactly is enough: a section that needs 50 stays for a player with
    // 50 and goes for one with 49. This comes before the recommendation, so that no section out of
    // reach is picked.
    std::erase_if(sections, [&](const auto& section) { return section->getRequiredKioku() > player->getKioku(); });
    auto recommended = InvasionSectionMenuLayer::findRecommendedSection(sections);
    return recommended ? createInvasionBannerData(recommended->getID(), nullptr) : nullptr;
}

HomeAvailableData::InvasionBanner HomeAvailableData::createInvasionBannerData(
    const std::string& sectionId, const std::shared_ptr<QuestCampaign>& campaign)
{
    const std::string bannerId = SectionMaster::get(sectionId)->getInvasionBannerMasterId();
    const bool hasCampaignText = campaign && !campaign->getInvasionTextImagePath().empty();
    // Without a banner id the campaign's text image has to carry the advertisement. With one, the
    // banner must be within reach, and a campaign text does not make up for it if it is not.
    if (bannerId.empty() ? !hasCampaignText : !isBannerWithinReach(bannerId))
        return nullptr;
    return std::make_shared<InvasionBannerData>(sectionId, bannerId, campaign ? campaign->getID() : "");
}

void HomeAvailableData::storeInvasionBannerDataList(
    std::vector<InvasionBanner>& list, const std::shared_ptr<QuestCampaign>& campaign, const Ids& sectionIds)
{
    const Ids covered = campaign->getSectionMasterIds();
    // The result follows the order of sectionIds, not that of the campaign, and is added behind
    // what the list already holds.
    for (const std::string& id : sectionIds) {
        if (std::ranges::find(covered, id) == covered.end())
            continue;
        if (InvasionBanner banner = createInvasionBannerData(id, campaign))
            list.push_back(banner);
    }
}

HomeAvailableData::InvasionBanner HomeAvailableData::findInvasionBannerData(
    const Ids& sectionIds, const std::vector<InvasionBanner>& list)
{
    // The order of the ids decides, not that of the list: for ids B, A and a list A, B the banner
    // of B is returned.
    for (const std::string& id : sectionIds)
        if (auto found = std::ranges::find(list, id, &InvasionBannerData::sectionMasterId); found != list.end())
            return *found;
    return nullptr;
}

void HomeAvailableData::dropStaleLists()
{
    const MasterGeneration current = MasterGeneration::current();
    // The exchange stores the new generation and compares the old one in a single step, so the
    // lists are cleared once per change. All three go together, whichever was asked for.
    if (std::exchange(generation, current) != current)
        clearAllCache();
}

const HomeAvailableData::MessageKeys& HomeAvailableData::loadCampaignMessageKeys(long now)
{
    dropStaleLists();
    if (lists.messages)
        return *lists.messages;

    MessageKeys keys;
    for (const auto& message : HomeCampaignMessageMaster::getAll()) {
        // The welcome test comes first, so a message lands in one of the two lists at most, and a
        // welcome message is not held to its schedule.
        if (isWelcomeMessage(*message))
            keys.welcome.push_back(leadingNumber(message->getID()));
        else if (Schedule::isCurrentOrFuture(message->getScheduleIds(), now))
            keys.normal.push_back(leadingNumber(message->getID()));
    }
    // The reference returned points into the cache and ends with the next clearing, which is why
    // the public getters copy from it.
    return lists.messages.emplace(std::move(keys));
}

}
