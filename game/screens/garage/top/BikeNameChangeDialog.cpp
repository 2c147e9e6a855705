/*
 * Takes a typed name through a check for blank or too long input, then the keyword filter, then a
 * request to the server. The busy state begins with the filter and ends when the name is turned
 * down, the check fails or the server answers. Until then another tap on the button does nothing
 * and the back key is off.
 */
#include "game/screens/garage/top/BikeNameChangeDialog.h"

#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/storvex/KeywordFilter.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/player/chosenNames.h"

namespace korvan {

using namespace engine;
using storvex::ResultType;

namespace {
constexpr char CHECK_TIMER[] = "check";
constexpr float LONGEST_CHECK_SECONDS = 15;
}

void BikeNameChangeDialog::open(const Bike& bike)
{
    openScreen<BikeNameChangeDialog>(bike);
}

bool BikeNameChangeDialog::init(const AssetToken& assets, const Bike& renamed)
{
    // Stored before the base class starts up, because ask reads the bike's name.
    bike = renamed;
    return InputDialog::init(assets);
}

void BikeNameChangeDialog::ask()
{
    title->setString(tableText("bike_garage_name_dialog"));
    askForName(bike->getName(), LONGEST_BIKE_NAME);
}

void BikeNameChangeDialog::onChangeNameClicked()
{
    if (isBusy)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const std::string name = getText();
    if (isBlankName(name))
        return showNote(tableText("dialog_modal25.not_input"));
    if (isTooLong())
        return;

    checkName(name);
}

// On a phone whose moderation service never answers, the player can try again.
void BikeNameChangeDialog::checkName(const std::string& name)
{
    setBusy(true);
    cover = LoadingLayer::create();
    cover->show();
    // The filter and the timer share this function. Whichever answers first takes the cover away,
    // and a call that finds no cover returns without effect.
    const auto finish = whileAlive(this, [=, this](ResultType result) {
        if (!cover)
            return;
        std::exchange(cover, nullptr)->dismiss();
        unschedule(CHECK_TIMER);
        onChecked(name, result);
    });
    // The timer is set before the filter is called. If the filter answered at once, a timer set
    // afterwards would no longer be cancelled.
    scheduleOnce(CHECK_TIMER, LONGEST_CHECK_SECONDS, [finish] { finish(ResultType::CHECK_FAILED); });
    storvex::KeywordFilter::getInstance()->filter(name, finish);
}

void BikeNameChangeDialog::onChecked(const std::string& name, ResultType result)
{
    // An accepted name leaves the dialog busy until the server has answered.
    if (result == ResultType::ACCEPTED)
        return send(name);
    setBusy(false);
    hideNote();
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
                // The running scene's back key was turned off too and the scene outlives this
                // dialog, so it must be turned on again before closing.
                setBusy(false);
                dismiss();
            }),
        .failureCallback = whileAlive(this,
            [this] {
                setBusy(false);
                // If the bike still exists, the dialog stays open and the player can try again.
                if (!BikeBox::get(bike->getId())) // taken apart, it turns out
                    dismiss();
            }),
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
