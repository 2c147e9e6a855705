#include "game/screens/results/lose/MultiContinueDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeState.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

enum Tag { WAITING_HELPS = 3, OWN_NO = 7, OWN_YES = 8, BALANCE = 17 };

bool isTooLate()
{
    return BikeState::getInstance()->getCanNotContinueMultiplay();
}

}

MultiContinueDialog::MultiContinueDialog()
    : ContinueDialog({ Resources::Layout::Modal71, OWN_YES, OWN_NO, BALANCE })
{
}

void MultiContinueDialog::getRequiredAssets(AssetNames& names)
{
    CommonDialog::getRequiredAssets(names);
    addAssets(names, Resources::Layout::Modal71);
}

bool MultiContinueDialog::init(const AssetToken& assetToken)
{
    if (!ContinueDialog::init(assetToken))
        return false;
    getBgLayer()->setVisible(false);
    scheduleUpdate();
    return true;
}

void MultiContinueDialog::update(float)
{
    const bool isAlone = PhotonManager::getInstance()->getRemotePlayers().empty();
    childOf<engine::Node>(contentNode, WAITING_HELPS)->setVisible(!isAlone);
    if (!isTooLate() || isDismissing)
        return;
    if (shortage)
        shortage->dismiss();
    dismiss();
}

void MultiContinueDialog::onYesClicked()
{
    if (isTooLate())
        return;
    if (UserData::getInstance()->getHC() >= 1)
        return ContinueDialog::onYesClicked();
    shortage = CommonDialog::create(token, tableText("dialog_error_hc_shortage_multiplay"));
    shortage->getBgLayer()->setVisible(false);
    shortage->show();
}

void MultiContinueDialog::onNoClicked()
{
    if (!isTooLate())
        ContinueDialog::onNoClicked();
}

}
