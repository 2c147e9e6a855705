#include "game/screens/garage/top/BikeNameChangeDialog.h"

#include "game/app/SceneBase.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/storvex/KeywordFilter.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/garage/flow/openDialog.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/bikes/bikeName.h"

namespace korvan {

using namespace engine;
using storvex::ResultType;

namespace {
enum Tag { NOTE = 3, NAME = 6, CHANGE = 9 };
constexpr char CHECK_TIMER[] = "check";
constexpr float LONGEST_CHECK_SECONDS = 15;
}

void BikeNameChangeDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal25);
}

void BikeNameChangeDialog::open(const Bike& bike)
{
    AssetNames files;
    getRequiredAssets(files);
    openDialog(files, [bike](const AssetToken& token) { return create(token, bike); });
}

bool BikeNameChangeDialog::init(const AssetToken& assets, const Bike& renamed)
{
    bike = renamed;
    if (!AbsDialog::init(assets))
        return false;
    setupButtons(DIALOG_TYPE_CLOSE_ONLY);
    return true;
}

Ref<Node> BikeNameChangeDialog::setupContent(LayoutLoader*)
{
    const auto layout = loadLayout(token, Resources::Layout::Modal25);
    noteLabel = layout->child<Label>(NOTE);
    noteLabel->setVisible(false);
    nameEditBox = layout->getChildByTag<EditBox>(NAME);
    if (nameEditBox) {
        nameEditBox->setText(bike->getName());
        nameEditBox->setMaxLength(LONGEST_BIKE_NAME);
        nameEditBox->setDelegate(this);
    }
    layout->child<Button>(CHANGE)->addTapHandler([this] { onChangeNameClicked(); });
    return layout;
}

void BikeNameChangeDialog::showNote(const std::string& text)
{
    noteLabel->setString(text);
    noteLabel->setVisible(true);
}

void BikeNameChangeDialog::editBoxTextChanged(EditBox*, const std::string& text)
{
    if (UIUtil::calcUTF16StringLength(text) < LONGEST_BIKE_NAME)
        noteLabel->setVisible(false);
    else
        showNote(tableText("dialog_modal25.ext.1", LONGEST_BIKE_NAME));
}

void BikeNameChangeDialog::onChangeNameClicked()
{
    if (isBusy || isDismissing)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const std::string name = nameEditBox ? nameEditBox->getText() : "";
    if (isBlankBikeName(name))
        return showNote(tableText("dialog_modal25.not_input"));
    if (UIUtil::calcUTF16StringLength(name) > LONGEST_BIKE_NAME)
        return;

    checkName(name);
}

// On a phone whose moderation service never answers, the player can try again.
void BikeNameChangeDialog::checkName(const std::string& name)
{
    setBusy(true);
    cover = LoadingLayer::create();
    cover->show();
    const auto finish = whileAlive(this, [=, this](ResultType result) {
        if (!cover)
            return;
        std::exchange(cover, nullptr)->dismiss();
        unschedule(CHECK_TIMER);
        onChecked(name, result);
    });
    scheduleOnce(CHECK_TIMER, LONGEST_CHECK_SECONDS, [finish] { finish(ResultType::CHECK_FAILED); });
    storvex::KeywordFilter::getInstance()->filter(name, finish);
}

void BikeNameChangeDialog::onChecked(const std::string& name, ResultType result)
{
    if (result == ResultType::ACCEPTED)
        return send(name);
    setBusy(false);
    noteLabel->setVisible(false);
    if (result == ResultType::CHECK_FAILED)
        CommonDialog::create(token, tableText("dialog_error_unknown_needs_retry", static_cast<int>(result)))->show();
    else
        showNote(tableText("dialog_modal25.3"));
}

void BikeNameChangeDialog::send(const std::string& name)
{
    BikeGarageManager::getInstance()->pushBikeRequest({
        .requestType = BikeRequest::NAME,
        .bikeId = bike->getId(),
        .bikeName = name,
        .successCallback = whileAlive(this,
            [this] {
                setBusy(false);
                dismiss();
            }),
        .failureCallback = whileAlive(this, [this] { setBusy(false); }),
    });
}

// The screen below keeps still with the dialog.
void BikeNameChangeDialog::setBusy(bool busy)
{
    isBusy = busy;
    setAndroidBackButtonEnabled(!busy);
    if (auto* scene = SceneBase::getRunning())
        scene->setAndroidBackKeyEnabled(!busy);
}

}
