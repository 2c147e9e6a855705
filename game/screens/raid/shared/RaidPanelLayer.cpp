/*
 * Guards raid panels with a busy flag, so that one action runs at a time. Buttons go through
 * unlessBusy, where begin sets the flag, and the callback from end clears it.
 */
#include "game/screens/raid/shared/RaidPanelLayer.h"

#include "game/base/Lock.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/HomeScene.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

namespace {
constexpr uint8_t DARKNESS = 234;
}

bool RaidPanelLayer::init()
{
    if (!ModalLayer::init())
        return false;
    setOpacity(DARKNESS);
    return true;
}

void RaidPanelLayer::setBusy(bool isBusy)
{
    busy = isBusy;
    setAndroidBackButtonEnabled(!busy);
    onBusyChanged();
}

bool RaidPanelLayer::begin()
{
    if (busy)
        return false;
    setBusy(true);
    return true;
}

RaidPanelLayer::Callback RaidPanelLayer::end()
{
    return whileAlive(this, [this] { setBusy(false); });
}

RaidPanelLayer::Callback RaidPanelLayer::unlessBusy(Callback action)
{
    return [this, action = std::move(action)] {
        if (begin())
            action();
    };
}

void RaidPanelLayer::leadHome(Button& button)
{
    button.addTapHandler(unlessBusy([this] {
        MenuSound::play(MenuSound::DECIDE01);
        // The end of the busy state travels with this callback, so the panel stays barred while
        // home is being opened.
        HomeScene::returnToHome([hold = Hold(end())](HomeScene&) {});
    }));
}

void RaidPanelLayer::leadBack(Button& button)
{
    button.addTapHandler(unlessBusy([this] {
        MenuSound::play(MenuSound::CANCEL);
        // Nothing ends the busy state here, so further taps on a panel being dismissed do nothing.
        dismiss();
    }));
}

}
