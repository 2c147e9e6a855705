#pragma once

#include "game/ui/unitbox/UnitFilter.h"
#include "game/ui/unitbox/UnitSort.h"
#include "game/ui/unitbox/explainEmptyList.h"

namespace korvan {

// A grid of units, which a dialog filters and, unless it has but one order, sorts. `Grid` shows the units, and
// `Controlable` keeps the choice.
template <class Grid, class Controlable>
class ControlableUnitGrid : public Grid, public Controlable {
public:
    using typename Controlable::FilterTypes;
    using typename Grid::Units;

    // Also scrolls to the top.
    void filterBy(const FilterTypes& types) override
    {
        Controlable::filterBy(types);
        this->scroll->scrollToTop();
    }

protected:
    void showChoice() override
    {
        Units shown = allUnits;
        UnitFilter::filter(shown, this->filterTypes);
        if constexpr (requires { this->sortType; })
            UnitSort::sort(shown, this->sortType, this->isInReverse);
        const char* reason = !shown.empty() ? "" : allUnits.empty() ? emptyBoxText : "dialog_filter_hides_all";
        this->setData(std::move(shown));
        this->fitScrollSize();
        explainEmptyList(*this, this->token, reason);
    }

    // For a list of what the player owns, which may have changed while another screen was open.
    void showAgain()
    {
        if (this->getShouldUpdateOnEnter()) {
            allUnits = this->calcBaseUnits();
            this->dropLostChecks();
        }
        showChoice();
    }

    const Units& getAllUnits() const override { return allUnits; }

    Units allUnits;
    const char* emptyBoxText = ""; // the key of what the list says when there is nothing to filter
};

}
