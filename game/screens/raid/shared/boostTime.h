#pragma once

#include "engine/actions/Actions.h"
#include "engine/scene/Node.h"
#include "game/master/raids/RaidCampaignMaster.h"

namespace korvan {

// A screen's mark for boost time breathes while that runs, and else isn't there.
inline void showBoostTime(engine::Node* mark)
{
    using namespace engine::actions;
    if (RaidCampaignMaster::isBoostTime())
        mark->runAction(forever(sequence({ fadeTo(1, 64), fadeTo(1, 255) })));
    else
        mark->setVisible(false);
}

}
