/*
 * Does the part of a sort dialog that is the same for every kind of order: it names the assets,
 * loads the layout with its switch and hides spare buttons. offerOrders in the header then works
 * on the root that createSortPanel returns.
 */
#include "game/ui/unitbox/dialogs/sortPanel.h"

#include "game/assets/assetPath.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/optionSwitch.h"

namespace korvan {

using namespace engine;

namespace {
constexpr SwitchLook ORDER_SWITCH{ Resources::Image::ButtonSwitch01Ascending,
    Resources::Image::ButtonSwitch01Descending };
}

void addSortPanelAssets(AssetNames& files, const SortPanel& panel)
{
    addAssets(files, panel.layout, Resources::Font::UIStroke);
    addSwitchAssets(files, ORDER_SWITCH);
}

Ref<LayoutLoaderNode> createSortPanel(
    const AssetToken& token, const SortPanel& panel, bool inReverse, std::function<void(bool)> onTurned)
{
    auto root = loadLayout(token, panel.layout);
    addSwitch(token, *root->child(panel.orderSwitch), ORDER_SWITCH, inReverse, std::move(onTurned));
    return root;
}

void hideSortButton(LayoutLoaderNode& root, const SortPanel& panel, int index)
{
    // Buttons have consecutive tags, captions every second one: index 3 hides firstButton + 3 and
    // firstCaption + 6.
    root.child(panel.firstButton + index)->setVisible(false);
    if (panel.firstCaption != Node::NO_TAG)
        root.child(panel.firstCaption + 2 * index)->setVisible(false);
}

}
