#pragma once

#include "game/master/schema/table_index.h"
#include "game/master/store/TableBuffer.h"

namespace korvan {

// The packed tables in force, each by its place in PACKED_TABLES. Safe from any thread, also while an update replaces
// them: a replaced buffer is retired, not freed, because raw rows may still point into it.
class PackedTables {
public:
    // These give null for a table that isn't loaded, and take no lock.
    static const void* getRows(int table);
    static const void* find(int table, const std::string& id);

    template <class Row>
    static const Row* find(const std::string& id)
    {
        return static_cast<const Row*>(find(TableOf<Row>::INDEX, id));
    }

    static std::shared_ptr<const TableBuffer> share(int table);

    // The buffer, of whichever version, that a row lies in; null for a row that isn't the store's.
    static std::shared_ptr<const TableBuffer> findOwner(const void* row);

    static void replace(int table, std::shared_ptr<const TableBuffer> buffer);

    // Frees the replaced buffers that no typed row shares. No raw row or view of them may be in use any more.
    static void releaseRetired();
};

}
