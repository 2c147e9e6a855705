/*
 * Gives access to the texts, link and schedule id of an advertisement, each read from its row by
 * key; checking the schedule is left to the caller.
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// An advertisement for another game.
class XPromoMaster : public JsonRow<XPromoMaster, MasterTypes::TYPE_X_PROMO> {
public:
    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::string getTitle() const { return text("title"); }
    std::string getMessage() const { return text("message"); }
    std::string getButton() const { return text("button"); }
    std::string getUrl() const { return text("url"); }
    std::string getScheduleId() const { return text("schedule_id"); }
};

}
