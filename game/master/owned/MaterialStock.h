#pragma once

#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

namespace korvan {

class MaterialUnit;
class Unit2;

// What the player could use up for a wake-up or an evolution, by kind of unit: units that are in no deck, and stacks,
// but no favourites. A screen makes one and asks it for every unit of the box; asking takes nothing out of it.
class MaterialStock {
public:
    using Units = std::vector<std::shared_ptr<Unit2>>;
    using Stacks = std::vector<std::shared_ptr<MaterialUnit>>;

    MaterialStock(const Units& units, const std::set<std::string>& deckUnitIds, const Stacks& stacks);

    // From the player's decks and stacks, with the player's whole box or with those units of it.
    static MaterialStock ofPlayer();
    static MaterialStock ofPlayer(const Units& units);

    // One entry for each id, units before stacks; null where nothing is left. `raised` never serves itself, and
    // one of a stack of its own kind is held back.
    Units choose(const std::vector<std::string>& unitMasterIds, const Unit2& raised) const;

    // Whether `choose` would find them all.
    bool hasAll(const std::vector<std::string>& unitMasterIds, const Unit2& raised) const;

private:
    struct Kind {
        Units units;
        std::shared_ptr<MaterialUnit> stack;
    };

    // Where one material would come from; both null when there is none.
    struct Pick {
        std::shared_ptr<Unit2> unit;
        const MaterialUnit* stack = nullptr;
    };

    Pick pick(const std::vector<std::string>& unitMasterIds, size_t index, const Unit2& raised) const;

    std::unordered_map<std::string, Kind> kinds;
};

}
