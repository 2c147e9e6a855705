/*
 * Draws one ability step as a list row: its icon, name and effect, then materials and price
 * through EvolutionRowNode. setStep() may be called again and again on the same row, since the
 * list reuses rows while scrolling.
 */
#include "game/screens/growth/awakening/AbilityUnitSetNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/screens/growth/awakening/AbilityStep.h"
#include "game/ui/thumbnails/UnitNode.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { ICON_FRAME = 2, NAME = 4, EFFECT = 6 };
// The five materials take the tags from 14 to 18, counted up from the first.
constexpr EvolutionRowNode::Tags ROW{ .price = 10, .target = 13, .firstMaterial = 14 };
}

void AbilityUnitSetNode::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::AbilityUnitSet);
}

AbilityUnitSetNode::AbilityUnitSetNode(const AssetToken& granted)
    : EvolutionRowNode(granted, Resources::Layout::AbilityUnitSet, ROW)
{
}

void AbilityUnitSetNode::setStep(const AbilityStep& step)
{
    // The icon is added as a child each time, so the one from the row's last step has to go first
    // or both would be drawn.
    if (iconSprite)
        iconSprite->removeFromParent();
    Node* frame = layout->child(ICON_FRAME);
    iconSprite = AssetFileUtils::getSprite(token, step.ability->getIconPath());
    iconSprite->setPosition(frame->getContentSize().center());
    frame->addChild(iconSprite);

    // The text is that of the level to be reached, not of the one held.
    const AbilityDescriptionRow description = step.describe(step.level);
    layout->write(NAME, description.getName());
    layout->write(EFFECT, description.getDescription());
    showMaterials(step.kinds, step.materials, [&](const std::string& kind) { return step.countOwned(kind); });
    showPrice(step.coins);
}

}
