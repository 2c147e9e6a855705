#pragma once

#include "game/master/stages/StagePool.h"

namespace korvan {

// The pieces of road of a battle.
class StageMaster : public SharedRow<PackedRow<StageMaster, rows::Stage>>, public StagePool {
public:
    explicit StageMaster(Source source)
        : SharedRow(std::move(source))
        , StagePool(row.groups())
    {
    }

    std::string getID() const { return row.id(); }
};

}
