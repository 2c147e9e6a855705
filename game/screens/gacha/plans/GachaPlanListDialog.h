#pragma once

#include "game/screens/gacha/loop/GachaEventHandler.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class GachaProvisionPercentageDialog;

// The gachas of the current gacha's plan. A tap on one opens its rates over this list.
class GachaPlanListDialog : public AbsDialog, public GachaRenderableNode {
public:
    static void getRequiredAssets(AssetNames& files);

    // Shows the list, and reports its opening and closing to the loop. Whoever opens it passes the states on to it
    // until `onDismissed`, and leaves the rates to it for as long.
    static engine::Ref<GachaPlanListDialog> open(
        const AssetToken& token, const GachaEvents& events, const GachaStatePtr& state, Callback onDismissed);

    bool init(const AssetToken& token, GachaEvents events, GachaState::Gachas gachas);
    void render(const GachaStatePtr& state) override;

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    GachaEvents events;
    GachaState::Gachas gachas;
    engine::Ref<GachaProvisionPercentageDialog> rates; // while they are open
};

}
