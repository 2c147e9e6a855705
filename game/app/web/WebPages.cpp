/*
 * Builds the addresses of the web pages and the headers that go with a request for one. A fixed
 * page is found by its type in a table that gives a host and a path, while the news addresses are
 * put together on each call, because they carry the player's tutorial state. Nothing is kept
 * between calls: hosts, player data and device data are read anew each time.
 */
#include "game/app/web/WebPages.h"

#include "game/base/Deployment.h"
#include "game/base/StringUtil.h"
#include "game/net/DebugParameter.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"

#include <fmt/format.h>

namespace korvan::webPages {

namespace {

enum Site { CONTENT_HOST, STUDIO };

struct Page {
    WebViewLayer::ContentType type;
    Site site;
    const char* path;
};

// NEWS and PLACEHOLDER have no row, since getUrl answers both before it searches. Each path is
// joined straight to its endpoint, so the endpoint has to bring the slash between them.
constexpr Page PAGES[] = {
    { WebViewLayer::POLICIES, CONTENT_HOST, "web/html/policies2_google.html" },
    { WebViewLayer::SPECIFIED_COMMERCE, STUDIO, "aos/velmoria_google.html" },
    { WebViewLayer::TERMS, STUDIO, "terms/velmoria_google.html" },
    { WebViewLayer::PRIVACY_POLICY, STUDIO, "privacypolicy/velmoria_google.html" },
    { WebViewLayer::GEM, STUDIO, "gem/velmoria_google.html" },
    { WebViewLayer::LICENSE, CONTENT_HOST, "web/html/license.html" },
    { WebViewLayer::MIGRATION, CONTENT_HOST, "web/html/migration.html" },
    { WebViewLayer::TRAINING_MODE_HELP, CONTENT_HOST, "web/html/training_mode_help.html" },
    { WebViewLayer::BIKE_RECYCLE_HELP, CONTENT_HOST, "web/html/with_bike_help_recycle.html" },
    { WebViewLayer::MULTI_HELP, CONTENT_HOST, "web/html/multi_help.html" },
    { WebViewLayer::LEAGUE_HELP, CONTENT_HOST, "web/html/league_help.html" },
    { WebViewLayer::RENTAL_UNIT_HELP, CONTENT_HOST, "web/html/rental_unit_help.html" },
};

// In the order of ReferrerType. The server knows the walkthrough by this spelling.
constexpr const char* REFERRERS[] = { "start", "signage", "gacha_detail", "monthly_ticket", "menu", "kourin",
    "walkthorugh_info", "purchase_confirm", "bike_shop", "other" };

std::string addressOf(Site site)
{
    return site == STUDIO ? Deployment::current().getStudioEndpoint() : GameServerRequest::getCloudfrontEndpoint();
}

// Comes without a leading "?" or "&", because the list puts it first in the query and the detail
// page puts it after the id. The sequence id is encoded, or an "&" inside it would begin another
// parameter.
std::string getNewsQuery()
{
    const UserData* player = UserData::getInstance();
    return fmt::format("is_history=0&tutorial_sequence_id={}&tutorial_progress={}",
        StringUtil::percentEncode(player->getTutorialSequenceId()), player->getTutorialProgress());
}

std::string getNewsListUrl()
{
    return fmt::format("{}web/information?{}&timestamp={}{}&os=android", GameServerRequest::getNewsEndpoint(),
        getNewsQuery(), Time::now(), DebugParameter::getInstance()->getDebugTimeEnabled() ? "&debug=1" : "");
}

}

std::string getUrl(WebViewLayer::ContentType type)
{
    if (type == WebViewLayer::NEWS)
        return getNewsListUrl();
    if (type == WebViewLayer::PLACEHOLDER)
        return BLANK;
    // The search compares only the type member. A type without a row ends at std::end, which must
    // be ruled out before the row is read.
    const Page* page = std::ranges::find(PAGES, type, &Page::type);
    return page == std::end(PAGES) ? "" : addressOf(page->site) + page->path;
}

std::string getNewsDetailUrl(const std::string& informationId)
{
    return fmt::format("{}web/information/detail?information_id={}&{}&os=android", GameServerRequest::getNewsEndpoint(),
        StringUtil::percentEncode(informationId), getNewsQuery());
}

// The referrer is an index into REFERRERS, so GACHA_DETAIL, 2, sends "gacha_detail". The cast to
// size_t turns a negative value into a huge one, so a single comparison catches both ends of the
// range.
WebView::Headers getRequestHeaders(WebViewLayer::ReferrerType referrer)
{
    return {
        { "X-KORVAN-OS", "android" },
        { "X-KORVAN-OS-VERSION", HttpHeaderUtil::getOsVersion() },
        { "X-KORVAN-DEVICE", HttpHeaderUtil::getDeviceName() },
        { "X-KORVAN-CLIENT-VERSION", HttpHeaderUtil::getVersionName() },
        { "X-KORVAN-CLIENT-SID", HttpHeaderUtil::getSessionId() },
        { "X-KORVAN-USER", UserData::getInstance()->getID() },
        { "X-KORVAN-REFERRER", static_cast<size_t>(referrer) < std::size(REFERRERS) ? REFERRERS[referrer] : "" },
    };
}

}
