/*
 * Asks the payment service who the player is, adopts the xuid it answers with, and reports the
 * outcome. Without a uuid and an authorization the service isn't asked at all.
 */
#include "game/title/steps/StateRegisterUser.h"

#include "engine/dispatch/Queue.h"
#include "game/platform/storvex/Payment.h"
#include "game/platform/storvex/StorvexError.h"
#include "game/title/adoptPlayer.h"

namespace korvan {

namespace {

constexpr int IDENTITY_SELECTOR = 4;

void queryIdentity(const std::function<void(bool, int)>& onDone)
{
    auto* payment = storvex::Payment::getInstance();
    if (payment->uuid().empty() || !payment->isAuthorized())
        return onDone(false, StateRegisterUser::NOT_AUTHORIZED);

    auto onIdentity = [payment, onDone](const storvex::Xuid& identity) {
        // A successful query can still bring no xuid. The authorization is then reset before
        // onDone runs, and no player is adopted.
        if (identity.xuid().empty()) {
            payment->resetAuthorization();
            return onDone(false, StateRegisterUser::EMPTY_USER_ID);
        }
        // Adopted before the report, so onDone runs with the new player in place.
        adoptPlayer(identity.xuid());
        onDone(true, StateRegisterUser::SUCCESS);
    };
    auto onFailure = [onDone](int code, const std::string&) {
        StorvexError::checkAndResetAuthorizationErrorCode(code);
        onDone(false, code);
    };
    payment->queryXuid(onIdentity, onFailure, IDENTITY_SELECTOR);
}

}

void StateRegisterUser::update(std::function<void(bool, int)> onDone)
{
    engine::engineQueue().async([onDone] { queryIdentity(onDone); });
}

}
