#pragma once

#include <bit>
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

namespace autoasset {

// Finds a name's position among many with two reads of memory, where a binary search over 50,000 names would miss the
// cache sixteen times. It copies no name: they must outlive it, and be no longer than a path can be.
class NameIndex {
public:
    explicit NameIndex(std::vector<std::string_view> distinctNames = {})
        : names(std::move(distinctNames))
        , slots(std::bit_ceil(names.size() + names.size() / 4 + 1))
    {
        for (uint32_t position = 0; position < names.size(); ++position) {
            const std::string_view name = names[position];
            const size_t hash = hashOf(name);
            slots[findSlot(name, hash)] = { name.data(), uint16_t(name.size()), tagOf(hash), position };
        }
    }

    std::optional<uint32_t> find(std::string_view name) const
    {
        const Slot& slot = slots[findSlot(name, hashOf(name))];
        return slot.text ? std::optional(slot.position) : std::nullopt;
    }

    const std::vector<std::string_view>& getNames() const { return names; }

private:
    struct Slot {
        const char* text = nullptr;
        uint16_t length = 0;
        uint16_t tag = 0; // spares a look at the text of nearly every other name
        uint32_t position = 0;
    };

    static size_t hashOf(std::string_view name) { return std::hash<std::string_view>()(name); }
    static uint16_t tagOf(size_t hash) { return uint16_t(std::rotl(hash, 16)); }

    // The slot that holds the name, or the empty one where it belongs.
    size_t findSlot(std::string_view name, size_t hash) const
    {
        const size_t mask = slots.size() - 1;
        for (size_t place = hash & mask;; place = (place + 1) & mask) {
            const Slot& slot = slots[place];
            if (!slot.text || (slot.tag == tagOf(hash) && std::string_view(slot.text, slot.length) == name))
                return place;
        }
    }

    std::vector<std::string_view> names;
    std::vector<Slot> slots;
};

}
