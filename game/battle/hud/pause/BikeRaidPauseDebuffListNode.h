#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class BikeBuff;

// One debuff of the boss in a raid's pause menu, with the time or the uses that it has left.
class BikeRaidPauseDebuffListNode : public engine::Node {
public:
    static engine::Ref<BikeRaidPauseDebuffListNode> create(const AssetToken& token, const BikeBuff& buff)
    {
        return engine::create<BikeRaidPauseDebuffListNode>(token, buff);
    }
    static void getRequiredAssets(AssetNames& names);
    bool init(const AssetToken& token, const BikeBuff& buff);
};

}
