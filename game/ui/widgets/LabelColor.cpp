/*
 * Takes colour markup apart in one pass, and colours a label from the result. The constructor
 * seeks an opening and a closing tag by turns; copyUpToTag appends the text before each to
 * rawString and moves the rest past it. The ranges hold byte positions in rawString, which
 * applyColor turns into letter indexes. The label must show the raw text before it is coloured,
 * because the colours go to its letters.
 */
#include "game/ui/widgets/LabelColor.h"

#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "game/base/colorFromHex.h"

#include <algorithm>

namespace korvan {

using engine::Color;

namespace {

constexpr std::pair<std::string_view, Color> NAMED_COLORS[] = {
    { "red", { 255, 0, 0 } },
    { "green", { 0, 255, 0 } },
    { "blue", { 0, 0, 255 } },
    { "cyan", { 0, 255, 255 } },
    { "yellow", { 255, 255, 0 } },
    { "magenta", { 255, 0, 255 } },
    { "black", { 0, 0, 0 } },
    { "white", { 255, 255, 255 } },
    { "orange", { 255, 177, 26 } },
    { "aqua", { 65, 230, 255 } },
};

char lower(char letter)
{
    // Only ASCII capitals change, so the bytes of longer UTF-8 characters pass through as they
    // are.
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
}

}

LabelColor::LabelColor(std::string_view rest)
{
    // "Get [c=red]100[/c] coins" becomes "Get 100 coins" with one range, start 4 and length 3. A
    // closing tag outside a range is copied as ordinary text.
    while (copyUpToTag(rest, "[c=")) {
        size_t nameEnd = rest.find(']');
        if (nameEnd == rest.npos)
            return;
        Range range{ .start = static_cast<int>(rawString.size()), .color = colorFromString(rest.substr(0, nameEnd)) };
        rest.remove_prefix(nameEnd + 1);
        // The text of a range that is never closed has been copied by now, but it gets no colour.
        if (!copyUpToTag(rest, "[/c]"))
            return;
        range.length = static_cast<int>(rawString.size()) - range.start;
        ranges.push_back(range);
    }
}

// False when the text ends first. The beginning of a tag at its very end is dropped.
bool LabelColor::copyUpToTag(std::string_view& rest, std::string_view tag)
{
    while (!rest.empty()) {
        // The number of letters at the start of the rest that agree with the tag, whatever their
        // case. Seeking "[c=", a rest of "[c" gives 2, its whole size, and ends the search.
        size_t matched = std::ranges::mismatch(rest, tag, {}, lower).in2 - tag.begin();
        if (matched == tag.size() || matched == rest.size()) {
            rest.remove_prefix(matched);
            return matched == tag.size();
        }
        // The letters that agreed are copied with the one that didn't, so each round uses up at
        // least one and the loop comes to an end.
        rawString += rest.substr(0, matched + 1);
        rest.remove_prefix(matched + 1);
    }
    return false;
}

Color LabelColor::colorAtPosition(int position, bool* isColored) const
{
    // The end is exclusive: start 4 and length 3 cover the positions 4 to 6. `isColored` tells a
    // black range from no range at all.
    auto range = std::ranges::find_if(ranges,
        [position](const Range& range) { return position >= range.start && position < range.start + range.length; });
    if (isColored)
        *isColored = range != ranges.end();
    return range == ranges.end() ? Color::BLACK : range->color;
}

void LabelColor::applyColor(engine::Label* label) const
{
    // Ranges count bytes but labels count letters. After "Né ", where é takes two bytes, byte 4 is
    // letter 3.
    auto lettersBefore = [text = std::string_view(rawString)](int position) {
        return static_cast<int>(engine::utf8::countCharacters(text.substr(0, position)));
    };
    for (const Range& range : ranges) {
        int end = lettersBefore(range.start + range.length);
        for (int index = lettersBefore(range.start); index < end; ++index) {
            if (engine::Node* letter = label->getLetter(index))
                letter->setColor(range.color);
        }
    }
}

void LabelColor::applyFormattedString(std::string_view formatted, engine::Label* label)
{
    LabelColor parsed(formatted);
    label->setString(parsed.rawString);
    parsed.applyColor(label);
}

Color LabelColor::colorFromString(std::string_view text)
{
    for (auto [name, color] : NAMED_COLORS) {
        // The whole text must match, so "Red" is found here while "reddish" goes on to
        // colorFromHex.
        if (std::ranges::equal(text, name, {}, lower))
            return color;
    }
    return colorFromHex(text);
}

}
