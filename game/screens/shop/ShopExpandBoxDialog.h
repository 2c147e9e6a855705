#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Offers more room for units, for a gem. Its answer closes it at once, and what follows doesn't need it.
class ShopExpandBoxDialog : public AbsDialog {
public:
    static engine::Ref<ShopExpandBoxDialog> create(const AssetToken& token);
    static void getRequiredAssets(AssetNames& files);

    // Fetches the files and shows it.
    static void open();

    struct Offer;
    bool init(const AssetToken& token, const Offer& offer);

protected:
    using Maker = engine::Ref<ShopExpandBoxDialog>(const AssetToken& token);
    static void fetchAndShow(Maker* make, std::function<void()> onClosed);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    static void expand(const AssetToken& token, const Offer& offer);

    LayoutLoaderNode* layout = nullptr;
};

}
