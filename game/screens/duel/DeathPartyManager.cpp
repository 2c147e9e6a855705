#include "game/screens/duel/DeathPartyManager.h"

#include "game/app/openScreen.h"
#include "game/base/callIfSet.h"
#include "game/screens/duel/letters/DeathPartyReceiveInviteLayer.h"

namespace korvan {

namespace {

constexpr float DELAY_SECONDS = 1;

void showLetter(const std::shared_ptr<DeathPartyManager::Callback>& onFinished)
{
    const auto finish = [onFinished] { callIfSet(*onFinished); };
    const Asker asker(finish);
    openScreen(asker, filesOf<DeathPartyReceiveInviteLayer>(), [finish](const AssetToken& token) {
        const auto letter = DeathPartyReceiveInviteLayer::create(token);
        if (letter)
            letter->setOnDismissedCallback(finish);
        return letter;
    });
}

}

void DeathPartyManager::showReceiveInvitationCard(Callback onFinished)
{
    if (!underWay.expired())
        return;
    const auto holder = std::make_shared<Callback>(std::move(onFinished));
    underWay = holder;
    agenda.once("showLetter", DELAY_SECONDS, whileAlive(engine::runningScene(), [holder] { showLetter(holder); }));
}

}
