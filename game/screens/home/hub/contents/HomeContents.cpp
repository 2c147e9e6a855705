/*
 * Picks what the home shows at a given time and lists the files this needs. HomeAvailableData
 * supplies ids that passed a rough filter by schedule; here they are checked against the exact
 * time and the player's quests. chooseHomeContents() collects everything into one HomeLayerArgs,
 * which addHomeContentAssets() and findQuestCampaignEnd() then read, so they work from the same
 * choice and the same time.
 */
#include "game/screens/home/hub/contents/HomeContents.h"

#include "game/base/Resources.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/events/invasions/InvasionBannerMaster.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/home/HomeBannerMaster.h"
#include "game/master/home/HomeCampaignMessageMaster.h"
#include "game/master/shops/SaleIconMaster.h"
#include "game/screens/home/hub/board/Board.h"
#include "game/screens/home/hub/contents/HomeAvailableData.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/findWindowEnd.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/shop/ProductListCache.h"

#include <algorithm>

namespace korvan {

namespace {

using Messages = std::vector<std::shared_ptr<HomeCampaignMessageMaster>>;

// The banner of welcome gachas lasts as long as they do, whatever its own schedule says.
bool isOnOffer(const HomeBannerMaster& banner, long time)
{
    const bool isScheduled = Schedule::canPlay(banner.getScheduleIds(), time);
    const std::vector<std::string> gachaIds = banner.getVisibleGachaMasterIdList();
    if (gachaIds.empty())
        return isScheduled;
    // One unsuitable gacha hides the whole banner. Outside the banner's own schedule each gacha
    // must also have a welcome period: with one such gacha and one ordinary one the banner shows
    // only while it is scheduled.
    return std::ranges::all_of(gachaIds, [&](const std::string& id) {
        return GachaUtil::shouldShowGacha(rows::Gacha2::find(id), time) && (isScheduled || hasWelcomePeriod(id));
    });
}

bool isForThisPlayer(const HomeBannerMaster& banner)
{
    // Two conditions on quests: one list has to pass as playable, and a cleared quest from the
    // other hides the banner.
    return QuestBook::hasPlayableQuestOrNull(banner.getVisibleQuestMasterIdList())
        && !QuestBook::hasClearedQuest(banner.getInvisibleQuestMasterIdList());
}

std::vector<std::shared_ptr<HomeBannerMaster>> getBannerContents(long time)
{
    std::vector<std::shared_ptr<HomeBannerMaster>> banners;
    for (int key : HomeAvailableData::getInstance()->getBannerKeys(time)) {
        // The key is turned back into the id for the lookup, so an id has to be a plain number
        // that survives the trip through int.
        auto banner = HomeBannerMaster::get(std::to_string(key));
        if (!banner->getImagePath().empty() && isForThisPlayer(*banner) && isOnOffer(*banner, time))
            banners.push_back(banner);
    }
    std::ranges::sort(banners, [](auto& first, auto& second) { return HomeBannerMaster::compare(first, second); });
    return banners;
}

// The newest first.
Messages getMessagesForThisPlayer(HomeAvailableData::Keys keys)
{
    // Sorting numbers puts 12 before 9, which sorting the ids as text would not. The keys came in
    // by value, so the cached list keeps its order.
    std::ranges::sort(keys, std::greater());
    Messages messages;
    for (int key : keys) {
        auto message = HomeCampaignMessageMaster::get(std::to_string(key));
        if (QuestBook::hasPlayableQuestOrNull(message->getVisibleQuestMasterIdList()))
            messages.push_back(message);
    }
    return messages;
}

Messages getCampaignMessages(long time)
{
    HomeAvailableData* available = HomeAvailableData::getInstance();
    // Welcome messages go in front and skip the schedule check, as they run on the player's own
    // time. The others need it here, because their cached list also holds messages that are yet to
    // open or have closed since.
    Messages messages = getMessagesForThisPlayer(available->getWelcomeGachaCampaignMessageKeys(time));
    for (auto& message : getMessagesForThisPlayer(available->getNormalCampaignMessageKeys(time)))
        if (Schedule::canPlay(message->getScheduleIds(), time))
            messages.push_back(message);
    return messages;
}

void chooseSaleIcons(HomeLayerArgs& contents)
{
    // The list is held for the whole function, since the three lookups are only lent a plain
    // pointer to it.
    const auto products = ProductListCache::load();
    UserData* player = UserData::getInstance();
    contents.saleIcon = SaleIconMaster::getPriorActiveIcon(contents.time, products.get(), player);
    contents.gemSaleIcon =
        SaleIconMaster::getPriorActiveIcon(contents.time, products.get(), player, SaleIconMaster::MENU_TYPE_GEM);
    contents.ticketSaleIcon =
        SaleIconMaster::getPriorActiveIcon(contents.time, products.get(), player, SaleIconMaster::MENU_TYPE_TICKET);
}

void chooseInvasion(HomeLayerArgs& contents)
{
    auto invasion = HomeAvailableData::getInvasionBannerData();
    // Either id may be empty, so each is tested before its lookup, and the matching field
    // otherwise stays unset.
    if (invasion && !invasion->invasionBannerMasterId.empty())
        contents.invasionBanner = InvasionBannerMaster::get(invasion->invasionBannerMasterId);
    if (invasion && !invasion->questCampaignMasterId.empty())
        contents.questCampaign = QuestCampaign::get(invasion->questCampaignMasterId);
}

}

HomeLayerArgs chooseHomeContents(long time)
{
    HomeLayerArgs contents;
    // The time has to be set before chooseSaleIcons(), which reads it from the contents.
    contents.time = time;
    contents.banners = getBannerContents(time);
    contents.campaignMessages = getCampaignMessages(time);
    chooseSaleIcons(contents);
    chooseInvasion(contents);
    return contents;
}

void addHomeContentAssets(AssetNames& files, const HomeLayerArgs& contents)
{
    for (const auto& banner : contents.banners)
        files.insert(banner->getImagePath());
    for (const auto& message : contents.campaignMessages)
        files.insert({ message->getGachaButtonImagePath(), message->getTextImagePath() });
    for (const auto& icon : { contents.saleIcon, contents.gemSaleIcon, contents.ticketSaleIcon })
        files.insert({ icon ? icon->getImagePath() : "" });
    // The two button images at the end are fixed and are requested whatever the contents are.
    files.insert({ contents.invasionBanner ? contents.invasionBanner->getBannerPath() : "",
        contents.questCampaign ? contents.questCampaign->getInvasionTextImagePath() : "",
        Resources::getPath(Resources::Image::GachabuttonBase),
        Resources::getPath(Resources::Image::HomeDiamondbuttonNormal) });
}

long findQuestCampaignEnd(const HomeLayerArgs& contents)
{
    // Stays NEVER if there is no campaign or none of its schedules is open at the time of the
    // contents.
    long end = Time::NEVER;
    if (!contents.questCampaign)
        return end;
    for (const std::string& id : contents.questCampaign->getScheduleIds())
        if (const Schedule schedule(id); schedule.canPlay(contents.time))
            end = std::min(end, findWindowEnd(schedule, contents.time) + 1);
    return end;
}

bool hasWelcomePeriod(const std::string& gachaId)
{
    using enum Gacha2::LimitType;
    const Gacha2::LimitType limit = GachaUtil::getLimitType(rows::Gacha2::find(gachaId));
    // A period combined with a count qualifies as well; any other type of limit does not.
    return limit == WELCOME_PERIOD || limit == WELCOME_PERIOD_AND_COUNT;
}

}
