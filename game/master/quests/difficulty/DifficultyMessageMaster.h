#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// The text that the choice of a ranking quest's difficulty shows.
class DifficultyMessageMaster : public JsonRow<DifficultyMessageMaster, MasterTypes::TYPE_RANKING_MESSAGE> {
public:
    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::string getMessage() const { return text("message"); }
};

}
