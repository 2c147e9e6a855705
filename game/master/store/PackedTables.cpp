/*
 * Keeps each packed table twice: as an owning pointer under a mutex, and as an atomic raw pointer
 * that row lookups read without it. A replacement updates both and moves the old buffer to a
 * retired list, so rows already handed out stay readable. They stay so until releaseRetired drops
 * the buffers that nobody else shares.
 */
#include "game/master/store/PackedTables.h"

#include "game/master/store/MasterGeneration.h"

#include <algorithm>
#include <atomic>
#include <mutex>
#include <utility>
#include <vector>

namespace korvan {

namespace {

using SharedBuffer = std::shared_ptr<const TableBuffer>;

struct Owners {
    std::mutex mutex;
    SharedBuffer current[PACKED_TABLE_COUNT];
    std::vector<SharedBuffer> retired;
};

// Never destroyed: background queues may still read rows while the process ends.
Owners& owners()
{
    static Owners* const instance = new Owners;
    return *instance;
}

// The current buffers once more, for lookups without the lock.
constinit std::atomic<const TableBuffer*> published[PACKED_TABLE_COUNT];

}

const void* PackedTables::getRows(int table)
{
    const TableBuffer* buffer = published[table];
    return buffer ? buffer->getRows() : nullptr;
}

const void* PackedTables::find(int table, const std::string& id)
{
    const TableBuffer* buffer = published[table];
    return buffer ? buffer->find(id) : nullptr;
}

SharedBuffer PackedTables::share(int table)
{
    std::lock_guard lock(owners().mutex);
    return owners().current[table];
}

// Retired buffers are searched too, because a row fetched before a replacement still lies in the
// old one.
SharedBuffer PackedTables::findOwner(const void* row)
{
    auto holdsRow = [row](const SharedBuffer& buffer) { return buffer && buffer->contains(row); };

    auto& [mutex, current, retired] = owners();
    std::lock_guard lock(mutex);
    if (auto found = std::ranges::find_if(current, holdsRow); found != std::end(current))
        return *found;
    auto found = std::ranges::find_if(retired, holdsRow);
    return found == retired.end() ? nullptr : *found;
}

void PackedTables::replace(int table, SharedBuffer buffer)
{
    std::lock_guard lock(owners().mutex);
    // Lookups without the lock see the new buffer from here on. The raw pointer has to be taken
    // before the move below empties the shared one.
    published[table] = buffer.get();
    if (auto replaced = std::exchange(owners().current[table], std::move(buffer)))
        owners().retired.push_back(std::move(replaced));
    MasterGeneration::advance();
}

void PackedTables::releaseRetired()
{
    std::lock_guard lock(owners().mutex);
    // A count of 1 means that only this list holds the buffer. Under the lock, findOwner can't
    // hand out another share between the check and the erasure.
    std::erase_if(owners().retired, [](const SharedBuffer& buffer) { return buffer.use_count() == 1; });
}

}
