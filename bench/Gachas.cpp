/*
 * Times how long a gacha's rates dialog takes to appear, and checks how that time grows with the
 * size of the pool. The tables are written anew for each pool size, after which every round goes
 * through the event handler as a tap would. The table always holds 10,000 lots, so the two timings
 * differ only in how many of them belong to the pool.
 */
#include "bench/Comparison.h"
#include "game/screens/gacha/loop/GachaEventHandler.h"
#include "game/screens/gacha/rates/GachaProvisionPercentageDialog.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>

using namespace korvan;

namespace {

constexpr int ALL_LOTS = 10'000;
constexpr int UNITS = 2000;
constexpr int GROUPS = 5;

// A gacha whose pool has so many of the lots; the others lie in other pools.
void putPool(int lots)
{
    std::string units, items, groups;
    for (int id = 1; id <= UNITS; ++id)
        units += fmt::format(R"({}{{ "id": "{}", "name": "Unit {}" }})", id == 1 ? "" : ",", 10'000 + id, id);
    // Lot 1500 becomes "101500" in group 0 with unit "11501"; it lies in "other" when the pool has
    // 1,000 lots and in "pool" when it has 2,000.
    for (int id = 0; id < ALL_LOTS; ++id)
        items += fmt::format(
            R"({}{{ "id": "{}", "gacha_content_id": "{}", "group_id": "{}", "unit_master_id": "{}", "rate": 1 }})",
            id == 0 ? "" : ",", 100'000 + id, id < lots ? "pool" : "other", id % GROUPS, 10'001 + id % UNITS);
    for (int group = 0; group < GROUPS; ++group)
        groups +=
            fmt::format(R"({}{{ "group_id": "{}", "name": "Group", "rate": "20%" }})", group == 0 ? "" : ",", group);

    using support::Masters;
    Masters::put("unit", "[" + units + "]");
    Masters::put("gacha_item", "[" + items + "]");
    Masters::put("gacha2_rate_group", fmt::format(R"([{{ "id": "pool", "rate_groups": [{}] }}])", groups));
    Masters::put("simple_gacha", R"([{ "id": "large", "gacha_id": "pool" }])");
    Masters::put("gacha2", R"([{ "id": "large", "provision_percentage_enabled": true,
        "gacha_details": [{ "ui_type": "single", "type": "simple", "id": "large" }] }])");
}

// From the tap to the frame that shows the first rates.
double timeRates(support::Screen& screen, int lots)
{
    putPool(lots);
    return bench::fastestOf(20, [&] {
        const auto events = GachaEventHandler::create(GachaState({ Gacha2::get("large") }));
        const auto dialog =
            engine::create<GachaProvisionPercentageDialog>(screen.token(), events, Gacha2::get("large"));
        // The dialog joins the handler's nodes before the event is sent, so that it is there to
        // receive it.
        events->addRenderableNode(dialog);
        events->notify(GachaEvent::TOUCH_WEB_PROVISION_PERCENTAGE_BUTTON);
        dialog->show();
        screen.step();
        // Taken away again, so that dialogs don't pile up on the screen from round to round; the
        // removal counts in the time.
        dialog->removeFromParent();
    });
}

}

MEASUREMENT(GachaRates)
{
    support::Screen screen;
    const double thousand = timeRates(screen, 1000);
    bench::limit("The rates of a pool of 1,000 lots among 10,000", thousand, 0.030);
    // Twice the lots may take 2.2 times as long: growth in step with the pool passes, anything
    // much steeper fails.
    bench::compare("The rates of 2,000 lots", timeRates(screen, 2000), "those of 1,000", thousand, 2.2);
}
