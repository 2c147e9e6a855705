/*
 * Works out, from the counts before and after a duel, which medal movements explain the new ones.
 * `judgeDuel` first sorts the sides into winner and loser, settles the gold and the rises in
 * grade, and then the silver, whose rules depend on both. It only computes and shows nothing.
 */
#include "game/screens/results/duel/DuelVerdict.h"

#include "game/master/duels/DeathPartyMaster.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyStatus.h"

namespace korvan {

namespace {

using Standing = DuelRecords::Standing;
using Side = DeathPartyResultSide;

// The rise is inferred from the medals: the opponent has won, now holds a full row of both kinds,
// and wasn't at the top grade already.
bool isEnemyGradeUp(const DuelRecords& duel, const Standing& full)
{
    if (duel.current->getOtherResult() != DuelRecords::WIN || duel.current->getOtherAfterSilverMedal() != full.silver
        || duel.current->getOtherAfterGoldMedal() != full.gold)
        return false;
    const auto event = getNamed<DeathPartyMaster>(duel.beforeCurrent->getDeathPartyMasterId());
    const auto grades = event ? event->getDeathPartyGradeMaster() : nullptr;
    return grades && !grades->isMaxGrade(duel.beforeCurrent->getOtherGrade());
}

// The winner's medals of now.
Standing getAfter(const DuelRecords& duel)
{
    if (duel.isWin())
        return { .silver = duel.status->getSilverMedal(), .gold = duel.status->getGoldMedal() };
    return { .silver = duel.current->getOtherAfterSilverMedal(), .gold = duel.current->getOtherAfterGoldMedal() };
}

void judgeSilver(
    DuelVerdict& verdict, const Standing& winner, const Standing& loser, const Standing& after, const Standing& full)
{
    const bool isGradeUp = verdict.isWin ? verdict.isUserGradeUp : verdict.isEnemyGradeUp;
    if (verdict.silver == SilverMove::REVERSE) {
        // The winner takes over the loser's row, so one whole medal missing from it must have
        // become gold: three whole medals before and two now.
        verdict.turnsSilverToGold = !isGradeUp && after.silver == loser.silver - DuelRecords::PIECES;
        return;
    }
    // A rise in grade takes all medals away, so there a full row tells what the winner would have.
    const int goldReached = isGradeUp ? full.gold : after.gold;
    // A winner with 1 gold who snatched another reaches 2 by that alone; 3 means that the silver
    // turned to gold as well.
    verdict.turnsSilverToGold = goldReached == winner.gold + (verdict.snatchesGold ? 2 : 1);
    verdict.discardsSilver = !verdict.turnsSilverToGold && winner.silver == full.silver;
}

}

DuelVerdict judgeDuel(const DuelRecords& duel)
{
    const bool isWin = duel.isWin();
    const Standing winner = duel.getBefore(isWin ? Side::MY : Side::ENEMY);
    const Standing loser = duel.getBefore(isWin ? Side::ENEMY : Side::MY);
    // Both sides are measured by the row of the player's former grade.
    const Standing full = duel.getFull(duel.beforeStatus->getGrade());

    DuelVerdict verdict{ .isWin = isWin };
    verdict.isUserGradeUp = duel.beforeStatus->getGrade() < duel.status->getGrade();
    verdict.isEnemyGradeUp = isEnemyGradeUp(duel, full);
    verdict.snatchesGold = loser.gold > 0;
    verdict.discardsGold = verdict.snatchesGold && winner.gold == full.gold;

    const int other = duel.current->getOtherResult();
    // `NONE` isn't among these, though `isWinByDefault` counts it; such a win goes through
    // `judgeSilver`.
    const bool isByDefault = isWin && (other == DuelRecords::CLOSED || other == DuelRecords::DECLINED);
    verdict.silver = chooseSilverMove(winner.getMedals(), loser.getMedals(), isByDefault);
    if (isByDefault)
        verdict.discardsSilver = winner.silver == full.silver;
    else
        judgeSilver(verdict, winner, loser, getAfter(duel), full);
    return verdict;
}

}
