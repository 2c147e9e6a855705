/*
 * Holds what the garage's screens share, the list of bikes and the one at hand, and sends the
 * calls that change them. A request waits for the next frame, goes out for the scene running then,
 * and on success comes to finish. There the bikes are read anew before any callback runs, so
 * callbacks find the changed ones. Screens that want to hear of changes are held weakly and called
 * only while on the stage.
 */
#include "game/screens/garage/BikeGarageManager.h"

#include "engine/actions/Actions.h"
#include "engine/scene/Director.h"
#include "game/app/openScreen.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/garage/flow/BikeGarageSortDialog.h"
#include "game/screens/garage/flow/garageLists.h"
#include "game/screens/home/HomeScene.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/bikes/BikeBox.h"

namespace korvan {

using namespace engine;

void BikeGarageManager::reset()
{
    bikeBoxList.clear();
    currentBikeBox = nullptr;
    featuredShopItemId.clear();
    isOpen = false;
    // Back to unknown, which is not the same as a shop known to have something.
    isShopEmpty.reset();
    stateEndCallbacks.clear();
}

// Ways

void BikeGarageManager::goBack()
{
    moveInNextFrame([] { Director::getInstance().popScene(); });
}

void BikeGarageManager::goBackHome()
{
    moveInNextFrame([] { Director::getInstance().popToRootScene(); });
}

void BikeGarageManager::goHome()
{
    // The garage counts as open until home is reached, since the flag falls in the callback and
    // not here.
    HomeScene::returnToHome([this](HomeScene&) { isOpen = false; });
}

// The bikes

void BikeGarageManager::updateDeckBox()
{
    bikeBoxList = garageLists::listBikes();
    // The bike at hand is looked up again by its ID, so it doesn't stay the object from before the
    // change. With none at hand it stays null.
    if (currentBikeBox)
        currentBikeBox = BikeBox::get(currentBikeBox->getId());
}

void BikeGarageManager::sortBikeBoxList(Bikes& bikes) const
{
    garageLists::sortBikes(bikes);
}

std::string BikeGarageManager::getBikeBoxSortLabel() const
{
    return BIKE_SORT.getLabel();
}

void BikeGarageManager::showBikeBoxSortDialog(std::function<void(const std::string&)> onSorted)
{
    BikeGarageSortDialog::open(BIKE_SORT, [this, onSorted = std::move(onSorted)] {
        // The list is sorted anew before the callback, which can therefore redraw from
        // getBikeBoxList at once.
        updateDeckBox();
        callIfSet(onSorted, getBikeBoxSortLabel());
    });
}

// The calls

void BikeGarageManager::pushBikeRequest(const BikeRequest& request)
{
    // The request is copied, because the caller's own may be gone by the next frame.
    moveInNextFrame([=, this] { send(request); }, request.failureCallback);
}

void BikeGarageManager::send(const BikeRequest& request)
{
    // Taken once for both outcomes, so success and failure alike are dropped if this scene has
    // closed before the answer.
    Scene* scene = runningScene();
    LoadingLayer::send(request.toGameServerRequest(),
        whileAlive(scene, [=, this](GameServerRequest&) { finish(request); }),
        whileAlive(scene, [request](GameServerRequest& failed) {
            failed.handleErrors(nullptr);
            callIfSet(request.failureCallback);
        }));
}

// A new skin has no callback of its own: it is told to the screens like any other change.
void BikeGarageManager::finish(const BikeRequest& request)
{
    updateDeckBox();
    if (request.requestType == BikeRequest::SKIN)
        DeckManager::getInstance()->setShouldUpdateDeck(true);
    else
        callIfSet(request.successCallback);
    // Screens hear of it after the sender's own callback. Loading the shop's list changes no bike,
    // so it isn't told.
    if (request.requestType != BikeRequest::SHOP_LIST)
        tellScreens();
}

void BikeGarageManager::setStateEndCallback(Node* screen, Callback onChanged)
{
    // Entries of closed screens are cleared out at each registration, which keeps the list from
    // growing. A screen that registers twice has both callbacks run.
    std::erase_if(stateEndCallbacks, [](const auto& entry) { return !entry.first.lock(); });
    stateEndCallbacks.emplace_back(weak(screen), std::move(onChanged));
}

void BikeGarageManager::tellScreens()
{
    const auto callbacks = stateEndCallbacks; // one may open or close a screen
    for (const auto& [screen, onChanged] : callbacks) {
        // The lock keeps the screen alive during its callback. One that an earlier callback has
        // taken off the stage is passed over, although it is still in the copy.
        if (const auto open = screen.lock(); open && open->isOnStage())
            callIfSet(onChanged);
    }
}

void BikeGarageManager::addVerticalArrowActionToNode(Node* arrow)
{
    using namespace actions;
    constexpr float SECONDS = 0.3f;
    constexpr float RATE = 2.5f;
    // A fifth of the height downwards: an arrow 50 high moves by -10 and back, in 0.6 seconds.
    // Each round ends by placing it where it stood at this call, so small errors can't add up to a
    // drift; the arrow must be in its final place beforehand.
    const Point way{ 0, -0.2f * arrow->getContentSize().height };
    arrow->runAction(forever(sequence(
        { easeOut(moveBy(SECONDS, way), RATE), easeIn(moveBy(SECONDS, -way), RATE), place(arrow->getPosition()) })));
}

}
