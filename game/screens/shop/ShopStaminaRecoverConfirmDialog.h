#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Offers to fill the stamina up for a gem. It stays open while the server is asked.
class ShopStaminaRecoverConfirmDialog : public AbsDialog {
public:
    static engine::Ref<ShopStaminaRecoverConfirmDialog> create(const AssetToken& token)
    {
        return engine::create<ShopStaminaRecoverConfirmDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

    // Fetches the files and shows it.
    static void open(Callback onStaminaRecover);
    // For a player who has asked for something else, and has too little stamina for it.
    static void openForShortage(Callback onStaminaRecover, Callback onDismissed);

    bool init(const AssetToken& token);
    void setMessage(const std::string& text);

    // Runs after a refill, before its result is shown.
    void setOnStaminaRecoverCallback(Callback callback) { onStaminaRecover = std::move(callback); }
    // Takes the place of the notice that the player has too few gems, and of closing the dialog then.
    void setOnHCShortageCallback(Callback callback) { onHCShortage = std::move(callback); }

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void recover();
    void sendStaminaRecoverRequest();
    void finish();

    LayoutLoaderNode* layout = nullptr;
    Callback onStaminaRecover;
    Callback onHCShortage;
};

}
