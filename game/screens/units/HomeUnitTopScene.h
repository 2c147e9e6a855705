#pragma once

#include "game/screens/units/book/ProfileControlableSceneBase.h"

namespace korvan {

class Unit2;

// Where the player chooses who stands on the home: any unit that has ever been owned, or again the deck's leader.
class HomeUnitTopScene : public ProfileControlableSceneBase {
public:
    using Units = std::vector<std::shared_ptr<Unit2>>;

    // Fetches the pictures of all that can be chosen, and pushes the scene.
    static void open();

    static Units findAvailableUnits();
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Units& units);
    static engine::Ref<HomeUnitTopScene> create(const AssetToken& token, Units units)
    {
        return engine::create<HomeUnitTopScene>(token, std::move(units));
    }
    bool init(const AssetToken& assets, Units units);

private:
    static void putOnHome(const Unit2& unit);
};

}
