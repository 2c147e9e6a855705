#pragma once

#include "engine/graphics/nodes/NineSliceSprite.h"
#include "game/assets/AssetToken.h"
#include "game/ui/scroll/FastScrollView.h"

namespace korvan {

// The bar beside a vertical scroll view. Its knob follows the view and can be dragged. It appears as soon as the view
// knows how high its content is.
class VerticalScrollBar : public engine::Node {
public:
    static engine::Ref<VerticalScrollBar> create(const AssetToken& token, FastScrollView* view);
    static engine::Ref<VerticalScrollBar> create(const AssetToken& token, FastScrollView* view, float scrollHeight);
    static void getRequiredAssets(AssetNames& files);

    VerticalScrollBar(AssetToken token = nullptr, FastScrollView* view = nullptr);

    void setBarRect(const engine::Rect& rect);

    // The height of the view's content, as the view tells it.
    void setScrollHeight(float height);
    float getScrollHeight() const { return scrollHeight; }

    FastScrollView* getScrollView() const { return scrollView; }
    engine::NineSliceSprite* getScrollBarBg() const { return scrollBarBg; }
    engine::NineSliceSprite* getScrollBarButton() const { return scrollBarButton; }
    float getScrollBarButtonHeight() const;

    bool getIsIgnoreTouch() const { return isIgnoreTouch; }
    void setIsIgnoreTouch(bool ignore) { isIgnoreTouch = ignore; }

    void update(float seconds) override;

private:
    void build();
    bool grabsKnob(const engine::Touch& touch) const;
    void dragKnob(float distance);

    AssetToken token;
    engine::Ref<FastScrollView> scrollView;
    engine::Ref<engine::NineSliceSprite> scrollBarBg;
    engine::Ref<engine::NineSliceSprite> scrollBarButton;
    float barHeight = 0;
    float scrollHeight = 0;
    bool isIgnoreTouch = false;
};

}
