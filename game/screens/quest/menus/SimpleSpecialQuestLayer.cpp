#include "game/screens/quest/menus/SimpleSpecialQuestLayer.h"

#include "game/app/web/WebViewLayer.h"
#include "game/master/events/invasions/InvasionSectionMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

namespace {

enum Tag { INFO_CAPTION = 12, INFO_BUTTON = 14 };
constexpr std::initializer_list<int> PARTS_OF_INVASIONS = { 1, 2, 3, 4, 6, 7, 9, 10, 11, 15, 17, 19, 21, 22, 23, 25,
    27, 28, 29 };

}

void SimpleSpecialQuestLayer::getRequiredAssets(AssetNames& files)
{
    WebViewLayer::getRequiredAssets(files);
    WebViewLayer::getRequiredContentAssets(files);
    files.insert(Resources::getPath(Resources::Layout::QuestShurai));
}

bool SimpleSpecialQuestLayer::init(const AssetToken& granted, const std::string& informationId)
{
    token = granted;
    information = InvasionSectionMaster::get(informationId);

    const auto panel = loadLayout(token, Resources::Layout::QuestShurai);
    panel->hideChildren(PARTS_OF_INVASIONS);
    panel->setChildrenVisible({ INFO_CAPTION, INFO_BUTTON }, hasPage());
    panel->child<Button>(INFO_BUTTON)->addTapHandler([this] { openPage(); });
    infoButton = panel->child(INFO_BUTTON);
    setContentSize(panel->getContentSize());
    setPositionX(
        ScreenResolution::getOffsetXForSuperWideScreen() - ScreenResolution::getSuperWideScreenMarginLeft());
    addChild(panel);
    return true;
}

bool SimpleSpecialQuestLayer::hasPage() const
{
    if (!information || !Schedule::canPlay(information->getDisplayScheduleIds()))
        return false;
    const std::string link = information->getLink();
    return (link == InvasionSectionMaster::INVASION_LINK_TYPE_ASSETSWEB && !information->getInfoPath().empty())
        || (link == InvasionSectionMaster::INVASION_LINK_TYPE_NEWS && !information->getNewsId().empty());
}

void SimpleSpecialQuestLayer::openPage() const
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto page = WebViewLayer::create(token);
    if (information->getLink() == InvasionSectionMaster::INVASION_LINK_TYPE_NEWS)
        page->setNewsDetailUrl(information->getNewsId(), WebViewLayer::KOURIN);
    else
        page->setUrl(GameServerRequest::getCloudfrontEndpoint() + information->getInfoPath());
    page->show();
}

engine::Rect SimpleSpecialQuestLayer::getTouchableRect() const
{
    return infoButton->isVisible() ? UIUtil::getGlobalBoundingRect(infoButton) : engine::Rect();
}

}
