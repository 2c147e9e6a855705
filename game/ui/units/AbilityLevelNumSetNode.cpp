/*
 * Shows an ability's level on a unit as a number, or as a mark once it is the highest. The
 * constructor looks the level up, hides every variant in the layout, and then shows at most one.
 * Level 0 shows nothing.
 */
#include "game/ui/units/AbilityLevelNumSetNode.h"

#include "game/assets/assetPath.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/layout/LayoutLoader.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

constexpr int MAX_MARK = 4;

struct Digits {
    int ground;
    int label;
};
// The ground and label for numbers of one, two and three digits, in that order.
constexpr Digits BY_LENGTH[] = { { 8, 9 }, { 5, 6 }, { 1, 2 } };

}

void AbilityLevelNumSetNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::Num05Set);
}

// Gives 0 for an ability that the unit doesn't have.
int AbilityLevelNumSetNode::getLevelOf(const Unit2& unit, const AbilityMaster& ability)
{
    const auto& held = unit.getAbilities();
    const auto found = std::ranges::find(held, ability.getID(), &UnitAbility::getAbilityMasterId);
    return found == held.end() ? 0 : (*found)->getLevel();
}

AbilityLevelNumSetNode::AbilityLevelNumSetNode(const AssetToken& token, const Unit& unit, const Ability& ability)
    : level(getLevelOf(*unit, *ability))
{
    setCascadeOpacityEnabled(true);
    const auto layout = loadLayout(token, Resources::Layout::Num05Set);
    layout->hideChildren({ 1, 2, MAX_MARK, 5, 6, 8, 9 });
    addChild(layout);

    const std::string text = std::to_string(level);
    if (level == ability->getMaxLevel())
        layout->child(MAX_MARK)->setVisible(true);
    else if (level > 0 && text.size() <= std::size(BY_LENGTH)) {
        // Level 12 has two digits, so it takes entry 1: ground 5 and label 6.
        const Digits& digits = BY_LENGTH[text.size() - 1];
        layout->setChildrenVisible({ digits.ground, digits.label }, true);
        layout->write(digits.label, text);
    }
}

}
