#pragma once

#include "game/assets/list/HashedName.h"

#include <bit>
#include <cstdint>
#include <optional>
#include <vector>

namespace autoasset {

// Finds a name's position among many with two reads of memory, where a binary search over 50,000 names would miss the
// cache sixteen times. It copies no name: they must outlive it, and be no longer than a path can be.
class NameIndex {
public:
    explicit NameIndex(std::vector<std::string_view> distinctNames = {})
        : names(std::move(distinctNames))
    {
        fillSlots();
    }

    // Gives the next position to a name that isn't there yet.
    void add(std::string_view name)
    {
        names.push_back(name);
        if (slots.size() < countSlotsNeeded())
            fillSlots();
        else
            enter(uint32_t(names.size() - 1));
    }

    std::optional<uint32_t> find(const HashedName& name) const
    {
        const Slot& slot = slots[findSlot(name)];
        return slot.text ? std::optional(slot.position) : std::nullopt;
    }

    // Starts to fetch what `find` will read first, so that the waits of several indexes overlap.
    void expect(const HashedName& name) const { __builtin_prefetch(&slots[name.hash & (slots.size() - 1)]); }

    const std::vector<std::string_view>& getNames() const { return names; }

private:
    struct Slot {
        const char* text = nullptr;
        uint16_t length = 0;
        uint16_t tag = 0; // spares a look at the text of nearly every other name
        uint32_t position = 0;
    };

    static uint16_t tagOf(const HashedName& name) { return uint16_t(std::rotl(name.hash, 16)); }

    // A third stay free: a search for a name that isn't there ends at the first of them.
    size_t countSlotsNeeded() const { return names.size() + names.size() / 2 + 1; }

    void fillSlots()
    {
        slots.assign(std::bit_ceil(countSlotsNeeded()), {});
        for (uint32_t position = 0; position < names.size(); ++position)
            enter(position);
    }

    void enter(uint32_t position)
    {
        const HashedName name = names[position];
        slots[findSlot(name)] = { name.text.data(), uint16_t(name.text.size()), tagOf(name), position };
    }

    // The slot that holds the name, or the empty one where it belongs.
    size_t findSlot(const HashedName& name) const
    {
        const size_t mask = slots.size() - 1;
        for (size_t place = name.hash & mask;; place = (place + 1) & mask) {
            const Slot& slot = slots[place];
            if (!slot.text || (slot.tag == tagOf(name) && std::string_view(slot.text, slot.length) == name.text))
                return place;
        }
    }

    std::vector<std::string_view> names;
    std::vector<Slot> slots;
};

}
