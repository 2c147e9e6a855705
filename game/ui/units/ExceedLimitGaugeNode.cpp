/*
 * Draws a unit's limit break by showing and hiding numbered children of one layout. The
 * constructor takes the highest rank from the unit, setValue() clears the gauge and draws the
 * frame and the reached capsules, and setMaterialValue() then adds to that, starting from the
 * stored value. Flashes are separate nodes laid over the capsules and kept in a list, so that they
 * can be stopped early.
 */
#include "game/ui/units/ExceedLimitGaugeNode.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/animation/movies.h"
#include "game/ui/layout/LayoutLoader.h"

#include <algorithm>

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr float GLOW_SECONDS = 0.5f;
constexpr int BEHIND_CAPSULES = -1;

// The capsules of rank r are the r-th of each row.
constexpr int SOLID[] = { 4, 3, 2, 1 };
constexpr int GLOWING[] = { 8, 7, 6, 5 };
constexpr int LIT[] = { 12, 11, 10, 9 };
constexpr int ADDED[] = { 17, 16, 15, 14 };
constexpr int FRAMES[] = { 13, 18, 19, 20 }; // by the number of capsules

}

void ExceedLimitGaugeNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::ExceedlimitGauge, Resources::QAV::EnhanceLimitBreakIndicator);
}

ExceedLimitGaugeNode::ExceedLimitGaugeNode(const AssetToken& token, const std::shared_ptr<Unit2>& unit)
    : token(token)
    , layout(loadLayout(token, Resources::Layout::ExceedlimitGauge))
{
    if (unit)
        maxLimitBreak = unit->getUnitMaster()->getMaxLimitBreak();
    setCascadeOpacityEnabled(true);
    addChild(layout);
}

void ExceedLimitGaugeNode::setValue(bool isForEnhancement, int rank)
{
    for (const Ref<Node>& part : layout->getChildren()) {
        // The glow repeats forever, so it is stopped here. Otherwise each new value would start
        // another one on the same capsule.
        part->stopAllActions();
        part->setVisible(false);
    }
    if (maxLimitBreak >= 1 && maxLimitBreak <= MOST_RANKS) {
        // A unit that can reach two ranks gets FRAMES[1], which is child 18.
        Node* frame = layout->child(FRAMES[maxLimitBreak - 1]);
        frame->setLocalZOrder(BEHIND_CAPSULES);
        frame->setVisible(true);
    }

    // The inner max keeps the upper bound from falling below 0, because std::clamp is undefined
    // when its bounds cross.
    value = std::clamp(rank, 0, std::max(maxLimitBreak, 0));
    // A value above four draws no capsule at all, which also keeps the index inside the four-entry
    // tables.
    for (int index = 0; index < value && value <= MOST_RANKS; ++index) {
        layout->child((isForEnhancement ? SOLID : LIT)[index])->setVisible(true);
        if (!isForEnhancement)
            initializeGlowCapsule(layout->child(GLOWING[index]));
    }
}

void ExceedLimitGaugeNode::setMaterialValue(int count)
{
    // With value 1, a highest rank of 3 and a count of 5, the least of 6, 3 and 4 is 3, so
    // ADDED[1] and ADDED[2] appear. Marks of an earlier call stay until setValue() hides them.
    const int reached = std::min({ value + count, maxLimitBreak, MOST_RANKS });
    for (int index = value; index < reached; ++index)
        layout->child(ADDED[index])->setVisible(true);
}

void ExceedLimitGaugeNode::initializeGlowCapsule(Node* capsule)
{
    capsule->setVisible(true);
    capsule->setOpacity(0);
    capsule->runAction(forever(sequence({ fadeIn(GLOW_SECONDS), fadeOut(GLOW_SECONDS) })));
}

void ExceedLimitGaugeNode::playLimitBreakIndicatorFlash(int rank)
{
    if (rank < 1 || rank > MOST_RANKS)
        return;
    const auto flash = QAVNode::create(assetPath(token, Resources::QAV::EnhanceLimitBreakIndicator));
    if (!flash)
        return callIfSet(showIndicatorCallback);

    flash->setPosition(layout->child(SOLID[rank - 1])->getPosition());
    flash->getAnimation().AddEventHandler("showIndicator", [this] { callIfSet(showIndicatorCallback); });
    // The handler belongs to the flash itself, so it holds a plain pointer. A Ref in it would keep
    // the flash alive.
    flash->getAnimation().AddEventHandler("end", [this, ended = flash.get()] {
        std::erase(flashNodes, ended);
        ended->removeFromParent();
    });
    flashNodes.push_back(flash);
    addChild(flash);
}

void ExceedLimitGaugeNode::stopLimitBreakIndicatorFlash()
{
    for (const Ref<QAVNode>& flash : flashNodes)
        flash->removeFromParent();
    flashNodes.clear();
}

}
