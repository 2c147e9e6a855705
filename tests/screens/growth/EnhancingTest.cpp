/*
 * Checks the enhancing of units from the choice of materials to the result, with the real scenes
 * and a test server between them. Most tests fill the shared EnhanceUnitSelection first, open the
 * check scene, which reads it, agree to the questions and wait for the result scene. What was
 * foretold, sent and spent is then compared with the selection, the player's data and the server's
 * arrivals. A test that edits the player on the server has to fetch "user_data" before the client
 * knows of it. The Enhancing tests run on both displays, the EnhancingOnce tests on the normal
 * one.
 */
#include "game/app/openScreen.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/growth/enhancing/EnhanceCheckScene.h"
#include "game/screens/growth/enhancing/EnhanceMaterialScene.h"
#include "game/screens/growth/enhancing/EnhanceResultScene.h"
#include "game/screens/growth/enhancing/EnhanceTopScene.h"
#include "game/screens/growth/enhancing/EnhanceUnitSelection.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/screens/shop/ShopMonthlyTicketDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "server/game/goods/Units.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;

namespace {

constexpr int BUY_TICKET = 7;
constexpr int ENHANCE = 59;
constexpr int FIRST_SLOT = 72;

// The veteran's unit "15" can break its limit, for which "21" is a copy of it. Kind 39 lies in a stack of thirty.
class Enhancing : public testing::TestWithParam<Size> {
protected:
    // Replaces the whole selection and commits it. The ids name single units of the player, while
    // the buns come from one stack: choose("15", { "21" }, 3) gives four materials, the last three
    // of them the same unit.
    void choose(const char* unitId, const std::vector<const char*>& materialIds, int buns)
    {
        auto* selection = EnhanceUnitSelection::getInstance();
        selection->clear();
        selection->setBaseUnit(Unit2::get(unitId));
        EnhanceUnitSelection::Units materials;
        for (const char* id : materialIds)
            materials.push_back(Unit2::get(id));
        materials.insert(materials.end(), buns, MaterialUnit::get("39")->getUnit());
        selection->setMaterialUnits(materials);
        selection->commit();
    }

    void openCheck()
    {
        screen.open(create<EnhanceCheckScene>(screen.token()));
        screen.wait(0.5f);
    }

    // Agrees to whatever is asked.
    void agree()
    {
        screen.tap(screen.find({ ENHANCE }));
        screen.settle();
        // There may be no question, one or several in a row, so it goes on until no "Yes" is left.
        // Each dialog has to settle before the next search.
        while (screen.tapText("Yes"))
            screen.settle();
    }

    // Waits half a second beyond the arrival, so that the new scene can take taps.
    template <class Scene>
    bool waitFor()
    {
        const bool isThere = screen.waitUntil([] { return runningSceneAs<Scene>() != nullptr; });
        screen.wait(0.5f);
        return isThere;
    }

    support::OnlineScreen screen{ GetParam(), "veteran" };
    // A reference to the one instance, so it shows the new values after each answer from the
    // server.
    const UserData& player = *UserData::getInstance();
};

}

