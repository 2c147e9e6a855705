#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Goods.h"
#include "server/game/goods/Units.h"

namespace server {

namespace {

constexpr int LEVEL_TOO_LOW = 10330101;

struct Evolution {
    Row price; // blank if the kind has no such evolution
    std::string resultId;
};

// A kind of unit has one successor, or several of which the call names one.
Evolution findEvolution(const Call& call, const std::string& kindId)
{
    const std::string chosen = call.params.text("multi_evolve_master_id");
    if (chosen.empty()) {
        const Row only = call.tables.find("unit_evolve", kindId);
        return { only, only.text("after_unit_master_id") };
    }
    const Row choices = call.tables.find("unit_multi_evolve_compound", kindId);
    const bool isOffered = choices.lists("unit_multi_evolve_master_ids", chosen);
    return { isOffered ? call.tables.find("unit_multi_evolve", chosen) : Row(), chosen };
}

// Takes what the evolution costs. Returns the kind of unit that comes out.
Row pay(Call& call, const Row& kind, int level)
{
    const auto [price, resultId] = findEvolution(call, kind.text("id"));
    const Row result = call.tables.find("unit", resultId);
    require(price && result, BAD_REQUEST, "the unit has no such evolution");
    require(level >= kind.integer("max_level"), LEVEL_TOO_LOW, "the unit can still grow");
    const std::string scheduleId = result.text("become_schedule_id");
    require(scheduleId.empty() || findWindow(call.tables, { scheduleId }, call.now), OUT_OF_SCHEDULE,
        "the evolution isn't open");
    payForGrowth(call, price);
    return result;
}

// It stays the unit that it was, in its decks and with its lock, its limit breaks and its abilities. With a new element
// it leaves the slot in which it was lent for the old one.
void evolveUnit(Call& call)
{
    const Row target = findUnitToRaise(call);
    const Row kind = call.tables.find("unit", target.text(unit::MASTER_ID));
    const Row result = pay(call, kind, target.integer(unit::LEVEL));
    target.set(unit::MASTER_ID, result.text("id"));
    target.set(unit::LEVEL, 1);
    target.set(unit::EXPERIENCE, 0);
    if (kind.text("skill_master_id") != result.text("skill_master_id")) {
        target.set(unit::SKILL_LEVEL, 1);
        target.set(unit::SKILL_EXPERIENCE, 0);
    }
    call.send("unit_box", target);
    endLending(call, target.text(unit::ID), result);
    enterInUnitBook(call, result.text("id"));
}

// One piece of a stack becomes whatever its kind evolves into.
void evolveMaterial(Call& call)
{
    const std::string kindId = call.params.text("target_unit_master_id");
    require(isStacked(call.tables, kindId), BAD_REQUEST, "the kind doesn't lie in stacks");
    take(call, { Good::Unit, 1, kindId }, BAD_REQUEST);
    const Row result = pay(call, call.tables.find("unit", kindId), 1);
    giveWhole(call, { Good::Unit, 1, result.text("id") });
}

// The unit was lent, but what it has become is a present.
void giveLessonUnit(Call& call, const Row& lesson)
{
    const Row evolution = call.tables.find("unit_evolve", lesson.text("unit_evolve_master_id"));
    if (lesson.text("type") == "evolve" && evolution)
        give(call, { Good::Unit, 1, evolution.text("after_unit_master_id") });
}

}

Area areaOfEvolving()
{
    return { .paths = { { "evolve_compose", evolveUnit }, { "material_evolve_compose", evolveMaterial } },
        .onLessonEnd = giveLessonUnit };
}

}
