/*
 * Tests a deck against a quest's rules and finds the units or artifacts that would break them.
 * Most rules are rows in two tables, one judging unit by unit and the other the party as a whole;
 * those about duplicates, the leader or the supporter are handled apart. A check of a whole deck
 * goes through passes, which can also mark breaches on a view. Candidates for a slot go through
 * Seat, which puts them into the party one at a time and holds against each only what that choice
 * settles. A lent unit is judged alone, with stricter ceilings.
 */
#include "game/battle/rules/decks/CyclicDeckRuleChecker.h"

#include "game/battle/rules/decks/DeckParty.h"
#include "game/battle/rules/decks/DeckRuleView.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/elements/ElementUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/access/DeckRules.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/units/Artifact.h"

#include <algorithm>

namespace korvan {

namespace {

using Words = std::vector<std::string>;

// What a rule asks for. Without a number the limit is NaN, against which no comparison finds a breach.
struct Terms {
    explicit Terms(const DeckRuleMaster& rule)
        : words(rule.getDeckRuleStringValues())
    {
        if (const auto values = rule.getDeckRuleValues(); !values.empty())
            limit = values.front();
    }

    // The limit itself is allowed in both directions: with a limit of 4, 5 exceeds it, 3 misses it
    // and 4 does neither.
    bool isExceededBy(auto number) const { return static_cast<float>(number) > limit; }
    bool isMissedBy(auto number) const { return static_cast<float>(number) < limit; }
    bool lists(const std::string& word) const { return std::ranges::count(words, word) > 0; }
    // False when the rule has no words, so a rule that limits units to a list then rejects each of
    // them.
    bool listsAnyOf(const Words& some) const { return std::ranges::find_first_of(some, words) != some.end(); }
    // True when `some` holds each of the rule's words; extras in `some` don't matter. Words {a, b}
    // pass against {a, b, c} but not against {a, c}.
    bool listsOnly(const Words& some) const
    {
        return std::ranges::all_of(words, [&](const std::string& word) { return std::ranges::count(some, word) > 0; });
    }

    Words words;
    float limit = std::numeric_limits<float>::quiet_NaN();
};

// One deck under test.
struct Check {
    const CyclicDeckRuleChecker& checker;
    Deck deck;
    DeckParty party;
    DeckRuleView* view;

