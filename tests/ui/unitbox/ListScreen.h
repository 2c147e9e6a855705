#pragma once

#include "game/ui/scroll/FastScrollView.h"
#include "tests/support/Screen.h"

// A screen with an empty scroll view in the place that lists of units have on theirs: six cells to a row.
class ListScreen : public support::Screen {
public:
    ListScreen()
    {
        view->setAnchorPoint({});
        view->setContentSize({ 806, 482 });
        view->setPosition({ 25, 21 });
        device.update("deck_box", R"([{ "id": "100000001", "deck1": { "leader": "1" } }])");
    }

    // Gives the player so many units, "1" and on, of the sample's first kinds, and takes all others away.
    void own(int count)
    {
        std::string rows;
        for (int id = 1; id <= 40; ++id) {
            rows += fmt::format(
                R"({}{{ "operation": "{}", "data": {{ "a": "{}", "g": "{}", "b": {}, "c": 1, "h": {} }} }})",
                id > 1 ? "," : "", id > count ? "delete" : "update", id, id % 30 + 1, id % 7 + 1, id == 2);
        }
        ASSERT_TRUE(device.receive(R"({ "unit_box": [)" + rows + "] }"));
    }

    // The middle of a cell, while the top of the list shows.
    static engine::Point placeOf(int cell)
    {
        return { 99 + 125 * static_cast<float>(cell % 6), 424 - 125 * static_cast<float>(cell / 6) };
    }

    engine::Ref<korvan::FastScrollView> view = add(korvan::FastScrollView::create());
};
