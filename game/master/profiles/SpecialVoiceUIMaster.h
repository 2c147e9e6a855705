/*
 * Reads a set of menu voices from one packed row, with a list of files for each occasion. The
 * lists are returned by value, so changing a result leaves the row as it is.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/units_rows.h"

namespace korvan {

// A set of voice files, by occasion, that takes the place of the usual ones in the menus.
class SpecialVoiceUIMaster : public PackedRow<SpecialVoiceUIMaster, rows::SpecialVoiceUI> {
public:
    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    std::vector<std::string> getShowCompose() const { return row.show_compose(); }
    std::vector<std::string> getStartEnhance() const { return row.start_enhance(); }
    std::vector<std::string> getStartEvolve() const { return row.start_evolve(); }
    std::vector<std::string> getStartSell() const { return row.start_sell(); }
    // Gacha and special quests have two lists each, show and start; composing has only show, and
    // enhancing, evolving and selling only start.
    std::vector<std::string> getShowGacha() const { return row.show_gacha(); }
    std::vector<std::string> getStartGacha() const { return row.start_gacha(); }
    std::vector<std::string> getShowSpecialQuest() const { return row.show_special_quest(); }
    std::vector<std::string> getStartSpecialQuest() const { return row.start_special_quest(); }
};

}
