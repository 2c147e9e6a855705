#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/ui/animation/StampPlace.h"

#include <optional>

namespace korvan {

class BikeDisplayNode;
class BikeSkinMaster;
class LayoutLoaderNode;

// One player's bike on the result of a shared run. It can jump, and say a stamp.
class BikeWithStampNode : public engine::Node {
public:
    using Skin = std::shared_ptr<BikeSkinMaster>;

    static engine::Ref<BikeWithStampNode> create(const AssetToken& token, const Skin& skin)
    {
        return engine::create<BikeWithStampNode>(token, skin);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token, const Skin& skin);

    BikeDisplayNode* getBike() const { return bike; }

    // Ignored while another one shows, and for a stamp that this version doesn't know.
    void showStamp(const std::string& stampId);
    void hideStamp();

    // At the top of the jump it reports where the bike is, in world points; and at once 0, 0 while it already jumps.
    void jump(std::function<void(engine::Point)> onTop);

    void update(float seconds) override;

private:
    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;
    BikeDisplayNode* bike = nullptr;
    std::optional<StampPlace> stamp;
    bool isJumping = false;
};

}
