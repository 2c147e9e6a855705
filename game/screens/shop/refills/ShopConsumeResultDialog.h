#pragma once

#include "game/base/Resources.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Tells what a gem has bought, or why it has bought nothing. A subclass fills the layout in.
class ShopConsumeResultDialog : public AbsDialog {
public:
    bool init(const AssetToken& token, Resources::Layout file);

protected:
    LayoutLoaderNode* layout = nullptr;

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    Resources::Layout file{};
};

}
