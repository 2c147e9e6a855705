#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace engine {
class Node;
}

namespace korvan {

class MaterialStock;
class Unit2;
class UnitBoxLayerBase;

// Which of the player's units a road of growth is for, and how they learn whether they can go it now.
struct GrowthRoad {
    using Unit = std::shared_ptr<Unit2>;
    using Units = std::vector<Unit>;

    bool (*isFor)(const Unit2& unit);
    void (Unit2::*findOut)(const MaterialStock& stock);

    Units findUnits() const;
    Units choose(Units units) const;

    // Fills the list at each visit, and shows the notice when there is nobody. The list veils those that can't go yet,
    // but they can be chosen too, to be looked at.
    void fill(UnitBoxLayerBase& list, engine::Node* notice, const std::function<void(const Unit&)>& onChosen) const;
};

}
