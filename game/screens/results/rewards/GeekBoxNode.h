#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/base/Json.h"
#include "game/ui/thumbnails/BikePartsThumbnailNode.h"

namespace korvan {

class QuestReward;
class Unit2;

// A closed box with a unit or a part of a bike in it, which jumps out when the box opens.
//
//     auto box = GeekBoxNode::createFromJson(token, reward);
//     box->openAnimation(showNext);
class GeekBoxNode : public engine::Node {
public:
    enum class BoxType { NORMAL, RED, BLUE, GREEN, PURPLE };
    using Unit = std::shared_ptr<Unit2>;

    // By an element of an answer's "quest_reward". Null for a kind or an item that this version doesn't know.
    static engine::Ref<GeekBoxNode> createFromJson(const AssetToken& token, json_t* reward);
    static engine::Ref<GeekBoxNode> createFor(const AssetToken& token, const QuestReward& reward);
    static engine::Ref<GeekBoxNode> create(const AssetToken& token, BoxType type = BoxType::NORMAL)
    {
        return engine::create<GeekBoxNode>(token, type);
    }
    // Those of a normal box; whoever uses another adds its two pictures.
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);
    static void getRequiredContentAssets(AssetNames& files, json_t* reward);
    bool init(const AssetToken& token, BoxType type);

    // The contents and the mark stay.
    void setBoxType(BoxType type);
    void setContents(const Unit& unit);
    void setContents(const BikePartsThumbnailNode::Subject& part);
    void visibleBonus(bool isVisible) { bonus->setVisible(isVisible); }

    bool getIsMultiReward() const { return isMultiReward; }
    bool getIsLuckReward() const { return isLuckReward; }

    // Calls back when the lid is off; the contents land later.
    void openAnimation(std::function<void()> onOpened);

private:
    enum Tag { CLOSED, OPEN, CONTENTS, BONUS };

    void setContents(engine::Ref<engine::Node> thumbnail);

    AssetToken token;
    engine::Ref<engine::Sprite> closed;
    engine::Ref<engine::Sprite> open;
    engine::Ref<engine::Node> contents;
    engine::Ref<engine::Sprite> bonus;
    bool isMultiReward = false;
    bool isLuckReward = false;
};

}
