#pragma once

#include "engine/controls/ControlSwitch.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <functional>
#include <vector>

namespace korvan {

// A layout that offers orders: where it has the buttons and the place of the switch that turns the order round.
struct SortPanel {
    Resources::Layout layout;
    int orderSwitch; // an empty node, which gets the switch in its middle
    int firstButton; // the others have the tags that follow
    int firstCaption; // every second tag from here; NO_TAG when the layout itself writes the captions
    int buttonCount;
};

// One order of a panel, in the order of its buttons.
template <class SortType>
struct SortChoice {
    const char* captionKey;
    SortType type;
};

void addSortPanelAssets(AssetNames& files, const SortPanel& panel);

// Loads the panel with its switch: up for the reversed order. Its buttons still do nothing.
engine::Ref<LayoutLoaderNode> createSortPanel(
    const AssetToken& token, const SortPanel& panel, bool inReverse, std::function<void(bool inReverse)> onTurned);

// Hides a button that has no order, and its caption.
void hideSortButton(LayoutLoaderNode& root, const SortPanel& panel, int index);

// Gives each button its caption and its order, and hides the rest.
template <class SortType>
void offerOrders(LayoutLoaderNode& root, const SortPanel& panel, const std::vector<SortChoice<SortType>>& choices,
    const std::function<void(SortType)>& onChosen)
{
    int index = 0;
    for (const auto& [captionKey, type] : choices) {
        if (panel.firstCaption != engine::Node::NO_TAG)
            root.write(panel.firstCaption + 2 * index, tableText(captionKey));
        root.onTap(panel.firstButton + index, [onChosen, type] {
            MenuSound::play(MenuSound::DECIDE01);
            onChosen(type);
        });
        ++index;
    }
    for (; index < panel.buttonCount; ++index)
        hideSortButton(root, panel, index);
}

}
