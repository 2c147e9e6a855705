/*
 * Turns the steps of a unit into rows of a scrolling list. The files to load and the rows to show
 * both come from AbilityStep::findAll with the player's stock, so each row's icon and material
 * pictures are among the files asked for.
 */
#include "game/screens/growth/awakening/AbilityUnitSetLayer.h"

#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/awakening/AbilityUnitSetNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/showMaterial.h"

namespace korvan {

using namespace engine;

void AbilityUnitSetLayer::getRequiredAssets(AssetNames& files)
{
    AbilityUnitSetNode::getRequiredAssets(files);
}

void AbilityUnitSetLayer::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    for (const AbilityStep& step : AbilityStep::findAll(unit, MaterialStock::ofPlayer())) {
        files.insert(step.ability->getIconPath());
        for (const std::string& kind : step.kinds)
            UnitNode::getRequiredContentAssets(files, makeDisplayUnit(kind));
    }
}

bool AbilityUnitSetLayer::init(const AssetToken& granted, FastScrollView* view, const Unit& unit)
{
    build(granted, view, AbilityStep::findAll(unit, MaterialStock::ofPlayer()));
    return true;
}

Ref<Node> AbilityUnitSetLayer::getItem(Node* reused, int index)
{
    // The cast gives null when there is no old row or it is of another type, and a new one is
    // made. A reused row needs no clearing here, as setStep writes its contents anew.
    Ref<AbilityUnitSetNode> row = dynamic_cast<AbilityUnitSetNode*>(reused);
    if (!row)
        row = make<AbilityUnitSetNode>(token);
    row->setStep(items[index]);
    return row;
}

float AbilityUnitSetLayer::getItemHeight()
{
    return AbilityUnitSetNode::HEIGHT;
}

}
