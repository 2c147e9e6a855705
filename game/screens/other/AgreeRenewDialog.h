#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks every player to accept terms that have been renewed. There is no way round it.
class AgreeRenewDialog : public AbsDialog {
public:
    static engine::Ref<AgreeRenewDialog> create() { return engine::create<AgreeRenewDialog>(); }
    // Shows it, and closes it when the player has agreed.
    static void ask(std::function<void(bool accepted)> onAnswer);
    bool init();

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void onUserAgreementPressed();
};

}
