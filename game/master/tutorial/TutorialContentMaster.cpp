/*
 * Turns the lesson's type word into a TutorialType and answers questions about the lesson from its
 * row. The stretches of road are the exception: they are held in a field, which pushStageParts
 * rewrites.
 */
#include "game/master/tutorial/TutorialContentMaster.h"

#include "game/master/Vocabulary.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr Word<TutorialType> TYPES[] = {
    { "bike", TutorialType::BIKE },
    { "quest", TutorialType::QUEST },
    { "deck", TutorialType::DECK },
    { "gacha", TutorialType::GACHA },
    { "enhance", TutorialType::ENHANCE },
    { "evolve", TutorialType::EVOLVE },
    { "supporter", TutorialType::SUPPORTER },
    { "friend", TutorialType::FRIEND },
    { "bike_trap_fire", TutorialType::BIKE_TRAP_FIRE },
    { "bike_trap_water", TutorialType::BIKE_TRAP_WATER },
    { "bike_trap_forest", TutorialType::BIKE_TRAP_FOREST },
    { "bike_trap_light", TutorialType::BIKE_TRAP_LIGHT },
    { "bike_trap_dark", TutorialType::BIKE_TRAP_DARK },
    { "special_quest", TutorialType::SPECIAL_QUEST },
};

}

TutorialType TutorialContentMaster::getType() const
{
    return valueOf(TYPES, text("type"), TutorialType::NONE);
}

bool TutorialContentMaster::isBikeType() const
{
    using enum TutorialType;
    const TutorialType type = getType();
    // Relies on the trap types standing side by side in the enum, from fire to dark. BIKE needs
    // its own test because QUEST to FRIEND lie in between.
    return type == BIKE || (type >= BIKE_TRAP_FIRE && type <= BIKE_TRAP_DARK);
}

bool TutorialContentMaster::hasBattleTutorial(const std::string& name) const
{
    return std::ranges::count(texts("battle_tutorials"), name) > 0;
}

void TutorialContentMaster::pushStageParts(const std::vector<std::string>& ids)
{
    // Built apart, so ids may even be the list that getStagePartsIds returns. Pushing a, b before
    // c gives a, b, c; a later push goes before those.
    std::vector<std::string> joined = ids;
    joined.insert(joined.end(), stagePartsIds.begin(), stagePartsIds.end());
    stagePartsIds = std::move(joined);
}

}
