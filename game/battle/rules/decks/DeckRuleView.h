#pragma once

namespace korvan {

// The picture of a deck, as far as a check of its rules marks it. It has a node for each of the deck's five slots,
// and may have a sixth for the supporter.
class DeckRuleView {
public:
    virtual int getUnitNodeCount() const = 0;
    virtual bool isSetUnitByUnitNodeIndex(int index) const = 0;

    virtual void setPenetrationSpriteVisibilityByUnitNode(int index, bool isVisible) = 0;
    virtual void setPenetrationSpriteVisibilityByUnitNodeAll(bool isVisible) = 0;
    virtual void setWarningColorByTotalCostLabel() = 0;
    virtual void setWarningColorByTotalHpLabel() = 0;
    virtual void setWarningColorByTotalHealLabel() = 0;

protected:
    ~DeckRuleView() = default;
};

}
