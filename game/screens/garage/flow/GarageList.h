#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/grid/GridViewLayer.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/ScrollMemory.h"

namespace korvan {

// The base of the garage's lists and grids. A finger means the item on which it came down, but a row only if it is also
// lifted there. A long press is no tap.
template <class Item>
class GarageList : public GridViewLayer<Item> {
public:
    using Callback = std::function<void(const Item&)>;

    bool init(const AssetToken& granted)
    {
        token = granted;
        this->setCascadeOpacityEnabled(true);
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

    void setPressedCallback(Callback callback)
    {
        this->setOnTouchCallback([=, this](engine::Node* cell, engine::Point location, const Item& item) {
            if (this->getColumnCount() > 1 || cell->getWorldBoundingBox().contains(location))
                callback(item);
        });
    }

    void setLongPressedCallback(Callback callback)
    {
        this->setOnLongTouchCallback([=, this](auto*, auto, const Item& item) {
            this->dropTouch();
            callback(item);
        });
    }

protected:
    AssetToken token;

private:
    static constexpr int VIEW = 1;
};

}
