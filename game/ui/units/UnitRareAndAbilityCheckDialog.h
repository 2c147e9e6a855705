#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class Unit2;

// Asks before units are spent that the player may regret: rare ones, ones with awakened abilities, ones that have
// broken their limit (see reasonsToKeep). It shows those, and says why. Yes and No are the caller's:
//
//     auto dialog = UnitRareAndAbilityCheckDialog::create(token);
//     dialog->setUnits(chosen);
//     dialog->setMode(UnitRareAndAbilityCheckDialog::SELL_WARNING);
//     dialog->setYesCallback(dialog->dismissAfter([this] { confirm(); }));
//     dialog->show();
class UnitRareAndAbilityCheckDialog : public AbsDialog {
public:
    using Units = std::vector<std::shared_ptr<Unit2>>;

    enum Mode { ENHANCE_WARNING, LIMIT_BREAK_CONFIRM, SELL_WARNING };

    static engine::Ref<UnitRareAndAbilityCheckDialog> create(const AssetToken& token)
    {
        return engine::create<UnitRareAndAbilityCheckDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Units& units);
    bool init(const AssetToken& granted);

    // The mode's message names what the units are, so it comes after them.
    void setUnits(const Units& units);
    void setMode(Mode mode);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    int reasons = 0;
    size_t count = 0; // of those that are shown
};

}
