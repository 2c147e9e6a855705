#pragma once

#include "game/screens/shop/refills/ShopConsumeResultDialog.h"

namespace korvan {

// Shows the stamina after a refill, or says that none was needed.
class ShopConsumeStaminaResultDialog : public ShopConsumeResultDialog {
public:
    enum ResultType { REFILLED, ALREADY_FULL };

    static void getRequiredAssets(AssetNames& files);
    static void showResult(const AssetToken& token, ResultType type);
};

}
