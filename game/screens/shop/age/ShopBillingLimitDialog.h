#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// The warning that the player has asked for: a purchase comes near the amount they set themselves, or passes it.
class ShopBillingLimitDialog : public AbsDialog {
public:
    static engine::Ref<ShopBillingLimitDialog> create(const AssetToken& token)
    {
        return engine::create<ShopBillingLimitDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

    void isOveredLimit(bool isOver); // chooses the words
    Label* getOverLimitText() const { return overLimitText; }
    Label* getNormalPurchasedLabel() const { return normalPurchasedLabel; }

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    Label* overLimitText = nullptr;
    Label* normalPurchasedLabel = nullptr;
};

}
