#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Reminds a young player to ask at home, before the order goes on.
class ShopUnderAgeDialog : public AbsDialog {
public:
    static engine::Ref<ShopUnderAgeDialog> create(const AssetToken& token)
    {
        return engine::create<ShopUnderAgeDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

    // Runs on OK, and then the dialog closes.
    void setCallback(Callback callback) { onAgreed = std::move(callback); }
    const Callback& getcallback() const { return onAgreed; }
    Button* getMiniButton() const { return miniButton; }

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    Callback onAgreed;
    Button* miniButton = nullptr;
};

}
