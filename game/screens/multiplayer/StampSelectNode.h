#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

class LayoutLoaderNode;
class StampMaster;

// A tray of stamps that a screen lays on itself. A switch opens and closes it, and it hands on each stamp that the
// player taps. Sending and showing it is the screen's business:
//
//     auto stamps = StampSelectNode::create(token);
//     stamps->setPressedCallback([this](const StampSelectNode::Stamp& stamp) { send(stamp->getId()); });
//     place->addChild(stamps);
class StampSelectNode : public engine::Node {
public:
    using Stamp = std::shared_ptr<StampMaster>;
    using PressedCallback = std::function<void(Stamp)>;

    static engine::Ref<StampSelectNode> create(const AssetToken& token)
    {
        return engine::create<StampSelectNode>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    const PressedCallback& getPressedCallback() const { return pressedCallback; }
    void setPressedCallback(PressedCallback callback) { pressedCallback = std::move(callback); }

    // Where a touch is meant for the tray, in the world: for a screen that goes on at a touch anywhere else.
    engine::Rect getTouchedArea() const;

private:
    void addStamps();
    void addSwitch(int tag);
    void setOpen(bool open);
    int findStamp(engine::Point place) const;
    bool beginTouch(const engine::Touch& touch);
    void endTouch(const engine::Touch& touch);

    AssetToken token;
    LayoutLoaderNode* layout = nullptr;
    std::vector<Stamp> stamps; // no more than there are places for
    PressedCallback pressedCallback;
    bool isOpen = false;
    int pressed = -1;
};

}
