#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/ui/thumbnails/BikePartsThumbnailNode.h"

#include <optional>

namespace korvan {

class TreasureBox;
class Unit2;

// A unit or a part of a bike that the run has brought, or a box that was picked up on the road, under a cover in the
// colour of its worth.
class BikeResultRewardNode : public engine::Node {
public:
    using Callback = std::function<void()>;
    using RewardCallback = std::function<void(int hc, int sc1, int sc2)>;
    using Unit = std::shared_ptr<Unit2>;
    using Box = std::shared_ptr<TreasureBox>;
    using Part = BikePartsThumbnailNode::Subject;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);

    // Null for a unit or a box that can't be shown: one that the tables don't know, or that holds nothing.
    static engine::Ref<BikeResultRewardNode> create(const AssetToken& token, Unit unit, bool isFirstGained);
    static engine::Ref<BikeResultRewardNode> create(const AssetToken& token, Box box);
    static engine::Ref<BikeResultRewardNode> create(const AssetToken& token, const Part& part);
    bool init(const AssetToken& token, const std::string& coverImage);

    // Learns what a box holds as it opens.
    void setUpdateRewardNodeCallback(RewardCallback callback) { onReward = std::move(callback); }
    // Of its currencies a box tells only the first.
    static void report(const TreasureBox& box, const RewardCallback& callback);

    void startAnimation(Callback onOpened);
    // Opens it at once, and quietly.
    void skipAnimation();

private:
    void open();
    void showUnit();
    void showPart();
    void showBox();
    void addContent(engine::Ref<engine::Node> content);

    AssetToken token;
    Unit unit;
    Box box;
    std::optional<Part> part;
    bool isFirstGained = false;
    bool hasStarted = false;
    engine::Ref<engine::Sprite> cover; // null once it is open
    RewardCallback onReward;
    Callback onOpened;
};

}
