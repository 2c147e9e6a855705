#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <array>

namespace korvan {

class EvolveUnitSelectionBase;
class Unit2;
class UnitNode;

// One row of a list of evolutions: a unit, up to five materials, and the price.
class EvolutionRowNode : public engine::Node {
public:
    using Unit = std::shared_ptr<Unit2>;

    static constexpr float HEIGHT = 145;
    static constexpr int MOST_MATERIALS = 5;
    static constexpr int NOTHING = -1;

    engine::Node* getBaseUnitNode() const { return baseUnitNode; }
    bool isTouchedBaseUnit(engine::Point location) const;
    // NOTHING beside the places, and on one that the row doesn't need.
    int getTouchedMaterialUnitIndex(engine::Point location) const;

protected:
    EvolutionRowNode(const AssetToken& token, Resources::Layout layout);

    // `spare` has the unit that would serve for each kind, or null. `resultId`: a kind of which one counts less.
    void showMaterials(const std::vector<std::string>& kinds, const std::vector<Unit>& spare,
        const EvolveUnitSelectionBase& selection, const Unit2& evolving, const std::string& resultId = "");
    void showPrice(int coins);

    UnitNode* thumbnail;

private:
    UnitNode* addThumbnail(engine::Node* place);

    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;
    engine::Node* baseUnitNode;
    std::array<engine::Node*, MOST_MATERIALS> materialUnitNodes{};
    std::array<UnitNode*, MOST_MATERIALS> materialThumbnails{};
    int materialCount = 0;
};

}
