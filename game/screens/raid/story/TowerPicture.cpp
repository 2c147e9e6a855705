/*
 * Fits the tower in a layout to a number of levels. The constructor finds each picture and glow by
 * tag and notes its place; showing then starts from those places, so it can be repeated whenever
 * the number changes.
 */
#include "game/screens/raid/story/TowerPicture.h"

#include "game/ui/UIUtil.h"

namespace korvan {

TowerPicture::TowerPicture(LayoutLoaderNode& layout, std::span<const TowerPart> parts)
{
    for (const TowerPart& part : parts) {
        for (const int tag : { part.picture, part.glow }) {
            engine::Node* node = layout.child(tag);
            pieces.push_back({ part, node, node->getPosition(), tag == part.glow });
        }
    }
}

void TowerPicture::show(int levels)
{
    for (const auto& [part, node, place, isGlow] : pieces) {
        node->stopAllActions();
        // A stopped motion may leave the node off its place, and the next one would start from
        // there.
        node->setPosition(place);
        // Both limits are included: a part for 2 to 3 levels is there at 2 and 3 and gone at 4.
        node->setVisible(levels >= part.fewestLevels && levels <= part.mostLevels);
        if (!node->isVisible())
            continue;
        if (isGlow) {
            node->setOpacity(0);
            UIUtil::runSlowBlink(node);
        }
        if (part.motion == TowerPart::DRIFTS)
            UIUtil::runUpDown(node, 2.8f, 0.07f, 0);
        if (part.motion == TowerPart::BOBS)
            UIUtil::runUpDown(node, 1.5f, 0.05f, 0.3f);
    }
}

}
