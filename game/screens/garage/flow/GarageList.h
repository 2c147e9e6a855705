#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/grid/GridViewLayer.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/ScrollMemory.h"
#include "game/ui/unitbox/listenToCells.h"

namespace korvan {

// The base of the garage's lists and grids. A finger means the item under it as far as the list can be seen there, and
// a long press is no tap.
template <class Item>
class GarageList : public GridViewLayer<Item> {
public:
    using Callback = std::function<void(const Item&)>;

    bool init(const AssetToken& granted)
    {
        token = granted;
        this->setCascadeOpacityEnabled(true);
        listenToCells(*this,
            {
                .isListening = [this] { return this->isVisible(); },
                .onHeld = [this](int index, auto) { return report(longPressedCallback, index); },
                .onTapped = [this](
                                engine::Point location) { report(pressedCallback, this->getTouchedIndex(location)); },
            });
        return true;
    }

    // Into a layout's scroll view.
    void placeIn(engine::Node* holder)
    {
        auto* view = childOf<FastScrollView>(holder, VIEW);
        this->setScroll(view);
        view->getScrollLayer()->addChild(this);
        this->fitScrollSize();
        view->scrollToTop();
    }

    // For another number of items too. The list keeps its place, as far as it is long enough.
    void replaceItems(std::vector<Item> newItems)
    {
        keepPlace(*this->getScroll(), [&] {
            this->setData(std::move(newItems));
            this->fitScrollSize();
        });
    }

    void setPressedCallback(Callback callback) { pressedCallback = std::move(callback); }
    void setLongPressedCallback(Callback callback) { longPressedCallback = std::move(callback); }

protected:
    AssetToken token;

private:
    static constexpr int VIEW = 1;

    bool report(const Callback& callback, int index) const
    {
        if (!callback || index < 0)
            return false;
        callback(Item(this->items[index])); // a copy, since the answer may replace the items
        return true;
    }

    Callback pressedCallback;
    Callback longPressedCallback;
};

}
