#pragma once

#include "game/screens/units/book/ProfileControlableSceneBase.h"

namespace korvan {

class Unit2;

// The profile book: every unit of the game, as far as the player knows it. A press on one opens its page.
class UnitProfileTopScene : public ProfileControlableSceneBase {
public:
    using Unit = std::shared_ptr<Unit2>;

    // Fetches its files and pushes it. `onBack` runs when the player leaves it, before it goes.
    static void open(Callback onBack = {});

    static engine::Ref<UnitProfileTopScene> create(const AssetToken& token)
    {
        return engine::create<UnitProfileTopScene>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);

    void setBackCallback(Callback callback) { backCallback = std::move(callback); }

    void onEnter() override;
    void onAndroidBackKeyPressed() override;

private:
    void goToStatus(const Unit& unit);

    Callback backCallback;
};

}
