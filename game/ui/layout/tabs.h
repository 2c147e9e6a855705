#pragma once

#include "game/ui/layout/LayoutLoaderNode.h"

#include <initializer_list>
#include <iterator>
#include <optional>

namespace korvan {

// A tab of a layout, by the tags of its nodes. A screen's own rows may have more to them.
//
//     constexpr TabTags TABS[] = { { 21, { 20 }, { 21 } }, { 19, { 18 }, { 19 } } };
struct TabTags {
    int button; // where a touch means this tab
    std::initializer_list<int> open; // what shows while it is the open one
    std::initializer_list<int> closed; // what shows while another is

    void show(LayoutLoaderNode& layout, bool isOpen) const;
    void hide(LayoutLoaderNode& layout) const;
    bool isShown(LayoutLoaderNode& layout) const;
    // Nowhere while it is hidden.
    bool isAt(LayoutLoaderNode& layout, engine::Point location) const;
};

// Shows one of the tabs as open, by its index or enumerator, and the others as closed.
void markOpenTab(LayoutLoaderNode& layout, const auto& tabs, auto open)
{
    for (size_t index = 0; index < std::size(tabs); ++index)
        tabs[index].show(layout, index == static_cast<size_t>(open));
}

// The index of the tab at a point of the screen.
std::optional<size_t> findTabAt(LayoutLoaderNode& layout, const auto& tabs, engine::Point location)
{
    for (size_t index = 0; index < std::size(tabs); ++index) {
        if (tabs[index].isAt(layout, location))
            return index;
    }
    return std::nullopt;
}

}
