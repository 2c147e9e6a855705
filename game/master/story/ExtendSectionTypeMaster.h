#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// Marks a section as one of a special kind, with the id of the row that goes with that kind.
class ExtendSectionTypeMaster : public JsonRow<ExtendSectionTypeMaster, MasterTypes::TYPE_EXTEND_SECTION_TYPE> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getType() const { return text("type"); }
    std::string getMasterId() const { return text("master_id"); }
};

}
