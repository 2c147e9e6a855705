#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// For a player who has an account: its id, the way to another password, and how to move to another device with it.
class MigrationStartDialog : public AbsDialog {
public:
    static engine::Ref<MigrationStartDialog> create(const AssetToken& token)
    {
        return engine::create<MigrationStartDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

    void setAccountLabel(const std::string& account);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void openPasswordChange();
};

}
