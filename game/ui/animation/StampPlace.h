#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/animation/EffectSlot.h"

#include <array>

namespace korvan {

// Where one player's stamps appear, one at a time. A stamp's animation isn't shown itself: the pictures of its balloon,
// icon and text follow the animation's movies. The place must live as long as the node that it hangs them on.
class StampPlace {
public:
    explicit StampPlace(engine::Node* holder, float textRaisedBy = 0)
        : holder(holder)
        , textRaisedBy(textRaisedBy)
    {
    }

    // With its sound. False while another shows, and for a stamp that doesn't exist.
    bool play(const AssetToken& token, const std::string& stampId);
    void step(float seconds);
    void clear();
    bool isPlaying() const { return motion.isPlaying(); }

private:
    engine::Node* holder;
    float textRaisedBy;
    EffectSlot motion;
    std::array<engine::Node*, 3> pictures{};
};

}
