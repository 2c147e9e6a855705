#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class Artifact;

// What is sold together, and what it brings.
struct ArtifactSale {
    std::vector<std::shared_ptr<Artifact>> artifacts; // ten at most
    long price = 0;
    long ringPrice = 0;
};

// Asks whether these artifacts are really to be sold.
class ArtifactSellConfirmDialog : public AbsDialog {
public:
    static engine::Ref<ArtifactSellConfirmDialog> create(const AssetToken& token, ArtifactSale sale)
    {
        return engine::create<ArtifactSellConfirmDialog>(token, std::move(sale));
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::vector<std::shared_ptr<Artifact>>& artifacts);
    bool init(const AssetToken& assets, ArtifactSale offered);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    ArtifactSale sale;
};

}
