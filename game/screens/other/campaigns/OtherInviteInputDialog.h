#pragma once

#include "game/ui/dialogs/InputDialog.h"

namespace korvan {

// Takes the code of the player who has invited this one.
class OtherInviteInputDialog : public InputDialog {
public:
    static engine::Ref<OtherInviteInputDialog> create(const AssetToken& token)
    {
        return engine::create<OtherInviteInputDialog>(token);
    }
    void onOkClicked() override;

private:
    void ask() override;
};

}
