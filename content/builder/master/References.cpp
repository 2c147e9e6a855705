/*
 * Checks that the ids and file names in JSON rows lead somewhere. The constructor turns the
 * declared lines into one map from a field's name to the table it points at. Both public checks
 * then walk each value recursively, carrying the current field and its parent along, and hand the
 * strings they meet to checkText, which asks findTarget for the table. Faults are gathered during
 * the walk and reported once at its end.
 */
#include "content/builder/master/References.h"

#include "game/base/SourceFile.h"

#include <fmt/format.h>

#include <algorithm>

namespace content {

namespace {

// Fields with this target count as declared, but their ids aren't looked up. File names in them
// are still checked.
constexpr std::string_view UNCHECKED = "unchecked";
// Given as the type of files that belong to no table, which frees their id-like fields from having
// to be declared. It is a named string because Checked keeps only a reference.
const std::string NO_TABLE;
constexpr std::string_view ID_ENDINGS[] = { "master_id", "_id", "_ids", "_id_list" };
constexpr std::string_view FILE_ENDINGS[] = { ".png", ".jpg", ".plist", ".qav", ".ogg", ".ckb", ".html" };

bool endsInOneOf(std::string_view text, std::span<const std::string_view> endings)
{
    return std::ranges::any_of(endings, [text](std::string_view ending) { return text.ends_with(ending); });
}

// A bare name is that of a frame in a sheet, and an address is the web's.
bool isFileName(std::string_view text)
{
    return endsInOneOf(text, FILE_ENDINGS) && text.find('/') != text.npos && text.find("://") == text.npos;
}

}

References::References(const std::vector<Line>& lines)
{
    for (const Line& line : lines) {
        const std::vector<Word> words = line.getAllWords();
        const std::string& target = words.front().value;
        if (target != UNCHECKED && !isDeliveredTable(target))
            line.fail(fmt::format("there is no master table \"{}\"", target));
        for (const Word& field : std::span(words).subspan(1)) {
            // Of "quest.next_id" the part before the dot, "quest", must be a table. A bare field
            // or a "parent/field" has no dot and passes.
            const size_t dot = field.value.find('.');
            if (dot != std::string::npos && !isDeliveredTable(field.value.substr(0, dot)))
                line.fail(fmt::format("\"{}\" names no master table", field.value));
            // One map serves all lines, so a field can't be repeated under a second table either.
            if (!targets.emplace(field.value, target).second)
                line.fail(fmt::format("\"{}\" is listed twice", field.value));
        }
    }
}

void References::check(const MasterSources& sources, const HasFile& hasFile) const
{
    Faults faults;
    for (const auto& [type, table] : sources.getTables()) {
        for (const auto& [id, row] : table)
            checkValue({ sources, hasFile, type, row, faults }, {}, row.value.get());
    }
    faults.report();
}

void References::checkServerData(
    const MasterSources& sources, const HasFile& hasFile, const std::filesystem::path& folder) const
{
    Faults faults;
    std::error_code ignored; // whoever has a game server of their own needs no such folder
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, ignored)) {
        if (entry.path().extension() != ".json")
            continue;
        const SourceRow file{ korvan::sourceFile::readJson(entry), entry.path(), 1,
            korvan::sourceFile::readText(entry) };
        checkValue({ sources, hasFile, NO_TABLE, file, faults }, {}, file.value.get());
    }
    faults.report();
}

void References::checkValue(const Checked& checked, Field field, json_t* value) const
{
    const auto check = [&](Field checkedField, std::string_view text) {
        checked.faults.gather([&] { checkText(checked, checkedField, std::string(text)); });
    };
    if (json_is_string(value))
        check(field, korvan::json::text(value));
    // Elements keep the name and parent of their list, so each string in it is looked up like a
    // single value of that field.
    for (json_t* element : korvan::json::items(value))
        checkValue(checked, field, element);

    // A declared field that holds an object is a map by id.
    const bool isMap = json_is_object(value) && findTarget(checked.type, field);
    for (auto [key, member] : korvan::json::members(value)) {
        if (isMap)
            check(field, key);
        // The field just left becomes the parent: in {"reward": {"unit_id": "5"}} the "5" is
        // looked up under "reward/unit_id" first.
        checkValue(checked, { field.name, key }, member);
    }
}

void References::checkText(const Checked& checked, Field field, const std::string& text) const
{
    const auto refuse = [&](std::string_view why) {
        if (checked.row.inherits(text))
            return;
        checked.row.fail(fmt::format("\"{}\" names \"{}\", {}", field.name, text, why), field.name, text);
    };

    const std::string* target = findTarget(checked.type, field);
    if (!target && checked.type != NO_TABLE && endsInOneOf(field.name, ID_ENDINGS))
        refuse("but references.txt doesn't say of which table");
    if (target && *target != UNCHECKED && !text.empty() && !checked.sources.getTable(*target).contains(text))
        refuse(fmt::format("which {} doesn't have", *target));
    if (isFileName(text) && !checked.hasFile(text))
        refuse("but no source makes that file");
}

const std::string* References::findTarget(std::string_view type, Field field) const
{
    // The narrowest name wins: the parent's, then the table's, then the bare field's. The result
    // points into the map, and is null for a field that isn't declared.
    for (const std::string& name : { fmt::format("{}/{}", field.parent, field.name),
             fmt::format("{}.{}", type, field.name), std::string(field.name) }) {
        if (const auto found = targets.find(name); found != targets.end())
            return &found->second;
    }
    return nullptr;
}

}
