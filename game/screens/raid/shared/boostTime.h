#pragma once

#include "engine/actions/Actions.h"
#include "engine/scene/Node.h"
#include "game/master/raids/RaidCampaignMaster.h"

namespace korvan {

// A screen's mark for boost time breathes while that runs, and else isn't there. It may begin and end meanwhile.
inline void showBoostTime(engine::Node* mark)
{
    using namespace engine::actions;
    mark->runAction(forever(sequence({ fadeTo(1, 64), fadeTo(1, 255) })));
    const auto follow = [mark] { mark->setVisible(RaidCampaignMaster::isBoostTime()); };
    mark->schedule("followBoostTime", 1, follow);
    follow();
}

}
