#pragma once

#include <bit>
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

namespace autoasset {

// Finds the position of a name in one of a list's vectors in one or two steps, where a binary search over 50,000
// names would miss the cache sixteen times. It copies no name: they must outlive it.
class NameIndex {
public:
    explicit NameIndex(std::vector<std::string_view> distinctNames = {})
        : names(std::move(distinctNames))
        , slots(std::bit_ceil(names.size() * 2 + 1), EMPTY)
    {
        for (uint32_t position = 0; position < names.size(); ++position)
            slots[findSlot(names[position])] = position;
    }

    std::optional<uint32_t> find(std::string_view name) const
    {
        const uint32_t position = slots[findSlot(name)];
        return position == EMPTY ? std::nullopt : std::optional(position);
    }

    const std::vector<std::string_view>& getNames() const { return names; }

private:
    static constexpr uint32_t EMPTY = UINT32_MAX;

    // The slot that holds the name, or the empty one where it belongs.
    size_t findSlot(std::string_view name) const
    {
        const size_t mask = slots.size() - 1;
        size_t slot = std::hash<std::string_view>()(name) & mask;
        while (slots[slot] != EMPTY && names[slots[slot]] != name)
            slot = (slot + 1) & mask;
        return slot;
    }

    std::vector<std::string_view> names;
    std::vector<uint32_t> slots;
};

}
