#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/quests_rows.h"

#include <algorithm>

namespace korvan {

// The text and the story of each free continue after a lost run, under the quest's id.
class QuestFreeContinueMaster : public PackedRow<QuestFreeContinueMaster, rows::QuestFreeContinue> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::vector<std::string> getDescliptions() const { return row.descliptions(); }
    std::vector<std::string> getNovelMasterIds() const { return row.novel_master_ids(); }

    // Outside the list, the last text.
    std::string getDescription(int index) const
    {
        const auto texts = getDescliptions();
        return texts.empty() ? "" : texts[std::min(static_cast<size_t>(index), texts.size() - 1)];
    }

    // Outside the list, none.
    std::string getNovelMasterID(int index) const
    {
        const auto ids = getNovelMasterIds();
        return static_cast<size_t>(index) < ids.size() ? ids[index] : "";
    }
};

}