TEST_P(Enhancing, GivesWhatItForetellsAndLeadsToTheNextOne)
{
    // How well an enhancement succeeds is up to chance, so the seed has to be set before the
    // request goes out.
    screen.server.game.seed(5);
    choose("15", { "21" }, 3);
    // Foretold and counted before the request, because the answer changes the player's units,
    // coins and stacks.
    const Prediction foretold = predictEnhancement(EnhanceUnitSelection::getInstance()->getMaterialUnits());
    const int coins = player.getSC();
    const int buns = player.getMaterialUnitById("39")->getCount();
    openCheck();
    screen.savePicture("enhance-check");
    agree();
    EXPECT_EQ(screen.server.arrivals("enhance_compose").size(), 1u);
    for (int shot = 1; shot <= 6; ++shot) {
        screen.savePicture("enhance-show-" + std::to_string(shot));
        screen.wait(1);
    }
    ASSERT_TRUE(waitFor<EnhanceResultScene>());
    screen.savePicture("enhance-result-1");

    // The prediction is for a normal success; with a better one the comparison below would fail
    // for no good reason.
    ASSERT_EQ(EnhanceUnitSelection::getInstance()->getSuccessType(), "normal") << "another seed is needed";
    const auto grown = getStanding(*Unit2::get("15"));
    EXPECT_EQ(std::tie(grown.level, grown.experience, grown.limitBreakRank),
        std::tie(foretold.after.level, foretold.after.experience, foretold.after.limitBreakRank));
    EXPECT_EQ(grown.limitBreakRank, 1);
    EXPECT_EQ(player.getSC(), coins - foretold.price);
    EXPECT_EQ(player.getMaterialUnitById("39")->getCount(), buns - 3);
    // The copy was used up, so looking for it finds nothing.
    EXPECT_FALSE(Unit2::get("21"));

    const Point beside{ 60, 30 };
    // Taps through the result until "OK" shows, twelve times at most, so that a result that never
    // ends fails instead of hanging. The first picture is taken already, so these are numbered 2
    // to 13.
    for (int tap = 0; tap < 12 && !screen.shows("OK"); ++tap) {
        screen.tap(beside);
        screen.wait(0.7f);
        screen.savePicture("enhance-result-" + std::to_string(tap + 2));
    }
    screen.wait(0.5f);
    screen.savePicture("enhance-result-end");
    ASSERT_TRUE(screen.tapText("OK"));
    ASSERT_TRUE(waitFor<EnhanceCheckScene>());
    // The next round keeps the grown unit as its base but starts without materials.
    EXPECT_TRUE(EnhanceUnitSelection::getInstance()->getMaterialUnits().empty());
    EXPECT_EQ(EnhanceUnitSelection::getInstance()->getBaseUnit()->getLimitBreakRank(), 1);
}

TEST_P(Enhancing, TheMaterialsAreTakenOverOnlyWithOk)
{
    choose("15", {}, 2);
    openCheck();
    // Two taps at once must open the material scene a single time, or the one step back below
    // would not reach the check scene.
    screen.tap(screen.find({ FIRST_SLOT }));
    screen.tap(screen.find({ FIRST_SLOT }));
    ASSERT_TRUE(waitFor<EnhanceMaterialScene>());
    screen.savePicture("enhance-materials");
    ASSERT_TRUE(screen.tapText("Clear"));
    screen.wait(0.3f);
    screen.back();
    ASSERT_TRUE(waitFor<EnhanceCheckScene>());
    // Leaving without OK throws the clearing away, and both buns are still chosen.
    EXPECT_EQ(EnhanceUnitSelection::getInstance()->getMaterialUnits().size(), 2u);

    screen.tap(screen.find({ FIRST_SLOT }));
    ASSERT_TRUE(waitFor<EnhanceMaterialScene>());
    ASSERT_TRUE(screen.tapText("Clear"));
    ASSERT_TRUE(screen.tapText("OK"));
    ASSERT_TRUE(waitFor<EnhanceCheckScene>());
    EXPECT_TRUE(EnhanceUnitSelection::getInstance()->getMaterialUnits().empty());
    EXPECT_TRUE(screen.shows("Choose materials"));
}

// Whoever buys one comes in again, so that the whole road goes by it.
TEST_P(Enhancing, OffersTheTicketThatHelpsTheMost)
{
    choose("15", {}, 2);
    // Pushed on top of the running scene, so that there is one to return to when the purchase
    // closes this one.
    Director::getInstance().pushScene(create<EnhanceCheckScene>(screen.token()));
    screen.wait(0.5f);
    screen.savePicture("enhance-offer");
    const auto openShop = [&] {
        screen.tap(screen.find({ BUY_TICKET }));
        const auto* shop = screen.findFront<ShopMonthlyTicketDialog>();
        // The dialog comes before its contents, so it counts as open only with its scroll node. It
        // is looked up anew at each try, as it may not exist at first.
        const bool isOpen = screen.waitUntil([&] {
            shop = screen.findFront<ShopMonthlyTicketDialog>();
            return shop && shop->getScrollNode();
        });
        screen.wait(0.6f);
        return isOpen;
    };
    ASSERT_TRUE(openShop());
    screen.back();
    screen.wait(1.2f);
    EXPECT_TRUE(runningSceneAs<EnhanceCheckScene>());
    EXPECT_FALSE(screen.findFront<ShopMonthlyTicketDialog>());

    ASSERT_TRUE(openShop());
    // Puts the ticket straight into the device's data in place of a purchase. Its span starts at 0
    // and ends far ahead, so that the present lies within it.
    screen.device.put(UserData::TYPE_MONTHLY_TICKET, "season_pass",
        R"({ "amenity_label": "season_pass", "ticket_start_datetime": 0, "ticket_end_datetime": 2000000000 })");
    screen.back();
    EXPECT_TRUE(screen.waitUntil([] { return !runningSceneAs<EnhanceCheckScene>(); }));
    openCheck();
    screen.savePicture("enhance-ticket");
    EXPECT_FALSE(screen.find({ BUY_TICKET })->isVisible());
    EXPECT_TRUE(screen.shows("more experience for less"));
}

