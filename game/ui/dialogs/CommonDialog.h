#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// The standard message dialog. Its layouts are in the package, so the token may be null.
//
//     auto dialog = CommonDialog::createYesNo(token, tableText("dialog_sell"));
//     dialog->setYesCallback(dialog->dismissAfter(sell));
//     dialog->show();
class CommonDialog : public AbsDialog {
public:
    using Made = engine::Ref<CommonDialog>;

    // This one leaves setupButtons to the caller.
    static Made create(const AssetToken& token) { return engine::create<CommonDialog>(token); }
    // `onClosed` runs once it has gone, however it was closed.
    static Made create(const AssetToken& token, const std::string& message, Callback onClosed = {});
    static Made createWithTitle(const AssetToken& token, const std::string& title, const std::string& message);
    static Made createYesNo(const AssetToken& token, const std::string& message);
    static Made createYesNo(const AssetToken& token, const std::string& title, const std::string& message);
    static Made createThreeButtons(const AssetToken& token, const std::string& message);
    // A message that must be read: without the X, and deaf to the back key.
    static Made createNotice(const AssetToken& token, const std::string& message, Callback onClosed = {});

    static void getRequiredAssets(AssetNames& files);

    void addContentNode(engine::Ref<engine::Node> node) { contentNode->addChild(std::move(node)); }

private:
    static Made create(const AssetToken& token, const std::string* title, const std::string& message, DialogType type);

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void playSoundOf(Choice choice) const override;
};

}
