/*
 * Writes out lines with groups in braces as one line per value. findGroups locates the groups of a
 * text, and expand replaces the leading one together with those in step, puts its values in for
 * the numbered marks, and calls itself on each result until no group is left. Groups in the lines
 * below stay as they are, but are checked for a likely mistake first. fillInSettings is a separate
 * pass that puts named values in for their marks.
 */
#include "content/builder/source/Family.h"

#include "game/base/StringUtil.h"

#include <fmt/core.h>

#include <algorithm>
#include <cstdio>

namespace content {

namespace {

using korvan::StringUtil;

constexpr int LARGEST_RANGE = 2000;

struct Group {
    size_t start;
    // One past the closing brace.
    size_t end;
    std::vector<std::string> values;
};

// None when the braces hold no group, like the "{0}" of a text.
std::vector<std::string> valuesOf(const std::string& inside)
{
    // The bar is looked for first, so that values between bars may contain commas: "one,
    // two|three" gives "one, two" and "three".
    if (inside.find('|') != inside.npos)
        return StringUtil::split(inside, '|');
    if (inside.find(',') != inside.npos)
        return StringUtil::split(inside, ',');

    int first = 0;
    int last = 0;
    // At most nine characters are read per number, so neither the numbers nor their difference can
    // overflow an int. A text with one number, such as "0", matches once and is no group.
    if (std::sscanf(inside.c_str(), "%9d..%9d", &first, &last) != 2)
        return {};
    if (last < first || last - first > LARGEST_RANGE)
        throw std::runtime_error("{" + inside + "} is no range");
    std::vector<std::string> values;
    // The place of the first dot is the length of the first number as written, and serves as the
    // width: "01..12" gives 01, 02 and so on, "1..12" gives 1, 2 up to 12.
    for (int number = first; number <= last; ++number)
        values.push_back(fmt::format("{:0{}}", number, inside.find('.')));
    return values;
}

std::vector<Group> findGroups(const std::string& text)
{
    std::vector<Group> groups;
    const size_t comment = text.find(" # ");
    // Braces in a trailing comment don't count. When no brace is left, start is npos, which is
    // never below comment, so the loop ends with or without a comment.
    for (size_t start = text.find('{'); start < comment; start = text.find('{', start + 1)) {
        const size_t end = text.find('}', start);
        if (end == text.npos)
            break;
        if (auto values = valuesOf(text.substr(start + 1, end - start - 1)); !values.empty())
            groups.push_back({ start, end + 1, std::move(values) });
    }
    return groups;
}

void fillIn(Line& line, const std::string& mark, const std::string& value)
{
    line.text = StringUtil::join(StringUtil::split(line.text, mark), value);
    for (Line& child : line.children) {
        // A child with groups of its own is skipped with all that is below it, so its marks are
        // left for its own groups.
        if (findGroups(child.text).empty())
            fillIn(child, mark, value);
    }
}

// A group below a family of as many looks as if it ran in step with it, but each member gets all its values.
void refuseFalseSteps(const std::vector<Line>& lines, size_t memberCount)
{
    for (const Line& line : lines) {
        refuseFalseSteps(line.children, memberCount);
        const std::vector<Group> groups = findGroups(line.text);
        // A group in the first word multiplies on purpose and passes. So does a line without a
        // space, as its find gives npos.
        if (groups.empty() || groups.front().start < line.text.find(' ') || groups.front().values.size() != memberCount)
            continue;
        const std::string group = line.text.substr(groups.front().start, groups.front().end - groups.front().start);
        line.fail(
            fmt::format("{0} doesn't run in step with the {1} above: write $name here, and name={0} on the line of "
                        "the animation, the sheet or a piece's \"use\"; or write a line for each value",
                group, memberCount));
    }
}

// Expands the first group together with those in step with it, then what is left.
void expand(const Line& line, int depth, std::vector<Line>& expanded)
{
    std::vector<Group> groups = findGroups(line.text);
    if (groups.empty())
        return expanded.push_back(line);

    const size_t firstWordEnd = line.text.find(' ');
    // Other groups of the first word stay in the text for the next depth, which makes them
    // multiply. "a{1,2}_{x,y} {p,q}" first becomes "a1_{x,y} p" and "a2_{x,y} q", then a1_x, a1_y,
    // a2_x and a2_y, with p, p, q and q behind them.
    groups.erase(std::remove_if(groups.begin() + 1, groups.end(), [&](auto& g) { return g.start < firstWordEnd; }),
        groups.end());
    const std::vector<std::string>& leading = groups.front().values;
    refuseFalseSteps(line.children, leading.size());
    for (size_t index = 0; index < leading.size(); ++index) {
        Line member = line;
        // Goes from the last group to the first, because a replacement can change the length of
        // the text and would shift the places of the groups behind it.
        for (auto group = groups.rbegin(); group != groups.rend(); ++group) {
            if (group->values.size() != leading.size())
                line.fail(fmt::format("a group has {} values, the first has {}", group->values.size(), leading.size()));
            member.text.replace(group->start, group->end - group->start, group->values[index]);
        }
        fillIn(member, fmt::format("${}", depth), leading[index]);
        expand(member, depth + 1, expanded);
    }
}

}

std::vector<Line> expandFamilies(const std::vector<Line>& lines)
{
    std::vector<Line> expanded;
    for (const Line& line : lines)
        line.blame([&] { expand(line, 1, expanded); });
    return expanded;
}

void fillInSettings(Line& line, const std::vector<Word>& settings)
{
    // Settings are applied in order, so a value that itself contains the mark of a later setting
    // gets that filled in too.
    for (const Word& setting : settings) {
        if (!setting.key.empty())
            line.text = StringUtil::join(StringUtil::split(line.text, "$" + setting.key), setting.value);
    }
    for (Line& child : line.children)
        fillInSettings(child, settings);
}

}
