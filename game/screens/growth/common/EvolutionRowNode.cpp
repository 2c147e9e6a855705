/*
 * Holds what rows of different lists share: five material thumbnails, a price, and tests of what
 * lies under a finger. The constructor creates the thumbnails once, and showMaterials() refills
 * them whenever the row gets new contents. Derived rows choose the layout and its tags.
 */
#include "game/screens/growth/common/EvolutionRowNode.h"

#include "game/base/CurrencyUtil.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/showMaterial.h"

namespace korvan {

using namespace engine;

// The order of the members matters: the target is looked up in the layout by its tag, so both must
// be set before it.
EvolutionRowNode::EvolutionRowNode(const AssetToken& token, Resources::Layout name, Tags places)
    : token(token)
    , layout(addLayout(*this, token, name))
    , tags(places)
    , baseUnitNode(layout->child(tags.target))
{
    setCascadeOpacityEnabled(true);
    for (int index = 0; index < MOST_MATERIALS; ++index)
        materialThumbnails[index] = addThumbnail(layout->child(tags.firstMaterial + index));
}

UnitNode* EvolutionRowNode::addThumbnail(Node* place)
{
    return place->add(UnitNode::create(token));
}

bool EvolutionRowNode::isTouchedBaseUnit(Point location) const
{
    return baseUnitNode->getWorldBoundingBox().contains(location);
}

EvolutionRowNode::Unit EvolutionRowNode::findMaterialAt(Point location) const
{
    for (UnitNode* thumbnail : materialThumbnails) {
        // The test uses the thumbnail's place in the layout, not the thumbnail itself.
        if (thumbnail->getParent()->getWorldBoundingBox().contains(location))
            return thumbnail->getUnit();
    }
    return nullptr;
}

void EvolutionRowNode::showMaterials(const std::vector<std::string>& kinds, const std::vector<Unit>& spare,
    const std::function<int(const std::string& kind)>& countOwned)
{
    // All five places are gone through, so that with three kinds the last two are emptied of what
    // a reused row showed before. `spare` needs an entry for each kind shown.
    for (int index = 0; index < MOST_MATERIALS; ++index) {
        UnitNode& place = *materialThumbnails[index];
        if (index >= std::ssize(kinds)) {
            showNoMaterial(place);
            continue;
        }
        const std::string& kind = kinds[index];
        const Unit unit = makeDisplayUnit(kind);
        const auto stack = MaterialUnit::get(kind);
        // The display unit is made from the kind alone, so the favorite mark is copied from the
        // player's stack, if there is one.
        unit->setFavorite(stack && stack->getFavorite());
        showMaterial(place, unit, std::max(countOwned(kind), 0), spare[index] != nullptr);
        place.setFavoriteSpriteVisibility(unit->getFavorite());
    }
}

void EvolutionRowNode::showPrice(int coins)
{
    layout->write(tags.price, CurrencyUtil::getFormatedSc1(coins));
}

}
