/*
 * Draws the attributes that a raid's boss brings and tracks which of them each member has in
 * force. bringIntoForce compares the raid's list with the units of the ridden deck and adds the
 * ids that fit to the member's row. The description and the weight are both read from that row, so
 * they change only after such a ride.
 */
#include "server/game/raids/Attributes.h"

#include "server/game/goods/Units.h"
#include "server/game/quests/Run.h"

#include <algorithm>

namespace server {

namespace {

constexpr char ID[] = "raid_attribute_master_id";
constexpr char IN_FORCE[] = "attributes_in_force"; // of a member

// An empty race or element, or a rarity below 1, sets no condition. Those that are set must be met
// by one and the same unit.
bool isFor(const Row& attribute, const Row& unitKind)
{
    const std::string race = attribute.text("unit_race_master_id");
    const std::string element = attribute.text("unit_element");
    const int rarity = attribute.integer("unit_rarity");
    return (race.empty() || race == unitKind.text("race_master_id"))
        && (element.empty() || element == unitKind.text("element"))
        && (rarity < 1 || rarity == unitKind.integer("rarity"));
}

}

korvan::JsonPtr drawAttributes(Call& call, const Row& spot)
{
    // Both lists grow together, so the index drawn from the rates also names the group.
    std::vector<Row> groups;
    std::vector<int> rates;
    for (const std::string& id : spot.texts("attribute_group_master_id_list")) {
        groups.push_back(call.tables.find("raid_attribute_group_master", id));
        rates.push_back(groups.back().integer("lottery_rate"));
    }
    auto attributes = json::array();
    const auto drawn = call.random.drawByWeight(rates);
    // The drawn group gives all of its attributes. When no group is drawn, the list stays empty.
    for (const std::string& id :
        drawn ? groups[*drawn].texts("raid_attribute_master_id_list") : std::vector<std::string>())
        json::append(attributes, json::object({ { "raid_attribute_id", id }, { ID, id } }));
    return attributes;
}

void bringIntoForce(Call& call, const Raid& raid, const Run& run)
{
    const Row member = raid.findMember(call.player.id);
    const std::vector<Row> units = getMembers(call.player, run.record.object("deck"));
    for (const Row& drawn : raid.record.list("attributes")) {
        const Row attribute = call.tables.find("raid_attribute_master", drawn.text(ID));
        const bool isMet = std::ranges::any_of(units,
            [&](const Row& unit) { return isFor(attribute, call.tables.find("unit", unit.text(unit::MASTER_ID))); });
        // An id must be noted once at most, or getAttributeWeight would multiply its value in
        // again after each ride.
        if (isMet && !member.lists(IN_FORCE, drawn.text(ID)))
            member.append(IN_FORCE, drawn.text(ID));
    }
}

korvan::JsonPtr describeAttributes(const Raid& raid, const Row& member)
{
    // Copied because "is_proceeded" differs from member to member and must not get into the raid's
    // record.
    auto attributes = json::deepCopy(raid.record.value("attributes"));
    for (const Row attribute : json::items(attributes))
        attribute.set("is_proceeded", member.lists(IN_FORCE, attribute.text(ID)));
    return attributes;
}

double getAttributeWeight(Call& call, const Row& member, std::string_view type)
{
    // Values multiply: 1.5 and 2 make 3. With none of the type in force the weight stays 1.
    double weight = 1;
    for (const std::string& id : member.texts(IN_FORCE)) {
        const Row attribute = call.tables.find("raid_attribute_master", id);
        if (attribute.text("attribute_type") == type)
            weight *= attribute.number("value");
    }
    return weight;
}

}
