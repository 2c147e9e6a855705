/*
 * Three kinds of unit for the result screens, each a ResultUnitBar with a Look of its own. Tables
 * of getters and label tags let init write the values from before. Once the bar has finished, the
 * base class calls showGrowth, which compares both units and writes only the values that differ.
 * The shared kind shows no values and keeps the empty showGrowth of the base class.
 */
#include "game/screens/results/units/BikeResultUnitNode.h"

#include "engine/text/Label.h"
#include "game/base/ColorUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {

using Layout = Resources::Layout;

constexpr ResultUnitBar::Look SOLO{ .layout = Layout::BikeResultUnit, .thumbnail = 25, .levelUp = 22, .bar = 23 };
constexpr ResultUnitBar::Look SHARED{
    .layout = Layout::MultiResultUnit, .thumbnail = 25, .levelUp = 22, .bar = 23, .growsAtOnce = true
};
constexpr ResultUnitBar::Look DUEL{ .layout = Layout::DeathPartyUnit, .thumbnail = 13, .levelUp = 11, .bar = 12 };

// Ties a getter of Unit2 to the tags of the parts that show its result. The duel's table leaves
// raisedLabel and upMark at 0, since its class writes old and new values to the same label and
// reads neither.
struct Value {
    int (Unit2::*get)() const;
    int label;
    int raisedLabel;
    int upMark;
};

constexpr Value SOLO_VALUES[] = {
    { &Unit2::getMaxHp, 17, 15, 21 },
    { &Unit2::getAttack, 11, 9, 20 },
    { &Unit2::getHeal, 5, 3, 19 },
};

constexpr Value DUEL_VALUES[] = {
    { &Unit2::getMaxHp, 9 },
    { &Unit2::getAttack, 6 },
    { &Unit2::getHeal, 3 },
};

// A unit that can't heal says so by a colour.
void write(Label* label, const Unit2& unit, const Value& value, Color usual)
{
    const int amount = (unit.*value.get)();
    label->setString(LayoutLoader::getFormatedNumber(amount));
    // The getter itself tells which value this is, so only healing can turn to the disabled
    // colour: 0 healing does, 0 attack keeps the usual one.
    label->setColor(value.get == &Unit2::getHeal && amount < 1 ? ColorUtil::disabledStringColor() : usual);
}

bool hasChanged(const Unit2& before, const Unit2& after, const Value& value)
{
    return (before.*value.get)() != (after.*value.get)();
}

}

Ref<BikeResultUnitNode> BikeResultUnitNode::create(const AssetToken& token, Unit before, Unit after)
{
    return engine::create<BikeResultUnitNode>(token, std::move(before), std::move(after));
}

void BikeResultUnitNode::getRequiredAssets(AssetNames& files)
{
    ResultUnitBar::getRequiredAssets(files, SOLO);
}

bool BikeResultUnitNode::init(const AssetToken& token, Unit unitBefore, Unit unitAfter)
{
    // Must come first: it fills before, after and layout, which the loop reads. The parameters
    // have been moved from by then, so only the members may be used below.
    if (!ResultUnitBar::init(token, std::move(unitBefore), std::move(unitAfter), SOLO))
        return false;
    for (const Value& value : SOLO_VALUES) {
        auto* label = layout->child<Label>(value.label);
        // Passing the label's own colour leaves it as the layout has it, except for a unit that
        // can't heal.
        write(label, *before, value, label->getColor());
        layout->hideChildren({ value.raisedLabel, value.upMark });
    }
    return true;
}

void BikeResultUnitNode::showGrowth()
{
    for (const Value& value : SOLO_VALUES) {
        // With attack going from 120 to 135 and the rest unchanged, only label 9 is written, with
        // 135, and shown together with mark 20. Label 11 keeps 120.
        if (!hasChanged(*before, *after, value))
            continue;
        auto* label = layout->child<Label>(value.raisedLabel);
        write(label, *after, value, label->getColor());
        layout->setChildrenVisible({ value.raisedLabel, value.upMark }, true);
    }
}

Ref<BattleResultUnitNode> BattleResultUnitNode::create(const AssetToken& token, Unit before, Unit after)
{
    return engine::create<BattleResultUnitNode>(token, std::move(before), std::move(after));
}

void BattleResultUnitNode::getRequiredAssets(AssetNames& files)
{
    ResultUnitBar::getRequiredAssets(files, SHARED);
}

bool BattleResultUnitNode::init(const AssetToken& token, Unit unitBefore, Unit unitAfter)
{
    return ResultUnitBar::init(token, std::move(unitBefore), std::move(unitAfter), SHARED);
}

Ref<BikeDeathPartyResultUnitNode> BikeDeathPartyResultUnitNode::create(const AssetToken& token, Unit before, Unit after)
{
    return engine::create<BikeDeathPartyResultUnitNode>(token, std::move(before), std::move(after));
}

void BikeDeathPartyResultUnitNode::getRequiredAssets(AssetNames& files)
{
    ResultUnitBar::getRequiredAssets(files, DUEL);
}

bool BikeDeathPartyResultUnitNode::init(const AssetToken& token, Unit unitBefore, Unit unitAfter)
{
    if (!ResultUnitBar::init(token, std::move(unitBefore), std::move(unitAfter), DUEL))
        return false;
    // Has to be read before the loop paints the labels white, or a raised value would look like an
    // old one. The first label's colour serves for all three values.
    raisedColor = layout->child<Label>(DUEL_VALUES[0].label)->getColor();
    for (const Value& value : DUEL_VALUES)
        write(layout->child<Label>(value.label), *before, value, Color::WHITE);
    return true;
}

void BikeDeathPartyResultUnitNode::showGrowth()
{
    for (const Value& value : DUEL_VALUES) {
        if (hasChanged(*before, *after, value))
            write(layout->child<Label>(value.label), *after, value, raisedColor);
    }
}

}
