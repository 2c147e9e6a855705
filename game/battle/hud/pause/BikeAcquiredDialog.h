#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// What the run has earned so far: treasure boxes and souls by grade, and the experience and coins of beaten enemies.
class BikeAcquiredDialog : public AbsDialog {
public:
    static void getRequiredAssets(AssetNames& names);
    static engine::Ref<BikeAcquiredDialog> create(const AssetToken& token);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
};

}
