/*
 * Fills a yes/no dialog from a modal layout with words picked by the state of the battle, then
 * watches that state so that it can close itself. The text is chosen while the content is built,
 * whereas update looks at the state again on its calls. A change after opening can therefore close
 * the dialog but doesn't reword it.
 */
#include "game/battle/hud/BikeRetireDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/duels/DeathPartyCurrent.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { TITLE = 1, BODY = 3 };

// Whoever has accepted a duel loses it. Its challenger hasn't called the rival yet.
bool isGuestOfDuel(const BikeState& state)
{
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    return state.isDeathParty() && duel && !duel->isHost();
}

// The first match wins, so a training run gets the training text whatever its ranking says. A
// ranking that does score a retirement gets no text of its own: it falls through to the duel, raid
// and ordinary ones.
const char* getBodyKey(const BikeState& state)
{
    if (state.getIsTrainingMode())
        return "dialog_retire.02_training";
    if (const auto& ranking = state.getQuest()->getRankingMaster(); ranking && !ranking->getEnableRetireScoring()) {
        const bool isOpen = Schedule::canPlay(ranking->getScheduleIds());
        return isOpen ? "dialog_retire.02_renewal_ranking" : "dialog_retire.02_renewal_ranking.02";
    }
    if (isGuestOfDuel(state))
        return "dialog_retire.02_duel";
    return state.isRaidQuest() ? "dialog_retire.02_raid" : "dialog_retire.02_renewal";
}

}

void BikeRetireDialog::getRequiredAssets(AssetNames& names)
{
    AbsDialog::getRequiredAssets(names);
    addAssets(names, Resources::Layout::Modal01);
}

bool BikeRetireDialog::init(const AssetToken& assetToken)
{
    if (!AbsDialog::init(assetToken, DIALOG_TYPE_YES_NO))
        return false;
    // The self-closing in update depends on this.
    scheduleUpdate();
    return true;
}

Ref<Node> BikeRetireDialog::setupContent(LayoutLoader* loader)
{
    auto content = loader->loadFromJson(token, Resources::Layout::Modal01);
    content->write(TITLE, tableText("dialog_retire.01"));
    content->write(BODY, tableText(getBodyKey(*BikeState::getInstance())));
    return content;
}

void BikeRetireDialog::update(float)
{
    const BikeState& state = *BikeState::getInstance();
    // isDismissing keeps dismiss from being called again while the dialog is on its way out. With
    // no remote players left in the room, the dialog stays open.
    if (!isDismissing && state.isMultiplayQuest() && state.getCanNotContinueMultiplay()
        && !PhotonManager::getInstance()->getRemotePlayers().empty())
        dismiss();
}

}
