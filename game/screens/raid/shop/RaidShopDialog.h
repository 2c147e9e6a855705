#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class RaidShopItemMaster;

// Shows once more what an exchange gives and takes, and asks whether to do it.
class RaidShopDialog : public AbsDialog {
public:
    using Offer = std::shared_ptr<RaidShopItemMaster>;

    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<RaidShopDialog> create(const AssetToken& token, const Offer& offer)
    {
        return engine::create<RaidShopDialog>(token, offer);
    }
    bool init(const AssetToken& token, const Offer& offer);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    Offer offer;
};

}
