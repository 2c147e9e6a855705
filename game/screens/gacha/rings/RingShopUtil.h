#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

// What both tabs of the ring shop need.
class RingShopUtil {
public:
    static void getRequiredAssets(AssetNames& files);

    // Calls back, with a sound, for each tap on a node that can be seen. A finger that moves further is dragging.
    static void listenToTaps(engine::Node& node, std::function<void()> onTapped);

    // A tap on the button opens the shop's help page.
    static void listenForHelp(engine::Node& button, const AssetToken& token, const std::string& ringShopId);

    static CommonDialog::Made getInsufficientRingDialog(const AssetToken& token);

    // Stands in the place of what a tab hasn't got.
    static engine::Ref<engine::Node> createEmptyNote(
        const AssetToken& token, const std::string& textKey, engine::Point middle);
};

}
