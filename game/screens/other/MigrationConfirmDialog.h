#pragma once

#include "game/screens/other/MigrationRequestDialog.h"

namespace korvan {

// Shows the player of this device, who is about to leave it for another one, and leads to the account dialog.
class MigrationConfirmDialog : public MigrationRequestDialog {
public:
    static engine::Ref<MigrationConfirmDialog> create() { return engine::create<MigrationConfirmDialog>(); }
    bool init();

    void show(int zOrder) override { AbsDialog::show(zOrder); }
    using AbsDialog::show;

private:
    void onAccepted() override;
};

}
