#pragma once

#include "game/ui/dialogs/InputDialog.h"

namespace korvan {

// The player chooses the name that others see. It closes when the server has the name; the OK callback runs when the
// player has read the new one. In the lesson that names the player, it points at what to tap and has no other way out.
class UserNameDialog : public InputDialog {
public:
    static engine::Ref<UserNameDialog> create(const AssetToken& token) { return engine::create<UserNameDialog>(token); }
    static void getRequiredAssets(AssetNames& files);
    static bool shouldStartTutorial();

    bool init(const AssetToken& token);
    void onEnter() override;
    void startTutorial();
    void onChangeNameClicked();

private:
    void ask() override;
    void onOkClicked() override { onChangeNameClicked(); }
    void editBoxEditingDidEnd(engine::EditBox*) override;

    void onOkKeywordFilter(const std::string& name);
    void onInvalidKeywordFilter();
    void confirm(const std::string& name);

    void pointAt(const engine::Node* target, Callback onTap);
};

}
