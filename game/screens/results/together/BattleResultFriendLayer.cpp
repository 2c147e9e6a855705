/*
 * Runs the friend dialog as one step of the result, whose end is the dismissal of the dialog.
 * First contacts are announced on a cover above the dialog, which takes the taps until the message
 * is done. Requests go from the dialog through ask, and once one is sent, the dialog is told to
 * mark that partner.
 */
#include "game/screens/results/together/BattleResultFriendLayer.h"

#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/results/friends/requestFriendship.h"
#include "game/screens/shop/ShopExpandFriendBoxDialog.h"

namespace korvan {

using namespace engine;

void BattleResultFriendLayer::getRequiredAssets(AssetNames& files)
{
    BattleResultFriendInfoDialog::getRequiredAssets(files);
    ShopExpandFriendBoxDialog::getRequiredAssets(files);
}

bool BattleResultFriendLayer::init(const AssetToken& granted, const Params& shown)
{
    token = granted;
    params = shown;
    return true;
}

void BattleResultFriendLayer::startAnimation(Callback onEnd)
{
    dialog = BattleResultFriendInfoDialog::create(token, params->partners);
    dialog->setFriendRequestCallback([this](const std::string& userId) { ask(userId); });
    // Set before show, which reports the tips through it.
    dialog->setUpdateSupporterRewardCallback(updateReward);
    dialog->setDismissedCallback(whileAlive(this, std::move(onEnd)));
    dialog->show();
    if (params->firstContacts > 0)
        announceFirstContacts();
}

// Over the dialog, which has to wait for a tap on it.
void BattleResultFriendLayer::announceFirstContacts()
{
    constexpr int IN_FRONT = 100;
    const auto cover = make<Layer>();
    // Every touch ends here and only moves the message on, so the dialog below gets none while the
    // cover is there.
    cover->addListener({ .swallows = true,
        .onBegan = [](const Touch&) { return true; },
        .onEnded = [this](const Touch&) { news.tap(); } });
    dialog->addChild(cover, IN_FRONT);
    // The callback holds a plain pointer, so it doesn't keep the cover alive.
    news.play(token, *cover, { tableText("bike_bike_multi_result_first_contact", params->firstContacts) },
        [cover = cover.get()] { cover->removeFromParent(); });
    // Each first contact counts as one hc, reported at once and not when the message has been
    // read.
    callIfSet(updateReward, params->firstContacts, 0, 0);
}

void BattleResultFriendLayer::ask(const std::string& userId)
{
    // While the lock is held, a further tap does nothing and makes no sound.
    if (asking.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const auto noteSent = whileAlive(this, [this, userId] { dialog->successFriendRequest(userId); });
    requestFriendship(userId, false, { .onSent = noteSent, .onUnsent = asking.hold() });
}

void BattleResultFriendLayer::playEndAnimation(Callback onHidden)
{
    // The dialog has already been dismissed when the step ends, so there is nothing to fade out.
    onHidden();
}

}
