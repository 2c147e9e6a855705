#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class LayoutLoaderNode;
class SupportedUser;
class UnitNode;

// One row of the supporter history: a player's leader, name and rank, and when they last played.
class HomeSupportUserNode : public engine::Node {
public:
    static engine::Ref<HomeSupportUserNode> create(const AssetToken& token)
    {
        return engine::create<HomeSupportUserNode>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const SupportedUser& user);
    bool init(const AssetToken& token);

    void setSupportedUser(const SupportedUser& user);
    UnitNode* getUnitNode() const { return unitNode; }

private:
    LayoutLoaderNode* node = nullptr;
    UnitNode* unitNode = nullptr;
};

}
