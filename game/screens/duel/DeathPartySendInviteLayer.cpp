/*
 * Plays the sending of an invitation and then shows a message that a tap or the back key closes.
 * `init` prepares the message first and starts the flight, whose named events drive the sounds,
 * the trail and finally `showMessage`. `isMessageShown` separates the phases: `hideMessage` does
 * nothing until it is set, and dismissal follows the fade.
 */
#include "game/screens/duel/DeathPartySendInviteLayer.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/duel/letters/addButterflyTrail.h"
#include "game/screens/duel/widgets/duelParts.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/removeAndForget.h"

namespace korvan {

using namespace engine;
using Sound = Resources::Sound;

namespace {
// The trail lies over the flight, and the message over both.
enum Z { FLIGHT = 1, TRAIL, MESSAGE };
}

void DeathPartySendInviteLayer::open(Callback onDismissed)
{
    const Asker asker(onDismissed);
    openScreen(asker, filesOf<DeathPartySendInviteLayer>(), [onDismissed](const AssetToken& token) {
        const auto layer = create(token);
        layer->setOnDismissedCallback(onDismissed);
        return layer;
    });
}

void DeathPartySendInviteLayer::getRequiredAssets(AssetNames& files)
{
    LineMessageNode::getRequiredAssets(files);
    addAssets(files, Sound::DeathpartyInvitationClose, Sound::DeathpartyButterflyFly, Sound::DeathpartyButterflyWarp,
        Resources::QAV::DeathPartyInvitationSending, Resources::Particle::DeathPartyButterflyEmitter1);
}

bool DeathPartySendInviteLayer::init(const AssetToken& granted)
{
    if (!ModalLayer::init())
        return false;
    token = granted;
    message = LineMessageNode::create(token);
    message->setPosition(visibleSize().center());
    addChild(message, MESSAGE);
    // The touch is claimed even during the flight, when `hideMessage` ignores it.
    touchListener->handlers.onBegan = [this](const Touch&) {
        hideMessage();
        return true;
    };
    // Paired with `restoreMusic` in `dismiss`.
    lowerMusic();
    // Comes after the message is created, because without an animation it calls `showMessage` at
    // once.
    playFlight();
    return true;
}

// Without the animation, the message comes at once.
void DeathPartySendInviteLayer::playFlight()
{
    flight = QAVNode::create(assetPath(token, Resources::QAV::DeathPartyInvitationSending));
    if (!flight)
        return showMessage();
    flight->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
    addChild(flight, FLIGHT);

    auto& animation = flight->getAnimation();
    // The event names must match those in the animation file. Without "end" the message wouldn't
    // appear, and the layer couldn't be closed by a tap.
    animation.AddEventHandler("closeLetter", [this] { playEffect(token, Sound::DeathpartyInvitationClose); });
    animation.AddEventHandler("butterflyFlightBegin", [this] {
        trail = addButterflyTrail(*this, TRAIL, token, flight);
        playEffect(token, Sound::DeathpartyButterflyFly);
    });
    animation.AddEventHandler("butterflyFlightEnd", [this] {
        removeAndForget(trail);
        playEffect(token, Sound::DeathpartyButterflyWarp);
    });
    animation.AddEventHandler("end", [this] { showMessage(); });
}

void DeathPartySendInviteLayer::showMessage()
{
    isMessageShown = true;
    message->playShowAnimation(
        tableText("death_Death_Party_Send_Invite_Message"), UIUtil::KEEP_LINE_FADE_DURATION, nullptr);
}

void DeathPartySendInviteLayer::hideMessage()
{
    // Clearing the flag here lets further taps during the fade pass without starting a second one.
    if (!std::exchange(isMessageShown, false))
        return;
    message->playHideAnimation(0, UIUtil::KEEP_LINE_FADE_DURATION, [this] { dismiss(); });
}

void DeathPartySendInviteLayer::dismiss()
{
    restoreMusic();
    ModalLayer::dismiss();
}

}
