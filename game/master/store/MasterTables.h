#pragma once

#include "game/master/schema/table_index.h"

#include <span>
#include <string>
#include <string_view>

namespace flatbuffers {
class Verifier;
}

// Which tables a version of the master data has, and in which files. The store, the update and the packer all go by it.
namespace korvan {

struct PackedTableInfo {
    std::string_view type;
    std::string_view fileName; // empty for the few layouts whose rows are delivered as JSON
    std::string_view root; // in the schema
    bool (*verify)(flatbuffers::Verifier&);

    bool isDelivered() const { return !fileName.empty(); }
    int getIndex() const;
};

struct JsonTableInfo {
    std::string_view type;
    std::string_view otherName = {};

    std::string getTableName() const { return std::string(otherName.empty() ? type : otherName); }
    std::string getFileName() const { return getTableName() + "_database"; }
};

// Written by the build from the roots of the schema.
extern const PackedTableInfo PACKED_TABLES[PACKED_TABLE_COUNT];

// The row databases that an archive carries.
extern const std::span<const JsonTableInfo> JSON_TABLES;

// Packed tables that the row store knows too. Their row databases are never delivered, and stay empty.
extern const std::span<const JsonTableInfo> EMPTY_JSON_TABLES;

inline constexpr char MASTER_ARCHIVE_NAME[] = "masterdata.zip";
inline constexpr char ASSET_LIST_ENTRY_NAME[] = "asset_master.bin";

// Null for a type without such a table.
const PackedTableInfo* findPackedTable(std::string_view type);
const JsonTableInfo* findJsonTable(std::string_view type);

}
