#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/growth/common/EvolutionRowNode.h"
#include "game/ui/grid/GridViewLayer.h"

namespace korvan {

// A list of what units can become or learn. A finger means what it came down on: a row's target or one of its
// materials.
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
        this->addListener({ .onBegan = [this](const engine::Touch& touch) {
            touchedPlace = this->convertToNodeSpace(touch.location);
            return false;
        } });
        this->setOnTouchCallback([this](engine::Node* row, engine::Point location, const Item& item) {
            onTapped(static_cast<const EvolutionRowNode&>(*row), location, item);
        });
        this->setOnLongTouchCallback([this](engine::Node* row, engine::Point, const Item& item) {
            onHeld(static_cast<const EvolutionRowNode&>(*row), item);
        });
    }

    virtual void onTargetPressed(const Item& item) = 0;
    // Whose page opens when the finger rests on the target; null for a button.
    virtual Unit getTargetUnit(const Item& item) const = 0;

    AssetToken token;

private:
    // The list may have scrolled a little since.
    engine::Point getTouchedPlace() const { return this->convertToWorldSpace(touchedPlace); }

    // A finger may slip off a unit, but not off a button.
    void onTapped(const EvolutionRowNode& row, engine::Point location, const Item& item)
    {
        if (const Unit material = row.findMaterialAt(getTouchedPlace()))
            onMaterialUnitPressed(material);
        else if (row.isTouchedBaseUnit(getTouchedPlace()) && (getTargetUnit(item) || row.isTouchedBaseUnit(location)))
            onTargetPressed(item);
    }

    // What opens takes the place of the tap.
    void onHeld(const EvolutionRowNode& row, const Item& item)
    {
        const Unit unit =
            row.isTouchedBaseUnit(getTouchedPlace()) ? getTargetUnit(item) : row.findMaterialAt(getTouchedPlace());
        if (!unit)
            return;
        this->dropTouch();
        onLongUnitPressed(unit);
    }

    engine::Point touchedPlace; // in the list
    UnitCallback onMaterialUnitPressed;
    UnitCallback onLongUnitPressed;
};

}
