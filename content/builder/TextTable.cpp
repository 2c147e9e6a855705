/*
 * Gathers the lines of all text sources into one JSON table, from each key to an object with its
 * text. A key may occur only once across all files.
 */
#include "content/builder/Steps.h"
#include "content/builder/source/Line.h"
#include "game/base/Json.h"
#include "game/base/Resources.h"
#include "game/base/StringUtil.h"

#include <map>

namespace content {

namespace {

using namespace korvan;

// What follows the key, to the end of the line. Quotes around it keep spaces at its ends, or make it empty.
std::string textOf(const Line& line)
{
    // Without a space, or with nothing but spaces after the key, both searches end in npos and the
    // line is refused.
    const size_t start = line.text.find_first_not_of(' ', line.text.find(' '));
    if (start == std::string::npos || !line.children.empty())
        line.fail("expected a key and its text, on one line");

    std::string text = line.text.substr(start);
    // Quotes go only if the second one ends the line: "" becomes empty, while "a" or "b" stays as
    // written.
    if (text.size() >= 2 && text.starts_with('"') && text.find('"', 1) == text.size() - 1)
        text = text.substr(1, text.size() - 2);
    return StringUtil::join(StringUtil::split(text, "\\n"), "\n");
}

}

void buildTextTable(Build& build)
{
    const JsonPtr table = json::object();
    // Remembers where each key was first seen, for the message about a duplicate.
    std::map<std::string, std::string> places;
    for (const Path& file : build.findSources("texts", ".txt")) {
        for (const Line& line : readLines(file)) {
            const std::string key = line.text.substr(0, line.text.find(' '));
            if (const auto [first, isNew] = places.emplace(key, line.place); !isNew)
                line.fail(key + " has a text already, at " + first->second);
            json::set(table, key, json::object({ { "text", textOf(line) } }));
        }
    }
    build.write(Resources::getPath(Resources::Misc::StringsList), json::dump(table));
}

}
