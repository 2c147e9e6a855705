/*
 * Declares a notice whose texts are set one by one after create. The gems are taken as text, so
 * the caller formats the number.
 */
#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// A message with the player's gems below it.
class HcConfirmDialog : public AbsDialog {
public:
    static engine::Ref<HcConfirmDialog> create(const AssetToken& token)
    {
        return engine::create<HcConfirmDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);

    void setTitleLabel(const std::string& text);
    void setMessageLabel(const std::string& text);
    void setHcLabel(const std::string& text);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    // Null until setupContent has loaded it.
    engine::Ref<LayoutLoaderNode> layout;
};

}
