#pragma once

#include "game/screens/shop/refills/ShopConsumeResultDialog.h"

namespace korvan {

// How the enlargement of a box went, and how large the box is now.
class ShopConsumeBoxResultDialog : public ShopConsumeResultDialog {
public:
    enum ResultType { UNIT_BOX_ENLARGED, UNIT_BOX_AT_LIMIT, FRIEND_BOX_ENLARGED, FRIEND_BOX_AT_LIMIT };

    static void getRequiredAssets(AssetNames& files);
    static void showResult(const AssetToken& token, ResultType type);
};

}
