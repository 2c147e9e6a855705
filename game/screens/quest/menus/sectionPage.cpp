/*
 * Decides whether a section has a page of information to show and opens it in a web view, either
 * as news or as a page at a path. Ask hasSectionPage before openSectionPage, which makes no checks
 * of its own.
 */
#include "game/screens/quest/sectionPage.h"

#include "game/app/web/WebViewLayer.h"
#include "game/master/events/invasions/InvasionSectionMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

void addSectionPageAssets(AssetNames& files)
{
    WebViewLayer::getRequiredAssets(files);
    WebViewLayer::getRequiredContentAssets(files);
}

bool hasSectionPage(const InvasionSectionMaster* information)
{
    if (!information || !Schedule::canPlay(information->getDisplayScheduleIds()))
        return false;
    const std::string link = information->getLink();
    // The link type and its own field have to agree. A news link with an empty news id has no
    // page, even if an info path is set.
    return (link == InvasionSectionMaster::INVASION_LINK_TYPE_ASSETSWEB && !information->getInfoPath().empty())
        || (link == InvasionSectionMaster::INVASION_LINK_TYPE_NEWS && !information->getNewsId().empty());
}

void openSectionPage(const AssetToken& token, const InvasionSectionMaster& information)
{
    MenuSound::play(MenuSound::DECIDE01);
    // Whatever is not news is opened by its path, so an unknown link type would end up there too.
    // hasSectionPage lets only the two known types through.
    if (information.getLink() == InvasionSectionMaster::INVASION_LINK_TYPE_NEWS)
        WebViewLayer::showNews(token, information.getNewsId(), WebViewLayer::KOURIN);
    else
        WebViewLayer::showPath(token, information.getInfoPath());
}

}
