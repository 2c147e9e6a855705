/*
 * Forgets the refused player and chooses the text by what is known of them: moved to another
 * device, known on this one, or else the server's own words.
 */
#include "game/title/scene/loseRefusedPlayer.h"

#include "game/base/StringResource.h"
#include "game/net/GameServerRequest.h"
#include "game/net/identity/forgetPlayer.h"
#include "game/platform/sdk/TDAdTracking.h"
#include "game/userdata/UserData.h"

namespace korvan {

std::string loseRefusedPlayer(const GameServerRequest& refused)
{
    // Has to be read first, as forgetPlayer() takes the player away.
    const bool hadPlayer = !UserData::getInstance()->getID().empty();
    forgetPlayer();

    if (refused.hasError(GameServerError::PLAYER_HAS_MOVED))
        return tableText("dialog_migration_error_12");
    // Only a store without a login of its own has the title's question button.
    if (hadPlayer)
        return tableText(TDAdTracking::getInstance()->HasLoginSystem() ? "dialog_error_unknown_account"
                                                                       : "dialog_error_unknown_phone");
    return refused.getErrorText();
}

}
