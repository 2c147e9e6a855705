#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// A dialog of a title, a text and one picture. The caller sets up its buttons.
class ImageDialog : public AbsDialog {
public:
    static engine::Ref<ImageDialog> create(const AssetToken& token) { return engine::create<ImageDialog>(token); }
    static void getRequiredAssets(AssetNames& files);

    // The picture keeps its own size.
    void setParts(const std::string& title, const std::string& text, const std::string& imageName);

protected:
    // A null picture adds none.
    void showParts(const std::string& title, const std::string& text, engine::Ref<engine::Node> image);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
};

}
