/*
 * Keeps a total between 0 and a highest value, with a button for each direction. A press or a
 * repeated step goes through updateCount, which checks the limit, changes the total, sets the
 * buttons, and then tells the callback and plays a sound.
 */
#include "game/ui/widgets/UnitCountNode.h"

#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/stepWhileHeld.h"

namespace korvan {

using namespace engine;

namespace {
constexpr auto LAYOUT = Resources::Layout::UnitThumbnailPlusminus;
constexpr int MINUS = 1;
constexpr int PLUS = 2;
}

Ref<UnitCountNode> UnitCountNode::create(const AssetToken& token, int base, int maxSteps)
{
    return engine::create<UnitCountNode>(token, base, maxSteps);
}

void UnitCountNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(LAYOUT));
}

bool UnitCountNode::init(const AssetToken& token, int base, int maxSteps)
{
    total = base;
    // With a base of 3 and 5 steps, the total runs from 0 to 8.
    highestTotal = base + maxSteps;
    setCascadeOpacityEnabled(true);

    auto* layout = addLayout(*this, token, LAYOUT);
    plusButton = layout->child<Button>(PLUS);
    minusButton = layout->child<Button>(MINUS);
    stepWhileHeld(*plusButton, whileAlive(this, [this] { updateCount(true); }));
    stepWhileHeld(*minusButton, whileAlive(this, [this] { updateCount(false); }));
    showButtons();
    return true;
}

bool UnitCountNode::updateCount(bool up)
{
    // Hidden buttons aren't enough to keep the limits, since other code can call this directly.
    if (up ? total >= highestTotal : total < 1)
        return false;
    total += up ? 1 : -1;
    showButtons();
    callIfSet(up ? onPlusCallback : onMinusCallback, total);
    MenuSound::play(up ? MenuSound::DECIDE01 : MenuSound::CANCEL);
    return true;
}

// Hiding a button at its limit also ends a hold, because stepWhileHeld stops once its button is
// out of sight.
void UnitCountNode::showButtons()
{
    plusButton->setVisible(total < highestTotal);
    minusButton->setVisible(total > 0);
}

}