    void mark(int node) const
    {
        // Without a view the check runs silently. The bound matters because the leader's and
        // supporter's positions are passed in without asking how many nodes the view has.
        if (view && node < view->getUnitNodeCount())
            view->setPenetrationSpriteVisibilityByUnitNode(node, true);
    }
};

Words elementNamesOf(const Unit2& unit)
{
    // The set merges a sub-element that equals another element, and the rule's words are compared
    // with the names made from it.
    std::set<Element> elements;
    unit.getUnitMaster()->getElementAndSubElements(elements);
    Words names;
    std::ranges::transform(elements, std::back_inserter(names), ElementUtil::getStringFromElement);
    return names;
}

size_t countElements(const DeckParty& party)
{
    const auto elements = DeckInfoUtil::getElementListByBikeUnits(party.units);
    // The set drops repeats, so three units that share one element count as 1.
    return std::set(elements.begin(), elements.end()).size();
}

Words kindsOf(const DeckParty& party)
{
    return DeckInfoUtil::getUnitMasterIdListByBikeUnits(party.units);
}

Words skillsOf(const DeckParty& party)
{
    return DeckInfoUtil::getSkillMasterIdListByBikeUnits(party.units);
}

// The values are compared with the type number of a rule's master row, so the order and the jump
// to 17 must stay. New types need an explicit number or a place at the end.
enum RuleType {
    LIMITED_RACE = 1,
    OVER_ELEMENT_COUNT,
    FORBIDDEN_SAME_UNIT,
    FORBIDDEN_UNIT,
    FORBIDDEN_SKILL,
    REQUIRED_UNIT_ALL,
    UNDER_TOTAL_COST,
    UNDER_UNIT_COUNT,
    LIMITED_LEADER,
    LIMITED_SUPPORTER,
    LIMITED_ELEMENT,
    OVER_RARITY,
    UNDER_RARITY,
    LIMITED_UNIT,
    UNDER_TOTAL_HP,
    UNDER_TOTAL_HEAL = 17,
    UNDER_SINGLE_HP,
    UNDER_SINGLE_ATTACK,
    UNDER_SINGLE_HEAL,
    UNDER_SINGLE_COST,
    REQUIRED_SKILL_ALL,
    REQUIRED_UNIT_ONE,
    REQUIRED_SKILL_ONE,
};

// Marks each unit that breaks it.
struct UnitRule {
    int type;
    bool (*isBroken)(const Terms&, const Unit2&);
};

// Each test tells when a unit breaks the rule, not when it meets it. OVER_RARITY with a limit of 4
// is broken by rarity 3 and met by 4, while UNDER_RARITY with the same limit is broken by 5.
constexpr UnitRule UNIT_RULES[] = {
    { LIMITED_RACE, [](auto& terms, auto& unit) { return !terms.listsAnyOf(unit.getRaceMasterIdList()); } },
    { FORBIDDEN_UNIT, [](auto& terms, auto& unit) { return terms.lists(unit.getUnitMasterId()); } },
    { FORBIDDEN_SKILL, [](auto& terms, auto& unit) { return terms.lists(unit.getUnitMaster()->getSkillMasterId()); } },
    { LIMITED_ELEMENT, [](auto& terms, auto& unit) { return !terms.listsAnyOf(elementNamesOf(unit)); } },
    { OVER_RARITY, [](auto& terms, auto& unit) { return terms.isMissedBy(unit.getUnitMaster()->getRarity()); } },
    { UNDER_RARITY, [](auto& terms, auto& unit) { return terms.isExceededBy(unit.getUnitMaster()->getRarity()); } },
    { LIMITED_UNIT, [](auto& terms, auto& unit) { return !terms.lists(unit.getUnitMasterId()); } },
    { UNDER_SINGLE_HP, [](auto& terms, auto& unit) { return terms.isExceededBy(unit.getMaxHp()); } },
    { UNDER_SINGLE_ATTACK, [](auto& terms, auto& unit) { return terms.isExceededBy(unit.getAttack()); } },
    { UNDER_SINGLE_HEAL, [](auto& terms, auto& unit) { return terms.isExceededBy(unit.getHeal()); } },
    { UNDER_SINGLE_COST, [](auto& terms, auto& unit) { return terms.isExceededBy(unit.getUnitMaster()->getCost()); } },
};

// Matters only while a slot is being filled. A required unit can still arrive in another slot, so
// its absence isn't held against a candidate; a total over its ceiling is.
enum Decides { AS_A_WHOLE, BY_ONE_CHOICE };

// Marks all units, and perhaps a total. Some can be broken by a single choice, whatever the others are.
struct PartyRule {
    int type;
    bool (*isBroken)(const Terms&, const DeckParty&);
    Decides decides = AS_A_WHOLE;
    void (DeckRuleView::*warn)() = nullptr;
};

// The REQUIRED rows look for the rule's words in the party: the ALL rows need each word to be
// there, the ONE rows at least one. A party may hold other units or skills besides.
constexpr PartyRule PARTY_RULES[] = {
    { OVER_ELEMENT_COUNT, [](auto& terms, auto& party) { return terms.isMissedBy(countElements(party)); } },
    { REQUIRED_UNIT_ALL, [](auto& terms, auto& party) { return !terms.listsOnly(kindsOf(party)); } },
    { REQUIRED_UNIT_ONE, [](auto& terms, auto& party) { return !terms.listsAnyOf(kindsOf(party)); } },
    { REQUIRED_SKILL_ALL, [](auto& terms, auto& party) { return !terms.listsOnly(skillsOf(party)); } },
    { REQUIRED_SKILL_ONE, [](auto& terms, auto& party) { return !terms.listsAnyOf(skillsOf(party)); } },
    { UNDER_UNIT_COUNT, [](auto& terms, auto& party) { return terms.isExceededBy(party.units.size()); },
        BY_ONE_CHOICE },
    { UNDER_TOTAL_COST, [](auto& terms, auto& party) { return terms.isExceededBy(party.getCost()); }, BY_ONE_CHOICE,
        &DeckRuleView::setWarningColorByTotalCostLabel },
    { UNDER_TOTAL_HP, [](auto& terms, auto& party) { return terms.isExceededBy(party.getMaxHp()); }, BY_ONE_CHOICE,
        &DeckRuleView::setWarningColorByTotalHpLabel },
    { UNDER_TOTAL_HEAL, [](auto& terms, auto& party) { return terms.isExceededBy(party.getHeal()); }, BY_ONE_CHOICE,
        &DeckRuleView::setWarningColorByTotalHealLabel },
};

// Null means that the type belongs to another table or to none, and callers then go on to their
// next case.
template <class Row, size_t COUNT>
const Row* findRule(const Row (&rules)[COUNT], int type)
{
    const Row* found = std::ranges::find(rules, type, &Row::type);
    return found == std::end(rules) ? nullptr : found;
}

// Pairs the party, in order, with the nodes that hold a unit.
std::vector<std::pair<int, const Unit2*>> seatsOf(const Check& check)
{
    std::vector<std::pair<int, const Unit2*>> seats;
    const BikeUnits& units = check.party.units;
    // Without a view, positions in the party serve as node numbers.
    const int nodes = check.view ? check.view->getUnitNodeCount() : static_cast<int>(units.size());
    // The party has no gaps but the view may: with node 1 empty and two units, unit 0 goes with
    // node 0 and unit 1 with node 2. The number of seats so far is the index of the next unit, so
    // the loop must stop when the units run out.
    for (int node = 0; node < nodes && seats.size() < units.size(); ++node)
        if (!check.view || check.view->isSetUnitByUnitNodeIndex(node))
            seats.emplace_back(node, units[seats.size()]->getUnit().get());
    return seats;
}

bool everyUnitPasses(const Check& check, auto fails)
{
    bool passes = true;
    for (auto [node, unit] : seatsOf(check)) {
        // The loop goes on after a failure so that each offending unit gets its mark.
        if (!fails(*unit))
            continue;
        check.mark(node);
        passes = false;
    }
    return passes;
}

bool hasNoKindTwice(const Check& check)
{
    // The kinds are counted before any unit is judged, so both copies of a pair are marked and not
    // just the second.
    std::multiset<std::string> kinds;
    for (auto [node, unit] : seatsOf(check))
        kinds.insert(unit->getUnitMasterId());
    return everyUnitPasses(check, [&](const Unit2& unit) { return kinds.count(unit.getUnitMasterId()) > 1; });
}

bool isListedAt(const Check& check, const Terms& terms, const std::shared_ptr<Unit2>& unit, int node)
{
    // A null unit fails: a rule on the leader or the supporter is broken while that position is
    // empty.
    if (unit && terms.lists(unit->getUnitMasterId()))
        return true;
    check.mark(node);
    return false;
}

bool partyPasses(const Check& check, const Terms& terms, const PartyRule& rule)
{
    if (!rule.isBroken(terms, check.party))
        return true;
    // The breach belongs to no single unit, so the whole party is marked. The total's label turns
    // to its warning colour only for rows that name one.
    if (check.view)
        check.view->setPenetrationSpriteVisibilityByUnitNodeAll(true);
    if (check.view && rule.warn)
        (check.view->*rule.warn)();
    return false;
}

bool passes(const Check& check, const DeckRuleMaster& row)
{
    const Terms terms(row);
    // The two tables are tried before the switch, so a type that has a row there never reaches it.
    const int type = row.getDeckRuleTypeEnum();
    if (const UnitRule* rule = findRule(UNIT_RULES, type))
        return everyUnitPasses(check, [&](const Unit2& unit) { return rule->isBroken(terms, unit); });
    if (const PartyRule* rule = findRule(PARTY_RULES, type))
        return partyPasses(check, terms, *rule);

    const auto& supporter = check.checker.getSupporter();
    switch (type) {
    case FORBIDDEN_SAME_UNIT: return hasNoKindTwice(check);
    case LIMITED_LEADER: return isListedAt(check, terms, check.deck.getUnit(Deck::LEADER), Deck::LEADER);
    case LIMITED_SUPPORTER:
        return isListedAt(
            check, terms, supporter ? supporter->getCurrentRentalUnit() : nullptr, DeckInfoUtil::SUPPORTER_POSITION);
    // A type that has neither a row nor a case counts as broken, and nothing is marked for it.
    default: return false;
    }
}

// A slot of a deck whose candidates are tried one after another.
class Seat {
public:
    // Takes a party built from a deck in which the slot is already empty, and opens a gap for the
    // candidate. The gap holds null, so take must be called before breaks, which dereferences the
    // unit there.
    Seat(DeckParty seated, const CyclicDeckRuleChecker& checker, const Deck& deck, int slot)
        : party(std::move(seated))
        , checker(checker)
        , slot(slot)
    {
        // Counts the filled slots before this one, as the party closes up over empty ones: slot 3
        // with one empty slot before it has a lower place than slot number.
        for (int before = Deck::LEADER; before < slot; ++before)
            place += deck.getUnit(before) != nullptr;
        party.units.insert(party.units.begin() + place, nullptr);
        // Units behind the gap have moved up by one, so they are rebuilt with their new index;
        // their deck position and supporter flag stay.
        for (int next = place + 1; next < std::ssize(party.units); ++next) {
            const BikeUnit& moved = *party.units[next];
            party.units[next] =
                std::make_shared<BikeUnit>(moved.getUnit(), next, moved.getDeckPosIndex(), moved.getIsSupporter());
        }
    }

