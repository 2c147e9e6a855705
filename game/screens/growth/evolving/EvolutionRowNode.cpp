#include "game/screens/growth/evolving/EvolutionRowNode.h"

#include "game/base/CurrencyUtil.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/showMaterial.h"

namespace korvan {

using namespace engine;

EvolutionRowNode::EvolutionRowNode(const AssetToken& token, Resources::Layout name, Tags places)
    : token(token)
    , layout(loadLayout(token, name))
    , tags(places)
    , baseUnitNode(layout->child(tags.target))
{
    setCascadeOpacityEnabled(true);
    setContentSize(layout->getContentSize());
    addChild(layout);
    for (int index = 0; index < MOST_MATERIALS; ++index) {
        materialUnitNodes[index] = layout->child(tags.firstMaterial + index);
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
    const std::function<int(const std::string& kind)>& countOwned)
{
    materialCount = std::min<int>(MOST_MATERIALS, std::ssize(kinds));
    for (int index = 0; index < MOST_MATERIALS; ++index) {
        UnitNode& place = *materialThumbnails[index];
        if (index >= materialCount) {
            showNoMaterial(place);
            continue;
        }
        const std::string& kind = kinds[index];
        showMaterial(place, makeDisplayUnit(kind), std::max(countOwned(kind), 0), spare[index] != nullptr);
        const auto stack = MaterialUnit::get(kind);
        place.setFavoriteSpriteVisibility(stack && stack->getFavorite());
    }
}

void EvolutionRowNode::showPrice(int coins)
{
    layout->child<Label>(tags.price)->setString(CurrencyUtil::getFormatedSc1(coins));
}

}
