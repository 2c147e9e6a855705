#pragma once

#include "game/screens/units/book/UnitProfileDetailItemNode.h"
#include "game/ui/grid/GridViewLayer.h"

namespace korvan {

// A tab that is a list of lines. The page decides which finger is meant for it, since the tabs share one place.
class UnitProfileRowsLayer : public ListViewLayer<UnitProfileDetailItemNode::Entry> {
public:
    using Callback = std::function<void()>;
    using Entry = UnitProfileDetailItemNode::Entry;

    static void getRequiredAssets(AssetNames& files) { UnitProfileDetailItemNode::getRequiredAssets(files); }
    bool init(const AssetToken& granted);

    // False when no line is there.
    bool onTouchBeganItemNode(engine::Point location);
    void onTouchEndItemNode();
    void onTouchCancelledItemNode();

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemHeight() override { return rowHeight; }

protected:
    void showIn(FastScrollView* view, std::vector<Entry> entries);

    AssetToken token;

private:
    engine::Ref<UnitProfileDetailItemNode> touchedRow;
    float rowHeight = 0;
};

}