    void take(const std::shared_ptr<Unit2>& unit)
    {
        // Replaces the previous candidate, so one seat serves a whole list without the candidates
        // adding up.
        party.units[place] = std::make_shared<BikeUnit>(unit, place, slot);
        // A candidate in first place brings its own leader skills, so the components are worked
        // out again. In another place those the party came with still hold.
        if (place == Deck::LEADER)
            party.components = DeckInfoUtil::getBikeLeaderSkillComponentList(
                party.units, checker.getScenario(), checker.getQuest(), checker.getSupporter());
    }

    bool breaks(const DeckRuleMaster& row) const
    {
        const Terms terms(row);
        const int type = row.getDeckRuleTypeEnum();
        const Unit2& taken = *party.units[place]->getUnit();
        if (const UnitRule* rule = findRule(UNIT_RULES, type))
            return rule->isBroken(terms, taken);
        // The party already includes the candidate, so its share is part of the total that is
        // compared with the limit.
        if (const PartyRule* rule = findRule(PARTY_RULES, type))
            return rule->decides == BY_ONE_CHOICE && rule->isBroken(terms, party);
        // The candidate finds itself once in the list, so only a count above 1 means a duplicate.
        if (type == FORBIDDEN_SAME_UNIT)
            return std::ranges::count(kindsOf(party), taken.getUnitMasterId()) > 1;
        // This asks for the slot and not the place: with the slots before it empty, a unit in a
        // later slot comes first in the party without sitting in the leader's slot. Types not
        // handled above, such as the supporter rule, don't count against a candidate.
        return type == LIMITED_LEADER && slot == Deck::LEADER && !terms.lists(taken.getUnitMasterId());
    }

private:
    DeckParty party;
    const CyclicDeckRuleChecker& checker;
    int slot;
    int place = 0; // in the party, which has no gaps
};

}

bool CyclicDeckRuleChecker::isExistDeckRule() const
{
    return quest && DeckRules::of(*quest).exist;
}

std::vector<CyclicDeckRuleChecker::Rule> CyclicDeckRuleChecker::getRules() const
{
    return quest ? DeckRules::of(*quest).rules : std::vector<Rule>();
}

bool CyclicDeckRuleChecker::processCheckAndUpdateView(int deckIndex, DeckRuleView* view, const Rule& rule) const
{
    // A given rule is tested alone; null stands for the quest's whole list.
    const auto rules = rule ? std::vector{ rule } : getRules();
    // No rules means that the deck passes. With a view the quest's own flag must be set as well,
    // while a silent check tests the rules whatever the flag says.
    if (rules.empty() || (view && !isExistDeckRule()))
        return true;

    const auto box = DeckBox::get();
    // Without a deck box an empty deck is tested, which can still break rules such as a required
    // leader.
    const Deck deck = box ? box->getDeckByIndex(deckIndex) : Deck();
    const Check check{ *this, deck, getParty(deck), view };
    // No early way out: the marks of all broken rules appear together.
    return std::ranges::count_if(rules, [&](const Rule& each) { return !passes(check, *each); }) == 0;
}

bool CyclicDeckRuleChecker::allowsInRoom(int deckIndex) const
{
    return std::ranges::all_of(getRules(), [&](const Rule& rule) {
        // The supporter rule is left out here, and the others are tested without a view, so
        // stopping at the first breach loses no marks.
        return rule->getDeckRuleTypeEnum() == LIMITED_SUPPORTER || processCheckAndUpdateView(deckIndex, nullptr, rule);
    });
}

DeckParty CyclicDeckRuleChecker::getParty(const Deck& deck) const
{
    return DeckParty(deck, scenario, quest, supporter);
}

CyclicDeckRuleChecker::Ids CyclicDeckRuleChecker::findUnfitUnits(
    Deck deck, int slot, const std::vector<std::shared_ptr<Unit2>>& candidates) const
{
    const auto rules = getRules();
    if (rules.empty())
        return {};

    // The slot is emptied before the party is built, so the unit being replaced neither adds to
    // the totals nor makes a duplicate of a candidate of its kind.
    deck.erase(slot);
    Seat seat(getParty(deck), *this, deck, slot);
    Ids unfit;
    for (const auto& unit : candidates) {
        seat.take(unit);
        if (std::ranges::any_of(rules, [&](const Rule& rule) { return seat.breaks(*rule); }))
            unfit.insert(unit->getID());
    }
    return unfit;
}

CyclicDeckRuleChecker::Ids CyclicDeckRuleChecker::findUnfitArtifacts(
    Deck deck, int slot, const std::vector<std::shared_ptr<Artifact>>& candidates) const
{
    // The terms are read once for each rule and reused for each candidate.
    std::vector<std::pair<Terms, const PartyRule*>> ceilings;
    for (const Rule& rule : getRules()) {
        const int type = rule->getDeckRuleTypeEnum();
        // Only the ceilings on total HP and total healing are tested for artifacts; without
        // either, no artifact is unfit and no party is built.
        if (type == UNDER_TOTAL_HP || type == UNDER_TOTAL_HEAL)
            ceilings.emplace_back(*rule, findRule(PARTY_RULES, type));
    }
    if (ceilings.empty())
        return {};

    deck.setArtifactId(slot, "");
    DeckParty party = getParty(deck);
    // Opens a place at the end, which each candidate fills in turn before the party is tested, so
    // their bonuses don't add up.
    party.afs.push_back(nullptr);
    Ids unfit;
    for (const auto& artifact : candidates) {
        party.afs.back() = std::make_shared<BikeAf>(artifact, static_cast<int>(party.afs.size()) - 1);
        if (std::ranges::any_of(
                ceilings, [&](auto& ceiling) { return ceiling.second->isBroken(ceiling.first, party); }))
            unfit.insert(artifact->getID());
    }
    return unfit;
}

// Looks only at rules that judge a unit by itself. A rule on the party, the leader, the supporter
// or duplicates lets the unit through.
bool CyclicDeckRuleChecker::allowsUnit(const DeckRuleMaster& rule, const Unit2& unit)
{
    const UnitRule* test = findRule(UNIT_RULES, rule.getDeckRuleTypeEnum());
    return !test || !test->isBroken(Terms(rule), unit);
}

bool CyclicDeckRuleChecker::allowsLentUnit(
    const DeckRuleMaster& rule, const std::shared_ptr<Unit2>& unit, const DeckInfoUtil::Helper& lender) const
{
    const Terms terms(rule);
    // Stricter than the deck check, because a lent unit that reaches the limit leaves nothing for
    // the rest of the party: with a cost limit of 30, a unit of cost 30 is refused and one of 29
    // allowed. A rule without a number refuses none, as NaN compares false.
    const auto fillsUp = [&](auto number) { return static_cast<float>(number) >= terms.limit; };
    // Computed on demand, as only one case needs it. The unit is taken as a party of one, with the
    // leader skill components worked out for this lender.
    const auto getMaxHp = [&] {
        const auto alone = std::make_shared<BikeUnit>(unit, 0, 0);
        return DeckInfoUtil::getTotalMaxHpByLeaderSkill(
            { alone }, DeckInfoUtil::getSupporterBikeLeaderSkillComponentList(alone, scenario, quest, lender));
    };
    switch (rule.getDeckRuleTypeEnum()) {
    // The lent unit counts as 1, so only a limit of 1 or less refuses it.
    case UNDER_UNIT_COUNT: return !fillsUp(1);
    case UNDER_TOTAL_COST: return !fillsUp(unit->getUnitMaster()->getCost());
    case UNDER_TOTAL_HP: return !fillsUp(getMaxHp());
    case LIMITED_SUPPORTER: return terms.lists(unit->getUnitMasterId());
    default: return allowsUnit(rule, *unit);
    }
}

}
