#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Shows the account that the player has just chosen, to be noted down.
class MigrationRequestCodeResultDialog : public AbsDialog {
public:
    static engine::Ref<MigrationRequestCodeResultDialog> create(const AssetToken& token)
    {
        return engine::create<MigrationRequestCodeResultDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

    void setMigrationCode(const std::string& code);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
};

}
