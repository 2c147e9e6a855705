#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace korvan {

struct PackedTableInfo;

// The verified bytes of one packed table. Never written, so any thread may read them.
class TableBuffer {
public:
    // Null unless the bytes are a sound buffer of that table.
    static std::shared_ptr<const TableBuffer> create(const PackedTableInfo& table, std::vector<uint8_t> bytes);

    // The same for a packed file; null also when that is missing or damaged.
    static std::shared_ptr<const TableBuffer> load(const PackedTableInfo& table, const std::string& path);

    static bool verify(const PackedTableInfo& table, std::span<const uint8_t> bytes);

    // The list of rows; null when the table has none.
    const void* getRows() const { return rows; }

    // A binary search: the rows are delivered in the byte order of their ids.
    const void* find(const std::string& id) const;

    bool contains(const void* address) const;

private:
    explicit TableBuffer(std::vector<uint8_t> verified);

    std::vector<uint8_t> bytes;
    const void* rows = nullptr;
};

}
