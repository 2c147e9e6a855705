#pragma once

#include "engine/base/Geometry.h"
#include "game/assets/AssetToken.h"
#include "game/screens/results/together/BattleResultParams.h"

namespace korvan {

class BikeWithStampNode;
class LayoutLoaderNode;

// The riders of a shared run, side by side on the road behind its result: they drive in and off, jump, and say the
// stamps that they send.
class ResultRiders {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const BattleResultParams& params);

    // In the places that the layout has for so many of them.
    ResultRiders(LayoutLoaderNode& layout, const AssetToken& token, const BattleResultParams& params);

    void driveIn() const;
    // Forever, a little to and fro.
    void drift() const;
    void driveOff() const;

    void hideNames() const;
    void showStamp(int playerNr, const std::string& stampId) const;
    // Reports from the top of the jump where the bike is, in world points; and at once 0, 0 for somebody unknown.
    void jump(int playerNr, std::function<void(engine::Point)> onTop) const;

private:
    struct Rider {
        int playerNr;
        BikeWithStampNode* bike;
    };

    BikeWithStampNode* findBike(int playerNr) const;

    LayoutLoaderNode& layout;
    std::vector<Rider> riders;
};

}
