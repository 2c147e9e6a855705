#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/orders/HomeOrder.h"

namespace korvan {

// One row of a mission list: who asks for what, the reward, and the progress, the receive button or the stamp.
class HomeOrderContentNode : public engine::Node {
public:
    using Order = std::shared_ptr<HomeOrder>;
    // The place is where the finger left the receive button, which may be scrolled partly out of sight.
    using GainCallback = std::function<void(Order order, engine::Point place)>;

    static engine::Ref<HomeOrderContentNode> create(const AssetToken& token, GainCallback onGainClicked);
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Order& order);
    bool init(const AssetToken& token, GainCallback onGainClicked);

    void updateHomeOrderContentNode(Order newOrder);
    const Order& getHomeOrder() const { return order; }

    // The blinking frame, in the colour of the row's category.
    void startSelectAction();
    void stopSelectAction();

private:
    void showState();
    void showPictures();
    void updateRestTime();
    void keepTouchLocation();

    AssetToken token;
    Order order;
    engine::Ref<LayoutLoaderNode> layout;
    engine::Point touchLocation;
};

}
