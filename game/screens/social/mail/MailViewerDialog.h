#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// One letter. When the player can't hold more of something that is enclosed, lines over it say so.
class MailViewerDialog : public AbsDialog {
public:
    static engine::Ref<MailViewerDialog> create(const AssetToken& token)
    {
        return engine::create<MailViewerDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

    // Once, after `create`.
    void setMailId(const std::string& id);

    void onEnter() override;

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void showBody(const std::string& text);

    engine::Ref<LayoutLoaderNode> content;
    std::string mailId;
};

}
