/*
 * Hides the base's create and open with ones that offer room for friends, adding no state.
 */
#pragma once

#include "game/screens/shop/ShopExpandBoxDialog.h"

namespace korvan {

// The same for friends.
class ShopExpandFriendBoxDialog : public ShopExpandBoxDialog {
public:
    static engine::Ref<ShopExpandBoxDialog> create(const AssetToken& token);
    static void open(std::function<void()> onClosed = nullptr);
};

}
