#pragma once

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/ui/grid/GridViewLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/RichLabel.h"

namespace korvan {

// A list of the raids' screens. Its rows are nodes of the class `Row`, which have a `show(item)` and all the size of
// one layout.
template <class Row, class Item>
class RaidListLayer : public ListViewLayer<std::shared_ptr<Item>> {
public:
    using Items = std::vector<std::shared_ptr<Item>>;

    bool init(const AssetToken& granted, Resources::Layout rowLayout)
    {
        token = granted;
        rowSize = loadLayout(token, rowLayout)->getContentSize();
        this->setCascadeOpacityEnabled(true);
        return GridBase::init();
    }

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override
    {
        engine::Ref<Row> row = reused ? engine::Ref(static_cast<Row*>(reused)) : makeRow();
        row->show(this->items[index]);
        return row;
    }
    float getItemWidth() override { return rowSize.width; }
    float getItemHeight() override { return rowSize.height; }

    // With as much room above and below the rows as beside them. Without rows it shows the notice of that key.
    void fillView(FastScrollView& view, VerticalScrollBar& bar, const char* emptyNoticeKey = "")
    {
        const float margin = std::max(0.f, (view.getContentSize().width - rowSize.width) / 2);
        this->setOffsetX(margin);
        this->setOffsetTop(margin);
        this->setOffsetBottom(margin);
        this->setScroll(&view);
        this->setData(this->items);
        this->prepare();
        view.getScrollLayer()->addChild(this);
        this->fitScrollSize();
        view.scrollToTop();
        bar.setVisible(!this->items.empty());
        if (this->items.empty())
            addNotice(tableText(emptyNoticeKey), view.getContentSize().center());
    }

protected:
    virtual engine::Ref<Row> makeRow() = 0;

    AssetToken token;

private:
    void addNotice(const std::string& text, engine::Point place)
    {
        constexpr float SCALE = 0.75f;
        const auto notice =
            RichLabel::create(text, assetPath(token, Resources::Font::UI), engine::HorizontalAlignment::Center);
        notice->setScale(SCALE);
        notice->setAnchorPoint({ 0.5f, 0.5f });
        notice->setPosition(place);
        this->addChild(notice);
    }

    engine::Size rowSize;
};

}
