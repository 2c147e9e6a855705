/*
 * Sorts the words of a layout line into options by their shape and lays them over what its style
 * says. A style is read first, down to a kind that no style bears, and the words nearer to the
 * line overwrite what came from deeper.
 */
#include "content/builder/layouts/NodeLine.h"

#include "content/builder/drawing/Painter.h"
#include "content/builder/source/Family.h"

namespace content {

namespace {

const std::map<std::string, std::string> ANCHORS = {
    { "topleft", "0,1" },
    { "top", "0.5,1" },
    { "topright", "1,1" },
    { "left", "0,0.5" },
    { "center", "0.5,0.5" },
    { "right", "1,0.5" },
    { "bottomleft", "0,0" },
    { "bottom", "0.5,0" },
    { "bottomright", "1,0" },
};

// Pictures have small letters in their names, and numbers that have a name have none.
constexpr std::string_view LETTERS_OF_NUMBERS = "0123456789.,x%+-*/()ABCDEFGHIJKLMNOPQRSTUVWXYZ";

std::string keyOf(const Word& word)
{
    // Order matters here: "center" would pass for a picture if anchors weren't looked up first.
    // "10,20" becomes "at", "100x20" "extent", and "12" or "TITLE" a "tag".
    if (!word.isBare())
        return word.key.empty() ? "text" : word.key;
    if (ANCHORS.contains(word.value))
        return "anchor";
    if (word.value.find_first_not_of(LETTERS_OF_NUMBERS) != std::string::npos)
        return "image";
    if (word.value.find(',') != std::string::npos)
        return "at";
    return word.value.find('x') != std::string::npos ? "extent" : "tag";
}

}

NodeLine::NodeLine(const Line& source, const Styles& styles)
    : line(source)
{
    read(source, styles, 0);
}

void NodeLine::read(const Line& source, const Styles& styles, size_t depth)
{
    std::vector<Word> words = source.getWords();
    Drawing ownDrawing = takeDrawing(words);
    // A chain of different styles is at most as deep as there are styles, so anything deeper runs
    // in a circle.
    if (words.empty() || depth > styles.size())
        source.fail("expected a kind of node, or a style that leads to one");

    kind = words.front().value;
    if (const auto style = styles.find(kind); style != styles.end())
        read(style->second, styles, depth + 1);
    for (auto word = words.begin() + 1; word != words.end(); ++word)
        options.set(keyOf(*word), word->value);
    if (!ownDrawing.empty())
        drawing = std::move(ownDrawing);
    // The style's children are in the list by now, so the line's own follow them.
    for (Line& child : expandFamilies(source.children))
        children.push_back(std::move(child));
}

std::string spellOutAnchor(const std::string& anchor)
{
    const auto found = ANCHORS.find(anchor);
    return found == ANCHORS.end() ? anchor : found->second;
}

}
