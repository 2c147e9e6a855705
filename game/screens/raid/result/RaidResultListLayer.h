/*
 * Shows a list of raid places, for which the base class gets the data from init() and its rows
 * from makeRow().
 */
#pragma once

#include "game/screens/raid/result/RaidResultListNode.h"
#include "game/screens/raid/shared/RaidListLayer.h"

namespace korvan {

// The places of all who have ridden in a raid.
class RaidResultListLayer : public RaidListLayer<RaidResultListNode, RaidPlace> {
public:
    static engine::Ref<RaidResultListLayer> create(const AssetToken& token, const Items& places)
    {
        return engine::create<RaidResultListLayer>(token, places);
    }
    bool init(const AssetToken& granted, const Items& places)
    {
        // The base has to be set up with its layout before it is given data.
        if (!RaidListLayer::init(granted, Resources::Layout::RaidResultListInfo))
            return false;
        setData(places);
        return true;
    }

private:
    engine::Ref<RaidResultListNode> makeRow() override { return RaidResultListNode::create(token); }
};

}
