#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace korvan {

// The chance of a battle: a Mersenne Twister (MT19937) that travels with the saved run. It is written out here because
// standard libraries differ in their distributions and their text forms, and a run must go on alike everywhere.
class BattleRandom {
public:
    explicit BattleRandom(uint32_t seed = 5489);

    // Between the two, both included. Equal ends use up no draw.
    int drawInt(int oneEnd, int otherEnd);

    // An index, in proportion to the weights; 0 for none.
    int drawByWeight(const std::vector<int>& weights);

    // The 624 words and the position, as decimal numbers with a space between.
    std::string toString() const;

    // False, and nothing changes, for any other text.
    bool restore(std::string_view text);

private:
    static constexpr uint32_t WORDS = 624;

    uint32_t next();
    void twist();

    std::array<uint32_t, WORDS> words;
    uint32_t position = WORDS;
};

}
