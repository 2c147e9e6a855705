#pragma once

#include "game/master/row/JsonRow.h"

#include <set>

namespace korvan {

// A piece of background music: its file, where it starts and which stretch of it loops.
class MusicMaster : public JsonRow<MusicMaster, MasterTypes::TYPE_MUSIC> {
public:
    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::string getPath() const { return text("path"); }
    int getStartFrame() const { return integer("start_frame"); }
    int getLoopStartFrame() const { return integer("loop_start_frame"); }
    int getLoopEndFrame() const { return integer("loop_end_frame"); }

    // Adds the file; a blank row has none.
    void getRequiredAssets(std::set<std::string>& assets) const
    {
        if (!getPath().empty())
            assets.insert(getPath());
    }
};

}
