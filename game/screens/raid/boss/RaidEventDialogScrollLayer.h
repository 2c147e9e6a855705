/*
 * Lists the resists of a boss in order of their ids and pads a short list with blank rows. The
 * order is settled first, then the padding, and the result goes to the base list, which gets its
 * nodes from makeRow.
 */
#pragma once

#include "game/base/sortedByNumber.h"
#include "game/screens/raid/boss/RaidEventDialogContentNode.h"
#include "game/screens/raid/shared/RaidListLayer.h"

namespace korvan {

// What a boss withstands. Empty lines fill a short list up, so that the frame looks the same for every boss.
class RaidEventDialogScrollLayer : public RaidListLayer<RaidEventDialogContentNode, RaidResistInfo> {
public:
    static constexpr size_t FEWEST_ROWS = 9;

    static void getRequiredAssets(AssetNames& files) { RaidEventDialogContentNode::getRequiredAssets(files); }
    static engine::Ref<RaidEventDialogScrollLayer> create(const AssetToken& token, const Items& resists)
    {
        return engine::create<RaidEventDialogScrollLayer>(token, resists);
    }

    bool init(const AssetToken& token, Items resists)
    {
        if (!RaidListLayer::init(token, Resources::Layout::RaidEventTopModalResistList))
            return false;
        // Must come before the padding: the key reads the id through the resist, which is null in
        // an empty line.
        resists =
            sortedByNumber(std::move(resists), [](const auto& resist) { return resist->getResistMaster()->getId(); });
        // Three resists get six empty lines, nine or more get none, and an empty list stays empty.
        while (!resists.empty() && resists.size() < FEWEST_ROWS)
            resists.push_back(std::make_shared<RaidResistInfo>());
        setData(std::move(resists));
        return true;
    }

private:
    engine::Ref<RaidEventDialogContentNode> makeRow() override { return RaidEventDialogContentNode::create(token); }
};

}
