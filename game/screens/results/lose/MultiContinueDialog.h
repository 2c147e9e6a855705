#pragma once

#include "game/screens/results/lose/ContinueDialog.h"

namespace korvan {

// The same in a room, over a battle that goes on. Once the others have beaten the enemy there is nothing to continue,
// so it closes by itself, and the battle scene takes the player along.
class MultiContinueDialog : public ContinueDialog {
public:
    static void getRequiredAssets(AssetNames& names);
    static engine::Ref<MultiContinueDialog> create(const AssetToken& token)
    {
        return engine::create<MultiContinueDialog>(token);
    }
    MultiContinueDialog();
    bool init(const AssetToken& token);

    void initQuestFreeContinue(const std::string& message) override;
    void update(float seconds) override;
    void onYesClicked() override;
    void onNoClicked() override;

private:
    bool isFree = false;
    engine::Ref<AbsDialog> shortage;
};

}
