#pragma once

#include "game/base/Json.h"

#include <filesystem>
#include <map>

namespace content {

// One row of a master table as somebody wrote it.
struct SourceRow {
    korvan::JsonPtr value;
    std::string file;
    int firstLine = 0;
    std::string text;

    // Blames the line on which the key or text `word` stands, if need be the one that has `value` too, or else the
    // row's first line.
    [[noreturn]] void fail(const std::string& message, std::string_view word = "", std::string_view value = "") const;

    // Whether it has that text only from the row that it is "like", which is to blame.
    bool inherits(std::string_view word) const;
};

// Rows by id, so in the order in which a packed table wants them.
using SourceTable = std::map<std::string, SourceRow>;

// The rows of a JSON array of objects, each with an "id" of its own. A row with `"like": "<id>"` takes the fields
// that it lacks from that earlier row. An id with groups, "{2026..2030}{01..12}", stands for a family of equal rows.
SourceTable parseSourceTable(std::string_view text, const std::string& fileName);

// The rows of all master tables. A table without rows needs no source.
class MasterSources {
public:
    // Reads every "<type>.json" and "<type>.<anything>.json" below a folder; a table may have several. The scripts
    // in "stories" are rows of "novel".
    static MasterSources read(const std::filesystem::path& folder);

    const SourceTable& getTable(std::string_view type) const;
    const auto& getTables() const { return tables; }

private:
    std::map<std::string, SourceTable, std::less<>> tables;
};

// The rows as the row store takes them: one object, id to row.
korvan::JsonPtr toRowObject(const SourceTable& table);

// Whether an archive carries a table of that type, in either form.
bool isDeliveredTable(std::string_view type);

}
