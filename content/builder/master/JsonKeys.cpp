/*
 * Turns the lines of declared keys into a map from path to kind of value, then walks the rows of
 * the JSON tables and looks up the path of each value in it. Declaring and checking have to spell
 * paths alike: "." before a member, "[]" for an element, "*" for any name.
 */
#include "content/builder/master/JsonKeys.h"

#include "content/builder/source/Family.h"
#include "game/master/store/MasterTables.h"

#include <fmt/format.h>

#include <algorithm>

namespace content {

// A kind that allows just one JSON type names it twice.
struct JsonKeys::Kind {
    std::string_view ending;
    std::string_view description;
    json_type types[2];
};

namespace {

constexpr JsonKeys::Kind OBJECT = { "", "an object", { JSON_OBJECT, JSON_OBJECT } };
constexpr JsonKeys::Kind LIST = { "", "a list", { JSON_ARRAY, JSON_ARRAY } };
constexpr JsonKeys::Kind VALUES[] = {
    { "", "a text", { JSON_STRING, JSON_STRING } },
    { ":int", "a whole number, like 10", { JSON_INTEGER, JSON_INTEGER } },
    { ":real", "a number with a point, like 10.0", { JSON_REAL, JSON_REAL } },
    { ":number", "a number", { JSON_INTEGER, JSON_REAL } },
    { ":flag", "true or false", { JSON_TRUE, JSON_FALSE } },
};

}

JsonKeys::JsonKeys(const std::vector<Line>& lines)
{
    for (const Line& line : lines) {
        const std::vector<Word> words = line.getAllWords();
        const std::string& table = words.front().value;
        if (!korvan::findJsonTable(table))
            line.fail(fmt::format("there is no table of JSON rows \"{}\"", table));

        declare(table, "id");
        for (const Word& word : std::span(words).subspan(1)) {
            for (const Line& key : expandFamilies({ { line.place, word.value } }))
                line.blame([&] { declare(table, key.text); });
        }
    }
}

void JsonKeys::declare(const std::string& table, const std::string& key)
{
    // Without a colon the ending is empty, which is the kind of a text.
    const size_t colon = std::min(key.find(':'), key.size());
    const Kind* kind = std::ranges::find(VALUES, key.substr(colon), &Kind::ending);
    if (kind == std::end(VALUES))
        throw std::runtime_error(fmt::format("\"{}\" ends in no kind of value", key));

    const std::string path = table + "." + key.substr(0, colon);
    kinds[path] = kind;
    // Declares what encloses the key: "t.a[].b" makes "t" an object, "t.a" a list and "t.a[]" an
    // object again.
    for (size_t step = path.find_first_of(".["); step != path.npos; step = path.find_first_of(".[", step + 1))
        kinds[path.substr(0, step)] = path[step] == '.' ? &OBJECT : &LIST;
}

void JsonKeys::check(const MasterSources& sources) const
{
    for (const korvan::JsonTableInfo& table : korvan::JSON_TABLES) {
        // The table's name alone is the path of a whole row, so rows of an undeclared table fail
        // here too.
        for (const auto& [id, row] : sources.getTable(table.type))
            checkValue(row, std::string(table.type), "id", row.value.get());
    }
}

void JsonKeys::checkValue(const SourceRow& row, const std::string& path, std::string_view key, json_t* value) const
{
    const auto declared = kinds.find(path);
    if (declared == kinds.end())
        row.fail(fmt::format("keys.txt doesn't know \"{}\"", path), key);
    // No kind lists null, so a null fails wherever it stands.
    if (std::ranges::count(declared->second->types, json_typeof(value)) == 0)
        row.fail(fmt::format("\"{}\" takes {}", path, declared->second->description), key);

    for (json_t* element : korvan::json::items(value))
        checkValue(row, path + "[]", key, element);
    // Once "*" is declared, it stands for all members here, and a name declared beside it isn't
    // looked up. The fault still points at the real name.
    const bool isMap = kinds.contains(path + ".*");
    for (auto [name, member] : korvan::json::members(value))
        checkValue(row, fmt::format("{}.{}", path, isMap ? "*" : name), name, member);
}

}
