/*
 * Pairs the data of one line in a boss's resist list with the node that draws it. The list makes
 * the node once through create and hands it its data through show, which may be an info without a
 * resist.
 */
#pragma once

#include "game/assets/AssetToken.h"
#include "game/master/raids/bosses/RaidResistMaster.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// One row of a boss's resists; without a resist it is an empty line.
class RaidResistInfo {
public:
    explicit RaidResistInfo(std::shared_ptr<RaidResistMaster> resist = nullptr)
        : resist(std::move(resist))
    {
    }
    // Null for an empty line, so check it before use.
    const std::shared_ptr<RaidResistMaster>& getResistMaster() const { return resist; }

private:
    std::shared_ptr<RaidResistMaster> resist;
};

class RaidEventDialogContentNode : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<RaidEventDialogContentNode> create(const AssetToken& token)
    {
        return engine::create<RaidEventDialogContentNode>(token);
    }
    bool init(const AssetToken& token);
    void show(const std::shared_ptr<RaidResistInfo>& info);

private:
    LayoutLoaderNode* layout = nullptr;
};

}
