#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/master/elements/Element.h"

namespace korvan {

class LayoutLoaderNode;

// The units that the player lends to others, one for each element and one of any. The server hears of a change when
// the player leaves.
class RentalUnitScene : public SceneBase {
public:
    static engine::Ref<RentalUnitScene> create(const AssetToken& token)
    {
        return engine::create<RentalUnitScene>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);

    void onEnter() override;
    void onAndroidBackKeyPressed() override;

    // Sends what has been changed since the last time, and then goes on. After a failure comes the usual dialog
    // instead, and the player can try again. For the selection screen too.
    static void saveAndThen(Callback leave);
    static void noteChange();
    // As DeckManager does.
    static void saveLeftChange();

private:
    void addSlot(RentalUnitType type);
    void showLentUnits();
    void showLentUnit(RentalUnitType type);
    void openSelection(RentalUnitType type);
    void goBack();

    engine::Ref<LayoutLoaderNode> layout;
    bool isLongPress = false;
    bool isBusy = false; // from a tap that leads away until the scene enters again
};

}
