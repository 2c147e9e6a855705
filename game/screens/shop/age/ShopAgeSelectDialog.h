#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks a buyer once whether they are 19 or younger, on the left, or 20 or older.
class ShopAgeSelectDialog : public AbsDialog {
public:
    static engine::Ref<ShopAgeSelectDialog> create(const AssetToken& token)
    {
        return engine::create<ShopAgeSelectDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    // Either answer is one.
    void playSoundOf(Choice choice) const override;
};

}
