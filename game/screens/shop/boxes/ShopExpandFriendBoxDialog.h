/*
 * Gives friends a create of their own, which returns the base dialog's type.
 */
#pragma once

#include "game/screens/shop/boxes/ShopExpandBoxDialog.h"

namespace korvan {

// The same for friends.
class ShopExpandFriendBoxDialog : public ShopExpandBoxDialog {
public:
    static engine::Ref<ShopExpandBoxDialog> create(const AssetToken& token);
};

}
