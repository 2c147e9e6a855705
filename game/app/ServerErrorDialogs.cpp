// What the player sees of a failed game-server call. game/net/errors decides; this file only carries it out.
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/loading/describeStorageShortage.h"
#include "game/app/updateMasterData.h"
#include "game/base/Lock.h"
#include "game/base/StringResource.h"
#include "game/base/Visit.h"
#include "game/net/GameServerRequest.h"
#include "game/net/errors/FailurePlan.h"
#include "game/net/errors/ServerErrorRule.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/askToAgree.h"

namespace korvan {

namespace {

using Action = std::function<void()>;
using Report = std::function<void(bool mayRepeat)>;

engine::Ref<CommonDialog> createMessage(const std::string& text, bool cancelable)
{
    auto dialog = CommonDialog::create(nullptr, text);
    dialog->setCancelable(cancelable);
    return dialog;
}

// Nobody waits on the way to the title.
Action unlessOver(Action end)
{
    return [visit = Visit(), end = std::move(end)] {
        if (!visit.isOver())
            end();
    };
}

void finishWith(FailurePlan::Finish finish, const Report& report)
{
    using enum FailurePlan::Finish;
    switch (finish) {
    case ReportFailure: return callIfSet(report, false);
    case ReportUpdated: return callIfSet(report, true);
    case UpdateMasterData: return; // tellOfNewData does it
    case ReturnToTitle: return openers::returnToTitle();
    case ReturnToHome: return openers::returnToHome();
    }
}

// However the dialog is closed, `finish` follows; also when it goes with its scene, as another opens.
void showAndFinish(const std::string& text, bool cancelable, Action finish)
{
    auto dialog = createMessage(text, cancelable);
    dialog->setDismissedCallback(Hold(std::move(finish)));
    dialog->show();
}

// One after the other. Closing one without its OK ends the chain: `onClosed` follows then, and `finish` doesn't.
void showErrors(Action finish, Action onClosed, int index, std::vector<GameServerError> errors, bool cancelable)
{
    if (index >= std::ssize(errors))
        return finish();

    ServerErrorRule rule = ServerErrorRule::of(errors[index].code);
    if (!SceneBase::mayReturnToTitle())
        rule = rule.staying();
    if (rule.has(ServerErrorRule::NO_DIALOG))
        return showErrors(std::move(finish), std::move(onClosed), index + 1, std::move(errors), cancelable);

    rule.runSideEffects();
    cancelable = cancelable && !rule.has(ServerErrorRule::NOT_CANCELABLE);
    auto dialog = createMessage(rule.getText(), cancelable);
    const auto goOn = [=] {
        if (rule.has(ServerErrorRule::OK_TO_TITLE))
            openers::returnToTitle();
        else if (rule.has(ServerErrorRule::OK_TO_HOME))
            openers::returnToHome();
        else
            showErrors(finish, onClosed, index + 1, errors, cancelable);
    };
    askToAgree(*dialog, goOn, onClosed);
}

struct Caller {
    Report report;
    bool returnHome;
};

// From a ride, and from what leads to it or follows it, the way home would leave behind what the player has there.
bool mayReturnHome()
{
    const SceneBase* scene = SceneBase::getRunning();
    return !scene || !(scene->getSkipReboot() || scene->isLostAtTitle());
}

// Whoever is refused while the player still reads of new data goes on with the one who was refused first. A notice that
// another scene has covered since can't be read.
void tellOfNewData(Caller refused, const std::vector<GameServerError>& errors, bool cancelable)
{
    static std::weak_ptr<std::vector<Caller>> latest;
    static engine::WeakRef<engine::Scene> place;
    if (const auto callers = latest.lock(); callers && place.lock() == engine::frontScene())
        return callers->push_back(std::move(refused));

    const auto callers = std::make_shared<std::vector<Caller>>(1, std::move(refused));
    latest = callers;
    place = engine::frontScene();
    const auto reportToAll = [callers](bool mayRepeat) {
        for (const Caller& each : *callers)
            callIfSet(each.report, mayRepeat);
    };
    const auto update = [=] {
        latest.reset();
        const bool returnHome = mayReturnHome() && std::ranges::any_of(*callers, &Caller::returnHome);
        updateMasterData([=] { reportToAll(true); }, returnHome);
    };
    const auto onClosed = [=] {
        latest.reset();
        reportToAll(false);
    };
    showErrors(unlessOver(update), unlessOver(onClosed), 0, errors, cancelable);
}

}

void GameServerRequest::handleErrors(Report callback, bool returnHome, bool cancelable, bool silent)
{
    if (isFromEarlierVisit())
        return;
    FailurePlan plan = FailurePlan::decide(*this, static_cast<bool>(callback), silent);
    if (!SceneBase::mayReturnToTitle())
        plan = plan.staying();
    if (plan.finish == FailurePlan::Finish::UpdateMasterData)
        return tellOfNewData({ std::move(callback), returnHome }, errors, cancelable);
    const Action finish = unlessOver([=] { finishWith(plan.finish, callback); });
    const Action onClosed = unlessOver([=] { callIfSet(callback, false); });

    using enum FailurePlan::Dialogs;
    switch (plan.dialogs) {
    case None: return finish();
    case NoConnection:
        return showAndFinish(getFailureText("api_generic_error_communication_traffic"), cancelable, finish);
    case GivingUp:
        return showAndFinish(getFailureText("api_generic_error_2_communication_traffic"), cancelable, finish);
    case Outdated: return showAndFinish(tableText("api_outdated_screen_error"), cancelable, finish);
    case EachError: return showErrors(finish, onClosed, 0, errors, cancelable);
    }
}

void GameServerRequest::showNextError(Action finish, int index, std::vector<GameServerError> errors, bool cancelable)
{
    showErrors(std::move(finish), {}, index, std::move(errors), cancelable);
}

}
