#pragma once

#include "game/master/gacha/ScratchItemMaster.h"
#include "game/platform/sound/voices/VoiceLines.h"

namespace korvan {

class UnitMaster;

// What a stamp hides, as the screens show it. Nothing of it is there for an item that the tables don't know.
class ScratchPrize {
public:
    explicit ScratchPrize(const std::string& scratchItemId);

    std::string getPicture() const; // by itself
    std::string getCellPicture() const; // on the card
    std::string getMiniPicture() const; // on the small card
    std::string getText() const;
    VoiceLines getVoiceLines() const; // of a unit that presents itself

private:
    struct Kind;
    static const Kind KINDS[]; // by ScratchItemMaster::Type

    std::shared_ptr<ScratchItemMaster> item;
    std::shared_ptr<UnitMaster> unit; // null for anything else
};

}
