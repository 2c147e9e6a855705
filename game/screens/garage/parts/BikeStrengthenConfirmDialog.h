#pragma once

#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/parts/PartsInfo.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks whether to spend copies on a part's next level, and celebrates it. Its opener makes the call: the yes callback
// says when, and the dialog stays until it hears of the outcome.
class BikeStrengthenConfirmDialog : public AbsDialog {
public:
    static engine::Ref<BikeStrengthenConfirmDialog> create(const AssetToken& token, const PartsInfo& parts)
    {
        return engine::create<BikeStrengthenConfirmDialog>(token, parts);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const PartsInfo& parts);

    void onStrengthenSuccess(const PartsInfo& grown);

    void onYesClicked() override;
    void onNoClicked() override;
    void onCancelClicked() override { onNoClicked(); }
    void onCompletedClicked();
    void dismiss() override;

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void leave(MenuSound::BankEffect sound);
    void showPart();
    void showCopies();
    void showNewLevel();
    void finish();

    std::optional<PartsInfo> parts;
    engine::Ref<LayoutLoaderNode> layout;
    BikePartsThumbnailNode* thumbnail = nullptr;
    bool canStrengthen = false;
    bool touchEnabled = true;
};

}
