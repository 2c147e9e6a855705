#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Tells the player that there are more artifacts than the box has room for, and leads to more room or to a sale.
// It uses packaged files only, and each button prepares the files of what it opens.
class ArtifactBoxExceedsMaxDialog : public AbsDialog {
public:
    static engine::Ref<ArtifactBoxExceedsMaxDialog> create() { return engine::create<ArtifactBoxExceedsMaxDialog>(); }
    bool init();

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void openSellScene();
};

}
