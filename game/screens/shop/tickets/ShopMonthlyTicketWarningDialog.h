#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks whether to buy a ticket while another one still runs, and says until when.
class ShopMonthlyTicketWarningDialog : public AbsDialog {
public:
    static engine::Ref<ShopMonthlyTicketWarningDialog> create(const AssetToken& token)
    {
        return engine::create<ShopMonthlyTicketWarningDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
};

}
