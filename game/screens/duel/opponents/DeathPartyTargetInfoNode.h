#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class DeathPartyMatchingTarget;

// One rival in the list: a number, the name, the streak and the medals.
class DeathPartyTargetInfoNode : public engine::Node {
public:
    using Target = std::shared_ptr<DeathPartyMatchingTarget>;

    // Without a rival it says that there is none.
    static engine::Ref<DeathPartyTargetInfoNode> create(
        const AssetToken& token, const std::string& duelId, int number, const Target& target)
    {
        return engine::create<DeathPartyTargetInfoNode>(token, duelId, number, target);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::string& duelId, int number, const Target& target);

    // A blinking mark: a win would exchange all silver medals.
    void setReverseChance(bool isShown);

private:
    engine::Ref<LayoutLoaderNode> layout;
};

}
