#pragma once

#include "game/platform/storvex/TransactionHistory.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// One entry of the purchase history in full.
class OtherPurchaseHistoryDialog : public AbsDialog {
public:
    static engine::Ref<OtherPurchaseHistoryDialog> create(const AssetToken& token)
    {
        return engine::create<OtherPurchaseHistoryDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

    void setTransaction(const storvex::Transaction& transaction);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
};

}
