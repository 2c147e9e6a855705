#pragma once

#include "game/master/stages/StagePool.h"

namespace korvan {

// The pieces of road that are laid while fever lasts.
class StageFeverMaster : public SharedRow<PackedRow<StageFeverMaster, rows::StageFever>>, public StagePool {
public:
    explicit StageFeverMaster(Source source)
        : SharedRow(std::move(source))
        , StagePool(row.groups())
    {
    }

    std::string getID() const { return row.id(); }
};

}
