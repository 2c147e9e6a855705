/*
 * Turns the provisions into one flat list of lines that a scroll view can show by index. The
 * groups and their caution come first, then for each count a header and the sorted things of each
 * group, and a last caution. The lines keep pointers into the provisions, which therefore must
 * outlive them.
 */
#include "game/screens/gacha/rates/GachaRateLine.h"

#include "game/base/StringResource.h"
#include "game/base/leadingNumber.h"

#include <algorithm>
#include <set>

namespace korvan {

namespace {

using Lines = std::vector<GachaRateLine>;
using GroupMap = GachaProvisions::ItemMap::mapped_type;

std::vector<const GachaProvisionItem*> sortById(const std::vector<GachaProvisionItem>& items)
{
    std::vector<std::pair<long, const GachaProvisionItem*>> numbered;
    // Sorted by the number read from the id and not by its text, so 9 comes before 10. The
    // pointers refer to the caller's items, not to copies.
    for (const GachaProvisionItem& item : items)
        numbered.emplace_back(leadingNumber<long>(item.id), &item);
    // Stable, so items with equal numbers keep the order they came in.
    std::ranges::stable_sort(numbered, {}, [](const auto& entry) { return entry.first; });

    std::vector<const GachaProvisionItem*> sorted;
    for (const auto& [id, item] : numbered)
        sorted.push_back(item);
    return sorted;
}

// The background takes turns, counted from the lowest line.
void addThings(Lines& lines, GachaRateLine::Kind kind, const std::vector<GachaProvisionItem>& items)
{
    // Three items get isOdd true, false, true, and four get false, true, false, true: the last one
    // is true whatever the number.
    size_t below = items.size();
    for (const GachaProvisionItem* item : sortById(items))
        lines.push_back({ kind, item->name, item->rateText, item, --below % 2 == 0 });
}

void addSections(Lines& lines, const GachaProvisions& provisions, const GroupMap& groups, int count, bool isOfUnits)
{
    for (const auto& [groupId, items] : groups) {
        // The result is used without a check, so each group id among the things must also be in
        // provisions.groups.
        const auto group = std::ranges::find(provisions.groups, groupId, &GachaRateGroup::RateGroup::getGroupId);
        const std::string name = (*group)->getName();
        // A count of 1 leaves the group's bare name; a higher one is put into the caption beside
        // it.
        lines.push_back({ isOfUnits ? GachaRateLine::UNITS_HEADER : GachaRateLine::ARTIFACTS_HEADER,
            count == 1 ? name : tableText("gacha_upper_percentage_gacha_item", name, count),
            tableText("gacha_percentage") });
        addThings(lines, isOfUnits ? GachaRateLine::UNIT : GachaRateLine::ARTIFACT, items);
    }
}

}

std::vector<GachaRateLine> listRates(const GachaProvisions& provisions)
{
    Lines lines = { { GachaRateLine::GROUPS_HEADER } };
    for (const auto& group : provisions.groups)
        lines.push_back({ GachaRateLine::GROUP, group->getName(), group->getRate() });
    lines.push_back(
        { .kind = GachaRateLine::GROUPS_CAUTION, .name = tableText("gacha_caution_text_1"), .beginsPart = true });

    // A set merges the counts of units and artifacts, largest first: 1 and 3 from the units and 3
    // from the artifacts give 3, 1.
    std::set<int, std::greater<>> counts;
    for (const auto* items : { &provisions.units, &provisions.artifacts }) {
        for (const auto& [count, groups] : *items)
            counts.insert(count);
    }
    // An index and not a reference, since adding lines may move the whole vector.
    const size_t firstThing = lines.size();
    for (const int count : counts) {
        if (const auto units = provisions.units.find(count); units != provisions.units.end())
            addSections(lines, provisions, units->second, count, true);
        if (const auto artifacts = provisions.artifacts.find(count); artifacts != provisions.artifacts.end())
            addSections(lines, provisions, artifacts->second, count, false);
    }
    lines.push_back({ .kind = GachaRateLine::CAUTION, .name = tableText("gacha_caution_text_2") });
    // Marked after the last caution is in, so the index is valid even without things; it then
    // means the caution itself.
    lines[firstThing].beginsPart = true;
    lines.back().beginsPart = true;
    return lines;
}

}
