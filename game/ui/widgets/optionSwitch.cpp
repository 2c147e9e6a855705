/*
 * Builds a switch from five pictures, four for the control and a frame that lies under it, and
 * ties one callback to its changes. addSwitchAssets names the same five, so both functions must be
 * given the same look.
 */
#include "game/ui/widgets/optionSwitch.h"

#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"

namespace korvan {

using namespace engine;
using Image = Resources::Image;

namespace {
enum Z { FRAME = 1, SWITCH };
}

void addSwitchAssets(AssetNames& files, const SwitchLook& look)
{
    addAssets(files, look.on, look.off, look.mask, look.frame, Image::ButtonSwitchThumb);
}

Ref<ControlSwitch> addSwitch(
    const AssetToken& token, Node& place, const SwitchLook& look, bool isOn, std::function<void(bool isOn)> onTurned)
{
    const auto load = [&token](Image picture) { return Sprite::create(assetPath(token, picture)); };
    const auto frame = load(look.frame);
    const auto control = ControlSwitch::create({ .mask = load(look.mask),
        .on = load(look.on),
        .off = load(look.off),
        .thumb = load(Image::ButtonSwitchThumb) });
    // Checked before anything is added, so a failure leaves the place as it was.
    if (!frame || !control)
        return nullptr;

    frame->setPosition(place.getContentSize().center());
    place.addChild(frame, FRAME);
    control->setPosition(place.getContentSize().center());
    control->setOn(isOn); // before it has a handler, since it reports every change
    // The handler owns the callback and reads the new state from the sender, so it needs no
    // reference to the control.
    control->addHandler(ControlEvent::ValueChanged, [onTurned = std::move(onTurned)](Control& sender, ControlEvent) {
        callIfSet(onTurned, static_cast<ControlSwitch&>(sender).isOn());
    });
    return place.add(control, SWITCH);
}

}
