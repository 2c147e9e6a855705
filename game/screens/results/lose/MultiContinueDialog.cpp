/*
 * Asks a beaten player of a shared battle whether to continue, and withdraws the question once
 * BikeState says that it is too late. update() watches for that moment and closes the shortage
 * notice and the dialog, while both buttons check the same flag, so a tap that slips in before the
 * closing does nothing.
 */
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

// Entries without a number count on from the one before: OWN_YES is 8, WELL 9, CAPTION 10.
enum Tag { MESSAGE = 1, WAITING_HELPS = 3, OWN_NO = 7, OWN_YES, WELL, CAPTION, BALANCE = 17 };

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
    // The shortage notice is a CommonDialog of its own, so its assets are needed besides this
    // layout's.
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

// What is said of waiting takes the gems' place.
void MultiContinueDialog::initQuestFreeContinue(const std::string& message)
{
    isFree = true;
    for (const int tag : { WELL, CAPTION, BALANCE })
        childOf<engine::Node>(contentNode, tag)->setVisible(false);
    const float gemsY = childOf<engine::Node>(contentNode, WELL)->getPositionY();
    childOf<engine::Node>(contentNode, WAITING_HELPS)->setPositionY(gemsY);
    // An empty message leaves the layout's own text standing.
    if (!message.empty())
        childOf<Label>(contentNode, MESSAGE)->setString(message);
}

void MultiContinueDialog::update(float)
{
    const bool isAlone = PhotonManager::getInstance()->getRemotePlayers().empty();
    childOf<engine::Node>(contentNode, WAITING_HELPS)->setVisible(!isAlone);
    // Without the check of isDismissing, dismiss() would be called again while the dialog is
    // closing.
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
    // A free continue skips the purse; otherwise one gem is enough to go on.
    if (isFree || UserData::getInstance()->getHC() >= 1)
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
