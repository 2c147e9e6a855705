#pragma once

#include "game/screens/home/hub/board/Board.h"

namespace korvan {

class UnitMaster;

// The unit that stands on the home: the player's choice, or else the deck's leader. It speaks when it is tapped, and
// changes its form if it has another. A heart beside it leads to the choice.
class HomeUnitImage {
public:
    explicit HomeUnitImage(const Board& board);

    // Null for a player without a leader.
    static std::shared_ptr<UnitMaster> choose();
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);

    // The leader may have taken another form since.
    void renew();

private:
    void clipToMask();
    void updateUnitImage();
    void changeForm(const std::string& unitMasterId, bool isTransformed);
    void speak() const;

    const Board& board;
    AssetToken token; // for the unit's own files
    engine::Sprite* sprite;
    std::shared_ptr<UnitMaster> unit;
};

}
