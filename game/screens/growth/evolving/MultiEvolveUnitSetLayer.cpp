#include "game/screens/growth/evolving/MultiEvolveUnitSetLayer.h"

#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMultiEvolveCompoundMaster.h"
#include "game/screens/growth/MultiEvolveUnitSelection.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSetNode.h"
#include "game/screens/growth/evolving/listenToRows.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/showMaterial.h"
#include "game/userdata/decks/DeckBox.h"

namespace korvan {

using namespace engine;

void MultiEvolveUnitSetLayer::getRequiredAssets(AssetNames& files)
{
    MultiEvolveUnitSetNode::getRequiredAssets(files);
}

void MultiEvolveUnitSetLayer::getRequiredContentAssets(AssetNames& files, const Unit& evolving)
{
    for (const auto& form : evolving->getMultiEvolveCompoundMaster()->getAvailableUnitMultiEvolveMasterList()) {
        UnitNode::getRequiredContentAssets(files, makeDisplayUnit(form->getId()));
        for (const std::string& kind : form->getMaterialUnitMasterIDList())
            UnitNode::getRequiredContentAssets(files, makeDisplayUnit(kind));
    }
}

bool MultiEvolveUnitSetLayer::init(const AssetToken& granted, FastScrollView* view)
{
    token = granted;
    setCascadeOpacityEnabled(true);
    setScroll(view);

    const Unit evolving = MultiEvolveUnitSelection::getInstance()->getBeforeUnit();
    const auto decks = DeckBox::get();
    const bool isInDeck = decks && decks->contains(evolving);
    std::vector<std::shared_ptr<MultiEvolveUnit>> forms;
    for (const auto& form : evolving->getMultiEvolveCompoundMaster()->getAvailableUnitMultiEvolveMasterList())
        forms.push_back(std::make_shared<MultiEvolveUnit>(evolving, isInDeck, form->getId()));
    setData(std::move(forms));
    prepare();
    fitScrollSize();
    view->getScrollLayer()->addChild(this);
    view->scrollToTop();

    listenToRows(*this,
        {
            .onTapped =
                [this](RowPlace place) {
                    if (place.material == EvolutionRowNode::NOTHING)
                        onMultiEvolveUnitPressed(getItems()[place.row]);
                    else
                        onMaterialUnitPressed(findMaterial(place.row, place.material));
                },
            .onHeld =
                [this](RowPlace place) {
                    const bool isForm = place.material == EvolutionRowNode::NOTHING;
                    onLongUnitPressed(
                        isForm ? getItems()[place.row]->getAfterUnit() : findMaterial(place.row, place.material));
                },
        });
    return true;
}

MultiEvolveUnitSetLayer::Unit MultiEvolveUnitSetLayer::findMaterial(int index, int material) const
{
    return makeDisplayUnit(getItems()[index]->getMultiEvolveMaster()->getMaterialUnitMasterIDList()[material]);
}

Ref<Node> MultiEvolveUnitSetLayer::getItem(Node* reused, int index)
{
    Ref<MultiEvolveUnitSetNode> row = dynamic_cast<MultiEvolveUnitSetNode*>(reused);
    if (!row)
        row = make<MultiEvolveUnitSetNode>(token);
    row->setUnit(*getItems()[index]);
    return row;
}

float MultiEvolveUnitSetLayer::getItemHeight()
{
    return EvolutionRowNode::HEIGHT;
}

}
