/*
 * Lists one row for each form open to the unit in MultiEvolveUnitSelection. init() wraps each form
 * in a MultiEvolveUnit, which works out the grown unit and whether the evolution is possible, and
 * getItem() puts these into rows that can be reused. That unit has to be chosen before init().
 */
#include "game/screens/growth/evolving/MultiEvolveUnitSetLayer.h"

#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMultiEvolveCompoundMaster.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSelection.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSetNode.h"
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
    // The id of a form serves as the unit master id of what it becomes, so it gives the picture of
    // the grown unit.
    for (const auto& form : evolving->getMultiEvolveCompoundMaster()->getAvailableUnitMultiEvolveMasterList()) {
        UnitNode::getRequiredContentAssets(files, makeDisplayUnit(form->getId()));
        for (const std::string& kind : form->getMaterialUnitMasterIDList())
            UnitNode::getRequiredContentAssets(files, makeDisplayUnit(kind));
    }
}

bool MultiEvolveUnitSetLayer::init(const AssetToken& granted, FastScrollView* view)
{
    const Unit evolving = MultiEvolveUnitSelection::getInstance()->getBeforeUnit();
    const auto decks = DeckBox::get();
    // Looked up once, as all the forms start from the same unit. Without decks it counts as a
    // member of none.
    const bool isInDeck = decks && decks->contains(evolving);
    std::vector<Form> forms;
    for (const auto& form : evolving->getMultiEvolveCompoundMaster()->getAvailableUnitMultiEvolveMasterList())
        forms.push_back(std::make_shared<MultiEvolveUnit>(evolving, isInDeck, form->getId()));
    build(granted, view, std::move(forms));
    return true;
}

MultiEvolveUnitSetLayer::Unit MultiEvolveUnitSetLayer::getTargetUnit(const Form& form) const
{
    // The unit behind a row is the one that the form leads to, not the one that evolves.
    return form->getAfterUnit();
}

Ref<Node> MultiEvolveUnitSetLayer::getItem(Node* reused, int index)
{
    // Null for no node or one of another type; then a new row is made.
    Ref<MultiEvolveUnitSetNode> row = dynamic_cast<MultiEvolveUnitSetNode*>(reused);
    if (!row)
        row = make<MultiEvolveUnitSetNode>(token);
    row->setUnit(*items[index]);
    return row;
}

}
