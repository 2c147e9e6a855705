#pragma once

#include "engine/controls/Control.h"
#include "engine/graphics/nodes/Sprite.h"

namespace engine {

// A switch of two states, as large as its mask, which is tapped or dragged. The thumb stands at the right when it is
// on; the on picture follows it on its left and the off picture on its right, seen through the mask. It starts on.
class ControlSwitch : public Control {
public:
    struct Parts {
        Ref<Sprite> mask;
        Ref<Sprite> on;
        Ref<Sprite> off;
        Ref<Sprite> thumb;
        Ref<Node> onLabel; // the labels may be left out
        Ref<Node> offLabel;
    };

    // Null when a picture is missing.
    static Ref<ControlSwitch> create(Parts parts) { return engine::create<ControlSwitch>(std::move(parts)); }
    bool init(Parts newParts);

    // A change sends ValueChanged, whoever makes it.
    bool isOn() const { return on; }
    void setOn(bool turnOn, bool animated = false);

    const Parts& getParts() const { return parts; }

protected:
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override;
    bool isScrolling(const Touch& touch) const override;

private:
    float getTravel() const;
    // From 0, off, to 1.
    void slideTo(float share);

    Parts parts;
    Ref<Node> strip;
    float slid = 1;
    bool on = true;
    bool isDragged = false;
};

}
