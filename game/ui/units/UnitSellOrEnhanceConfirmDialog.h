#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class Unit2;

// The last question before units are sold or used up: which they are, what it costs or brings, and what the player has.
// The caller's Yes callback closes it.
class UnitSellOrEnhanceConfirmDialog : public AbsDialog {
public:
    using Units = std::vector<std::shared_ptr<Unit2>>;

    // An evolution with rare materials asks as an enhancement does.
    enum Mode { ENHANCE, SELL, SELL_RING, WAKEUP, MULTI_EVOLVE };

    static engine::Ref<UnitSellOrEnhanceConfirmDialog> create(const AssetToken& token)
    {
        return engine::create<UnitSellOrEnhanceConfirmDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Units& units);
    bool init(const AssetToken& granted);

    // Ten at most. The mode's message speaks of one or of several, so it comes after them.
    void setUnits(const Units& units);
    // Coins, and for SELL_RING also the rings that the sale brings.
    void setMode(Mode mode, long amount, long secondAmount = 0);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    engine::Ref<LayoutLoaderNode> layout;
    size_t count = 0;
};

}
