/*
 * Declares a yes-or-no dialog that shows a good's name, picture and price beside a number of
 * rings; the caller fills it with setParts and brings its own answer to a yes.
 */
#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class RingShopItemMaster;

// Asks whether the player wants to give rings for a good.
class RingShopExchangeConfirmDialog : public AbsDialog {
public:
    static engine::Ref<RingShopExchangeConfirmDialog> create(const AssetToken& token)
    {
        return engine::create<RingShopExchangeConfirmDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& granted);

    void setParts(const RingShopItemMaster& item, int rings);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    // Borrowed, and null until setupContent has run.
    LayoutLoaderNode* layout = nullptr;
};

}
