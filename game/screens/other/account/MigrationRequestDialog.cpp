#include "game/screens/other/MigrationRequestDialog.h"

#include "engine/scene/Director.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/LocalState.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/row/JsonFields.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/storvex/KeywordFilter.h"
#include "game/platform/storvex/Payment.h"
#include "game/screens/other/MigrationConfirmDialog.h"
#include "game/title/adoptPlayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { ID = 12, NAME = 14, GEMS = 15, LEVEL = 16 };

void becomePlayer(const std::string& id)
{
    adoptPlayer(id);
    UserSettings::setLastDropRankingDataAt(0);
    autoasset::LocalState(AssetFileUtils::getLocalStatePath()).reset();

    auto* names = storvex::KeywordFilter::getInstance();
    names->resetAuthorization();
    names->authorize(id, [names] { names->updateKeywordList(nullptr, nullptr); }, nullptr);
}

}

bool MigrationRequestDialog::init()
{
    if (!AbsDialog::init(nullptr, DIALOG_TYPE_YES_NO))
        return false;
    setYesCallback([this] { onAccepted(); });
    return true;
}

Ref<Node> MigrationRequestDialog::setupContent(LayoutLoader*)
{
    return loadLayout(token, Resources::Layout::Modal37);
}

void MigrationRequestDialog::showPerson(const Person& person)
{
    childOf<Label>(contentNode, ID)->setString(person.id);
    childOf<Label>(contentNode, NAME)->setString(shownName(person.name));
    childOf<Label>(contentNode, LEVEL)->setString(std::to_string(person.level));
    childOf<Label>(contentNode, GEMS)->setString(CurrencyUtil::getFormatedHc(person.gems));
}

void MigrationRequestDialog::setVerifyResult(const storvex::MigrationCodeVerifyResult& result)
{
    verifyResult = result;
}

// The "time" call starts the chain of signatures afresh, which this device may have no part in yet.
void MigrationRequestDialog::show(int zOrder)
{
    const auto time = std::make_shared<GameServerRequest>("time");
    time->setForceBlankSignature();
    LoadingLayer::send(time, [=, self = Ref(this)](GameServerRequest&) { self->showWithPlayer(zOrder); });
}

void MigrationRequestDialog::showWithPlayer(int zOrder)
{
    const auto request = std::make_shared<GameServerRequest>("user/search");
    request->addParam("user_id", verifyResult.sourceXUID());
    LoadingLayer::send(request, [=, self = Ref(this)](GameServerRequest& answer) {
        const JsonFields user = JsonFields(answer.getResponse()).object("user");
        if (!user.has("name"))
            return CommonDialog::create(nullptr, tableText("dialog_migration_error_09"))->show();
        const storvex::MigrationCodeVerifyResult& source = self->verifyResult;
        self->showPerson({ source.sourceXUID(), user.text("name"), user.integer("level"),
            static_cast<long>(source.balance().total()) });
        self->AbsDialog::show(zOrder);
    });
}

void MigrationRequestDialog::onAccepted()
{
    if (!UserData::getInstance()->getID().empty()) {
        const auto question = MigrationConfirmDialog::create();
        question->setSuccessCallback(successCallback);
        question->setVerifyResult(verifyResult);
        question->show();
        return dismiss();
    }
    requestMigration(verifyResult, whileAlive(this, [this](bool hasMoved) {
        if (hasMoved)
            callIfSet(successCallback);
        dismiss();
    }));
}

void MigrationRequestDialog::requestMigration(
    const storvex::MigrationCodeVerifyResult& source, const std::function<void(bool)>& onEnd)
{
    const auto cover = LoadingLayer::create();
    cover->show();
    const auto finish = [=] {
        cover->dismiss();
        becomePlayer(source.sourceXUID());
        onEnd(true);
    };
    const auto refuse = [=](int, const std::string&) {
        cover->dismiss();
        CommonDialog::create(nullptr, tableText("dialog_migration_error_08"))->show();
        onEnd(false);
    };
    storvex::Payment::getInstance()->requestMigration(source, finish, whileAlive(runningScene(), refuse));
}

}
