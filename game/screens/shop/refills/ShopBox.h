#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/userdata/UserData.h"

namespace korvan {

class LayoutLoaderNode;

// What is alike in the two boxes that a gem enlarges.
struct ShopBox {
    Resources::Image icon;
    const char* title;
    const char* caption;
    long (*getSize)(const UserData& player);
};

inline constexpr ShopBox UNIT_BOX{ Resources::Image::Tamashii38, "dialog_expand_unit_box_title", "dialog_unit_box_size",
    [](const UserData& player) { return player.getLimitOfHoldingUnits(); } };
inline constexpr ShopBox FRIEND_BOX{ Resources::Image::Friend38, "dialog_expand_friend_box_title",
    "dialog_friend_box_size", [](const UserData& player) -> long { return player.getMaxFriendBoxSize(); } };

// Shows the box's title, picture and present size, at the tags that all of its dialogs share.
void showBox(LayoutLoaderNode& layout, const AssetToken& token, const ShopBox& box);

}
