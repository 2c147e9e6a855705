#include "game/screens/growth/evolving/EvolutionRowNode.h"

#include "game/base/CurrencyUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/EvolveUnitSelectionBase.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/showMaterial.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { PRICE = 2, UNIT = 4, FIRST_MATERIAL = 5 };
}

EvolutionRowNode::EvolutionRowNode(const AssetToken& token, Resources::Layout name)
    : token(token)
    , layout(loadLayout(token, name))
    , baseUnitNode(layout->child(UNIT))
{
    setCascadeOpacityEnabled(true);
    setContentSize(layout->getContentSize());
    addChild(layout);
    thumbnail = addThumbnail(baseUnitNode);
    for (int index = 0; index < MOST_MATERIALS; ++index) {
        materialUnitNodes[index] = layout->child(FIRST_MATERIAL + index);
        materialThumbnails[index] = addThumbnail(materialUnitNodes[index]);
    }
}

UnitNode* EvolutionRowNode::addThumbnail(Node* place)
{
    const auto added = UnitNode::create(token);
    place->addChild(added);
    return added;
}

bool EvolutionRowNode::isTouchedBaseUnit(Point location) const
{
    return baseUnitNode->getWorldBoundingBox().contains(location);
}

int EvolutionRowNode::getTouchedMaterialUnitIndex(Point location) const
{
    for (int index = 0; index < materialCount; ++index) {
        if (materialUnitNodes[index]->getWorldBoundingBox().contains(location))
            return index;
    }
    return NOTHING;
}

void EvolutionRowNode::showMaterials(const std::vector<std::string>& kinds, const std::vector<Unit>& spare,
    const EvolveUnitSelectionBase& selection, const Unit2& evolving, const std::string& resultId)
{
    materialCount = std::min<int>(MOST_MATERIALS, std::ssize(kinds));
    for (int index = 0; index < MOST_MATERIALS; ++index) {
        UnitNode& place = *materialThumbnails[index];
        if (index >= materialCount) {
            showNoMaterial(place);
            continue;
        }
        const std::string& kind = kinds[index];
        const int owned = selection.getUnitCount(kind, evolving) - (kind == resultId ? 1 : 0);
        showMaterial(place, makeDisplayUnit(kind), std::max(owned, 0), spare[index] != nullptr);
        place.setFavoriteSpriteVisibility(selection.isFavorite(kind));
    }
}

void EvolutionRowNode::showPrice(int coins)
{
    layout->child<Label>(PRICE)->setString(CurrencyUtil::getFormatedSc1(coins));
}

}
