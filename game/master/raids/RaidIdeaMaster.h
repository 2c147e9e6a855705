#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// The map from which the raids are entered.
class RaidIdeaMaster : public PackedRow<RaidIdeaMaster, rows::RaidIdea> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getBackgroundQavPath() const { return row.background_qav_path(); }
    std::string getScheduleId() const { return row.schedule_id(); }
    std::string getNovelId() const { return row.novel_id(); }
    std::string getHelpHtmlPath() const { return row.help_html_path(); }

    // The empty id stands for the running idea with the highest id.
    static std::shared_ptr<RaidIdeaMaster> get(const std::string& id);

    // The running ideas, with or without those still to come; the highest id first.
    static std::vector<std::shared_ptr<RaidIdeaMaster>> getAll(bool runningOnly);
};

}
