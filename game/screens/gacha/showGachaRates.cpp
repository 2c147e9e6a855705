#include "game/screens/gacha/showGachaRates.h"

#include "game/assets/AssetFileUtils.h"
#include "game/screens/gacha/rates/GachaProvisionPercentageDialog.h"

namespace korvan {

void showGachaRates(const std::string& gachaId)
{
    const auto gacha = Gacha2::get(gachaId);
    if (!gacha || !gacha->isProvisionPercentageEnabled())
        return;

    AssetNames files;
    GachaProvisionPercentageDialog::getRequiredAssets(files);
    AssetFileUtils::prepareAssets(files, [gacha](const AssetToken& token) {
        // The dialog keeps this loop, whose only node it is.
        const GachaEvents events = GachaEventHandler::create(GachaState({ gacha }));
        const auto dialog = engine::create<GachaProvisionPercentageDialog>(token, events, gacha);
        events->addRenderableNode(dialog);
        events->notify(GachaEvent::TOUCH_WEB_PROVISION_PERCENTAGE_BUTTON);
        dialog->show();
    });
}

}
