/*
 * Names the ride's states and groups neighbours by range comparison, so the order of the
 * enumerators carries meaning.
 */
#pragma once

namespace korvan {

// What the bike is doing.
enum class RideState {
    Entering,
    OnGround,
    Jump1,
    Jump2,
    FreeFall,
    FallenDownWait,
    SearchingForRecoveryPoint,
    WaitForRecovery,
    GoingDownBlock,
    Flight,
    MiniFlight,
    FeverFlight,
    Knockback,
};

constexpr bool isRecovering(RideState state)
{
    return state >= RideState::FallenDownWait && state <= RideState::WaitForRecovery;
}

// MiniFlight counts too, since it sits between the two bounds.
constexpr bool isFlight(RideState state)
{
    return state >= RideState::Flight && state <= RideState::FeverFlight;
}

}
