#pragma once

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/ui/grid/GridViewLayer.h"
#include "tests/support/Stage.h"

#include <numeric>

namespace lists {

inline std::vector<int> countTo(int count)
{
    std::vector<int> numbers(count);
    std::iota(numbers.begin(), numbers.end(), 0);
    return numbers;
}

// Plain squares of 90 points, six to a row and 100 apart, each tagged with its item.
class NumberGrid : public korvan::GridViewLayer<int> {
public:
    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override
    {
        engine::Ref<engine::Node> cell = reused;
        if (!cell)
            cell = engine::ColorLayer::create({ 80, 160, 240, 255 }, { 90, 90 });
        cell->setTag(items[index]);
        ++fills;
        return cell;
    }

    float getItemWidth() override { return 100; }
    float getItemHeight() override { return 100; }
    int getColumnCount() override { return 6; }

    // Gives the grid its items, inside `view`, with the first row showing.
    void showIn(korvan::FastScrollView* view, int count)
    {
        setScroll(view);
        setData(countTo(count));
        prepare();
        view->getScrollLayer()->addChild(this);
        view->setScrollSize(getContentSize());
        view->scrollToTop();
    }

    int fills = 0;
};

// A view on the stage whose window reaches from (100, 100) to (700, 500).
template <class View>
engine::Ref<View> addView(support::Stage& stage)
{
    auto view = stage.add(View::create());
    view->setContentSize({ 600, 400 });
    view->setPosition({ 400, 300 });
    return view;
}

}
