#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace korvan {

struct PackedTableInfo;

// The verified bytes of one packed table. Never written, so any thread may read them.
class TableBuffer {
public:
    // Null unless the bytes are a sound buffer of that table.
    static std::shared_ptr<const TableBuffer> create(const PackedTableInfo& table, std::string bytes);

    static bool verify(const PackedTableInfo& table, std::string_view bytes);

    // The list of rows; null when the table has none.
    const void* getRows() const { return rows; }

    // A binary search: the rows are delivered in the byte order of their ids.
    const void* find(const std::string& id) const;

    bool contains(const void* address) const;

private:
    explicit TableBuffer(std::string verified);

    std::string bytes;
    const void* rows = nullptr;
};

}
