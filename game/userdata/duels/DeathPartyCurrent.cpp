/*
 * Weighs the matching status against the clock to decide what to announce.
 */
#include "game/userdata/duels/DeathPartyCurrent.h"

#include "game/userdata/clock/Time.h"

namespace korvan {

bool DeathPartyCurrent::isReceiveInvite() const
{
    return !isHost() && getMatchingStatus() == INVITATION_PENDING && getMatchingTimeout() > Time::now();
}

bool DeathPartyCurrent::isVisibleResultBadge() const
{
    // With a timeout of 100, a running duel counts from 101 on.
    return getMatchingStatus() == RESULT_READY
        || (getMatchingStatus() == RUNNING && Time::now() > getMatchingTimeout());
}

}
