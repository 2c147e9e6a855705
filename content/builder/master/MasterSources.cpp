/*
 * Reads the master tables from JSON files and story scripts into rows that remember where they
 * stood. A file goes through RowReader row by row; each row first takes what it lacks from its
 * model, then is added under its id or, for a pattern, under several. The files' rows are merged
 * by type, and missions are filled in last. Later checks use a row's kept text to name the line at
 * fault.
 */
#include "content/builder/master/MasterSources.h"

#include "content/builder/Build.h"
#include "content/builder/master/Stories.h"
#include "content/builder/master/fillInMissions.h"
#include "content/builder/source/Family.h"
#include "game/base/SourceFile.h"
#include "game/base/StringUtil.h"
#include "game/master/store/MasterTables.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

namespace content {

namespace {

int countLines(std::string_view text)
{
    return static_cast<int>(std::ranges::count(text, '\n'));
}

// Counted from the first, which is 0. Both words stand in quotes there.
std::optional<int> findLine(std::string_view text, std::string_view word, std::string_view value = "")
{
    int number = 0;
    for (const std::string& line : korvan::StringUtil::split(text, '\n')) {
        // With the quotes, "id" isn't found within "unit_id".
        const auto has = [&](std::string_view each) { return line.find(fmt::format("\"{}\"", each)) != line.npos; };
        if (!word.empty() && has(word) && (value.empty() || has(value)))
            return number;
        ++number;
    }
    return std::nullopt;
}

// Walks the outer array itself and hands each row to jansson, which doesn't say where a value stood.
class RowReader {
public:
    // Keeps a view of the text and a reference to the file name, so both must outlive the reader.
    RowReader(std::string_view text, const std::string& file)
        : rest(text)
        , file(file)
    {
    }

    // Takes the sign if it comes next. Otherwise just the blanks before it are gone, and another
    // sign can be tried.
    bool accept(char sign)
    {
        skipBlanks();
        if (!rest.starts_with(sign))
            return false;
        skip(1);
        return true;
    }

    void expect(char sign, std::string_view complaint)
    {
        if (!accept(sign))
            fail(line, complaint);
    }

    void expectEnd()
    {
        skipBlanks();
        if (!rest.empty())
            fail(line, "nothing may follow the list of rows");
    }

    SourceRow readRow()
    {
        skipBlanks();
        json_error_t error;
        // Without the check for the end, jansson stops after one value and leaves in
        // error.position how many bytes that took. A key that stands twice in an object is a
        // fault.
        json_t* value = json_loadb(rest.data(), rest.size(), JSON_DISABLE_EOF_CHECK | JSON_REJECT_DUPLICATES, &error);
        if (!value)
            fail(line + error.line - 1, korvan::sourceFile::explain(error));

        // Must come before the skip, which moves both the line and the rest past this row.
        SourceRow row{ korvan::json::adopt(value), file, line, std::string(rest.substr(0, error.position)) };
        skip(error.position);
        return row;
    }

private:
    // If nothing but blanks is left, the search finds no position and the whole rest is skipped.
    void skipBlanks() { skip(std::min(rest.find_first_not_of(" \t\r\n"), rest.size())); }

    void skip(size_t count)
    {
        line += countLines(rest.substr(0, count));
        rest.remove_prefix(count);
    }

    [[noreturn]] void fail(int number, std::string_view message) const
    {
        throw SourceError(fmt::format("{}:{}: {}", file, number, message));
    }

