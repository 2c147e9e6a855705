/*
 * Checks the bytes of a packed table once, then reads rows straight out of them without parsing.
 * Construction goes through create, which verifies first, so later reads follow the offsets in the
 * bytes unchecked. Rows are pointers into the buffer and live only as long as it does.
 */
#include "game/master/store/TableBuffer.h"

#include "game/master/store/MasterTables.h"
#include "game/userdata/storage/LocalStorage.h"

#include <flatbuffers/flatbuffers.h>

namespace korvan {

namespace {

constexpr unsigned DEEPEST_NESTING = 64;
constexpr unsigned MOST_TABLES = 1'000'000;
constexpr bool CHECK_ALIGNMENT = true; // every packer aligns, and a misaligned read can crash a phone

// Where a root keeps its rows, and a row its id.
constexpr flatbuffers::voffset_t FIRST_FIELD = 4;

using Rows = flatbuffers::Vector<flatbuffers::Offset<flatbuffers::Table>>;

// As strcmp. Ids are a few digits long, and the call would cost more than comparing them.
int compareIds(const char* left, const char* right)
{
    while (*left && *left == *right) {
        ++left;
        ++right;
    }
    return static_cast<unsigned char>(*left) - static_cast<unsigned char>(*right);
}

}

std::shared_ptr<const TableBuffer> TableBuffer::create(const PackedTableInfo& table, std::vector<uint8_t> bytes)
{
    if (!verify(table, bytes))
        return nullptr;
    // The constructor is private, so make_shared couldn't call it.
    return std::shared_ptr<const TableBuffer>(new TableBuffer(std::move(bytes)));
}

std::shared_ptr<const TableBuffer> TableBuffer::load(const PackedTableInfo& table, const std::string& path)
{
    return create(table, LocalStorage::getInstance()->loadPackedMasterdata(path));
}

bool TableBuffer::verify(const PackedTableInfo& table, std::span<const uint8_t> bytes)
{
    // The buffer begins with the offset of its root, so fewer bytes than that can't hold a table.
    // The verifier itself requires a size below the maximum.
    if (bytes.size() < sizeof(flatbuffers::uoffset_t) || bytes.size() >= FLATBUFFERS_MAX_BUFFER_SIZE)
        return false;

    flatbuffers::Verifier verifier(bytes.data(), bytes.size(), DEEPEST_NESTING, MOST_TABLES, CHECK_ALIGNMENT);
    return table.verify(verifier);
}

TableBuffer::TableBuffer(std::vector<uint8_t> verified)
    : bytes(std::move(verified))
{
    // The pointer leads into bytes, which therefore must not be changed or reallocated afterwards.
    // It is null when the root lacks the field, and find then searches an empty range.
    rows = flatbuffers::GetRoot<flatbuffers::Table>(bytes.data())->GetPointer<const Rows*>(FIRST_FIELD);
}

const void* TableBuffer::find(const std::string& id) const
{
    auto* list = static_cast<const Rows*>(rows);
    uint32_t low = 0;
    uint32_t high = list ? list->size() : 0;
    while (low < high) {
        // The sum can't overflow, because each row takes a four-byte offset in a buffer of less
        // than 2 GB. Looking for "2" among "1", "10", "2", the first middle is 1; "10" sorts
        // before "2", so low becomes 2 and the next step finds it.
        const uint32_t middle = (low + high) / 2;
        const flatbuffers::Table* row = list->Get(middle);
        const int order = compareIds(row->GetPointer<const flatbuffers::String*>(FIRST_FIELD)->c_str(), id.c_str());
        if (order == 0)
            return row;
        if (order < 0)
            low = middle + 1;
        else
            high = middle;
    }
    return nullptr;
}

bool TableBuffer::contains(const void* address) const
{
    // One unsigned comparison checks both ends, since an address below the start wraps to a huge
    // value. With 100 bytes, offset 99 is inside and 100 is not.
    return reinterpret_cast<uintptr_t>(address) - reinterpret_cast<uintptr_t>(bytes.data()) < bytes.size();
}

}
