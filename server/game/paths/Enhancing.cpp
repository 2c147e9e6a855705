/*
 * Raises a unit by using up other units as materials. The rows of the player and the tables are
 * first turned into plain values: how far the unit can grow, where it stands and what each
 * material is worth. The functions of korvan::enhancing reckon with these, and setStanding writes
 * the outcome back. A lesson's unit goes through the same steps, but without a price or a draw.
 */
#include "game/master/growth/enhancing.h"
#include "game/master/campaigns/EnhanceCampaign.h"
#include "game/master/growth/kinship.h"
#include "game/master/shops/MonthlyTicketMaster.h"
#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Goods.h"
#include "server/game/goods/Units.h"
#include "server/game/goods/findSkill.h"
#include "server/game/goods/grow.h"

#include <algorithm>

namespace server {

namespace {

using korvan::EnhanceCampaign;
using namespace korvan::enhancing;

constexpr int NOTHING_TO_RAISE = 10320101;
constexpr int TICKET_HAS_ENDED = 10320104;
constexpr KeptCodes KEPT_FROM_ENHANCING{ .inDeck = 10320102, .favorite = 10320103 };
constexpr size_t MOST_MATERIALS = 10;

// How well it went, and what that makes of the gains. The best is drawn first.
struct Success {
    const char* type;
    float factor;
    double percent;
    // The campaign's own factor for this outcome, by which drawSuccess multiplies the percentage.
    float (EnhanceCampaign::*weight)() const;
};

constexpr Success SUCCESSES[] = {
    { "greater", 2, 2, &EnhanceCampaign::getSuperBigSuccessWeight },
    { "great", 1.5f, 10, &EnhanceCampaign::getBigSuccessWeight },
};
// Stands outside the table because drawSuccess calls the weight of every entry there, and this one
// has none. It is what remains when no draw succeeds.
constexpr Success USUAL{ "normal", 1, 100, nullptr };

EnhanceCampaign::List findCampaigns(const Call& call)
{
    // Both the weights of price and gains and the odds of success come from this list, so enhance
    // looks it up once and passes it on.
    EnhanceCampaign::List open;
    for (const Row& row : call.tables.all("enhance_campaign")) {
        if (isOnSchedule(call.tables, row, call.now))
            open.push_back(std::make_shared<EnhanceCampaign>(row.getSource()));
    }
    return EnhanceCampaign::withoutStacking(open);
}

const Success& drawSuccess(const Call& call, const EnhanceCampaign::List& campaigns)
{
    // Each outcome is drawn only if the better one has failed. Without campaigns "greater" has 2
    // percent, and "great" has 10 percent of the remaining 98, which is 9.8 overall. Every open
    // campaign multiplies the percentage by its weight: a weight of 2 makes 10 into 20.
    for (const Success& success : SUCCESSES) {
        double percent = success.percent;
        for (const auto& campaign : campaigns)
            percent *= (*campaign.*success.weight)();
        if (call.chance(percent))
            return success;
    }
    return USUAL;
}

// Factors of 1 for a player who names no ticket.
Weights findTicket(const Call& call)
{
    const std::string label = call.params.text("amenity_label");
    if (label.empty())
        return {};
    const Row held = call.player.find("monthly_ticket", "amenity_label", label);
    // A ticket still counts in the very second in which it ends.
    require(held && held.time("ticket_end_datetime") >= call.now, TICKET_HAS_ENDED, "the player holds no such ticket");
    return korvan::MonthlyTicketMaster(call.tables.find("monthly_ticket", label).getSource()).getEnhanceWeights();
}

korvan::Kinship getKinship(Tables& tables)
{
    // The functions hold a reference to the tables, so the result must not outlive them.
    return {
        .evolvesInto = [&](const auto& kind) { return tables.find("unit_evolve", kind).text("after_unit_master_id"); },
        .choosesFrom =
            [&](const auto& kind) {
                return tables.find("unit_multi_evolve_compound", kind).texts("unit_multi_evolve_master_ids");
            },
        .countsAs = [&](const auto& kind) { return tables.find("unit", kind).text("relation_unit_master_id"); },
    };
}

Reach getReach(Tables& tables, const Row& owned, const Row& kind)
{
    const Row skill = findSkill(tables, owned, kind);
    // A limit can be broken once for each step listed for the kind. A unit without a skill gets 1
    // as its highest skill level.
    return {
        .nextExperience = readCurve(tables.find("unit_growth", kind.text("growth_master_id"))),
        .nextSkillExperience = readCurve(tables.find("skill_growth", skill.text("skill_growth_master_id"))),
        .maxLevel = kind.integer("max_level"),
        .mostLimitBreaks = int(tables.find("limitbreak_unit_stat", kind.text("id")).list("steps").size()),
        .maxSkillLevel = skill ? skill.integer("max_level") : 1,
    };
}

Standing getStanding(const Row& owned)
{
    // The values are matched by position, so their order must be that of the fields of Standing. A
    // swap between these integers would still compile.
    return { owned.integer(unit::LEVEL), owned.integer(unit::EXPERIENCE), owned.integer(unit::SKILL_LEVEL),
        owned.integer(unit::SKILL_EXPERIENCE), owned.integer(unit::LIMIT_BREAK_RANK) };
}

void setStanding(const Row& owned, const Standing& standing)
{
    owned.set(unit::LEVEL, standing.level);
    owned.set(unit::EXPERIENCE, standing.experience);
    owned.set(unit::SKILL_LEVEL, standing.skillLevel);
    owned.set(unit::SKILL_EXPERIENCE, standing.skillExperience);
    owned.set(unit::LIMIT_BREAK_RANK, standing.limitBreakRank);
}

// What pieces are worth to a unit of one kind.
std::vector<Material> appraise(Tables& tables, const Row& kind, bool canBreakLimit, const std::vector<Row>& pieces)
{
    // Gives one entry for each piece, in the same order.
    const std::string wantedSkill = kind.text("skill_master_id");
    const auto elements = getElements(kind);
    std::vector<Material> worths;
    for (const Row& piece : pieces) {
        const Row fed = tables.find("unit", piece.text(unit::MASTER_ID));
        const Row skill = findSkill(tables, piece, fed);
        const Row growth = tables.find("skill_material_growth", skill.text("skill_material_growth_master_id"));
        const SkillFood food{ fed.text("skill_master_id"), skill.flag("is_sphere"),
            skill.texts("composable_skill_master_ids") };
        // Becomes part of a path into the table: skill level 3 reads
        // "level_table.3.material_experience".
        const auto level = std::to_string(piece.integer(unit::SKILL_LEVEL));
        // Experience grows with the level of the piece: 100 for its kind at level 5 makes 500.
        // Skill experience comes from the table instead, and is 0 if the piece doesn't feed the
        // wanted skill. Kinship is looked up only while a limit can still be broken.
        worths.push_back({
            .experience = fed.integer("material_experience") * piece.integer(unit::LEVEL),
            .skillExperience =
                feedsSkill(food, wantedSkill) ? growth.integer("level_table." + level + ".material_experience") : 0,
            .sharesElement = std::ranges::any_of(getElements(fed), [&](auto own) { return elements.contains(own); }),
            .isSkillSphere = food.feedsAll || !food.alsoFeeds.empty(),
            .breaksLimit = canBreakLimit && korvan::breaksLimitOf(getKinship(tables), fed.text("id"), kind.text("id")),
        });
    }
    return worths;
}

void enhance(Call& call)
{
    const Row target = findUnitToRaise(call);
    const Row kind = call.tables.find("unit", target.text(unit::MASTER_ID));
    const Reach reach = getReach(call.tables, target, kind);
    // Both the trial and the real raise start from this copy.
    const Standing before = getStanding(target);

    const std::vector<Row> pieces = takeNamedMaterials(call, KEPT_FROM_ENHANCING);
    require(!pieces.empty() && pieces.size() <= MOST_MATERIALS, BAD_REQUEST, "one to ten materials are used up");

    const auto campaigns = findCampaigns(call);
    const Weights weights = EnhanceCampaign::getWeights(campaigns);
    const Weights ticket = findTicket(call);
    const int price = getPrice(before.level, pieces.size(), weights);
    // The client sends the price before the ticket's discount, so the comparison comes first, and
    // only the reduced price is taken.
    require(call.params.integer("sc1") == price, PRICE_HAS_CHANGED, "the player saw another price");
    take(call, { Good::Sc1, getTicketPrice(price, ticket) });

    const bool canBreakLimit = before.limitBreakRank < reach.mostLimitBreaks;
    const auto materials = appraise(call.tables, kind, canBreakLimit, pieces);
    // The campaigns' weights are applied first, and the ticket's factors to their outcome.
    const Gains gains = getTicketGains(getGains(materials, weights), ticket);
    const int copies = int(std::ranges::count(materials, true, &Material::breaksLimit));
    // A trial with the usual gains: if not even one value of the standing would change, the call
    // is refused. It comes before the draw, so luck has no say in whether the materials are
    // wasted.
    require(raise(reach, before, gains, copies) != before, NOTHING_TO_RAISE, "the materials would be wasted");
    const Success& success = drawSuccess(call, campaigns);
    // Starts again from the old standing, not from the trial, or the gains would count twice.
    // Success multiplies the gains, but not the number of limit breaks.
    setStanding(target, raise(reach, before, multiply(gains, success.factor), copies));
    call.send("unit_box", target);
    call.answer.set("success_type", success.type);
    call.answer.set("amenity_label", call.params.text("amenity_label"));
}

// The lesson in enhancing lends its units. The player keeps the one that was made of them.
void giveLessonUnit(Call& call, const Row& lesson)
{
    const std::string kindId = lesson.text("enhance_base_unit_master_id");
    const auto materialIds = lesson.texts("enhance_material_unit_master_ids");
    const Row kind = call.tables.find("unit", kindId);
    if (lesson.text("type") != "enhance" || !kind || materialIds.empty())
        return;

    const Row made = give(call, { Good::Unit, 1, kindId }).rows.front();
    // Made up only to be appraised, and never put among the player's units. The first material of
    // the lesson stands for all of them.
    const Row piece =
        json::object({ { unit::MASTER_ID, materialIds.front() }, { unit::LEVEL, 1 }, { unit::SKILL_LEVEL, 1 } });
    // The lesson breaks no limits: appraise is told so, and raise gets 0 copies. Open campaigns do
    // count.
    const Gains gains =
        getGains(appraise(call.tables, kind, false, { piece }), EnhanceCampaign::getWeights(findCampaigns(call)));
    setStanding(made, raise(getReach(call.tables, made, kind), getStanding(made), gains, 0));
}

}

Area areaOfEnhancing()
{
    return { .paths = { { "enhance_compose", enhance } }, .onLessonEnd = giveLessonUnit };
}

}
