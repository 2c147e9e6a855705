#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class UnitNovelMaster;

// What the first reading of a unit's story gives, and whether the player has had it.
class UnitNovelRewardConfirmDialog : public AbsDialog {
public:
    using Story = std::shared_ptr<UnitNovelMaster>;

    static engine::Ref<UnitNovelRewardConfirmDialog> create(const AssetToken& token, const Story& story)
    {
        return engine::create<UnitNovelRewardConfirmDialog>(token, story);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& storyId);
    bool init(const AssetToken& granted, const Story& shown);

    using AbsDialog::show;
    void show(Callback onClosed);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    Story story;
};

}
