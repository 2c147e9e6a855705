#pragma once

namespace korvan {

// What the shop knows of the buyer's age. It is stored, so the numbers stay.
enum class AgeVerification : int {
    AGE_VERIFICATION_NONE, // never asked
    AGE_VERIFICATION_UNDER_20, // by the player's own word, without a birthday
    AGE_VERIFICATION_UNDER_16,
    AGE_VERIFICATION_16_TO_19,
    AGE_VERIFICATION_20_AND_OVER,
};
using enum AgeVerification;

}
