#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/thumbnails/UnitNode.h"

#include <array>

namespace korvan {

// Units that a battle, an exchange or the incubator takes from the player's stacks. Those of a stack that is marked as
// a favourite can't be taken.
class RequiredUnits {
public:
    // Four places of a layout, and the labels for their counts. Any further unit is asked for, but not shown.
    struct Slots {
        std::array<int, 4> places;
        std::array<int, 4> counts;
    };

    struct Entry {
        std::string unitMasterId;
        int count = 0; // that is asked for
        int held = 0;
        bool isFavorite = false;

        bool isMet() const { return held >= count && !isFavorite; }
    };

    RequiredUnits() = default;
    // The rows of a table that have a unit and a count.
    template <class Master>
    explicit RequiredUnits(const std::vector<std::shared_ptr<Master>>& rows)
    {
        for (const auto& row : rows)
            add(row->getUnitMasterId(), row->getCount());
    }

    const std::vector<Entry>& getEntries() const { return entries; }
    bool isMet() const { return std::ranges::all_of(entries, &Entry::isMet); }
    bool isShort() const
    {
        return std::ranges::any_of(entries, [](const Entry& entry) { return entry.held < entry.count; });
    }

    void getRequiredContentAssets(AssetNames& files) const;
    // Returns the thumbnails. In a list, where a drag may end on one, leave `onPressed` empty and ask the list.
    std::vector<UnitNode*> show(
        const AssetToken& token, engine::Node& layout, const Slots& slots, const UnitNode::Callback& onPressed) const;

private:
    void add(const std::string& unitMasterId, int count);

    std::vector<Entry> entries;
};

}
