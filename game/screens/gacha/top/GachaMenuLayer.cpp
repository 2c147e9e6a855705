/*
 * Fills a menu list with one picture row per gacha on offer and, while a ring shop is open, puts
 * its panel at the left. Each entry asks for the offers anew through listOffers, which waits for
 * the pictures and then swaps in the token and the gachas together, so that rows are made from a
 * list whose files were fetched. A tapped row is checked against the offers of that moment before
 * its screen opens. Without an open shop ringShop stays null, which onEnter and getTouchableRect
 * test for.
 */
#include "game/screens/gacha/GachaMenuLayer.h"

#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/shops/rings/RingShopMaster.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/gacha/RingShopScene.h"
#include "game/screens/gacha/rings/RingShopExchangeScrollLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/followUserData.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/rows/MenuItemGachaImageNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/isTeaching.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum Tag { GEMS = 1, GEMS_CAPTION = 3, RINGS = 8, RINGS_CAPTION = 10, NEW_ITEMS = 15, ENTER_CAPTION = 17, ENTER = 21 };

constexpr auto TITLE = Resources::Image::ListHeaderBtfGacha;
constexpr auto RING_SHOP = Resources::Layout::QuestKarma;

}

void GachaMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    MenuItemGachaImageNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    addAssets(files, TITLE, RING_SHOP);
}

void GachaMenuLayer::getRequiredContentAssets(AssetNames& files)
{
    for (const auto& gacha : getGachaData())
        files.insert(gacha->getSectionImagePath());
}

bool GachaMenuLayer::init(const AssetToken& granted)
{
    if (!AbsMenuLayer::init(granted))
        return false;
    setTitleImage(TITLE);
    addRingShop();
    return true;
}

GachaUtil::List GachaMenuLayer::getGachaData()
{
    const long now = Time::now();
    return isTeaching(TutorialType::GACHA) ? GachaUtil::getSortedTutorialGachaList(now)
                                           : GachaUtil::getSortedGachaList("", now);
}

void GachaMenuLayer::onEnter()
{
    listOffers();
    // The mark is worked out on each entry and not once in init, because the IDs of the items
    // already read may have changed while another screen was open.
    if (ringShop)
        ringShop->child(NEW_ITEMS)->setVisible(ringShopHasNewItem());
    AbsMenuLayer::onEnter();
}

// A draw or the clock may have put other gachas on offer, whose pictures are not there yet.
void GachaMenuLayer::listOffers()
{
    // The offers are read here and travel with the callback, so a gacha that opens or ends during
    // the fetch doesn't change what this round lists. The members keep the former list until the
    // files have come.
    const auto list = [this, offered = getGachaData()](const AssetToken& granted) {
        token = granted;
        gachas = offered;
        setNoItemLabel(gachas.empty() ? tableText("gacha_ring_shop_gacha_no_gacha") : "");
        if (isOnStage())
            stayInPlace([this] { refreshItemNode(); });
    };
    AssetFileUtils::prepareAssets(filesOf<GachaMenuLayer>(), whileAlive(this, list));
}

void GachaMenuLayer::initItems()
{
    // The rows start out without content. Row and gacha share one index, by which
    // updateImageItemNode and onSelectedImageItem find the gacha again, so the order of gachas
    // must not change without a refresh of the rows.
    for (size_t index = 0; index < gachas.size(); ++index)
        items.push_back(MenuItemGachaImageNode::create(token));
}

void GachaMenuLayer::updateImageItemNode(int index, MenuItemImageNode* row)
{
    static_cast<MenuItemGachaImageNode*>(row)->show(gachas[static_cast<size_t>(index)]);
}

void GachaMenuLayer::onSelectedImageItem(int index, MenuItemImageNode*)
{
    MenuSound::play(MenuSound::DECIDE01);
    // The row may have stood here since before its gacha ended. The check goes by ID and not by
    // index, since positions in the fresh list may have shifted. A gacha that is gone gets a
    // dialog, and the list is fetched again.
    const std::string id = gachas[static_cast<size_t>(index)]->getID();
    if (!GachaUtil::hasGachaInList(getGachaData(), id)) {
        CommonDialog::create(token, tableText("dialog_already_finished_item"))->show();
        return listOffers();
    }
    callIfSet(onPostTransition);
    // The answer comes after a fetch, and the scene is null when no gacha is available at the time
    // given here; then this menu simply stays.
    GachaTopSceneFactory::create(id, Time::now(), [](const auto& scene) {
        if (scene)
            Director::getInstance().pushScene(scene);
    });
}

// The ring shop

void GachaMenuLayer::addRingShop()
{
    const auto shop = RingShopMaster::getOpenRingShop();
    if (!shop)
        return;
    ringShopId = shop->getId();
    ringShop = loadLayout(token, RING_SHOP);
    ringShop->write(ENTER_CAPTION, tableText("gacha_ring_shop_button"));
    ringShop->write(RINGS_CAPTION, tableText("gacha_ring_shop_user_ring"));
    ringShop->write(GEMS_CAPTION, tableText("gacha_ring_shop_user_hc"));
    ringShop->onTap(ENTER, [this] { onRingShopEnterClicked(); });
    // The player is looked up inside the callback, so each run writes the balances as they are
    // then.
    followUserData(*ringShop, [this] {
        const UserData* player = UserData::getInstance();
        ringShop->write(RINGS, CurrencyUtil::getFormatedSc1(player->getRing()));
        ringShop->write(GEMS, CurrencyUtil::getFormatedHcBalance(player->getHC()));
    });
    addChild(ringShop);
    setLeftMenuNode(ringShop);
}

bool GachaMenuLayer::ringShopHasNewItem() const
{
    // An item is new while its ID is missing from those already read. With items 3, 5 and 8 on
    // view and 3 and 5 read, item 8 makes this true; with nothing on view it is false.
    const auto seen = UserSettings::getReadRingShopItemIds();
    return std::ranges::any_of(RingShopExchangeScrollLayer::getVisibleItemList(ringShopId),
        [&](const auto& item) { return std::ranges::find(seen, item->getId()) == seen.end(); });
}

Rect GachaMenuLayer::getTouchableRect()
{
    return ringShop ? ringShop->child(ENTER)->getWorldBoundingBox() : Rect();
}

void GachaMenuLayer::onRingShopEnterClicked()
{
    MenuSound::play(MenuSound::DECIDE01);
    RingShopScene::enter(ringShopId, onPostTransition);
}

}
