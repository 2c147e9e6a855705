#pragma once

#include "game/ui/grid/GridViewLayer.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/unitbox/listenToCells.h"

namespace korvan {

// A grid of square cells of which a limited number can be ticked. It reports taps and long presses on cells, and on
// the extra first node, by the node itself.
template <class Item>
class LabBoxLayer : public GridViewLayer<Item> {
public:
    using NodeCallback = std::function<void(engine::Node* cell)>;

    static constexpr int DEFAULT_MAX_CHECKABLE = 10;

    bool init(FastScrollView* view, const std::vector<Item>& newItems)
    {
        this->setScroll(view);
        this->setOffsetX(18);
        this->setOffsetTop(10);
        this->setOffsetBottom(92);
        this->setData(newItems);
        this->prepare();
        listenToCells(*this,
            {
                .onHeld = [this](int index) { return report(onLongPressed, this->getCell(index)); },
                .onTapped = [this](engine::Point place) { report(onPressed, getTouchedNode(place)); },
                .tapsMayStray = true,
            });
        view->getScrollLayer()->addChild(this);
        showTop();
        return true;
    }

    void setOnPressed(NodeCallback callback) { onPressed = std::move(callback); }
    // What it does takes the place of the tap.
    void setOnLongPressed(NodeCallback callback) { onLongPressed = std::move(callback); }

    int getMaxCheckable() const { return maxCheckable; }
    void setMaxCheckable(int count) { maxCheckable = count; }
    // In the order of their ticks.
    const std::vector<Item>& getChecked() const { return checked; }
    bool isChecked(const Item& item) const { return std::ranges::find(checked, item) != checked.end(); }

    bool isFull() const { return std::ssize(checked) >= maxCheckable; }

    // Ticks the item, or takes its tick away. False, and no change, when the limit is reached.
    bool toggleCheck(const Item& item)
    {
        if (isChecked(item)) {
            uncheck(item);
            return true;
        }
        if (isFull())
            return false;
        checked.push_back(item);
        this->refresh();
        return true;
    }

    void uncheck(const Item& item)
    {
        std::erase(checked, item);
        this->refresh();
    }

    void clearChecked()
    {
        checked.clear();
        this->refresh();
    }

    // Also scrolls to the top.
    void setExtraFirstNode(engine::Ref<engine::Node> node)
    {
        VerticalGrid::setExtraFirstNode(std::move(node));
        showTop();
    }

    float getItemWidth() override { return 125; }
    float getItemHeight() override { return 125; }
    int getColumnCount() override { return 6; }

protected:
    std::vector<Item> checked;

private:
    engine::Node* getTouchedNode(engine::Point place) const
    {
        return this->isOnExtraFirstNode(place) ? this->getExtraFirstNode()
                                               : this->getCell(this->getTouchedIndex(place));
    }

    bool report(const NodeCallback& callback, engine::Node* touched)
    {
        // The callback may close the screen.
        const engine::Ref<LabBoxLayer> self = this;
        const engine::Ref<engine::Node> node = touched;
        if (!node || !callback)
            return false;
        callIfSet(callback, node.get());
        return true;
    }

    void showTop()
    {
        this->fitScrollSize();
        this->scroll->scrollToTop();
    }

    NodeCallback onPressed;
    NodeCallback onLongPressed;
    int maxCheckable = DEFAULT_MAX_CHECKABLE;
};

}
