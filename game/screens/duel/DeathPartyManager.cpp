#include "game/screens/duel/DeathPartyManager.h"

#include "game/app/pushScreen.h"
#include "game/base/callIfSet.h"
#include "game/screens/duel/letters/DeathPartyReceiveInviteLayer.h"

namespace korvan {

namespace {

constexpr float DELAY_SECONDS = 1;

void showLetter(const std::shared_ptr<DeathPartyManager::Callback>& onFinished)
{
    AssetNames files;
    addAllAssets<DeathPartyReceiveInviteLayer>(files);
    AssetFileUtils::prepareAssets(files, [onFinished](const AssetToken& token) {
        const auto letter = DeathPartyReceiveInviteLayer::create(token);
        if (!letter)
            return callIfSet(*onFinished);
        letter->setOnDismissedCallback([onFinished] { callIfSet(*onFinished); });
        letter->show();
    });
}

}

void DeathPartyManager::showReceiveInvitationCard(Callback onFinished)
{
    if (!underWay.expired())
        return;
    const auto holder = std::make_shared<Callback>(std::move(onFinished));
    underWay = holder;
    agenda.once("showLetter", DELAY_SECONDS, [holder] { showLetter(holder); });
}

}
