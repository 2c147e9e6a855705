/*
 * Lays out lines of unequal height and has nodes made for those near the window. init measures
 * each kind once, show adds the heights up into the bottoms of the lines, and both the search for
 * visible lines and the placing of cells read these sums.
 */
#include "game/screens/gacha/rates/GachaProvisionPercentageLayer.h"

#include "game/ui/scroll/FastScrollView.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {
constexpr float TOP_MARGIN = 20;
constexpr float GAP = 1;
constexpr float PART_GAP = 20;
constexpr float BOTTOM_MARGIN = 30;
}

bool GachaProvisionPercentageLayer::init(const AssetToken& granted, FastScrollView* scrollView)
{
    token = granted;
    view = scrollView;
    viewHeight = view->getContentSize().height;
    view->getScrollLayer()->addChild(this);

    auto sample = make<GachaRateRow>(token);
    for (int kind = 0; kind < GachaRateLine::COUNT; ++kind)
        heights[kind] = sample->getLayout(static_cast<GachaRateLine::Kind>(kind)).getContentSize().height;
    // The measured row has a layout of each kind by now, so it is kept for reuse.
    addToPool(std::move(sample));
    return true;
}

void GachaProvisionPercentageLayer::show(std::shared_ptr<const GachaProvisions> shown)
{
    refresh(); // the rows lose their lines
    // Held as long as the lines are, because they point at items inside it.
    provisions = std::move(shown);
    lines = listRates(*provisions);
    bottoms.clear();
    float y = TOP_MARGIN;
    for (const GachaRateLine& line : lines) {
        // With heights 40 and 30, the first line ends at 20 + 40 + 1 = 61 and the second at 92, or
        // at 111 if it begins a part.
        y += heights[line.kind] + (line.beginsPart ? PART_GAP : GAP);
        bottoms.push_back(y);
    }
    // Never lower than the window, so a short list still starts at its top.
    setContentSize({ view->getContentSize().width, std::max(y + BOTTOM_MARGIN, viewHeight) });
    view->setScrollSize(getContentSize());
    view->scrollToTop();
}

Ref<Node> GachaProvisionPercentageLayer::getItem(Node* reused, int index)
{
    Ref<GachaRateRow> row = reused ? Ref(static_cast<GachaRateRow*>(reused)) : make<GachaRateRow>(token);
    row->show(lines[static_cast<size_t>(index)]);
    return row;
}

ScrollViewBase* GachaProvisionPercentageLayer::getScrollView() const
{
    return view;
}

GridBase::Lines GachaProvisionPercentageLayer::getLinesNearWindow()
{
    // Measured down from the top of the list: height 1000 and a layer at -600 give 400, so a
    // window of 400 spans 0 to 400.
    const float windowBottom = getContentSize().height + view->getScrollLayer()->getPositionY();
    const auto lineAt = [this](float y) {
        return static_cast<int>(std::ranges::lower_bound(bottoms, y) - bottoms.begin());
    };
    return { lineAt(windowBottom - viewHeight), lineAt(windowBottom) };
}

Point GachaProvisionPercentageLayer::getCellPosition(int, int line, int)
{
    // Nodes are placed upwards from the lower edge, while the bottoms count downwards: 61 in a
    // list of 500 becomes 439.
    return { 0, getContentSize().height - bottoms[static_cast<size_t>(line)] };
}

}
