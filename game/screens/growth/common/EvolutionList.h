#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/growth/common/EvolutionRowNode.h"
#include "game/ui/grid/GridViewLayer.h"
#include "game/ui/unitbox/listenToCells.h"

namespace korvan {

// A list of what units can become or learn. A finger means either a row's target or one of its materials.
template <class Item>
class EvolutionList : public ListViewLayer<Item> {
public:
    using Unit = std::shared_ptr<Unit2>;
    using UnitCallback = std::function<void(Unit)>;

    // Both get a unit that stands for its kind when it is a material.
    void setOnMaterialUnitPressed(UnitCallback callback) { onMaterialUnitPressed = std::move(callback); }
    void setOnLongUnitPressed(UnitCallback callback) { onLongUnitPressed = std::move(callback); }

    float getItemHeight() override { return EvolutionRowNode::HEIGHT; }

protected:
    // Lays the list into the view, at its top.
    void build(const AssetToken& granted, FastScrollView* view, std::vector<Item> items)
    {
        token = granted;
        this->setCascadeOpacityEnabled(true);
        this->setScroll(view);
        this->setData(std::move(items));
        this->prepare();
        this->fitScrollSize();
        view->getScrollLayer()->addChild(this);
        view->scrollToTop();
        listenToCells(*this,
            {
                .onHeld = [this](int index, engine::Point location) { return onHeld(index, location); },
                .onTapped = [this](engine::Point location) { onTapped(location); },
            });
    }

    virtual void onTargetPressed(const Item& item) = 0;
    // Whose page opens when the finger rests on the target; null for none.
    virtual Unit getTargetUnit(const Item& item) const = 0;

    AssetToken token;

private:
    const EvolutionRowNode* getRow(int index) const { return dynamic_cast<EvolutionRowNode*>(this->getCell(index)); }

    // True uses the touch up.
    bool onHeld(int index, engine::Point location)
    {
        const EvolutionRowNode* row = getRow(index);
        if (!row)
            return false;
        const Unit unit =
            row->isTouchedBaseUnit(location) ? getTargetUnit(this->items[index]) : row->findMaterialAt(location);
        if (unit)
            onLongUnitPressed(unit);
        return unit != nullptr;
    }

    void onTapped(engine::Point location)
    {
        const int index = this->getTouchedIndex(location);
        const EvolutionRowNode* row = getRow(index);
        if (!row)
            return;
        if (row->isTouchedBaseUnit(location))
            onTargetPressed(this->items[index]);
        else if (const Unit material = row->findMaterialAt(location))
            onMaterialUnitPressed(material);
    }

    UnitCallback onMaterialUnitPressed;
    UnitCallback onLongUnitPressed;
};

}
