/*
 * Keeps track of the latest invitation and shows its letter, or a note that it has run out. The
 * agenda calls lookForLetter again and again to store the invitation's timeout in lastLetter, and
 * showing or telling copies it to lastShown. Where the two differ and the time is past, a letter
 * was missed.
 */
#include "game/screens/duel/DeathPartyManager.h"

#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/screens/duel/letters/DeathPartyReceiveInviteLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"

namespace korvan {

namespace {

constexpr float DELAY_SECONDS = 1;

bool isInvited()
{
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    return duel && duel->isReceiveInvite();
}

}

// The server's next word after its time takes a letter away, so whoever is to hear of it has to be remembered here.
DeathPartyManager::DeathPartyManager()
{
    agenda.every("lookForLetter", 1, [this] { lookForLetter(); });
}

void DeathPartyManager::lookForLetter()
{
    if (isInvited())
        *lastLetter = UserData::getInstance()->getDeathPartyCurrent()->getMatchingTimeout();
}

// With lastLetter 500 and lastShown 300 a letter is missed from 501 on. Once lastShown is 500 too,
// it no longer counts.
bool DeathPartyManager::hasMissedLetter() const
{
    return *lastLetter != *lastShown && *lastLetter < Time::now();
}

bool DeathPartyManager::hasLetter() const
{
    return isInvited() || hasMissedLetter();
}

void DeathPartyManager::showReceiveInvitationCard(Callback onFinished)
{
    if (!underWay.expired())
        return;
    // An invitation that still stands goes before a missed one. The missed one is marked as shown
    // first, so it is told of once.
    if (!isInvited() && hasMissedLetter()) {
        *lastShown = *lastLetter;
        return CommonDialog::create(nullptr, tableText("death_Death_Party_Invite_Over"), onFinished)->show();
    }
    const auto holder = std::make_shared<Callback>(std::move(onFinished));
    underWay = holder;
    agenda.once(
        "showLetter", DELAY_SECONDS, whileAlive(engine::runningScene(), [this, holder] { showLetter(holder); }));
}

void DeathPartyManager::showLetter(const std::shared_ptr<Callback>& onFinished)
{
    // Each copy of finish shares the holder, so underWay expires when the last copy is gone, and
    // the next request gets through.
    const auto finish = [onFinished] { callIfSet(*onFinished); };
    const Asker asker(finish);
    openScreen(asker, filesOf<DeathPartyReceiveInviteLayer>(), [this, finish](const AssetToken& token) {
        const auto letter = DeathPartyReceiveInviteLayer::create(token);
        if (letter) {
            letter->setOnDismissedCallback(finish);
            // The regular look may lag behind, so it is repeated here; otherwise this letter could
            // later count as missed.
            lookForLetter();
            *lastShown = *lastLetter;
        }
        return letter;
    });
}

}
