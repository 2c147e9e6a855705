#pragma once

#include "game/base/Resources.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"

#include <functional>
#include <vector>

namespace korvan {

// A switch of a filter page: two buttons in one place, of which the lit one shows while any of its types is chosen.
template <class FilterType>
struct FilterSwitch {
    int lit;
    int gray;
    std::vector<FilterType> types;
};

// The switches of a layout. It is a constant table, which outlives the pages.
template <class FilterType>
struct FilterPanel {
    Resources::Layout layout;
    int clearButton;
    std::vector<FilterSwitch<FilterType>> switches;
};

template <class FilterType>
void showFilters(LayoutLoaderNode& root, const FilterPanel<FilterType>& panel, const std::vector<FilterType>& chosen)
{
    for (const auto& [lit, gray, types] : panel.switches) {
        bool isOn = std::ranges::find_first_of(chosen, types) != chosen.end();
        root.child(lit)->setVisible(isOn);
        root.child(gray)->setVisible(!isOn);
    }
}

// What the buttons of a filter page ask and report.
template <class FilterType>
struct FilterHandlers {
    using Types = std::vector<FilterType>;

    std::function<bool()> isListening;
    std::function<Types()> getChosen;
    std::function<void(const Types&)> onChanged;
};

// Brings the page to life. Types that it doesn't offer stay chosen until everything is cleared.
template <class FilterType>
void offerFilters(
    LayoutLoaderNode& root, const FilterPanel<FilterType>& panel, const FilterHandlers<FilterType>& handlers)
{
    using Types = std::vector<FilterType>;

    auto onTap = [&](int tag, std::function<void(Types&)> change) {
        auto* button = root.child<Button>(tag);
        button->enableDoubleTapPrevension(false);
        button->addTapHandler([&root, &panel, handlers, change = std::move(change)] {
            if (!handlers.isListening())
                return;
            MenuSound::play(MenuSound::DECIDE01);
            Types chosen = handlers.getChosen();
            change(chosen);
            showFilters(root, panel, chosen);
            handlers.onChanged(chosen);
        });
    };
    auto remove = [](Types& chosen, const Types& types) {
        std::erase_if(chosen, [&](FilterType type) { return std::ranges::find(types, type) != types.end(); });
    };

    onTap(panel.clearButton, [](Types& chosen) { chosen.clear(); });
    for (const auto& [lit, gray, types] : panel.switches) {
        onTap(lit, [remove, types](Types& chosen) { remove(chosen, types); });
        onTap(gray, [types](Types& chosen) { chosen.insert(chosen.end(), types.begin(), types.end()); });
    }
    showFilters(root, panel, handlers.getChosen());
}

}
