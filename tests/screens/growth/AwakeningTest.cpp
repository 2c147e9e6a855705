#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/AbilityUnitSelectScene.h"
#include "game/screens/growth/awakening/AbilityConfirmScene.h"
#include "game/screens/growth/awakening/AbilitySelectScene.h"
#include "game/screens/growth/awakening/AbilityUnitSetLayer.h"
#include "game/screens/growth/awakening/AbilityUnitSetNode.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/userdata/UserData.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

using namespace engine;
using namespace korvan;

namespace {

class Awakening : public testing::TestWithParam<Size> {
protected:
    template <class Scene>
    testing::AssertionResult reach()
    {
        const bool isThere = screen.waitUntil([] { return runningSceneAs<Scene>() != nullptr; });
        screen.wait(0.6f);
        return isThere ? testing::AssertionSuccess() : testing::AssertionFailure() << typeid(Scene).name();
    }

    void open(const Ref<Scene>& scene, const std::string& picture)
    {
        screen.open(scene);
        screen.wait(0.6f);
        screen.savePicture(picture);
    }

    support::OnlineScreen screen{ GetParam(), "veteran" };
};

}

TEST_P(Awakening, LeadsFromAUnitThroughTheShowBackToItsOtherAbilities)
{
    const int lanterns = MaterialUnit::get("40")->getCount();
    open(create<AbilityUnitSelectScene>(screen.token()), "awakening-1-units");
    screen.tap({ 99 + (GetParam().width - 1136) / 2, 424 });
    ASSERT_TRUE(reach<AbilitySelectScene>());
    screen.savePicture("awakening-2-abilities");
    const auto* row = static_cast<AbilityUnitSetNode*>(screen.findFront<AbilityUnitSetLayer>()->getCell(0));
    screen.tap(row->getBaseUnitNode());
    ASSERT_TRUE(reach<AbilityConfirmScene>());
    screen.savePicture("awakening-3-question");

    const Point start = screen.centerOf(*screen.findText("Learn it"));
    screen.tap(start);
    screen.tap(start);
    screen.wait(0.6f);
    screen.savePicture("awakening-rare");
    ASSERT_TRUE(screen.answer("dialog_confirm_wakeup", "Yes"));
    ASSERT_TRUE(screen.waitForText("Skip"));
    screen.wait(5.4f);
    screen.savePicture("awakening-4-show");
    ASSERT_TRUE(reach<UnitStatusScene>());
    EXPECT_TRUE(screen.waitForText("awake!"));
    screen.savePicture("awakening-5-result");
    EXPECT_EQ(screen.server.arrivals("ability_compose").size(), 1u);
    EXPECT_LT(MaterialUnit::get("40")->getCount(), lanterns);

    screen.wait(1);
    screen.tap(visibleSize().center());
    screen.wait(1);
    screen.tap(visibleSize().center());
    ASSERT_TRUE(reach<AbilitySelectScene>());
    EXPECT_EQ(Director::getInstance().getSceneCount(), 2);
}

// Ember's last ability brings another skill. A leader skill is compared the same way.
TEST_P(Awakening, ShowsTheSkillThatAnAbilityBrings)
{
    const auto ember = std::make_shared<Unit2>("6", 40, 1, 0);
    auto steps = AbilityStep::findAll(ember, MaterialStock::ofPlayer());
    ASSERT_EQ(steps.size(), 3u);
    open(create<AbilityConfirmScene>(screen.token(), steps.back()), "awakening-skill");
    EXPECT_TRUE(screen.shows("Same-Day Delivery"));
    EXPECT_TRUE(screen.shows("Special Delivery"));

    support::Masters::put("ability", R"([{ "id": "l", "max_level": 1, "icon_path": "ability/icon/ability08.png",
        "ability_description_master_id": "8", "ability_function_master_id_list": ["l"] }])");
    support::Masters::put("ability_function", R"([{ "id": "l", "type": "change_leader_skill",
        "period_type": "forever", "ability_function_growth_master_id": "leader" }])");
    support::Masters::put("ability_function_growth",
        R"([{ "id": "leader", "level_table": { "1": { "sub_value_string_list": ["3"] } } }])");
    steps.back().ability = AbilityMaster::get("l");
    open(create<AbilityConfirmScene>(screen.token(), steps.back()), "awakening-leader-skill");
    EXPECT_TRUE(screen.shows("Red Sky at Night"));
}

INSTANTIATE_TEST_SUITE_P(Displays, Awakening, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