INSTANTIATE_TEST_SUITE_P(Displays, Enhancing, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](auto display) { return display.index ? "Wide" : "Normal"; });

using EnhancingOnce = Enhancing;

// The second name for the fixture makes a suite of its own, which can be given fewer displays than
// the first.
TEST_P(EnhancingOnce, ClosedAndRefusedDialogsLeaveTheChoiceAndTheButtonsAlive)
{
    choose("15", {}, 2);
    openCheck();
    // The second round proves that closing the question has left the button alive.
    for (int time = 0; time < 2; ++time) {
        screen.tap(screen.find({ ENHANCE }));
        screen.settle();
        ASSERT_TRUE(screen.shows("Yes"));
        screen.back();
        screen.wait(1.2f);
    }
    // The fault is meant for one request: the first agreement is refused, and the same choice goes
    // through the second time.
    screen.server.script("enhance_compose", support::fault::error(10320103), 1);
    agree();
    ASSERT_TRUE(screen.tapText("OK"));
    screen.wait(1.2f);
    EXPECT_EQ(EnhanceUnitSelection::getInstance()->getMaterialUnits().size(), 2u);
    agree();
    EXPECT_TRUE(waitFor<EnhanceResultScene>());
}

TEST_P(EnhancingOnce, AnOfferThatEndsDuringTheQuestionRaisesNoPrice)
{
    // The doubled braces are fmt's way to write a single one, so 0.5 gives a row with the id 99
    // and the weight 0.5.
    const auto offer = [](float weight) {
        support::Masters::put("enhance_campaign", fmt::format(R"([{{ "id": "99", "sc1_weight": {} }}])", weight));
    };
    choose("15", {}, 2);
    const int usual = EnhanceUnitSelection::getInstance()->getSpentSC1();
    offer(0.5f);
    openCheck();
    screen.tap(screen.find({ ENHANCE }));
    screen.settle();
    // The offer ends while the question with the halved price is still open.
    offer(1.0f);
    while (screen.tapText("Yes"))
        screen.settle();
    EXPECT_TRUE(screen.answer("api_price_has_changed_error"));
    const JsonFields sent(screen.server.arrivals("enhance_compose").at(0).params());
    // The request must carry the price that the player agreed to. With a usual price of 300 that
    // is 150, although 300 holds again by the time it is sent.
    EXPECT_EQ(sent.integer("sc1"), usual / 2);
    screen.wait(1.2f);
    EXPECT_TRUE(runningSceneAs<EnhanceCheckScene>());
    // The second agreement is to the new price, so it goes through.
    agree();
    EXPECT_TRUE(waitFor<EnhanceResultScene>());
}

// What the pass takes off stays in the purse.
TEST_P(EnhancingOnce, ThePurseMustHoldTheUsualPriceAlsoWithAPass)
{
    choose("15", {}, 2);
    const int usual = EnhanceUnitSelection::getInstance()->getSpentSC1();
    // Sets coins and pass on the server first and then fetches them, as the client judges by its
    // own copy.
    const auto hold = [&](int coins) {
        screen.server.editPlayer([=](server::Player& rider) {
            rider.info().set("sc1", coins);
            rider.open("monthly_ticket", "amenity_label", "season_pass")
                .set("ticket_end_datetime", int64_t(2000000000));
        });
        support::call("user_data");
    };
    // One coin below the usual price is too little even though the pass makes it cheaper, and
    // nothing may be sent. Exactly the usual price is enough.
    hold(usual - 1);
    openCheck();
    agree();
    EXPECT_TRUE(screen.answer("dialog_error_sc1_shortage"));
    EXPECT_EQ(screen.server.arrivals("enhance_compose").size(), 0u);
    hold(usual);
    screen.wait(1.2f);
    agree();
    EXPECT_TRUE(waitFor<EnhanceResultScene>());
    // The purse held just the usual price, so a rest can only come from what the pass took off.
    EXPECT_GT(player.getSC(), 0);
}