    std::string_view rest;
    const std::string& file;
    int line = 1;
};

// The model has been through this itself, so a row "like" b, which is "like" a, has the fields of
// a too. Nested objects aren't merged: a row that has the key keeps its own value whole.
void fillInFromModel(const SourceRow& row, const SourceTable& earlier)
{
    json_t* like = json_object_get(row.value.get(), "like");
    if (!like)
        return;

    auto model = earlier.find(std::string(korvan::json::text(like)));
    if (model == earlier.end())
        row.fail("\"like\" takes the id of an earlier row of this file", "like");
    // Removed so that it doesn't get into the table as a field. That it was there can still be
    // seen in the row's text.
    json_object_del(row.value.get(), "like");
    json_object_update_missing(row.value.get(), model->second.value.get());
}

void addRow(SourceTable& table, const SourceRow& row)
{
    const std::string id(korvan::json::text(json_object_get(row.value.get(), "id")));
    if (id.empty())
        row.fail("a row needs an \"id\" that is a text", "id");
    // On a taken id the earlier row stays in the table, and the message says where that one
    // stands.
    if (auto [first, isNew] = table.try_emplace(id, row); !isNew)
        row.fail(
            fmt::format("the id \"{}\" is taken, at {}:{}", id, first->second.file, first->second.firstLine), "id");
}

bool isScript(const Path& file)
{
    return file.parent_path().filename() == "stories" && file.extension() == ".txt";
}

void addFamily(SourceTable& table, const SourceRow& row)
{
    const std::string pattern(korvan::json::text(json_object_get(row.value.get(), "id")));
    if (pattern.find('{') == pattern.npos)
        return addRow(table, row);

    for (const Line& id : expandFamilies({ { fmt::format("{}:{}", row.file, row.firstLine), pattern, {} } })) {
        SourceRow member = row;
        // The id is written into the value, so each member needs a copy of its own.
        member.value = korvan::json::deepCopy(row.value.get());
        korvan::json::set(member.value, "id", id.text);
        addRow(table, member);
    }
}

}

void SourceRow::fail(const std::string& message, std::string_view word, std::string_view value) const
{
    const std::optional<int> both = findLine(text, word, value);
    const int line = firstLine + (both ? both : findLine(text, word)).value_or(0);
    throw SourceError(fmt::format("{}:{}: {}", file, line, message));
}

bool SourceRow::inherits(std::string_view word) const
{
    // Asks the text and not the value, in which inherited fields look like the row's own.
    return !word.empty() && findLine(text, "like") && !findLine(text, word);
}

SourceTable parseSourceTable(std::string_view text, const std::string& fileName)
{
    SourceTable table;
    RowReader reader(text, fileName);
    reader.expect('[', "a table is a list of rows: [ {...}, {...} ]");
    if (!reader.accept(']')) {
        do {
            const SourceRow row = reader.readRow();
            fillInFromModel(row, table);
            // Comes after the model is filled in, so that the copies of a family have its fields
            // as well.
            addFamily(table, row);
        } while (reader.accept(','));
        reader.expect(']', "a \",\" or \"]\" is missing before this");
    }
    reader.expectEnd();
    return table;
}

MasterSources MasterSources::read(const Path& folder)
{
    // Folders are listed in no certain order. Sorted, the files are read alike each time, and the
    // same one of two equal ids gets the blame.
    std::set<Path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.path().extension() == ".json" || isScript(entry.path()))
            files.insert(entry.path());
    }

    MasterSources sources;
    for (const Path& file : files) {
        if (isScript(file)) {
            for (const SourceRow& story : readStories(file))
                addRow(sources.tables["novel"], story);
            continue;
        }
        const std::string name = file.filename();
        // The type ends at the first point, so "unit.json" and "unit.summer.json" both add to
        // "unit".
        const std::string type = name.substr(0, name.find('.'));
        if (!isDeliveredTable(type))
            throw SourceError(fmt::format("{}:1: there is no master table \"{}\"", file.string(), type));
        // Each file is parsed into a table of its own, which keeps "like" within the file. Adding
        // the rows to the common table then finds ids taken by another file.
        for (const auto& [id, row] : parseSourceTable(korvan::sourceFile::readText(file), file))
            addRow(sources.tables[type], row);
    }
    fillInMissions(sources);
    return sources;
}

const SourceTable& MasterSources::getTable(std::string_view type) const
{
    // Static, because a reference to it is returned.
    static const SourceTable NO_ROWS;
    auto found = tables.find(type);
    return found == tables.end() ? NO_ROWS : found->second;
}

korvan::JsonPtr toRowObject(const SourceTable& table)
{
    korvan::JsonPtr rows = korvan::json::object();
    for (const auto& [id, row] : table)
        korvan::json::set(rows, id, row.value);
    return rows;
}

bool isDeliveredTable(std::string_view type)
{
    return korvan::findPackedTable(type) || korvan::findJsonTable(type);
}

}
