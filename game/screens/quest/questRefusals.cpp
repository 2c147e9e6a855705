/*
 * Checks what can keep a player from starting a quest and shows the dialog that explains it.
 * checkDecksAndBoxes and checkStamina return true when the player may go on; on false a dialog is
 * already up, so the caller only has to stop. createFullBoxNotice leaves the showing to its
 * caller, and offerMultiplayTutorial leads on to the practice quest.
 */
#include "game/screens/quest/questRefusals.h"

#include "game/app/SceneBase.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/shop/ShopStaminaRecoverConfirmDialog.h"
#include "game/screens/units/ArtifactBoxExceedsMaxDialog.h"
#include "game/screens/units/UnitBoxExceedsMaxDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/refusals.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/StaminaUpdateController.h"
#include "game/userdata/clock/letPointsComeBack.h"
#include "game/userdata/decks/DeckBox.h"

namespace korvan {

namespace {

void refreshHeader()
{
    if (auto* scene = SceneBase::getRunning())
        scene->showLatestHeader();
}

}

engine::Ref<AbsDialog> createFullBoxNotice(const AssetToken& token)
{
    const UserData* player = UserData::getInstance();
    // A box that is exactly full still passes: with a limit of 100, 100 units are fine and 101 are
    // not. Units are looked at before artifacts, so the player gets one notice at a time, and null
    // means that both fit.
    if (player->getUnitBoxSize() > player->getLimitOfHoldingUnits())
        return UnitBoxExceedsMaxDialog::create(token);
    if (player->getNumberOfIdentifier(UserData::TYPE_ARTIFACT) > player->getLimitOfHoldingArtifacts())
        return ArtifactBoxExceedsMaxDialog::create();
    return nullptr;
}

bool checkDecksAndBoxes(const AssetToken& token)
{
    const UserData* player = UserData::getInstance();
    const auto decks = DeckBox::get();
    const auto sendToEditor = [&](const char* textKey) {
        const auto editDecks = [] { DeckManager::getInstance()->pushDeckTopScene(); };
        CommonDialog::createNotice(token, tableText(textKey), editDecks)->show();
    };
    // The first problem found is the only one shown, with the decks ahead of the boxes. After
    // mending it the player may meet the next one at the following try.
    if (player->hasCostOverDeck())
        sendToEditor("dialog_error_cost_over");
    else if (decks && decks->hasInvalidArtifactDeck())
        sendToEditor("dialog_error_invalid_artifact");
    else if (const auto notice = createFullBoxNotice(token))
        notice->show();
    else
        return true;
    return false;
}

bool checkStamina(const AssetToken& token, int cost, std::function<void()> onRefused)
{
    // Points that have come back since the last count are added first, as otherwise the player
    // could be refused with too low a figure.
    letStaminaComeBack();
    const long held = UserData::getInstance()->getStamina();
    const int maximum = StaminaUpdateController::getMaximum();
    if (held >= cost)
        return true;
    // Recovery is offered only below the maximum and where one more maximum would cover the cost.
    // With a maximum of 50 and a cost of 60, holding 20 gives 70 and the offer; holding 5 gives 55
    // and the plain notice. Holding 50 also gets the plain notice. onRefused goes to whichever
    // dialog is shown, and is not called when the stamina suffices.
    if (held < maximum && held + maximum >= cost)
        ShopStaminaRecoverConfirmDialog::openForShortage(refreshHeader, std::move(onRefused));
    else
        CommonDialog::create(token, tableText("dialog_stamina_is_not_enough", maximum, cost), std::move(onRefused))
            ->show();
    return false;
}

void offerMultiplayTutorial(const AssetToken& token, std::function<void()> goThere)
{
    // A player who has not unlocked multiplayer yet is told so instead, since the tutorial could
    // not be offered.
    if (!UserData::getInstance()->isMultiPlayFeatureUnlocked())
        return showLockedDialog(token, "dialog_modal69.8");
    const auto dialog = CommonDialog::create(token, tableText("dialog_multiplay_tutorial_quest_not_cleared"));
    dialog->setCancelable(true);
    dialog->setOkButtonString(tableText("dialog_multiplay_tutorial_quest_not_cleared_button"));
    // goThere is tied to the OK button alone; cancelling leaves the player on the present screen.
    dialog->setOkCallback(dialog->dismissAfter(std::move(goThere)));
    dialog->show();
}

}
