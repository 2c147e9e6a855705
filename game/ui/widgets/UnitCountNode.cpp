#include "game/ui/widgets/UnitCountNode.h"

#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
constexpr auto LAYOUT = Resources::Layout::UnitThumbnailPlusminus;
constexpr int MINUS = 1;
constexpr int PLUS = 2;
constexpr float SECONDS_BEFORE_REPEAT = 0.5f;
constexpr std::string_view HOLD = "hold";
constexpr std::string_view REPEAT = "repeat";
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
    highestTotal = base + maxSteps;
    setCascadeOpacityEnabled(true);

    auto layout = loadLayout(token, LAYOUT);
    setContentSize(layout->getContentSize());
    addChild(layout);
    plusButton = layout->child<Button>(PLUS);
    minusButton = layout->child<Button>(MINUS);
    wire(*plusButton, true);
    wire(*minusButton, false);
    showButtons();
    return true;
}

bool UnitCountNode::updateCount(bool up)
{
    if (up ? total >= highestTotal : total < 1)
        return false;
    total += up ? 1 : -1;
    showButtons();
    callIfSet(up ? onPlusCallback : onMinusCallback, total);
    MenuSound::play(up ? MenuSound::DECIDE01 : MenuSound::CANCEL);
    return true;
}

void UnitCountNode::wire(Button& button, bool up)
{
    using enum ControlEvent;
    button.enableDoubleTapPrevension(false);
    button.addHandler(TouchDown, whileAlive(this, [this, up](Control&, ControlEvent) { press(up); }));
    button.addHandler(DragExit | TouchUpInside | TouchUpOutside | TouchCancel,
        whileAlive(this, [this](Control&, ControlEvent) { stopRepeating(); }));
}

void UnitCountNode::press(bool up)
{
    stopRepeating();
    if (!updateCount(up))
        return;
    scheduleOnce(
        HOLD, SECONDS_BEFORE_REPEAT, [this, up] { scheduleEveryFrame(REPEAT, [this, up](float) { repeat(up); }); });
}

void UnitCountNode::repeat(bool up)
{
    if (!isVisible() || !updateCount(up))
        stopRepeating();
}

void UnitCountNode::stopRepeating()
{
    unschedule(HOLD);
    unschedule(REPEAT);
}

void UnitCountNode::showButtons()
{
    plusButton->setVisible(total < highestTotal);
    minusButton->setVisible(total > 0);
}

}
