/*
 * Checks how a gacha's rates are worked out and shown, from the event loop through the plan list
 * to the rates dialog. Page takes the part of the screen that listens to the loop: an event
 * changes the state, render receives the new state, and a dialog is opened or handed that state.
 * Later tests replace master rows and call the loop, the dialogs or the reducer directly. Rows
 * have to be replaced before the objects that read them are made.
 */
#include "game/master/gacha/GachaProvisionItemReducer.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/screens/gacha/plans/GachaPlanListDialog.h"
#include "game/screens/gacha/rates/GachaProvisionPercentageDialog.h"
#include "game/screens/gacha/showGachaRates.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>

using namespace korvan;
using support::Masters;

namespace {

// Stands for a gacha's page: it opens what the loop asks for.
struct Page : GachaRenderableNode {
    explicit Page(support::Screen& screen)
        : screen(screen)
    {
        events->addRenderableNode(this);
    }

    // An open dialog gets the state first, and the plan list comes before the rates. Rates that
    // are asked for from the list are therefore opened by the list, and rates stays null in this
    // page. The callbacks clear the references when a dialog closes, after which the page opens
    // dialogs itself again.
    void render(const GachaStatePtr& state) override
    {
        states.push_back(state->state);
        if (plans)
            plans->render(state);
        else if (rates)
            rates->render(state);
        else if (state->state == GachaState::SHOW_GACHA_PLAN_LIST_DIALOG)
            plans = GachaPlanListDialog::open(screen.token(), events, state, [this] { plans = nullptr; });
        else if (state->state == GachaState::SHOW_GACHA_PROVISION_PERCENTAGE_DIALOG)
            rates = GachaProvisionPercentageDialog::open(screen.token(), events, state, [this] { rates = nullptr; });
    }

    // Turns to that gacha and presses its button for the rates.
    void press(const std::string& gachaId)
    {
        const auto& gachas = events->getState()->gachas;
        // Gives the place of the gacha in the loop's own order. An unknown id gives the size of
        // the list, which is one past its last place.
        const auto place = std::ranges::find(gachas, gachaId, &Gacha2::getID) - gachas.begin();
        // The turn has to come before the button, which works on the gacha that is then current.
        events->notify({ GachaEvent::CHANGE_CONTENT_NODE, static_cast<int>(place) });
        events->notify(GachaEvent::TOUCH_PROVISION_PERCENTAGE_BUTTON);
        screen.wait(0.6f);
    }

    support::Screen& screen;
    std::vector<GachaState::State> states;
    // Set up before the constructor's body runs, which registers the page with it.
    GachaEvents events = GachaEventHandler::create(GachaState(GachaUtil::getSortedGachaList("", Time::now())));
    engine::Ref<GachaPlanListDialog> plans;
    engine::Ref<GachaProvisionPercentageDialog> rates;
};

class GachaRates : public testing::TestWithParam<engine::Size> {
protected:
    void save(const std::string& name) { screen.savePicture("gacha-" + name); }

    support::Screen screen{ GetParam() };
    Page page{ screen };
};

INSTANTIATE_TEST_SUITE_P(OnBothDisplays, GachaRates, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));

}

TEST_P(GachaRates, ShowThePoolsOfTheUsualAndOfTheFixedDraws)
{
    page.press("1");
    ASSERT_TRUE(page.rates);
    EXPECT_TRUE(screen.shows("Envelopes 1 to 9"));
    EXPECT_TRUE(screen.shows("3.000%")); // Vesper
    save("rates-normal");

    screen.tapText("Envelope 10");
    screen.wait(0.3f);
    EXPECT_TRUE(screen.shows("10.000%"));
    // The tenth envelope has a pool of its own, so the usual rate must go when its tab is chosen,
    // not just be joined by the other.
    EXPECT_FALSE(screen.shows("3.000%"));
    save("rates-fixed");

    screen.back();
    screen.wait(0.6f);
    EXPECT_FALSE(page.rates);
}

