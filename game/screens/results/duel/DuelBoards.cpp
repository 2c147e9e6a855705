/*
 * Turns the counts of a duel into labels on movies inside one animation. Movie names are put
 * together from the side, the kind of medal and the slot, so they must match the names in the
 * animation exactly. Silver is counted in pieces, and a grade's full row decides where the silver
 * slots end and the gold ones begin.
 */
#include "game/screens/results/duel/DuelBoards.h"

#include "game/ui/animation/movies.h"

#include <fmt/format.h>

namespace korvan {

namespace {

constexpr int LARGEST_STREAK = 999;

std::string prefix(DeathPartyResultSide side)
{
    return side == DeathPartyResultSide::MY ? "my" : "enemy";
}

std::string boardName(DeathPartyResultSide side, DuelBoards::Medal medal)
{
    return prefix(side) + (medal == DuelBoards::Medal::GOLD ? "GoldMedalSlot" : "MedalSlot");
}

std::string slotName(DeathPartyResultSide side, DuelBoards::Medal medal, int slot)
{
    return fmt::format("{}_{}", boardName(side, medal), slot);
}

std::string getSilverLabel(int pieces)
{
    if (pieces < 1)
        return "empty";
    return pieces >= DuelRecords::PIECES ? "silver" : fmt::format("silverPiece{}", pieces);
}

}

DuelBoards::DuelBoards(engine::Ref<engine::QAVNode> animation, DuelRecords duel)
    : animation(std::move(animation))
    , duel(std::move(duel))
{
}

void DuelBoards::stop(const std::string& movie, const std::string& label) const
{
    stopAtLabel(animation, movie, label);
}

void DuelBoards::setGradeQav(Side side, int grade, bool isFront) const
{
    const std::string front = isFront && side == Side::ENEMY ? "Front" : "";
    // Five grades share a decoration, from 1 to 4: grades up to 5 give 1, grade 6 gives (6 + 4) /
    // 5 = 2, and 16 and above give 4.
    stop(prefix(side) + "GradeDecoration" + front, fmt::format("gradeDecoration{}", std::clamp((grade + 4) / 5, 1, 4)));
    const std::string digit = prefix(side) + "Gradenumber" + front + "Digit";
    stop(prefix(side) + "GradeNumber" + front, grade < 10 ? "digit1" : "digit2");
    // Digit 1 is the ones: grade 12 shows `num_2` there and `num_1` in digit 2.
    stop(digit + "1", grade == 0 ? "beginner" : fmt::format("num_{}", grade % 10));
    if (grade >= 10)
        stop(digit + "2", fmt::format("num_{}", grade / 10));
}

void DuelBoards::setMedalBoadQav(Side side, bool isSwapped) const
{
    const auto medals = duel.getBefore(side);
    const auto full = duel.getFull(medals.grade);
    const int silverSlots = full.silver / DuelRecords::PIECES;
    const Side shownOn = (side == Side::MY) != isSwapped ? Side::MY : Side::ENEMY;
    for (int slot = 1; slot <= SLOTS; ++slot) {
        // With three silver slots, slot 5 is gold place 2 and lights up from two gold medals on;
        // at 0 or below the slot belongs to silver.
        const int goldPlace = slot - silverSlots;
        std::string silver = "none";
        std::string gold = "none";
        if (goldPlace <= 0)
            silver = getSilverLabel(medals.silver - DuelRecords::PIECES * (slot - 1));
        else if (goldPlace <= full.gold)
            gold = medals.gold >= goldPlace ? "gold" : "empty";
        // Both movies of a slot are set, so the kind that doesn't belong there is put on `none`.
        stop(slotName(shownOn, Medal::SILVER, slot), silver);
        stop(slotName(shownOn, Medal::GOLD, slot), gold);
    }
}

void DuelBoards::setContinuousWinNumQav(Side side, int wins) const
{
    if (wins < 2)
        return;
    const std::string digits = std::to_string(std::min(wins, LARGEST_STREAK));
    const std::string streak = prefix(side) + "WinningStreak";
    for (const char* copy : { "Number", "NumberWhite" }) {
        stop(streak + copy, fmt::format("digit{}", digits.size()));
        // Places count from the right: 27 wins put 7 in digit 1 and 2 in digit 2.
        for (size_t place = 1; place <= digits.size(); ++place)
            stop(fmt::format("{}{}Digit{}", streak, copy, place), fmt::format("num_{}", digits[digits.size() - place]));
    }
    playLabel(animation, streak, "show");
}

void DuelBoards::hideStreak(Side side) const
{
    playLabel(animation, prefix(side) + "WinningStreak", "hide");
}

engine::Point DuelBoards::getMedalPointByQav(Side side, int slot) const
{
    if (!animation)
        return {};
    const auto* board = animation->findMovie(boardName(side, Medal::SILVER));
    // A slot past the tenth uses the tenth one's place, so a medal that finds no room still has
    // somewhere to fly.
    const auto* place = animation->findMovie(slotName(side, Medal::SILVER, std::min(slot, SLOTS)));
    if (!board || !place)
        return {};
    // A slot's movie lies within its board's, so both offsets add up; y changes sign because the
    // movie counts it the other way.
    return animation->getPosition() + engine::Point(board->GetX() + place->GetX(), -(board->GetY() + place->GetY()));
}

bool DuelBoards::playSlot(Side side, Medal medal, int slot, const std::string& label) const
{
    return playLabel(animation, slotName(side, medal, slot), label);
}

void DuelBoards::playBoard(Side side, Medal medal, const std::string& label) const
{
    playLabel(animation, boardName(side, medal), label);
}

}
