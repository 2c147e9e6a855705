#pragma once

#include "engine/relay/Hashtable.h"

#include <algorithm>

// A peer can send anything. These bring what it sent into the bounds that the game's own values keep.
namespace korvan::peer {

inline constexpr size_t LONGEST_NAME = 64; // in characters, as is the next
inline constexpr size_t LONGEST_NOTICE = 128;
inline constexpr size_t MOST_LISTED = 200; // enemies, boxes or rewards: far more than any quest has

inline int amount(int sent)
{
    return std::max(sent, 0);
}

inline int level(int sent, int highest)
{
    return std::max(1, std::min(sent, highest));
}

// One of `count` slots, or -1.
inline int slot(int sent, int count)
{
    return sent >= 0 && sent < count ? sent : -1;
}

// The enumerator of that number, if it is one of those from 0 to `last`.
template <class Enum>
Enum choice(int sent, Enum last, Enum otherwise)
{
    return sent >= 0 && sent <= static_cast<int>(last) ? static_cast<Enum>(sent) : otherwise;
}

std::string text(const std::string& sent, size_t mostCharacters = LONGEST_NAME);

// One line, no longer than the game lets a player's name be.
std::string playerName(const std::string& sent);

// "" for an id without a row.
std::string skillId(const std::string& sent);

// What `convert` makes of the first entries of a list; a gap is converted as an absent value.
template <class Convert>
auto list(const relay::Hashtable& sent, int most, Convert convert)
{
    std::vector<decltype(convert(sent.get(0)))> items;
    items.reserve(std::min(sent.getSize(), most));
    for (int at = 0; at < std::min(sent.getSize(), most); ++at)
        items.push_back(convert(sent.get(at)));
    return items;
}

}
