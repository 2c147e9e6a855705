/*
 * Sends a friend request to the server and reports the outcome by callbacks. When the player's own
 * box is full, nothing is sent and the shop dialog gets onUnsent instead.
 */
#include "game/screens/results/friends/requestFriendship.h"

#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/shop/ShopExpandFriendBoxDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/friends/friendBox.h"

namespace korvan {

namespace {

constexpr int THEIR_BOX_IS_FULL = 10460102;

}

void requestFriendship(const std::string& userId, bool isStrongSupporter, FriendshipCallbacks callbacks)
{
    if (friendBox::isFull())
        return ShopExpandFriendBoxDialog::open(callbacks.onUnsent);

    auto request = std::make_shared<GameServerRequest>("friend/request");
    request->addParam("user_id", userId);
    request->addParam("reason", "quest");
    request->addParam("supporter_is_strong", isStrongSupporter ? 1 : 0);
    LoadingLayer::send(
        request, [callbacks](GameServerRequest&) { callIfSet(callbacks.onSent); },
        [callbacks](GameServerRequest& failed) {
            // Kept as a bool because the inner callback may run later, when `failed` must no
            // longer be touched.
            const bool isTheirBoxFull = failed.hasError(THEIR_BOX_IS_FULL);
            failed.handleErrors([=](bool) {
                if (isTheirBoxFull)
                    callIfSet(callbacks.onTheirBoxFull);
            });
            // Runs for every failure, their full box included, so onUnsent and onTheirBoxFull can
            // both be called.
            callIfSet(callbacks.onUnsent);
        });
}

}
