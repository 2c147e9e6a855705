/*
 * Decides which dialogs a failed call shows and what follows them, without showing anything
 * itself. decide() takes the cases in order: a call held back, one without errors, an update that
 * the running scene handles, an outdated screen, and last the errors themselves. staying() then
 * softens a plan that would end at the title.
 */
#include "game/net/errors/FailurePlan.h"

#include "game/Openers.h"
#include "game/net/GameServerRequest.h"
#include "game/net/errors/ServerErrorRule.h"

#include <algorithm>

namespace korvan {

namespace {

using Dialogs = FailurePlan::Dialogs;
using Finish = FailurePlan::Finish;

// The first code that is among the errors decides.
constexpr std::pair<int, Finish> FINISH_BY_CODE[] = {
    { GameServerError::CLIENT_UPDATE_REQUIRED, Finish::ReportFailure },
    { GameServerError::MASTER_UPDATE_REQUIRED, Finish::UpdateMasterData },
    { GameServerError::ASSET_UPDATE_REQUIRED, Finish::UpdateMasterData },
    { GameServerError::UNDER_MAINTENANCE, Finish::ReturnToTitle },
    { GameServerError::GACHA_UNDER_MAINTENANCE, Finish::ReturnToHome },
};

Finish chooseFinish(const GameServerRequest& failed)
{
    // The table's order counts, not the server's: with both UNDER_MAINTENANCE and
    // MASTER_UPDATE_REQUIRED the master data is updated.
    for (const auto& [code, finish] : FINISH_BY_CODE) {
        if (failed.hasError(code))
            return finish;
    }
    return Finish::ReportFailure;
}

// The server can't make sense of what was asked, since it was asked on a screen with data that no longer held.
bool isOutdated(const GameServerRequest& failed)
{
    // One such error is enough, but only after a refetch.
    return failed.getHasRefetched() && std::ranges::any_of(failed.getErrors(), [](const GameServerError& error) {
        const auto rule = ServerErrorRule::of(error.code);
        return rule.has(ServerErrorRule::OK_TO_TITLE) && !rule.hasSideEffects();
    });
}

FailurePlan decideWithoutErrors(bool isSilent)
{
    // Leaves before the count is looked at, so a silent call neither sends the player to the title
    // nor resets the count.
    if (isSilent)
        return { Dialogs::None, Finish::ReportFailure };
    // A count of 4 still shows NoConnection; at 5 the plan gives up.
    if (GameServerRequest::getNoResponseCount() < FailurePlan::MOST_UNANSWERED_CALLS)
        return { Dialogs::NoConnection, Finish::ReportFailure };

    GameServerRequest::resetNoResponseCount();
    return { Dialogs::GivingUp, Finish::ReturnToTitle };
}

}

FailurePlan FailurePlan::decide(const GameServerRequest& failed, bool hasCallback, bool silent)
{
    if (failed.wasHeldBack())
        return { Dialogs::Outdated, Finish::ReportFailure };
    if (failed.getErrors().empty())
        return decideWithoutErrors(silent && hasCallback);

    // The title and the download scene update the master data themselves.
    Finish finish = chooseFinish(failed);
    if (finish == Finish::UpdateMasterData && openers::isTitleSceneRunning())
        return { Dialogs::None, Finish::ReportUpdated };
    // Only the master update is left to the download scene; an asset update alone goes on to the
    // dialogs.
    if (failed.hasError(GameServerError::MASTER_UPDATE_REQUIRED) && openers::isDownloadSceneRunning())
        return { Dialogs::None, Finish::ReportFailure };
    // Maintenance and updates keep their own dialogs, since their finish isn't ReportFailure.
    if (finish == Finish::ReportFailure && isOutdated(failed))
        return { Dialogs::Outdated, finish };
    return { Dialogs::EachError, finish };
}

FailurePlan FailurePlan::staying() const
{
    if (finish != Finish::ReturnToTitle)
        return *this;
    // GivingUp belongs to the return to the title, so it is exchanged; { EachError, ReturnToTitle
    // } keeps its dialogs and becomes { EachError, ReportFailure }.
    return { dialogs == Dialogs::GivingUp ? Dialogs::NoConnection : dialogs, Finish::ReportFailure };
}

}
