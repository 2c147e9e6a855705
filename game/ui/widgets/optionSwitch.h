#pragma once

#include "engine/controls/ControlSwitch.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

namespace korvan {

// The pictures of a switch. ControlSwitch says where they lie.
struct SwitchLook {
    Resources::Image on;
    Resources::Image off;
    Resources::Image mask = Resources::Image::ButtonSwitch01Mask;
    Resources::Image frame = Resources::Image::ButtonSwitch01Frame;
};

// For an option: the thumb stands at the left when it is chosen, so the switch is on when the option is off.
inline constexpr SwitchLook OPTION_SWITCH{ Resources::Image::ButtonSwitch01Off, Resources::Image::ButtonSwitch01On };

void addSwitchAssets(AssetNames& files, const SwitchLook& look = OPTION_SWITCH);

// Puts a framed switch into the middle of a layout's node. `onTurned` hears of every change from then on. Null when a
// picture is missing.
engine::Ref<engine::ControlSwitch> addSwitch(const AssetToken& token, engine::Node& place, const SwitchLook& look,
    bool isOn, std::function<void(bool isOn)> onTurned);

}
