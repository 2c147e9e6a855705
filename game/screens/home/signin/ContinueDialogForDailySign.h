#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks whether a missed day is worth a gem, and shows how many the player has. The back key doesn't close it.
class ContinueDialogForDailySign : public AbsDialog {
public:
    static engine::Ref<ContinueDialogForDailySign> create() { return engine::create<ContinueDialogForDailySign>(); }
    bool init();

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
};

}
