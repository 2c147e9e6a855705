#pragma once

#include "content/builder/master/MasterSources.h"
#include "game/master/store/MasterTables.h"

namespace flatbuffers {
class Parser;
struct FieldDef;
}

namespace content {

// Turns source rows into the buffer of a packed table. Stricter than flatc: a value must be of its field's own kind.
class TablePacker {
public:
    // Reads the schemas in a folder.
    explicit TablePacker(const std::filesystem::path& schemaFolder);
    ~TablePacker();

    // Throws for the first row that breaks the schema.
    std::string pack(const korvan::PackedTableInfo& table, const SourceTable& rows) const;

    // Whether the table's rows may have it.
    bool hasField(const korvan::PackedTableInfo& table, const std::string& name) const;

private:
    const flatbuffers::FieldDef& getRows(const korvan::PackedTableInfo& table) const;

    std::unique_ptr<flatbuffers::Parser> schema;
};

}
