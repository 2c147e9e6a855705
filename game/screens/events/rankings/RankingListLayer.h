/*
 * Lists riders in a scroll view with rows that are reused while scrolling. init takes the size of
 * one sample row for all of them, centres the rows in the view and hands the entries to the base.
 * The base asks getItem for a row when it needs one, and scrollToIndex works out its position from
 * the same row size.
 */
#pragma once

#include "game/screens/events/rankings/RankingRowNode.h"
#include "game/ui/grid/GridViewLayer.h"
#include "game/ui/scroll/FastScrollView.h"

namespace korvan {

// The riders of a ranking by rank, each in a `Row`.
template <class Row>
class RankingListLayer : public ListViewLayer<std::shared_ptr<typename Row::Entry>> {
public:
    using Entry = std::shared_ptr<typename Row::Entry>;
    using Entries = std::vector<Entry>;

    static engine::Ref<RankingListLayer> create(const AssetToken& token, FastScrollView* view, Entries entries)
    {
        return engine::create<RankingListLayer>(token, view, std::move(entries));
    }

    bool init(const AssetToken& granted, FastScrollView* newView, Entries entries)
    {
        token = granted;
        view = newView;
        // This row only serves to be measured.
        itemSize = Row::create(token)->getContentSize();
        // A row of 600 in a view of 640 leaves 20 at the side and 10 above and below. A row wider
        // than the view gets no margin.
        const float margin = std::max((view->getContentSize().width - itemSize.width) / 2, 0.f);
        this->setOffsetX(margin);
        this->setOffsetTop(margin / 2);
        this->setOffsetBottom(margin / 2);
        this->setScroll(view);
        this->setData(std::move(entries));
        // Offsets, view and data are set before prepare.
        this->prepare();
        return true;
    }

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override
    {
        // A reused row still shows another rider, so setupNode has to overwrite everything that
        // differs between riders.
        const auto row = reused ? engine::Ref(static_cast<Row*>(reused)) : Row::create(token);
        row->setupNode(*this->items[index]);
        return row;
    }
    float getItemHeight() override { return itemSize.height; }

    // So that the row stands at the lower edge of the view.
    void scrollToIndex(int index, bool isAnimated)
    {
        const float height = this->getContentSize().height;
        const int rowsBelow = this->getItemCount() - 1 - index;
        const float below =
            rowsBelow > 0 ? itemSize.height * static_cast<float>(rowsBelow) + this->getOffsetBottom() : 0;
        // The scroll stops at the top of the list. With rows of 100, a lower offset of 10, a
        // height of 2020 and a view of 600, 9 rows below give 910, while 15 rows give 1510 and are
        // cut to 1420.
        const float highest = std::max(height - view->getContentSize().height, 0.f);
        view->scrollToPoint({ 0, -std::min(below, highest) }, isAnimated);
    }

private:
    AssetToken token;
    FastScrollView* view = nullptr;
    engine::Size itemSize;
};

using UserRankingListLayer = RankingListLayer<UserRankingNode>;
using TopRankingListLayer = RankingListLayer<TopRankingNode>;

}