TEST_P(EnhancingOnce, AChoiceThatLosesToAnotherOpeningCanBeMadeAgain)
{
    choose("15", {}, 0);
    openCheck();
    const Point slot = screen.centerOf(*screen.find({ FIRST_SLOT }));
    screen.tap(slot);
    // Another opening straight after the tap overtakes the one of the material scene. The slot
    // must not go on waiting for the lost one, which the second tap proves.
    openScreen({}, [](const AssetToken&) {});
    screen.wait(1.2f);
    ASSERT_FALSE(runningSceneAs<EnhanceMaterialScene>());
    screen.tap(slot);
    EXPECT_TRUE(waitFor<EnhanceMaterialScene>());
}

// Ember's last ability brings a skill that takes longer to learn than her own.
TEST_P(EnhancingOnce, ASkillFromAnAbilityGrowsAsForetold)
{
    screen.server.game.seed(5);
    const auto box = player.getUnitBox();
    // The box is searched by kind, but the server and the selection need the id of the player's
    // own unit.
    const std::string ember = (*std::ranges::find(box, "6", &Unit2::getUnitMasterId))->getID();
    screen.server.editPlayer([&](server::Player& edited) {
        server::findUnit(edited, ember).set("j", json::parse(R"([{ "k": "8", "l": 1 }])"));
    });
    LoadingLayer::send(std::make_shared<GameServerRequest>("user_data"), nullptr);
    screen.settle();

    choose(ember.c_str(), {}, 0);
    auto* selection = EnhanceUnitSelection::getInstance();
    // Replaces the empty list from choose, which can add only buns from a stack, and therefore
    // needs a commit of its own.
    selection->setMaterialUnits({ MaterialUnit::get("41")->getUnit(), MaterialUnit::get("41")->getUnit() });
    selection->commit();
    const Prediction foretold = predictEnhancement(selection->getMaterialUnits());
    // Without any gain for the skill the comparison at the end would hold even if nothing had been
    // learned.
    ASSERT_GT(foretold.gains.skillExperience, 0);
    openCheck();
    agree();
    ASSERT_TRUE(waitFor<EnhanceResultScene>());
    ASSERT_EQ(selection->getSuccessType(), "normal") << "another seed is needed";
    EXPECT_EQ(getStanding(*Unit2::get(ember)).skillLevel, foretold.after.skillLevel);
    EXPECT_EQ(getStanding(*Unit2::get(ember)).skillExperience, foretold.after.skillExperience);
}

// Notebooks feed only the skill, which has learned all there is.
TEST_P(EnhancingOnce, NothingIsSpentOnAUnitThatWouldStayAsItIs)
{
    const enhancing::Reach reach = getReach(*Unit2::get("15"));
    screen.server.editPlayer([&](server::Player& edited) {
        const auto row = server::findUnit(edited, "15");
        // Level and skill both stand at their highest for a unit that has not broken its limit, so
        // this material has nothing left to raise.
        row.set(server::unit::LEVEL, reach.getTopLevel(0));
        row.set(server::unit::SKILL_LEVEL, reach.maxSkillLevel);
    });
    LoadingLayer::send(std::make_shared<GameServerRequest>("user_data"), nullptr);
    screen.settle();

    choose("15", {}, 0);
    auto* selection = EnhanceUnitSelection::getInstance();
    selection->setMaterialUnits({ MaterialUnit::get("41")->getUnit() });
    selection->commit();
    openCheck();
    agree();
    EXPECT_TRUE(screen.shows("Next 0"));
    screen.savePicture("enhance-in-vain");
    // The warning is still there after agree, which goes on only where it finds a "Yes".
    ASSERT_TRUE(screen.answer("dialog_warning_enhance_in_vain"));
    EXPECT_EQ(screen.server.arrivals("enhance_compose").size(), 0u);
    screen.wait(1.2f);
    // The choice changes under the open check scene. With a copy among the materials the limit can
    // break, so the same button now leads on.
    choose("15", { "21" }, 2);
    agree();
    EXPECT_TRUE(waitFor<EnhanceResultScene>()) << "a copy leads on";
}

