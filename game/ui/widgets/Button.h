#pragma once

#include "engine/controls/ControlButton.h"

namespace korvan {

// The push button of every screen. After a release it ignores touches for a second, so that a double tap opens
// nothing twice; and it can take the shape of its picture.
class Button : public engine::ControlButton {
public:
    static engine::Ref<Button> create(engine::Ref<engine::NineSliceSprite> background = nullptr);

    void enableDoubleTapPrevension(bool enable) { doubleTapPrevension = enable; }
    void disableButtonForWhile();

    // Switched on, only the pixels of the normal background that aren't fully transparent can be pressed.
    void enableCustomTouchInside(bool enable) { customTouchInside = enable; }
    void setBackgroundNormalSpritePath(const std::string& path);

    bool isTouchInside(const engine::Touch& touch) const override;
    void setHighlighted(bool highlight) override;
    void onEnter() override;

    // Both are optional: the first decides which highlight is applied, the second is told of it.
    std::function<bool(Button*, bool requested)> highlightFilter;
    std::function<void(Button*, bool applied)> onHighlightChanged;

protected:
    ~Button() override;

    bool onTouchBegan(const engine::Touch& touch) override;
    void onTouchMoved(const engine::Touch& touch) override;
    void onTouchEnded(const engine::Touch& touch) override;

private:
    struct Shape;

    bool isGuarded() const { return temporarilyDisabled && doubleTapPrevension; }

    std::string backgroundNormalSpritePath;
    mutable std::shared_ptr<const Shape> shape; // decoded at the first touch that needs it
    bool temporarilyDisabled = false;
    bool doubleTapPrevension = true;
    bool customTouchInside = false;
};

}