TEST_P(GachaRates, OpenFromTheListOfAPlan)
{
    page.press("10");
    ASSERT_TRUE(page.plans);
    save("plan-list");

    screen.tapText("Dawn Parade");
    screen.wait(0.6f);
    EXPECT_TRUE(screen.shows("Five stars, rate up (2 lots)"));
    EXPECT_TRUE(screen.shows("4.000%"));
    save("rates-raised");
    screen.back();
    // The list lies beneath the rates and has to take taps again before the next gacha is chosen
    // from it.
    screen.wait(1.2f);

    screen.tapText("Curiosities");
    screen.wait(0.6f);
    EXPECT_TRUE(screen.shows("The First Letter"));
    save("rates-artifacts");
    screen.back();
    screen.wait(0.6f);
    screen.back();
    screen.wait(0.6f);
    EXPECT_FALSE(page.plans);
    // Closing the list has to bring the loop back to rest, or a later press would start from the
    // wrong state.
    EXPECT_EQ(page.events->getState()->state, GachaState::IDLE);
}

TEST_P(GachaRates, OutliveTheListThatHasOpenedThem)
{
    page.press("10");
    // There is no wait before the tap, so it reaches the list while that is closing. The rates it
    // opens must stay when the list is gone.
    screen.back();
    screen.tapText("Dawn Parade");
    screen.wait(1);
    EXPECT_FALSE(page.plans);
    EXPECT_TRUE(screen.shows("4.000%"));
    screen.back();
    screen.wait(0.6f);
    EXPECT_FALSE(screen.shows("4.000%"));
}

TEST(GachaPlanList, HasABarWhenItIsLongerThanItsView)
{
    support::Screen screen;
    // Two gachas fit into the view and six do not. The same plan row is replaced for each case,
    // before its dialog is opened.
    for (const auto& [ids, hasBar] :
        { std::pair(R"("10", "12")", false), { R"("1", "2", "3", "4", "5", "6")", true } }) {
        Masters::put("gacha_plan", fmt::format(R"([{{ "id": "2", "gacha_ids": [{}] }}])", ids));
        const auto events = GachaEventHandler::create(GachaState({ Gacha2::get("10") }));
        GachaPlanListDialog::open(screen.token(), events, events->getState(), [] {});
        screen.wait(0.6f);
        screen.savePicture(hasBar ? "gacha-plan-list-long" : "gacha-plan-list-short");
        const auto* bar = screen.findFront<VerticalScrollBar>();
        // The bar is there in both cases, and what differs is whether it is visible.
        ASSERT_TRUE(bar);
        EXPECT_EQ(bar->isVisible(), hasBar);
        screen.back();
        screen.wait(0.6f);
    }
}

TEST(GachaRateDialog, OpensAloneForAWebPage)
{
    support::Screen screen;
    // This call must leave nothing behind that hides the rates of the second, or that one press of
    // back would fail to clear.
    showGachaRates("99");
    showGachaRates("2");
    ASSERT_TRUE(screen.waitForText("Poppy Lantern"));
    screen.back();
    screen.wait(0.6f);
    EXPECT_FALSE(screen.shows("Poppy Lantern"));
}

