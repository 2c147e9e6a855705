/*
 * Tells the player how enlarging a box went. The outcome comes in as a ResultType, which says both
 * which box was meant and whether it was already at its limit.
 */
#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// How the enlargement of a box went, and how large the box is now.
class ShopConsumeBoxResultDialog : public AbsDialog {
public:
    enum ResultType { UNIT_BOX_ENLARGED, UNIT_BOX_AT_LIMIT, FRIEND_BOX_ENLARGED, FRIEND_BOX_AT_LIMIT };

    static engine::Ref<ShopConsumeBoxResultDialog> create(const AssetToken& token)
    {
        return engine::create<ShopConsumeBoxResultDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void showResult(const AssetToken& token, ResultType type);

    bool init(const AssetToken& token);
    void setResultType(ResultType type);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    // A plain pointer, which doesn't keep the node alive by itself.
    LayoutLoaderNode* layout = nullptr;
};

}
