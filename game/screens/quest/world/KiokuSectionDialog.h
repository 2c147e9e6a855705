#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Tells how many memories a section asks for, and how many the player has.
class KiokuSectionDialog : public AbsDialog {
public:
    static engine::Ref<KiokuSectionDialog> create(const AssetToken& token, const std::string& sectionId)
    {
        return engine::create<KiokuSectionDialog>(token, sectionId);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::string& sectionId);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    std::string sectionId;
};

}
