#pragma once

#include "game/base/Resources.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks whether to continue a lost run for a gem, and shows how many the player has. Only its own Yes and No close it,
// and what they do is for the lose screen to say.
class ContinueDialog : public AbsDialog {
public:
    static void getRequiredAssets(AssetNames& names);
    static engine::Ref<ContinueDialog> create(const AssetToken& token) { return engine::create<ContinueDialog>(token); }
    ContinueDialog();
    bool init(const AssetToken& token);

    // Nothing of gems. An empty message leaves the usual one.
    virtual void initQuestFreeContinue(const std::string& message);

protected:
    struct Look {
        Resources::Layout layout;
        int yesButton;
        int noButton;
        int balance;
    };

    explicit ContinueDialog(const Look& look)
        : look(look)
    {
    }

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    const Look look;
};

}
