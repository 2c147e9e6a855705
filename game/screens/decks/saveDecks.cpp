/*
 * Sends the deck box and the ID of the current deck in one request and reports the outcome through
 * two callbacks, either of which may be empty.
 */
#include "game/screens/decks/saveDecks.h"

#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

void saveDecks(
    const JsonPtr& box, const std::string& currentDeckId, std::function<void()> onSaved, std::function<void()> onFailed)
{
    auto request = std::make_shared<GameServerRequest>("deck");
    request->addParam("current_deck_id", currentDeckId);
    request->addParam("deck_box", box);
    LoadingLayer::send(
        request, [onSaved](GameServerRequest&) { callIfSet(onSaved); },
        [onFailed](GameServerRequest& failed) {
            // The caller hears of the failure before the errors are handled.
            callIfSet(onFailed);
            failed.handleErrors(nullptr);
        });
}

}
