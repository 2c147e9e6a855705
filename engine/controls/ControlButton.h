#pragma once

#include "engine/controls/Control.h"
#include "engine/graphics/nodes/NineSliceSprite.h"
#include "engine/text/Label.h"

#include <array>

namespace engine {

// A push button with a background and a title for each state; a state without its own shows the normal one's.
// Backgrounds and title are children. The button goes on working, unseen, when they are removed.
class ControlButton : public Control {
public:
    static Ref<ControlButton> create(Ref<NineSliceSprite> background = nullptr);

    NineSliceSprite* getBackground(ControlState state) const { return backgrounds[static_cast<int>(state)]; }
    void setBackground(ControlState state, Ref<NineSliceSprite> background);

    const std::string& getTitle(ControlState state) const { return titles[static_cast<int>(state)]; }
    void setTitle(ControlState state, const std::string& title);
    // Null until there is a title.
    Label* getTitleLabel() const { return titleLabel; }

    // The size of the button and of every background. Without one, it is as large as its normal background and title.
    Size getPreferredSize() const { return preferredSize.isEmpty() ? getContentSize() : preferredSize; }
    void setPreferredSize(Size size);

    // While highlighted, it is a little larger than it was.
    void setZoomOnTouchDown(bool zoom) { zooms = zoom; }

    void setHighlighted(bool highlight) override;
    void onExit() override;

protected:
    bool onTouchBegan(const Touch& touch) override;
    void onTouchMoved(const Touch& touch) override;
    void onTouchEnded(const Touch& touch) override;
    void onTouchCancelled(const Touch& touch) override;
    void onStateChanged() override { layOut(); }

private:
    static constexpr int STATE_COUNT = 4;

    void layOut();
    Size getNaturalSize() const;
    void zoomTo(float ratio);

    std::array<Ref<NineSliceSprite>, STATE_COUNT> backgrounds;
    std::array<std::string, STATE_COUNT> titles;
    Ref<Label> titleLabel;
    Size preferredSize;
    Size normalBackgroundSize;
    std::optional<Point> unzoomedScale;
    bool zooms = true;
    bool isFingerInside = false;
};

}
