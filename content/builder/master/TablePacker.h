#pragma once

#include "content/builder/master/MasterSources.h"
#include "game/master/store/MasterTables.h"

namespace flatbuffers {
class Parser;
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

private:
    std::unique_ptr<flatbuffers::Parser> schema;
};

}
