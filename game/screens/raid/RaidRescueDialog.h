#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks whom to call into a raid: all players, friends, or both. The switches start as they were last confirmed.
// What a Yes leads to is for the opener's callback to say, which also dismisses the dialog.
class RaidRescueDialog : public AbsDialog {
public:
    static void getRequiredAssets(AssetNames& names);

    // As a tutorial, it plays a story and then points at its Yes button.
    static engine::Ref<RaidRescueDialog> create(const AssetToken& token, bool isTutorial)
    {
        return engine::create<RaidRescueDialog>(token, isTutorial);
    }
    bool init(const AssetToken& token, bool isTutorial);

    bool getIsAllSwitchOn() const { return isAllSwitchOn; }
    bool getIsFriendSwitchOn() const { return isFriendSwitchOn; }
    // The server's word for the two switches; empty when both are off.
    std::string getRescueTarget() const;

    // Calls that target. After a failure the dialog is still there, for another try or a no.
    void sendRescueRequest(const std::string& raidId, Callback onSent);

    void onYesClicked() override;

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void startTutorial();
    void pointAtYes();

    bool isAllSwitchOn = true;
    bool isFriendSwitchOn = false;
    bool isTutorial = false;
};

}
