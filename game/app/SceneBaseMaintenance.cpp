/*
 * Finds out whether the game is closed for maintenance or has renewed terms, and opens the page or
 * dialog for it. checkMaintenanceWithUpdate reads the file into maintenanceData and
 * checkMaintenanceWithoutUpdate decides by it, so the latter needs an earlier read to find
 * anything. During maintenance the file's own page is tried, then the default one, then
 * onContinue; otherwise the terms are checked before onContinue. The answers come later, so the
 * lambdas hold a Ref to the scene.
 */
#include "engine/settings/Settings.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/web/WebViewLayer.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/base/leadingNumber.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/net/SimpleHttpRequest.h"
#include "game/net/findAnswerTime.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

constexpr int RENEWAL_NOT_ACCEPTED = 2;

std::string onContentHost(const std::string& path)
{
    return GameServerRequest::getCloudfrontEndpoint() + path;
}

void fetch(const std::string& url, const std::function<void(SimpleHttpRequest&)>& onAnswer)
{
    // One handler takes success and failure, so onAnswer has to look at the status itself. An
    // answer from an earlier visit is dropped, and then no callback runs at all.
    const auto tell = [onAnswer](SimpleHttpRequest& answer) {
        if (!answer.isFromEarlierVisit())
            onAnswer(answer);
    };
    HttpClient::getInstance()->send(std::make_shared<SimpleHttpRequest>(url), tell, tell, engine::globalQueue());
}

long timeAt(const JsonPtr& file, std::string_view key)
{
    return leadingNumber<long>(LazyJSON::getStringByPath(file.get(), key));
}

void askForRestart()
{
    auto dialog = CommonDialog::createNotice(nullptr, tableText("dialog_error_unknown_needs_restart"));
    dialog->setDismissedCallback([] {
        // These two wait for the page, and have nothing else that the player could do.
        if (openers::isTitleSceneRunning() || openers::isDownloadSceneRunning())
            openers::returnToTitle();
    });
    dialog->show();
}

}

bool SceneBase::mayReturnToTitle()
{
    const SceneBase* scene = getRunning();
    return !scene || !scene->isLostAtTitle();
}

void SceneBase::checkMaintenanceWithUpdate(
    Callback onContinue, Callback onMaintenance, Callback onFailure, bool askForRenewal)
{
    // Null means not read: it stays so when onFailure is called, and checkMaintenanceWithoutUpdate
    // would then just go on.
    maintenanceData = nullptr;
    fetch(onContentHost("maintenance/maintenance.json"), [=, scene = engine::Ref(this)](SimpleHttpRequest& answer) {
        if (answer.isSuccess()) {
            // A new player hasn't heard from the game server yet, and the device's clock may be wrong.
            if (const long time = findAnswerTime(answer.getResponseHeaders()))
                Time::getInstance()->setProvisionalTime(time);
            scene->maintenanceData = json::parse(answer.getResponseData());
            return scene->checkMaintenanceWithoutUpdate(onContinue, onMaintenance, askForRenewal);
        }
        // A client error is taken to mean that there is no file, which is no failure. After
        // anything else it is unknown whether the game is open, so onFailure takes over.
        if (answer.getStatus() != HttpRequest::STATUS_CLIENT_ERROR)
            return callIfSet(onFailure);
        scene->maintenanceData = json::object(); // without a file nothing is closed
        callIfSet(onContinue);
    });
}

void SceneBase::checkMaintenanceWithoutUpdate(Callback onContinue, Callback onMaintenance, bool askForRenewal)
{
    if (!maintenanceData)
        return callIfSet(onContinue);
    if (!LazyJSON::getBoolByPath(maintenanceData.get(), "valid") || !isInMaintenanceTime())
        return checkAgreementUpdating(onContinue, askForRenewal);

    showMaintenanceWebView(onContinue);
    callIfSet(onMaintenance);
}

bool SceneBase::isInMaintenanceTime() const
{
    long opensAt = timeAt(maintenanceData, "open_at");
    long closesAt = timeAt(maintenanceData, "close_at");
    long now = Time::getInstance()->getCurrentTime(true); // somebody may just have told it
    // Both ends count: with 100 and 200 the game is closed at 100 and at 200, but not at 201. Two
    // zeros mean no limits, so "valid" alone closes it.
    return (opensAt == 0 && closesAt == 0) || (opensAt <= now && now <= closesAt);
}

void SceneBase::showMaintenanceWebView(Callback onMissing)
{
    auto showDefaultPage = [=, scene = engine::Ref(this)] {
        scene->showUrlIfExists(onContentHost("maintenance/html/index.html"), onMissing);
    };
    std::string ownPage = LazyJSON::getStringByPath(maintenanceData.get(), "file_path");
    if (ownPage.empty())
        showDefaultPage();
    else
        showUrlIfExists(onContentHost(ownPage), showDefaultPage);
}

void SceneBase::showUrlIfExists(const std::string& url, Callback onMissing)
{
    fetch(url, [=, scene = engine::Ref(this)](SimpleHttpRequest& answer) {
        // Checked when the answer arrives, because the running scene may have changed since the
        // request. Neither the page nor onMissing follows then.
        if (!mayReturnToTitle())
            return; // the run hears of it at its end
        // A server error asks for a restart instead of calling onMissing, so it leads neither to
        // the default page nor on into the game.
        if (answer.isSuccess())
            WebViewLayer::showMaintenance(url);
        else if (answer.getStatus() == HttpRequest::STATUS_SERVER_ERROR)
            askForRestart();
        else
            callIfSet(onMissing);
    });
}

void SceneBase::checkAgreementUpdating(Callback onContinue, bool askForRenewal)
{
    long renewedAt = LazyJSON::getIntegerByPath(maintenanceData.get(), "agree_renew_date");
    // Stored even when nobody is to be asked.
    UserSettings::setAgreeRenewDate(renewedAt);
    if (!askForRenewal || UserData::getInstance()->isRenewAgreed(renewedAt) != RENEWAL_NOT_ACCEPTED)
        return callIfSet(onContinue);

    openers::askToAcceptRenewedTerms([onContinue](bool accepted) {
        if (accepted)
            engine::Settings::getInstance()->setBool("renew_agreed", true);
        // Refusing doesn't hold the player up here: onContinue runs either way, and only what is
        // stored differs.
        callIfSet(onContinue);
        if (accepted)
            UserSettings::setAgreedUser(true);
    });
}

}
