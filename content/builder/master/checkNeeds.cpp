/*
 * Applies each declared line to its master table. A line that is badly written or names an unknown
 * column fails as a whole; otherwise each row that matches the condition and lacks the value adds
 * its own fault. All of them land in one Faults, which throws at the end.
 */
#include "content/builder/master/checkNeeds.h"

#include "content/builder/master/JsonKeys.h"
#include "content/builder/master/TablePacker.h"
#include "content/builder/source/Faults.h"
#include "game/master/row/JsonFields.h"

#include <fmt/format.h>

namespace content {

using korvan::JsonFields;

namespace {

// One without a key is meant for every row.
bool hasWord(const JsonFields& row, const Word& word)
{
    return row.text(word.key) == word.value || (row.flag(word.key) && word.value == "true");
}

// A number counts even when it is 0, a text or a list only when it isn't empty.
bool hasValue(const JsonFields& row, std::string_view column)
{
    json_t* value = row.value(column);
    return json_is_number(value) || !korvan::json::text(value).empty() || json_array_size(value) > 0;
}

struct Columns {
    const JsonKeys& keys;
    const TablePacker& packer;

    // The packer answers for packed tables that are delivered, the JSON keys for all others.
    bool has(const std::string& table, const std::string& column) const
    {
        const auto* packed = korvan::findPackedTable(table);
        return packed && packed->isDelivered() ? packer.hasField(*packed, column) : keys.hasKey(table, column);
    }
};

// A table, a column, perhaps a condition, and the reason.
bool isWellWritten(const std::vector<Word>& words)
{
    const bool hasCondition = words.size() == 4 && !words[2].key.empty();
    // The size is tested first, as the rest reads words by their index.
    return (words.size() == 3 || hasCondition) && isDeliveredTable(words[0].value) && words[1].isBare()
        && words.back().isQuoted && words.back().key.empty();
}

// Runs inside a gather() of the same Faults, where it gathers again for each row, so one line can
// report many rows.
void checkNeed(const Line& need, const MasterSources& sources, const Columns& columns, Faults& faults)
{
    const std::vector<Word> words = need.getAllWords();
    if (!isWellWritten(words))
        need.fail("a line is a master table, a column, perhaps a word like type=enhance, and a reason in quotes");

    // "count>0" gives the column "count" and takesZero false. A plain "count" stays whole, because
    // find() returns npos, and then a 0 is good enough.
    const std::string column = words[1].value.substr(0, words[1].value.find(">0"));
    const bool takesZero = column == words[1].value;
    const Word where = words.size() > 3 ? words[2] : Word();
    // Comes before the rows, because a misspelt column would look like one that every row lacks.
    for (const std::string& name : { column, where.key }) {
        if (!name.empty() && !columns.has(words[0].value, name))
            need.fail(fmt::format("a {} has no \"{}\"", words[0].value, name));
    }

    for (const auto& [id, row] : sources.getTable(words[0].value)) {
        const JsonFields fields(row.value);
        if (!hasWord(fields, where) || (takesZero ? hasValue(fields, column) : fields.number(column) > 0))
            continue;
        faults.gather([&] {
            row.fail(fmt::format("it needs \"{}\", or {}", words[1].value, words.back().value),
                where.key.empty() ? column : where.key, where.value);
        });
    }
}

}

void checkNeeds(
    const MasterSources& sources, const std::vector<Line>& needs, const JsonKeys& keys, const TablePacker& packer)
{
    Faults faults;
    for (const Line& need : needs)
        faults.gather([&] { checkNeed(need, sources, { keys, packer }, faults); });
    faults.report();
}

}