TEST(GachaEvents, AreCarriedOutOneAFrameAndNodesSeeOnlyNewStates)
{
    support::Screen screen;
    Page page(screen);
    const auto notify = [&](std::initializer_list<GachaEvent> events) {
        for (const GachaEvent& event : events)
            page.events->notifyOnce(event);
    };
    // The repeated change to 1 is dropped, which leaves five events for five frames. The first
    // frame turns to place 1. The next three take the CHANGED event, -1 and 99, and bring one new
    // state among them, as places outside the list change nothing. The fifth carries out GO_NEXT,
    // while viewIndex is still 1.
    notify({ { GachaEvent::CHANGE_CONTENT_NODE, 1 }, { GachaEvent::CHANGE_CONTENT_NODE, 1 },
        GachaEvent::CHANGED_CONTENT_NODE, { GachaEvent::CHANGE_CONTENT_NODE, -1 },
        { GachaEvent::CHANGE_CONTENT_NODE, 99 }, GachaEvent::GO_NEXT_CONTENT_NODE });
    screen.step();
    EXPECT_EQ(page.states, std::vector{ GachaState::UPDATE_CONTENT_NODE });
    screen.step(3);
    EXPECT_EQ(page.states.size(), 2u);
    screen.step();
    EXPECT_EQ(page.states.back(), GachaState::UPDATE_CONTENT_NODE_NEXT);
    EXPECT_EQ(page.events->getState()->viewIndex, 1);

    // Null entries are left out and a place beyond the end still finds a gacha, as long as there
    // is one.
    EXPECT_EQ(GachaState({ nullptr }, 5).getCurrentGacha(), nullptr);
    EXPECT_EQ(GachaState({ nullptr, Gacha2::get("1") }, 5).getCurrentGacha()->getID(), "1");
}

TEST(GachaProvisions, ShareAGroupsRateEvenlyAndRoundDown)
{
    Masters::put("gacha2_rate_group", R"([{ "id": "p", "rate_groups": [
        { "group_id": "10", "name": "Rare", "rate": "3%" }, { "group_id": "2", "name": "Usual", "rate": "0.5%" }] }])");
    Masters::put("unit", R"([{ "id": "7" }, { "id": "8" }, { "id": "9" }])");
    std::string lots;
    // Group 10 gets four lots, two of them for unit 7, and group 2 gets three. The length of the
    // growing text serves as an id that does not repeat.
    for (const auto& [group, unit] :
        { std::pair(10, 7), { 10, 7 }, { 10, 8 }, { 10, 9 }, { 2, 7 }, { 2, 8 }, { 2, 9 } })
        lots += fmt::format(R"({}{{ "id": "{}", "gacha_content_id": "p", "group_id": "{}", "unit_master_id": "{}" }})",
            lots.empty() ? "" : ",", lots.size(), group, unit);
    // The last lot names no unit. It must not take a share, or group 10 would be divided by five.
    Masters::put("gacha_item", "[" + lots + R"(, { "id": "x", "gacha_content_id": "p", "group_id": "10" }])");

    const auto provisions = GachaProvisionItemReducer::build("p");
    // Groups are ordered by id as numbers, so 2 comes before 10. As text, "10" would be first.
    EXPECT_EQ(provisions.groups.front()->getName(), "Usual");
    // The outer key is the number of lots a unit has in the group. Four lots share 3%, so one is
    // worth 0.75% and the two of unit 7 make 1.500%.
    EXPECT_EQ(provisions.units.at(2).at("10").front().rateText, "1.500%");
    EXPECT_EQ(provisions.units.at(1).at("10").size(), 2u);
    EXPECT_EQ(provisions.units.at(1).at("10").front().rateText, "0.750%");
    // 0.5% over three lots is 0.1666...%, and the rest is cut off, not rounded up to 0.167%.
    EXPECT_EQ(provisions.units.at(1).at("2").front().rateText, "0.166%");
    EXPECT_TRUE(GachaProvisionItemReducer::build("unknown").groups.empty());

    // Rates are held in hundredths of a percent: 12.5% is 1250, and the third decimal of 1.234% is
    // dropped. The percent sign may be absent, and text that is not a number gives -1.
    const std::pair<const char*, int> RATES[] = { { "12.5%", 1250 }, { "3", 300 }, { "0.75%", 75 }, { "1.234%", 123 },
        { "1.2.3%", -1 }, { "%", -1 } };
    for (const auto& [text, rate] : RATES) {
        Masters::put(
            "gacha2_rate_group", fmt::format(R"([{{ "id": "r", "rate_groups": [{{ "rate": "{}" }}] }}])", text));
        EXPECT_EQ(GachaRateGroup::get("r")->getGroupIDAscSortedGroups().front()->getRateInt(), rate) << text;
    }
}
