#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/platform/Singleton.h"
#include "game/screens/garage/flow/BikeRequest.h"

#include <optional>

namespace korvan {

class BikeBox;

// The garage's flow: its menu and the ways between its screens, the bike that they work on, and the calls that change
// the player's bikes. A move is made in the next frame, and of several only the last.
//
//     BikeGarageManager::getInstance()->showBikeGarageMenu();
class BikeGarageManager : public Singleton<BikeGarageManager> {
public:
    using Callback = std::function<void()>;
    using Bike = std::shared_ptr<BikeBox>;
    using Bikes = std::vector<Bike>;

    enum BikePartsType { SUB_PARTS_1 = 2, SUB_PARTS_2 };

    // Forgets everything but the player's ways of sorting.
    void reset();

    void showBikeGarageMenu();
    void showBikeGarageTop(); // from the open garage only
    void showBikeShopScene();
    void showBikeBoxListScene();
    void showBikePartsListScene();
    void showBikePartsSelectScene();
    // For the bike at hand, which wears this skin now.
    void showBikeSkinSelectScene(const std::string& skinId, bool hidesHome);
    // The files to fetch ahead: what the decks lead to and, once the player has the garage, its first screens too.
    static void addFilesToFetchAhead(AssetNames& files);
    void goBack();
    void goBackHome(); // to the scene that the garage was opened from
    void goHome();

    // The player's bikes in the garage's order, as of the last update.
    const Bikes& getBikeBoxList() const { return bikeBoxList; }
    void updateDeckBox();
    // In place, by the player's choice; and the dialog that asks for it. The callback gets the choice's name.
    void sortBikeBoxList(Bikes& bikes) const;
    std::string getBikeBoxSortLabel() const;
    void showBikeBoxSortDialog(std::function<void(const std::string& label)> onSorted);

    const Bike& getCurrentBikeBox() const { return currentBikeBox; }
    void setCurrentBikeBox(Bike bike) { currentBikeBox = std::move(bike); }
    // The slot that the parts selection is to fill.
    BikePartsType getCurrentSelectParts() const { return currentSelectParts; }
    void setCurrentSelectParts(BikePartsType slot) { currentSelectParts = slot; }
    // What the menu has praised, on which the shop opens; "" for nothing.
    const std::string& getFeaturedShopItemId() const { return featuredShopItemId; }

    // Sends a call for the screen that is open now; nothing follows once that has closed.
    void pushBikeRequest(const BikeRequest& request);
    // Lets an arrow that points down nod on and on.
    static void addVerticalArrowActionToNode(engine::Node* arrow);

    // Runs after each call that has changed something, while the screen is on the stage.
    void setStateEndCallback(engine::Node* screen, Callback onChanged);

private:
    void send(const BikeRequest& request);
    void finish(const BikeRequest& request);
    void tellScreens();
    void openMenu();

    Bikes bikeBoxList;
    Bike currentBikeBox;
    BikePartsType currentSelectParts = SUB_PARTS_1;
    std::string featuredShopItemId;
    bool isOpen = false;
    std::optional<bool> isShopEmpty; // as its list was loaded
    std::vector<std::pair<engine::WeakRef<engine::Node>, Callback>> stateEndCallbacks;
};

}
