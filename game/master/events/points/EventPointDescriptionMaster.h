#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/events_rows.h"

namespace korvan {

// The text beside one part of an event-point reward.
class EventPointDescriptionMaster : public PackedRow<EventPointDescriptionMaster, rows::EventPointDescription> {
public:
    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    std::string getDescription() const { return row.description(); }
};

}
