#pragma once

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/Press.h"

#include <span>

namespace engine {
class Label;
}

namespace korvan {

class FastScrollView;

// Stacks ready-made nodes in a scroll view, the first at the top, and reports taps and long presses on them.
// Every node stays alive, so it suits short lists; long ones belong in a grid view.
// Create it, call setupScroll, then setupList.
class MenuListLayer : public engine::ColorLayer {
public:
    using Nodes = std::vector<engine::Ref<engine::Node>>;
    using SelectedCallback = std::function<void(int index, engine::Node* item, const engine::Point& location)>;
    using LongPressedCallback = std::function<bool(int index, engine::Node* item)>;

    static engine::Ref<MenuListLayer> create(const AssetToken& token) { return engine::create<MenuListLayer>(token); }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // Puts the list into the view.
    void setupScroll(FastScrollView* view);

    // In place of what it listed before. It begins at its top, or stays where the player has scrolled to.
    void setupList(Nodes nodes, bool scrollsToTop) { updateList(std::move(nodes), scrollsToTop); }
    void updateList(Nodes nodes, bool scrollsToTop);
    void updateItemsPosition(bool scrollsToTop);
    const Nodes& getItems() const { return items; }
    engine::Size getScrollContentSize() const { return scrollContentSize; }

    // One line under the last node.
    void setHelpMessage(const std::string& message);

    // What stays free above the first node, below the last and between two.
    struct Margins {
        float top = 15;
        float bottom = 35;
        float between = 5;
    };

    // These take effect at the next layout.
    void setMargins(Margins free) { margins = free; }
    bool getAnchorBottomLeft() const { return anchorBottomLeft; }
    void setAnchorBottomLeft(bool bottomLeft) { anchorBottomLeft = bottomLeft; }
    engine::Node* getTopMargin() const { return topMargin; }
    void setTopMargin(engine::Ref<engine::Node> node) { topMargin = std::move(node); }

    // The node that shows at a point of the scene, or -1.
    int getTouchedIndex(engine::Point location) const;
    void scrollToIndex(int index, bool animated);

    // After a tap the list takes no touch for a second. A locked menu row shows its message instead. A long press that
    // the callback has no answer to (false) is a slow tap.
    const SelectedCallback& getOnSelectedCallback() const { return onSelectedCallback; }
    void setOnSelectedCallback(SelectedCallback callback) { onSelectedCallback = std::move(callback); }
    const LongPressedCallback& getOnLongPressedCallback() const { return onLongPressedCallback; }
    void setOnLongPressedCallback(LongPressedCallback callback) { onLongPressedCallback = std::move(callback); }
    bool getTouchEnabledForWhile() const { return touchEnabledForWhile; }
    void setTouchEnabledForWhile(bool enable) { touchEnabledForWhile = enable; }

    void onEnter() override;

private:
    static constexpr int NONE = -1;

    float roomFor(const engine::Node* node) const;
    float roomFor(std::span<const engine::Ref<engine::Node>> nodes) const;
    float getBottomMargin() const;
    bool beginTouch(const engine::Touch& touch);
    void endTouch(const engine::Touch& touch);
    void lockSelection();

    AssetToken token;
    FastScrollView* scrollView = nullptr;
    Nodes items;
    Margins margins;
    engine::Ref<engine::Node> topMargin;
    engine::Label* helpLabel = nullptr;
    engine::Size scrollContentSize;
    SelectedCallback onSelectedCallback;
    LongPressedCallback onLongPressedCallback;
    Press press{ *this };
    int pressedIndex = NONE;
    bool selectionLocked = false;
    bool touchEnabledForWhile = true;
    bool anchorBottomLeft = false;
};

}
