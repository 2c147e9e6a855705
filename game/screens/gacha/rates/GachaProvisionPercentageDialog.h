#pragma once

#include "game/screens/gacha/loop/GachaEventHandler.h"
#include "game/screens/gacha/rates/GachaProvisionPercentageLayer.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// The rates of one gacha. When the last items of its multiple draw come from a pool of their own, that has a tab.
class GachaProvisionPercentageDialog : public AbsDialog, public GachaRenderableNode {
public:
    static void getRequiredAssets(AssetNames& files);

    // Opens the rates of the gacha that the state has provided, and reports its opening and closing to the loop.
    // Whoever opens it passes the states on to it until `onDismissed`.
    static engine::Ref<GachaProvisionPercentageDialog> open(
        const AssetToken& token, const GachaEvents& events, const GachaStatePtr& state, Callback onDismissed);

    bool init(const AssetToken& token, GachaEvents events, std::shared_ptr<Gacha2> gacha);
    void setupButtons(DialogType type) override;

private:
    enum Tab { NORMAL, FIXED };

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void prepareTabs();
    void selectTab(Tab tab, const GachaStatePtr& state);

    GachaEvents events;
    std::shared_ptr<Gacha2> gacha;
    LayoutLoaderNode* layout = nullptr;
    engine::Ref<GachaProvisionPercentageLayer> list;
};

}
