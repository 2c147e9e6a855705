/*
 * Compares what the gachas publish with the rates of the lots in gacha_item. The lots are first
 * sorted by pool and group; then the gachas, their prices and the pools are checked in turn, and
 * the faults are reported together. The sorted lists hold pointers to rows of the sources, which
 * must stay in place meanwhile.
 */
#include "content/builder/master/checkGachas.h"

#include "content/builder/source/Faults.h"
#include "game/master/row/JsonFields.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace content {

using korvan::JsonFields;

namespace {

using Lots = std::vector<const SourceRow*>;

// A text like "12.5%", and how far the true rate may lie from it.
struct PublishedRate {
    explicit PublishedRate(const std::string& text)
        : percent(std::atof(text.c_str()))
    {
        // In "12.5%" the point is at 2 and the last digit at 3, which makes one decimal and a
        // rounding of 0.05. "12%" has none and may be off by 0.5.
        const size_t point = text.find('.');
        const size_t decimals = point == text.npos ? 0 : text.find_last_of("0123456789") - point;
        rounding = 0.5 * std::pow(10, -static_cast<double>(decimals));
    }

    double percent = 0;
    double rounding = 0;
};

void checkDraws(const SourceRow& gacha, const MasterSources& sources)
{
    for (const JsonFields& draw : JsonFields(gacha.value).objects("gacha_details")) {
        // A draw of type "simple" has its price in the table "simple_gacha".
        const std::string table = draw.text("type") + "_gacha";
        if (!sources.getTable(table).contains(draw.text("id")))
            gacha.fail(
                fmt::format("a draw names \"{}\", which {} doesn't have", draw.text("id"), table), "gacha_details");
    }
}

// A simple draw has one pool, any other one for each of its bags. The price is fetched with at, so
// checkDraws must have passed first.
std::vector<std::string> getPools(const JsonFields& draw, const MasterSources& sources)
{
    const JsonFields price(sources.getTable(draw.text("type") + "_gacha").at(draw.text("id")).value);
    if (draw.text("type") == "simple")
        return { price.text("gacha_id") };
    std::vector<std::string> pools;
    for (const JsonFields& bag : price.objects("bags"))
        pools.push_back(bag.text("gacha_id"));
    return pools;
}

// The page shows the rates of the multiple draw's first two pools, or else of the single one's first.
std::vector<std::string> getShownPools(const std::vector<JsonFields>& draws, const MasterSources& sources)
{
    std::vector<std::string> shown;
    // A multiple draw replaces what was found before it, and a single one counts only while
    // nothing was found. So the order of the two doesn't matter, and of several multiple draws the
    // last one decides.
    for (const JsonFields& draw : draws) {
        const bool isMultiple = draw.text("ui_type") == "multiple";
        if (!isMultiple && !shown.empty())
            continue;
        shown = getPools(draw, sources);
        // The minimum keeps resize from adding empty names when a draw has fewer pools than the
        // page could show.
        shown.resize(std::min<size_t>(shown.size(), isMultiple ? 2 : 1));
    }
    return shown;
}

void checkShownRates(const SourceRow& gacha, const MasterSources& sources)
{
    const std::vector<JsonFields> draws = JsonFields(gacha.value).objects("gacha_details");
    const std::vector<std::string> shown = getShownPools(draws, sources);
    for (const JsonFields& draw : draws) {
        for (const std::string& pool : getPools(draw, sources)) {
            if (std::ranges::count(shown, pool) == 0)
                gacha.fail(fmt::format("\"{}\" also draws from pool {}, whose rates the page doesn't show",
                               draw.text("name"), pool),
                    "gacha_details");
        }
    }
}

void checkGacha(const SourceRow& gacha, const MasterSources& sources)
{
    const JsonFields fields(gacha.value);
    // Must come first: it fails for a missing price, which checkShownRates would otherwise try to
    // fetch.
    checkDraws(gacha, sources);
    if (fields.flag("provision_percentage_enabled"))
        checkShownRates(gacha, sources);
    if (const std::string color = fields.text("font_color"); color.size() != 7 || !color.starts_with('#'))
        gacha.fail(
            "its prices need a \"font_color\" like \"#ffffff\", or they are black on the dark page", "font_color");
}

void checkPrice(const SourceRow& price)
{
    const JsonFields fields(price.value);
    if (fields.text("spend_unit") == "ring" && !fields.integers("special_price_sequence").empty())
        price.fail("the ring shop sells every draw at its usual price", "special_price_sequence");
}

int sumRates(const Lots& lots)
{
    int sum = 0;
    for (const SourceRow* lot : lots)
        sum += JsonFields(lot->value).integer("rate");
    return sum;
}

// The game shows all lots of a group as equally likely.
void checkLikeness(const Lots& lots)
{
    const JsonFields first(lots.front()->value);
    for (const SourceRow* lot : lots) {
        const JsonFields fields(lot->value);
        if (fields.integer("rate") != first.integer("rate")
            || fields.text("unit_master_id").empty() != first.text("unit_master_id").empty())
            lot->fail(
                fmt::format("the lots of a group are all units or all artifacts, and have one \"rate\", which is {} "
                            "here; another needs a group of its own",
                    first.integer("rate")),
                "rate");
    }
}

void checkGroup(const SourceRow& pool, const JsonFields& group, const Lots& lots, int sumOfPool)
{
    const PublishedRate published(group.text("rate"));
    // Lots with rates of 30 and 20 in a pool of 400 are drawn at 12.5%. A published "12%" may be
    // off by 0.5 and just passes, while "12.4%" may be off by 0.05 and fails. The tiny extra below
    // keeps floating-point error from refusing a rate that lies right on the edge. The pool's sum
    // must not be 0, which checkPool sees to.
    const double drawn = 100.0 * sumRates(lots) / sumOfPool;
    if (std::abs(published.percent - drawn) > published.rounding + 1e-9)
        pool.fail(fmt::format("\"{}\" shows {}, but by the rates in gacha_item it is {:.2f}%", group.text("name"),
                      group.text("rate"), drawn),
            group.text("name"));
    // A group without lots is drawn at 0%, so it passes if it publishes that.
    if (!lots.empty())
        checkLikeness(lots);
}

// Takes the map by value because it empties it: each published group takes its lots out, and what
// is left at the end was never published.
void checkPool(const SourceRow& pool, std::map<std::string, Lots> lotsByGroup, Faults& faults)
{
    // Counts the lots of all groups, published or not, since each of them has a share in the draw.
    // This has to happen before the groups are emptied.
    int sum = 0;
    for (const auto& [group, lots] : lotsByGroup)
        sum += sumRates(lots);
    if (sum <= 0)
        pool.fail("no row of gacha_item with a \"rate\" names this pool, so there is nothing to draw");

    for (const JsonFields& group : JsonFields(pool.value).objects("rate_groups")) {
        // A group published twice finds its lots only the first time, and is compared with 0% the
        // second. A group that has no lots gets an empty entry here, which the last loop skips.
        const Lots lots = std::exchange(lotsByGroup[group.text("group_id")], {});
        // Gathered apart, so that a wrong group doesn't keep the next ones from being checked.
        faults.gather([&] { checkGroup(pool, group, lots, sum); });
    }
    for (const auto& [group, lots] : lotsByGroup) {
        if (!lots.empty())
            lots.front()->fail(fmt::format("its pool publishes no group \"{}\"", group), "group_id");
    }
}

}

void checkGachas(const MasterSources& sources)
{
    std::map<std::string, std::map<std::string, Lots>> lotsByPool;
    for (const auto& [id, lot] : sources.getTable("gacha_item")) {
        const JsonFields fields(lot.value);
        lotsByPool[fields.text("gacha_content_id")][fields.text("group_id")].push_back(&lot);
    }

    Faults faults;
    for (const auto& [id, gacha] : sources.getTable("gacha2"))
        faults.gather([&] { checkGacha(gacha, sources); });
    for (const char* table : { "simple_gacha", "combination_gacha" }) {
        for (const auto& [id, price] : sources.getTable(table))
            faults.gather([&] { checkPrice(price); });
    }
    // A pool that no lot names gets an empty map here, and checkPool refuses it for having nothing
    // to draw.
    for (const auto& [id, pool] : sources.getTable("gacha2_rate_group"))
        faults.gather([&] { checkPool(pool, lotsByPool[id], faults); });
    faults.report();
}

}
