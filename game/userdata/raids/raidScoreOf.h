#pragma once

namespace korvan {

// What it scores to take so much HP from a raid's boss. The server's sample riders score by the same rule.
inline constexpr int raidScoreOf(int damage)
{
    return damage / 10;
}

}
