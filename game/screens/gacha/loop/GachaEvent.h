#pragma once

#include <string>

namespace korvan {

// What has happened on the gacha screens. GachaEventController says what follows from it.
struct GachaEvent {
    enum Event {
        DONE_INITIALIZATION,

        // The gems have changed, and the header has shown that.
        UPDATE_POCKET,
        UPDATED_POCKET,

        // The row of gachas: by its arrows, by a swipe, and what it has come to. The first carries the new place.
        CHANGE_CONTENT_NODE,
        GO_PREVIOUS_CONTENT_NODE,
        GO_NEXT_CONTENT_NODE,
        MOVE_CONTENT_NODE_BY_ARROW,
        MOVE_CONTENT_NODE_BY_SWIPE,
        WAIT_TO_MOVE_CONTENT_NODE,
        CHANGED_CONTENT_NODE,

        // The details of a gacha
        TOUCH_MORE_DETAIL_BUTTON,
        WAIT_TO_DISMISS_MORE_DETAIL_VIEW,
        DISMISS_MORE_DETAIL_VIEW,
        DISMISSED_MORE_DETAIL_VIEW,

        // The rates, by the button of a gacha or from a web page
        TOUCH_PROVISION_PERCENTAGE_BUTTON,
        TOUCH_WEB_PROVISION_PERCENTAGE_BUTTON,

        // The list of a plan's gachas. A touch on one carries its id.
        WAIT_TO_TAP_GACHA_LIST_ITEM,
        DISMISSED_GACHA_PLAN_LIST_DIALOG,
        TOUCH_GACHA_PLAN_LIST_NODE,

        // The dialog of the rates
        WAIT_TO_CONTROL_PROVISION_PERCENTAGE_DIALOG,
        WILL_DISMISS_PROVISION_PERCENTAGE_DIALOG,
        DISMISSED_PROVISION_PERCENTAGE_DIALOG_AND_SHOW_PLAN_LIST_NODE,
        DISMISSED_PROVISION_PERCENTAGE_DIALOG_AND_SHOW_CONTENT_NODE,
        TOUCH_GACHA_NORMAL_PROBABILITY_TAB,
        TOUCH_GACHA_FIXED_PROBABILITY_TAB,
        WAIT_TO_TAP_PROBABILITY_TAB,
        WAIT_TO_TAP_PROBABILITY_FULL,

        // The header
        TOUCH_BACK_BUTTON,
        TOUCH_HOME_BUTTON,
    };

    GachaEvent(Event event, int intValue = -1)
        : event(event)
        , intValue(intValue)
    {
    }
    GachaEvent(Event event, std::string stringValue)
        : event(event)
        , stringValue(std::move(stringValue))
    {
    }
    bool operator==(const GachaEvent&) const = default;

    Event event;
    int intValue = -1;
    std::string stringValue;
};

}
