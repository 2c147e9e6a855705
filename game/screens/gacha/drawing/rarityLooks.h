#pragma once

#include "game/base/Resources.h"

#include <algorithm>
#include <iterator>

namespace korvan {

// How the show of a draw tells a rarity: by the envelope, and then by the stars and the sound of what was in it.
struct RarityLook {
    int envelopeTag; // in the layout of the desk
    const char* envelope; // the labels in the animations
    const char* effect;
    const char* effectEnd;
    Resources::Sound sound;
    Resources::Sound soundWhenSkipped;
};

// From rarity 2 and below up to 6 and above.
inline constexpr RarityLook RARITY_LOOKS[] = {
    { 11, "rare1", "rare1", "rare1End", Resources::Sound::Tamashiiget01, Resources::Sound::Tamashiiget01 },
    { 6, "rare2", "rare2", "rare2End", Resources::Sound::Tamashiiget02, Resources::Sound::Tamashiiget02 },
    { 5, "rare3", "rare3", "rare3End", Resources::Sound::Tamashiiget05, Resources::Sound::Tamashiiget07 },
    { 4, "rare4", "rare4", "rare4End", Resources::Sound::Tamashiiget06, Resources::Sound::Tamashiiget08 },
    { 12, "rare5", "rare4", "rare4End", Resources::Sound::Tamashiiget06, Resources::Sound::Tamashiiget08 },
};

inline const RarityLook& getRarityLook(int rarity)
{
    return RARITY_LOOKS[std::clamp(rarity, 2, 6) - 2];
}

}
