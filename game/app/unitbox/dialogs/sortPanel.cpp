/*
 * Builds the part that sort dialogs have in common: a layout with a switch for the direction put
 * into it. A dialog first adds the panel's files to those it fetches, then creates the panel with
 * the token, and may then hide buttons that it has no use for.
 */
#include "game/app/unitbox/dialogs/sortPanel.h"

#include "game/assets/AssetFileUtils.h"
#include "game/base/callIfSet.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;
using Resources::Image::ButtonSwitch01Ascending;
using Resources::Image::ButtonSwitch01Descending;
using Resources::Image::ButtonSwitch01Frame;
using Resources::Image::ButtonSwitch01Mask;
using Resources::Image::ButtonSwitchThumb;

namespace {
Ref<Sprite> load(const AssetToken& token, Resources::Image image)
{
    return AssetFileUtils::getSprite(token, Resources::getPath(image));
}
}

// Has to name every file that createSortPanel loads: the layout and the five pictures of the
// switch.
void addSortPanelAssets(AssetNames& files, const SortPanel& panel)
{
    files.insert(Resources::getPath(panel.layout));
    for (auto image : { ButtonSwitch01Frame, ButtonSwitch01Mask, ButtonSwitch01Ascending, ButtonSwitch01Descending,
             ButtonSwitchThumb })
        files.insert(Resources::getPath(image));
}

Ref<LayoutLoaderNode> createSortPanel(
    const AssetToken& token, const SortPanel& panel, bool inReverse, std::function<void(bool)> onTurned)
{
    auto root = loadLayout(token, panel.layout);
    Node* holder = root->child(panel.orderSwitch);

    auto frame = load(token, ButtonSwitch01Frame);
    frame->setPosition(holder->getContentSize().center());
    holder->addChild(frame);

    auto orderSwitch = ControlSwitch::create({
        .mask = load(token, ButtonSwitch01Mask),
        .on = load(token, ButtonSwitch01Ascending),
        .off = load(token, ButtonSwitch01Descending),
        .thumb = load(token, ButtonSwitchThumb),
    });
    orderSwitch->setPosition(holder->getContentSize().center());
    orderSwitch->setOn(inReverse); // before it has a handler, since it reports every change
    // The handler belongs to the switch, so it holds a plain pointer to it; a counted reference
    // would keep the switch alive through itself.
    orderSwitch->addHandler(ControlEvent::ValueChanged,
        [onTurned = std::move(onTurned), control = orderSwitch.get()](
            Control&, ControlEvent) { callIfSet(onTurned, control->isOn()); });
    holder->addChild(orderSwitch);
    return root;
}

// Button tags follow one another, while caption tags are two apart: index 3 means firstButton + 3
// and firstCaption + 6. NO_TAG stands for a panel without captions. The index must belong to a
// button of the layout.
void hideSortButton(LayoutLoaderNode& root, const SortPanel& panel, int index)
{
    root.child(panel.firstButton + index)->setVisible(false);
    if (panel.firstCaption != Node::NO_TAG)
        root.child(panel.firstCaption + 2 * index)->setVisible(false);
}

}
