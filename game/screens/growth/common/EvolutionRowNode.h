#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <array>

namespace korvan {

class Unit2;
class UnitNode;

// One row of a list of what a unit can become or learn: what the player taps, up to five materials, and the price.
class EvolutionRowNode : public engine::Node {
public:
    using Unit = std::shared_ptr<Unit2>;

    static constexpr float HEIGHT = 145;
    static constexpr int MOST_MATERIALS = 5;

    // In the row's layout.
    struct Tags {
        int price = 2;
        int target = 4; // the unit or the button
        int firstMaterial = 5;
    };

    engine::Node* getBaseUnitNode() const { return baseUnitNode; }
    bool isTouchedBaseUnit(engine::Point location) const;
    // A unit that stands for the material's kind; null beside the materials.
    Unit findMaterialAt(engine::Point location) const;

protected:
    EvolutionRowNode(const AssetToken& token, Resources::Layout name, Tags places);

    UnitNode* addThumbnail(engine::Node* place);
    // `spare` has the unit that would serve for each kind, or null.
    void showMaterials(const std::vector<std::string>& kinds, const std::vector<Unit>& spare,
        const std::function<int(const std::string& kind)>& countOwned);
    void showPrice(int coins);

    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;

private:
    Tags tags;
    engine::Node* baseUnitNode;
    std::array<UnitNode*, MOST_MATERIALS> materialThumbnails{};
};

}