TEST_P(EnhancingOnce, AUnitAtItsCapBreaksItsLimitWithALookalikeThatTeachesItNothing)
{
    // Relates kind 39 to the kind of unit "15", which turns a bun into its lookalike. The row is
    // dumped after the change, so that the masters get the new relation too.
    screen.server.game.act("", [&](server::Call& call) {
        const server::Row bun = call.tables.find("unit", "39");
        bun.set("relation_unit_master_id", Unit2::get("15")->getUnitMasterId());
        support::Masters::put("unit", "[" + json::dump(bun) + "]");
    });
    const int cap = getReach(*Unit2::get("15")).getTopLevel(0);
    screen.server.editPlayer(
        [&](server::Player& edited) { server::findUnit(edited, "15").set(server::unit::LEVEL, cap); });
    support::call("user_data");
    choose("15", {}, 1);
    openCheck();
    agree();
    EXPECT_TRUE(waitFor<EnhanceResultScene>());
    // The single bun has raised the rank, although the unit could gain no level from it.
    EXPECT_EQ(Unit2::get("15")->getLimitBreakRank(), 1);
}

TEST_P(EnhancingOnce, AnotherUnitForgetsTheMaterialsAndAResultCanBeSkipped)
{
    EnhanceManager::getInstance()->showEnhanceTopScene();
    ASSERT_TRUE(waitFor<EnhanceTopScene>());
    screen.savePicture("enhance-top");
    // Holding the first scene keeps its address taken. Were it freed, a new scene could get the
    // same address and the comparison below would mean nothing.
    const Ref<Scene> firstScreen = runningScene();
    UserData::getInstance()->setLimitOfHoldingUnits(777);
    // One step has to be enough for the open scene to show the new limit.
    screen.step();
    EXPECT_TRUE(screen.shows(std::to_string(player.getUnitBoxSize()) + "/777"));
    choose("15", { "22" }, 0);
    // Two neighbouring units are tapped in quick succession, yet one check scene opens, and the
    // material chosen for unit "15" is gone. The fixed places hold because this suite has only the
    // normal display.
    screen.tap({ 99, 424 });
    screen.tap({ 224, 424 });
    ASSERT_TRUE(waitFor<EnhanceCheckScene>());
    EXPECT_TRUE(EnhanceUnitSelection::getInstance()->getMaterialUnits().empty());
    ASSERT_TRUE(screen.tapText("Back"));
    ASSERT_TRUE(waitFor<EnhanceTopScene>());
    EXPECT_NE(runningScene(), firstScreen.get());
    EXPECT_EQ(Director::getInstance().getSceneCount(), 2);

    // The result scene takes all it shows from the selection, so an outcome can be made up here
    // without a request.
    auto* selection = EnhanceUnitSelection::getInstance();
    selection->setBaseUnit(std::make_shared<Unit2>("90", 20, 1, 0)); // on the circle of the rarest
    const auto grown = std::make_shared<Unit2>("90", 23, 2, 0);
    grown->setCurrentExperience(1018); // of 6210, which no bar can show exactly
    selection->setAfterUnit(grown);
    selection->setSuccessType("greater");
    selection->setAmenityLabel("season_pass");
    screen.open(create<EnhanceResultScene>(screen.token()));
    screen.wait(0.7f);
    // The place is taken while "Skip" is there, as the second tap comes when it may have gone.
    const Point skip = screen.centerOf(*screen.findText("Skip"));
    screen.tap(skip);
    screen.tap(skip); // an eager finger's second tap, where OK lies now
    screen.wait(1.2f);
    screen.savePicture("enhance-result-skipped");
    EXPECT_TRUE(screen.shows("OK"));
    EXPECT_FALSE(screen.shows("Skip"));
    // Of the 6210 needed 1018 are there, which leaves 5192, written with a comma.
    EXPECT_TRUE(screen.shows("Next 5,192"));
}

TEST_P(EnhancingOnce, ALimitBreakTurnsTheUnitWhite)
{
    auto* selection = EnhanceUnitSelection::getInstance();
    selection->setBaseUnit(Unit2::get("15"));
    selection->setAfterUnit(std::make_shared<Unit2>(Unit2::get("15")->getUnitMasterId(), 35, 1, 1));
    screen.open(create<EnhanceResultScene>(screen.token()));
    // Reads one fixed pixel inside the unit's picture, which fits the normal display. It must have
    // its own colour at the start and pure white 0.45 seconds later, so a change to the timing or
    // the place of the picture shows up here.
    const auto isWhite = [&] { return screen.capture().getPixel(280, 240).rgb() == Color::WHITE; }; // her nose
    EXPECT_FALSE(isWhite());
    screen.wait(0.45f);
    EXPECT_TRUE(isWhite());
}

INSTANTIATE_TEST_SUITE_P(Growth, EnhancingOnce, testing::Values(support::NORMAL_DISPLAY));
