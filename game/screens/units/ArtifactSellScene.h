#pragma once

#include "game/ui/unitbox/ArtifactSceneBase.h"

namespace korvan {

struct ArtifactSale;

// Where the player sells artifacts, up to ten at once. What is in a deck or a favourite stays.
class ArtifactSellScene : public ArtifactSceneBase {
public:
    static engine::Ref<ArtifactSellScene> create(const AssetToken& token)
    {
        return engine::create<ArtifactSellScene>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);
    void onEnter() override;

    // The guide greets the player, unless the screen is only shown afresh after a sale.
    void setPlayEnterVoice(bool play) { playEnterVoice = play; }

private:
    using Item = ArtifactBoxLayer::Item;

    bool canBeSold(const Item& artifact) const;
    void onArtifactPressed(engine::Node* cell);
    void onRenewed() override;
    void updateLabels();
    ArtifactSale calcSale() const;

    void onSellPressed();
    void onClearPressed();
    void openConfirmDialog();
    void sendRequest();

    LayoutLoaderNode* layout = nullptr;
    bool playEnterVoice = true;
};

}
