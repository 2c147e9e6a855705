/*
 * Runs the ring shop's screen, with a header and two tabs, one of gachas and one of goods. enter
 * and returnTo first gather the files for one moment in time and then create the scene with that
 * same moment, so that files and pages agree. init builds both tabs at once, and selectTab only
 * switches which of them is visible. When a draw is refused, the offer is worked out anew, and the
 * scene leaves if the gacha has gone.
 */
#include "game/screens/gacha/RingShopScene.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/flow/SceneManager.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/shops/rings/RingShopMaster.h"
#include "game/screens/gacha/GachaNextSceneParameters.h"
#include "game/screens/gacha/rings/RingShopExchangeLayer.h"
#include "game/screens/gacha/rings/RingShopGachaLayer.h"
#include "game/screens/gacha/rings/RingShopUtil.h"
#include "game/screens/home/HomeMusic.h"
#include "game/title/MaintenanceManager.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/tabs.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using namespace engine;

namespace {

// The later names count on from HEADER_Z, so TABS_Z is 4 and PAGE_Z is 5: the pages lie above the
// tabs' layout.
enum Level { BACKGROUND_Z = 1, HEADER_Z = 3, TABS_Z, PAGE_Z };

struct ShopTab : TabTags {
    int caption;
    const char* text;
};

// Indexed by Tab, so the rows must keep the order of that enum.
constexpr ShopTab TABS[] = {
    { { 21, { 20 }, { 21 } }, 14, "gacha_ring_shop_gacha" },
    { { 19, { 18 }, { 19 } }, 12, "gacha_ring_shop_exchange" },
};

constexpr auto BACKGROUND = Resources::Background::Bg0061;
constexpr auto TITLE = Resources::Image::HeaderLabel0120;

}

void RingShopScene::enter(const std::string& ringShopId, const Callback& onEntering)
{
    if (SceneManager::getInstance()->isDayToDay(true))
        return;
    // Taken once and carried along. Fetching can take a while, and a second reading of the clock
    // could let in a gacha whose pictures are not among the files.
    const long now = Time::now();
    openScreen(filesOf<RingShopScene>(ringShopId, now), [=](const AssetToken& token) {
        // The answer may come late, so it counts only while the scene that was running at the time
        // of asking still exists. onEntering is called just before the new scene is shown, and not
        // at all when the way ends earlier.
        MaintenanceManager::getInstance()->checkUpdateMaintenaceData(whileAlive(runningScene(), [=] {
            callIfSet(onEntering);
            showScreen(engine::create<RingShopScene>(token, ringShopId, now, ""));
        }));
    });
}

void RingShopScene::returnTo(const std::string& ringShopId, const std::string& gachaId)
{
    // Unlike enter, this can't simply stay where it is, so on a change of day it goes back to the
    // scene below.
    if (SceneManager::getInstance()->isDayToDay(false))
        return Director::getInstance().popScene();
    const long now = Time::now();
    openScreen(filesOf<RingShopScene>(ringShopId, now), [=](const AssetToken& token) {
        // Replaces the running scene instead of adding one, so going back from the shop leads to
        // where the player was before it.
        Director::getInstance().replaceScene(engine::create<RingShopScene>(token, ringShopId, now, gachaId));
    });
}

void RingShopScene::getRequiredAssets(AssetNames& files)
{
    DrawingScene::getRequiredAssets(files);
    UIBackgroundNode::getRequiredAssets(files);
    RingShopExchangeLayer::getRequiredAssets(files);
    RingShopGachaLayer::getRequiredAssets(files);
    addAssets(files, BACKGROUND, TITLE, Resources::Layout::KakeraTabBg);
}

void RingShopScene::getRequiredContentAssets(AssetNames& files, const std::string& ringShopId, long time)
{
    RingShopExchangeLayer::getRequiredContentAssets(files, ringShopId);
    RingShopGachaLayer::getRequiredContentAssets(files, ringShopId, time);
    HomeMusic::getChosenMusicAssets(files);
}

bool RingShopScene::init(const AssetToken& granted, const std::string& id, long time, const std::string& gachaId)
{
    if (!SceneBase::init(granted))
        return false;
    ringShopId = id;

    header = add(HeaderNode::create(token), HEADER_Z);
    header->setTitleImage(TITLE);
    // Asked at each press, so the answer is the state at that moment and not the one from when the
    // header was made.
    header->setOnBackButtonClicked([this] { return getIsGachaProcess(); });
    header->setOnHomeButtonClicked([this] { return getIsGachaProcess(); });
    header->setCurrencyMode(HeaderNode::RING);

    addBackdrop(*this, token, BACKGROUND, BACKGROUND_Z);

    tabs = addScreenLayout(*this, token, Resources::Layout::KakeraTabBg, TABS_Z);
    for (const Tab tab : { GACHA, EXCHANGE }) {
        tabs->write(TABS[tab].caption, tableText(TABS[tab].text));
        // The tab is copied into the callback, as the loop's variable is gone by the time of a
        // tap.
        RingShopUtil::listenToTaps(*tabs->child(TABS[tab].button), [=, this] { selectTab(tab); });
    }

    exchange = add(engine::create<RingShopExchangeLayer>(token, ringShopId), PAGE_Z);
    gachas = add(engine::create<RingShopGachaLayer>(token, ringShopId, time, gachaId), PAGE_Z);
    // Has to follow the making of both layers, since selectTab reaches into each of them.
    selectTab(GACHA);
    return true;
}

void RingShopScene::selectTab(Tab selected)
{
    markOpenTab(*tabs, TABS, selected);
    gachas->setVisible(selected == GACHA);
    exchange->setVisible(selected == EXCHANGE);
    // Happens at each choice, also of the gachas or of the tab already open, so the goods are
    // found at their beginning when the player comes back to them.
    exchange->scrollToTop();
}

void RingShopScene::onEnter()
{
    SceneBase::onEnter();
    HomeMusic::play(token, true);
}

void RingShopScene::didBecomeActive()
{
    gachas->onResumed();
}

GachaNextSceneParameters RingShopScene::getWayBack() const
{
    GachaNextSceneParameters next;
    next.setRingShopId(ringShopId);
    return next;
}

// The gacha may have ended meanwhile, or the whole shop. Then the player goes back to choose another.
void RingShopScene::onRefused(const std::string& gachaId)
{
    // Uses the time of now and not that of entering, because the pages were built for the earlier
    // moment and may show a gacha that has ended since. If the gacha is still offered and the
    // rings are open, the scene stays.
    const auto offered = RingShopGachaLayer::getAvailableGachas(ringShopId, Time::now());
    if (!RingShopMaster::isRingOpen() || !GachaUtil::hasGachaInList(offered, gachaId))
        Director::getInstance().popScene();
}

}
