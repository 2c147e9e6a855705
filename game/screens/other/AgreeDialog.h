#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks a new player to accept the terms of use and the privacy policy. Its files are in the package.
class AgreeDialog : public AbsDialog {
public:
    static engine::Ref<AgreeDialog> create() { return engine::create<AgreeDialog>(); }
    // Shows it, and stores an acceptance. The player refuses with the back key.
    static void ask(std::function<void(bool accepted)> onAnswer);
    static bool hasAgreed();
    bool init();

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void onUserAgreementPressed();
    void onPlivacyPolicyPressed();
};

}
