/*
 * Lays a ring shop's running gachas out as pages in a row that turns round without an end.
 * getAvailableGachas decides what is on offer at a given time, both for the files to fetch and for
 * the pages that init builds, so both need the same time. With no gacha a note takes the place of
 * the row, and carousel stays null.
 */
#include "game/screens/gacha/rings/RingShopGachaLayer.h"

#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/shops/rings/RingShopMaster.h"
#include "game/screens/gacha/rings/RingShopGachaContentNode.h"
#include "game/screens/gacha/rings/RingShopUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/userdata/clock/Schedule.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum Tag { HELP = 1, NEXT = 2, PREVIOUS = 3, SPARE = 4, LOWER_GROUND = 7, UPPER_GROUND = 9, PAGES = 10 };
constexpr int CAROUSEL = 1;

constexpr int ROUNDS = 3; // of all gachas, so that even one fills the row all the way round

}

void RingShopGachaLayer::getRequiredAssets(AssetNames& files)
{
    RingShopGachaContentNode::getRequiredAssets(files);
    RingShopUtil::getRequiredAssets(files);
    addAssets(files, Resources::Layout::KakeraGacha);
}

void RingShopGachaLayer::getRequiredContentAssets(AssetNames& files, const std::string& ringShopId, long time)
{
    WebViewLayer::getRequiredContentAssets(files);
    for (const auto& gacha : getAvailableGachas(ringShopId, time))
        RingShopGachaContentNode::getRequiredContentAssets(files, *gacha);
}

std::vector<std::shared_ptr<Gacha2>> RingShopGachaLayer::getAvailableGachas(const std::string& ringShopId, long time)
{
    std::vector<std::shared_ptr<Gacha2>> offered;
    const auto shop = RingShopMaster::get(ringShopId);
    for (const std::string& id : shop ? shop->getGachaIds() : std::vector<std::string>()) {
        // Ids without a gacha are passed over, as are gachas whose schedule doesn't run at the
        // given time.
        if (const auto gacha = Gacha2::get(id); gacha && Schedule::canPlay(gacha->getScheduleIds(), time))
            offered.push_back(gacha);
    }
    // Gachas with the same order stay as the shop lists them.
    std::ranges::stable_sort(offered, {}, &Gacha2::getOrder);
    return offered;
}

bool RingShopGachaLayer::init(
    const AssetToken& granted, const std::string& ringShopId, long time, const std::string& gachaId)
{
    token = granted;
    layout = addScreenLayout(*this, token, Resources::Layout::KakeraGacha);
    RingShopUtil::listenForHelp(*layout->child(HELP), token, ringShopId);
    layout->child(SPARE)->setVisible(false);

    const auto gachas = getAvailableGachas(ringShopId, time);
    if (gachas.empty())
        showNoGacha();
    else
        addPages(gachas, gachaId);
    return true;
}

void RingShopGachaLayer::addPages(const std::vector<std::shared_ptr<Gacha2>>& gachas, const std::string& gachaId)
{
    carousel = childOf<CyclicHorizontalScroll>(layout->child(PAGES), CAROUSEL);
    int index = 0;
    for (int round = 0; round < ROUNDS; ++round) {
        // The index runs on through the rounds: gachas A and B become A0 B1 A2 B3 A4 B5. Each page
        // is a node of its own, since a node can have only one parent and one place.
        for (const auto& gacha : gachas)
            carousel->addChildWithIndex(make<RingShopGachaContentNode>(token, gacha), index++);
    }
    // The first round puts each gacha at its own place in the list, so a place found there is also
    // a page's index: B is 1 in both.
    carousel->setFirstViewIndex(GachaUtil::findPage(gachas, gachaId));
    carousel->setArrows(layout->child(PREVIOUS), layout->child(NEXT));
}

void RingShopGachaLayer::showNoGacha()
{
    Node* pages = layout->child(PAGES);
    // The carousel's box is measured within pages, but the note becomes a child of the layout, so
    // the position of pages is added: (0, 200) and a centre of (320, 250) give (320, 450).
    const Point middle = pages->getPosition() + childOf(pages, CAROUSEL)->getBoundingBox().center();
    layout->addChild(RingShopUtil::createEmptyNote(token, "gacha_ring_shop_gacha_no_gacha", middle));
    layout->hideChildren({ PAGES, NEXT, PREVIOUS, LOWER_GROUND, UPPER_GROUND });
}

void RingShopGachaLayer::onResumed()
{
    // Without gachas there is no row to set right.
    if (carousel)
        carousel->goCurrentNode();
}

}
