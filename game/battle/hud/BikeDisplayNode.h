#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

#include <array>

namespace engine {
class QAVNode;
}

namespace korvan {

class BikeSkinMaster;

// A small living picture of one bike skin with its riders, wherever a bike is shown outside a run. It keeps no state
// of the game. Like a bike on its road it is drawn about the bottom left corner of its content, not within it.
//
//     auto bike = BikeDisplayNode::create(token, skin);
//     bike->setQavVisiblity(true, true, false, true);               // no smoke
class BikeDisplayNode : public engine::Node {
public:
    using Skin = std::shared_ptr<BikeSkinMaster>;

    static engine::Ref<BikeDisplayNode> create(const AssetToken& token, const Skin& skin)
    {
        return engine::create<BikeDisplayNode>(token, skin);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Skin& skin);
    bool init(const AssetToken& token, const Skin& skin);

    // While switched off, everything holds still.
    bool getDoUpdate() const { return doUpdate; }
    void setDoUpdate(bool value) { doUpdate = value; }
    // How fast each of them plays; 1 is the usual speed.
    void setUpdateRate(float bike, float heroine, float smoke, float accessory);
    void setQavVisiblity(bool bike, bool heroine, bool smoke, bool accessory);
    // The shadow on the ground, hidden at first.
    void visibleShadow(bool visible, float scale);

    void jump() { playPose("jump"); }
    void landing() { playPose("landing"); }

    void update(float seconds) override;

private:
    enum Kind { BIKE, HEROINE, ACCESSORY, SMOKE, KIND_COUNT }; // from back to front

    struct Part {
        engine::QAVNode* animation = nullptr; // null for a skin without it
        float rate = 1;
    };

    void addPart(Kind kind, engine::Ref<engine::QAVNode> animation, engine::Point place = {});
    void playPose(std::string_view label);

    std::array<Part, KIND_COUNT> parts;
    engine::Node* shadow = nullptr;
    bool doUpdate = true;
};

}
