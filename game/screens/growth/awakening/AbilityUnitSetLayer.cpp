#include "game/screens/growth/awakening/AbilityUnitSetLayer.h"

#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/awakening/AbilityUnitSetNode.h"
#include "game/screens/growth/evolving/listenToRows.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/showMaterial.h"

namespace korvan {

using namespace engine;

void AbilityUnitSetLayer::getRequiredAssets(AssetNames& files)
{
    AbilityUnitSetNode::getRequiredAssets(files);
}

void AbilityUnitSetLayer::getRequiredContentAssets(AssetNames& files, const std::shared_ptr<Unit2>& unit)
{
    for (const AbilityStep& step : AbilityStep::findAll(unit, MaterialStock::ofPlayer())) {
        files.insert(step.ability->getIconPath());
        for (const std::string& kind : step.kinds)
            UnitNode::getRequiredContentAssets(files, makeDisplayUnit(kind));
    }
}

bool AbilityUnitSetLayer::init(const AssetToken& granted, FastScrollView* view, const std::shared_ptr<Unit2>& unit)
{
    token = granted;
    setCascadeOpacityEnabled(true);
    setScroll(view);
    setData(AbilityStep::findAll(unit, MaterialStock::ofPlayer()));
    prepare();
    fitScrollSize();
    view->getScrollLayer()->addChild(this);
    view->scrollToTop();

    const auto findMaterial = [this](RowPlace place) {
        return makeDisplayUnit(getItems()[place.row].kinds[place.material]);
    };
    listenToRows(*this,
        {
            .onTapped =
                [=, this](RowPlace place) {
                    if (place.material == EvolutionRowNode::NOTHING)
                        onWakeupPressed(getItems()[place.row]);
                    else
                        onMaterialUnitPressed(findMaterial(place));
                },
            .onHeld =
                [=, this](RowPlace place) {
                    if (place.material != EvolutionRowNode::NOTHING)
                        onLongUnitPressed(findMaterial(place));
                },
        });
    return true;
}

Ref<Node> AbilityUnitSetLayer::getItem(Node* reused, int index)
{
    Ref<AbilityUnitSetNode> row = dynamic_cast<AbilityUnitSetNode*>(reused);
    if (!row)
        row = make<AbilityUnitSetNode>(token);
    row->setStep(getItems()[index]);
    return row;
}

float AbilityUnitSetLayer::getItemHeight()
{
    return AbilityUnitSetNode::HEIGHT;
}

}
