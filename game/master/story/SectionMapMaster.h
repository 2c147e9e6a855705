/*
 * Wraps one packed row that groups sections: the text getters read the row at each call, while the
 * sections inside are looked up once, during construction, and then handed out by reference.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/quests_rows.h"
#include "game/master/story/SectionMaster.h"

namespace korvan {

// The sections that lie inside another, under the id of that one.
class SectionMapMaster : public PackedRow<SectionMapMaster, rows::SectionMap> {
public:
    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getDescription() const { return row.description(); }
    const std::vector<std::shared_ptr<SectionMaster>>& getSubSections() const { return subSections; }

private:
    std::vector<std::shared_ptr<SectionMaster>> subSections = getEach<SectionMaster>(row.sub_sections());
};

}
