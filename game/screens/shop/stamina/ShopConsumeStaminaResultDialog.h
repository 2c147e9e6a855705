#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Shows the stamina after a refill, or says that none was needed.
class ShopConsumeStaminaResultDialog : public AbsDialog {
public:
    enum ResultType { REFILLED, ALREADY_FULL };

    static void getRequiredAssets(AssetNames& files);
    static void showResult(const AssetToken& token, ResultType type);

    bool init(const AssetToken& token);
    void setResultType(ResultType type);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    LayoutLoaderNode* layout = nullptr;
};

}
