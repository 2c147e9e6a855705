#pragma once

#include "game/platform/storvex/AgeVerification.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Tells the player which age the payment service has on record for them.
class OtherAgeConfirmDialog : public AbsDialog {
public:
    static engine::Ref<OtherAgeConfirmDialog> create(const AssetToken& token)
    {
        return engine::create<OtherAgeConfirmDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void showGroup(storvex::AgeGroup group);

    Label* message = nullptr;
};

}
