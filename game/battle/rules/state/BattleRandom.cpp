/*
 * Produces the battle's random numbers from a block of 624 words, which next hands out one by one
 * and twist renews when they are used up. The drawing functions turn these numbers into ranges and
 * weighted choices, and each uses up a fixed number of them. A change in that number would make a
 * saved run go on differently from the same state.
 */
#include "game/battle/rules/state/BattleRandom.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numeric>

namespace korvan {

BattleRandom::BattleRandom(uint32_t seed)
{
    words[0] = seed;
    for (uint32_t i = 1; i < WORDS; ++i)
        words[i] = 1812433253u * (words[i - 1] ^ (words[i - 1] >> 30)) + i;
}

void BattleRandom::twist()
{
    for (uint32_t i = 0; i < WORDS; ++i) {
        const uint32_t joined = (words[i] & 0x80000000u) | (words[(i + 1) % WORDS] & 0x7fffffffu);
        // The block is renewed in place, so later words build on ones already renewed: from index
        // 227 on, (i + 397) % 624 wraps round to word 0 and onwards.
        words[i] = words[(i + 397) % WORDS] ^ (joined >> 1) ^ (joined & 1 ? 0x9908b0dfu : 0);
    }
    position = 0;
}

uint32_t BattleRandom::next()
{
    if (position >= WORDS)
        twist();

    // The shifts below work on a copy. The stored word must stay as it is, since the next twist
    // builds on it.
    uint32_t output = words[position++];
    output ^= output >> 11;
    output ^= (output << 7) & 0x9d2c5680u;
    output ^= (output << 15) & 0xefc60000u;
    return output ^ (output >> 18);
}

int BattleRandom::drawInt(int oneEnd, int otherEnd)
{
    if (oneEnd == otherEnd)
        return oneEnd;

    // In 64 bits, because the full range of int has 4294967296 values. For ends 5 and 3, lowest is
    // 3 and count is 3, so a draw of 7 gives 3 + 7 % 3 = 4.
    const int64_t lowest = std::min(oneEnd, otherEnd);
    const int64_t count = std::max(oneEnd, otherEnd) - lowest + 1;
    return static_cast<int>(lowest + next() % count);
}

int BattleRandom::drawByWeight(const std::vector<int>& weights)
{
    if (weights.empty())
        return 0;

    // Two draws make one fraction, the first being its lower half. Rounding to double could bring
    // it up to 1.0, so it is held just below.
    const double low = next();
    const double high = next();
    const double drawn = std::min((low + high * 0x1p32) / 0x1p64, std::nextafter(1.0, 0.0));

    const double total = std::accumulate(weights.begin(), weights.end(), 0.0);
    const int last = static_cast<int>(weights.size()) - 1;
    double reached = 0;
    // With weights 1 and 3, a fraction of 0.25 gives index 0 and 0.5 gives 1. The last index needs
    // no test, so rounding in the sum can't run past the end. It is also the answer when the
    // weights add up to 0, where the division is skipped.
    for (int index = 0; index < last && total != 0; ++index) {
        reached += weights[index] / total;
        if (reached >= drawn)
            return index;
    }
    return last;
}

std::string BattleRandom::toString() const
{
    constexpr size_t LONGEST_NUMBER = 11; // with its space
    // Filled with spaces beforehand, so stepping over one character after a number leaves the
    // separator in place.
    std::string text((WORDS + 1) * LONGEST_NUMBER, ' ');
    char* cursor = text.data();
    for (uint32_t word : words)
        cursor = std::to_chars(cursor, cursor + LONGEST_NUMBER, word).ptr + 1;
    text.resize(std::to_chars(cursor, cursor + LONGEST_NUMBER, position).ptr - text.data());
    return text;
}

bool BattleRandom::restore(std::string_view text)
{
    auto read = [&text](uint32_t& number) {
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        text.remove_prefix(end - text.data());
        text.remove_prefix(text.starts_with(' '));
        return error == std::errc();
    };

    // Read into a separate generator, so that a text that breaks off halfway leaves this one
    // untouched.
    BattleRandom saved;
    if (!std::ranges::all_of(saved.words, read) || !read(saved.position) || !text.empty())
        return false;

    // A state of nothing but zeros would draw 0 for ever.
    if (saved.position > WORDS || std::ranges::max(saved.words) == 0)
        return false;

    *this = saved;
    return true;
}

}
