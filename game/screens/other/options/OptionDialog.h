#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// The player's options, a switch for each. Every change takes effect at once.
class OptionDialog : public AbsDialog {
public:
    static engine::Ref<OptionDialog> create(const AssetToken& token) { return engine::create<OptionDialog>(token); }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
};

}
