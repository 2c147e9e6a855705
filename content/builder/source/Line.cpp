/*
 * Turns indented text into a tree of lines, and the text of a line into words. parseLines keeps a
 * stack of the open indents and hangs each row below the last line that is indented less. Words
 * are split only when asked for, by takeWord and takeQuoted, which both shorten the same view from
 * the front. Faults leave as a SourceError that begins with the place of the line.
 */
#include "content/builder/source/Line.h"

#include "game/base/SourceFile.h"
#include "game/base/StringUtil.h"

#include <fmt/core.h>

#include <algorithm>
#include <utility>

namespace content {

namespace {

// Takes a quoted text from the front of `rest`.
std::string takeQuoted(std::string_view& rest, const Line& line)
{
    std::string text;
    // Starts behind the opening quote.
    for (size_t at = 1; at < rest.size(); ++at) {
        if (rest[at] == '"') {
            rest.remove_prefix(at + 1);
            return text;
        }
        const bool isEscaped = rest[at] == '\\' && at + 1 < rest.size();
        // Steps over the backslash, so that the character after it is taken as it is and an
        // escaped quote doesn't end the text.
        at += isEscaped;
        text += isEscaped && rest[at] == 'n' ? '\n' : rest[at];
    }
    line.fail("a quote isn't closed");
}

Word takeWord(std::string_view& rest, const Line& line)
{
    Word word;
    // The equals sign must come before any space or quote, and not first. So key="b=c" has a key,
    // while "x=y" in quotes and =5 are plain values.
    if (const size_t mark = rest.find_first_of(" =\""); mark != rest.npos && mark > 0 && rest[mark] == '=') {
        word.key = rest.substr(0, mark);
        rest.remove_prefix(mark + 1);
    }
    word.isQuoted = rest.starts_with('"');
    if (word.isQuoted) {
        word.value = takeQuoted(rest, line);
    } else {
        word.value = rest.substr(0, rest.find(' '));
        rest.remove_prefix(word.value.size());
    }
    return word;
}

}

std::vector<Word> Line::getWords() const
{
    std::vector<Word> words;
    // Each word takes at least one character, since the spaces before it are gone, so the loop
    // ends.
    for (std::string_view rest = text; rest.find_first_not_of(' ') != rest.npos;) {
        rest.remove_prefix(rest.find_first_not_of(' '));
        Word word = takeWord(rest, *this);
        // Only a lone, unquoted sign starts a comment; a colour such as #28303b stays a word.
        if (word.isBare() && word.value == "#")
            break;
        words.push_back(std::move(word));
    }
    return words;
}

std::vector<Word> Line::getAllWords() const
{
    std::vector<Word> words = getWords();
    for (const Line& child : children)
        std::ranges::move(child.getAllWords(), std::back_inserter(words));
    return words;
}

void Line::fail(const std::string& message) const
{
    throw SourceError(place + ": " + message);
}

void Line::blame(const std::function<void()>& work) const
{
    try {
        work();
    } catch (const SourceError&) {
        // Passes unchanged, so that the innermost line keeps the blame and no second place is put
        // in front.
        throw;
    } catch (const std::exception& fault) {
        fail(fault.what());
    }
}

std::vector<Line> parseLines(std::string_view text, const std::string& fileName)
{
    struct Level {
        size_t indent;
        // Points into the children of a line further up. It stays valid because deeper levels are
        // popped before a list grows, and growing is what could move its lines.
        std::vector<Line>* lines;
    };
    std::vector<Line> top;
    std::vector<Level> open{ { 0, &top } };
    int number = 0;
    for (const std::string& row : korvan::StringUtil::split(text, '\n')) {
        ++number;
        const size_t indent = row.find_first_not_of(" \r");
        if (indent == row.npos || row[indent] == '#')
            continue;

        const size_t end = row.find_last_not_of(" \r") + 1;
        Line line{ fmt::format("{}:{}", fileName, number), row.substr(indent, end - indent), {}, number };
        if (indent > open.back().indent && !open.back().lines->empty())
            open.push_back({ indent, &open.back().lines->back().children });
        // The lowest level has indent 0, so the stack never runs empty.
        while (indent < open.back().indent)
            open.pop_back();
        // After indents 0 and 4, a row at 2 closes the level of 4 and then fits nothing, so it is
        // refused. A tab isn't skipped as indent and shows up here as the first character.
        if (indent != open.back().indent || row[indent] == '\t')
            line.fail("the indent fits no line above (indent by spaces)");
        open.back().lines->push_back(std::move(line));
    }
    return top;
}

std::vector<Line> readLines(const std::filesystem::path& file)
{
    return parseLines(korvan::sourceFile::readText(file), file);
}

}
