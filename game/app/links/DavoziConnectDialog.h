#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Offers to link the account with Davozi, the partner's community app. The yes callback hears a yes; the cancel
// callback hears both "later" and the close button.
class DavoziConnectDialog : public AbsDialog {
public:
    static engine::Ref<DavoziConnectDialog> create() { return engine::create<DavoziConnectDialog>(); }
    bool init();

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void onHelpClicked();
};

}
