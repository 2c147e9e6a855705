/*
 * Gathers a duel's state from before and after its result, and answers who won and what each side
 * had. The other methods use the pointers unchecked, so `areComplete` has to be asked after `take`
 * and before them.
 */
#include "game/screens/results/duel/DuelRecords.h"

#include "game/master/duels/DeathPartyMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyResult.h"
#include "game/userdata/duels/DeathPartyStatus.h"

namespace korvan {

DuelRecords DuelRecords::take()
{
    const auto* before = DeathPartyResult::getInstance();
    const auto* player = UserData::getInstance();
    return { before->getBeforeDpCurrent(), before->getBeforeDpStatus(), player->getDeathPartyCurrent(),
        player->getDeathPartyStatus() };
}

bool DuelRecords::isWin() const
{
    return current->getMyResult() == WIN;
}

bool DuelRecords::isWinByDefault() const
{
    const int other = current->getOtherResult();
    return isWin() && (other == NONE || other == CLOSED || other == DECLINED);
}

DuelRecords::Standing DuelRecords::getBefore(DeathPartyResultSide side) const
{
    if (side == DeathPartyResultSide::MY)
        return { beforeStatus->getGrade(), beforeStatus->getSilverMedal(), beforeStatus->getGoldMedal(),
            beforeStatus->getContinuousWinCount() };
    // The opponent's counts come from the duel's own record, while the player's come from the
    // status.
    return { beforeCurrent->getOtherGrade(), beforeCurrent->getOtherSilverMedal(), beforeCurrent->getOtherGoldMedal(),
        beforeCurrent->getOtherContinuousWinCount() };
}

DuelRecords::Standing DuelRecords::getFull(int grade) const
{
    const auto event = getNamed<DeathPartyMaster>(beforeCurrent->getDeathPartyMasterId());
    const std::string table = event ? event->getGradeMasterId() : "";
    // `wins` stays 0 in this standing, and the silver condition is compared with counts in pieces.
    return { grade, DeathPartyGradeMaster::getSilverMedalCondition(table, grade),
        DeathPartyGradeMaster::getGoldMedalCondition(table, grade) };
}

}
