// The ways from one of the garage's screens to the next.
#include "game/app/openScreen.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Random.h"
#include "game/base/StringResource.h"
#include "game/flow/SceneManager.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/garage/DeckSetBikeConfirmDialog.h"
#include "game/screens/garage/bikes/BikeGarageBoxListScene.h"
#include "game/screens/garage/bikes/BikeGarageSkinSelectScene.h"
#include "game/screens/garage/menu/BikeGarageMenuLayer.h"
#include "game/screens/garage/parts/BikeGaragePartsListScene.h"
#include "game/screens/garage/parts/BikeGaragePartsSelectScene.h"
#include "game/screens/garage/parts/BikeStrengthenConfirmDialog.h"
#include "game/screens/garage/shop/BikeShopScene.h"
#include "game/screens/garage/top/BikeGarageTopScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/bikes/BikeShopItem.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using namespace engine;

namespace {

// An empty list can mean an empty shop or a list that was dropped. Comparing with isShopEmpty
// tells the two apart.
bool hasNoShopItems()
{
    return UserData::getInstance()->getBikeShopItemList().empty();
}

// Something that is still on sale after today.
std::shared_ptr<BikeShopItem> chooseFeaturedItem()
{
    const long now = Time::now();
    const auto date = Time::getInstance()->createDate(now);
    // At 21:30:15 this adds 2 hours, 29 minutes and 44 seconds, which gives 23:59:59. An item due
    // at exactly that second stays in.
    const long endOfToday =
        now + (23 - date.hour) * Time::HOUR + (59 - date.minute) * Time::MINUTE + (59 - date.second);
    // A copy, so that the erasing below leaves the player's data as it was.
    auto items = UserData::getInstance()->getBikeShopItemList();
    std::erase_if(items, [&](const auto& item) { return item->getDueTimestamp() < endOfToday; });
    // The check for an empty list comes first, because size() - 1 would wrap around to a huge
    // number.
    return items.empty() ? nullptr : items[Random::getInstance()->getRandomInt(0, items.size() - 1)];
}

// The goods are known from the shop's answer on, so they come while the player looks at the menu.
void fetchShopAhead()
{
    autoasset::AutoAsset::getInstance()->requestAssets(
        filesOf<BikeShopScene>(), autoasset::Dispatcher::PRIORITY_UPCOMING);
}

}

void BikeGarageManager::showBikeGarageMenu()
{
    // Set at once rather than in the next frame, so that a call of showBikeGarageTop() right after
    // this one isn't turned away.
    isOpen = true;
    // If the last answer held goods, isShopEmpty is false; an empty list then no longer matches
    // it, and the shop is asked again. If the shop really was empty, both are true and the menu
    // opens without a request.
    moveInNextFrame([this] {
        // Whatever fetches all of the player's data anew drops the list.
        if (isShopEmpty == hasNoShopItems())
            return openMenu();
        send({ .requestType = BikeRequest::SHOP_LIST, .successCallback = [this] {
                  isShopEmpty = hasNoShopItems();
                  openMenu();
                  fetchShopAhead();
              } });
    });
}

void BikeGarageManager::openMenu()
{
    const auto featured = chooseFeaturedItem();
    featuredShopItemId = featured ? featured->getId() : "";
    BikeGarageMenuLayer::open(featured);
}

void BikeGarageManager::showBikeGarageTop()
{
    if (!isOpen)
        return;
    moveInNextFrame([this] {
        updateDeckBox();
        openScreen<BikeGarageTopScene>();
    });
}

void BikeGarageManager::showBikeShopScene()
{
    moveInNextFrame([this] {
        // Asks the server each time, even if a list is at hand, so that an emptied shop brings up
        // the notice instead of the scene. This callback leaves isShopEmpty alone; if it no longer
        // fits the list, showBikeGarageMenu() asks again.
        send({ .requestType = BikeRequest::SHOP_LIST, .successCallback = [] {
                  if (hasNoShopItems())
                      CommonDialog::create(nullptr, tableText("dialog_bike_shop_in_preparation"))->show();
                  else if (!SceneManager::getInstance()->isDayToDay(true))
                      openScreen<BikeShopScene>();
              } });
    });
}

void BikeGarageManager::showBikeBoxListScene()
{
    moveInNextFrame([this] {
        updateDeckBox();
        openScreen<BikeGarageBoxListScene>();
    });
}

void BikeGarageManager::showBikePartsListScene()
{
    moveInNextFrame([] { openScreen<BikeGaragePartsListScene>(); });
}

void BikeGarageManager::showBikePartsSelectScene()
{
    moveInNextFrame([] { openScreen<BikeGaragePartsSelectScene>(); });
}

void BikeGarageManager::showBikeSkinSelectScene(const std::string& skinId, bool hidesHome)
{
    // Copies skinId, because the lambda runs a frame later, when the caller's string may be gone.
    moveInNextFrame([=] { openScreen<BikeGarageSkinSelectScene>(skinId, hidesHome); });
}

void BikeGarageManager::addFilesToFetchAhead(AssetNames& files)
{
    // These two are added even while the garage is locked; the other six wait for the unlock.
    addFilesOf<BikeGarageSkinSelectScene, DeckSetBikeConfirmDialog>(files);
    if (UserData::getInstance()->isBikeGarageUnlocked())
        addFilesOf<BikeGarageMenuLayer, BikeGarageTopScene, BikeStrengthenConfirmDialog, BikeGaragePartsListScene,
            BikeGaragePartsSelectScene, BikeShopScene>(files);
}

}
