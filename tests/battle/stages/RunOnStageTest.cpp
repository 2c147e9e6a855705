// What the stages show of the run's own state.
#include "engine/timeline/QAVNode.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/road/BikeBehavior.h"
#include "game/battle/stages/BikeFeverBackgroundLayer.h"
#include "game/battle/stages/BikeMultiSkillBackgroundLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/field/GrimReaperNode.h"
#include "game/battle/stages/field/ItemField.h"
#include "game/battle/stages/field/SphereField.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"
#include "tests/support/StageRide.h"

using namespace korvan;
using namespace engine;
using support::Masters;
using support::StageRide;

namespace {

// In its first battle, against an enemy that keeps between 10 and 100 away and begins at 60.
std::shared_ptr<BikeQuest> startRun(const char* raidId = "")
{
    // raidId is spliced into the text as it stands, so it must need no JSON escaping. The order of
    // the three boxes matters, since gained boxes are later named by their index in this list.
    const auto answer = json::parse(std::string(R"({ "enemy_list": [{ "enemy_master_id": "10" }],
        "treasure_box_list": [{ "type": "Gold", "sc1": 5 }, { "type": "paper" }, { "type": "bronze", "sc1": 1 }],
        "raid": { "raid_id": ")")
        + raidId + "\" } }");
    auto quest = BikeQuest::create({ .questMaster = QuestMaster::get("70001") }, answer.get());
    // EXPECT and not ASSERT, because the fatal macros can't be used in a function that returns a
    // value. The quest has to be initialized before its first battle can be prepared.
    EXPECT_TRUE(BikeState::getInstance()->initializeQuest(quest, false));
    EXPECT_TRUE(BikeState::getInstance()->prepareNextBattle(false));
    return quest;
}

// Dereferences the current enemy unchecked, so startRun() must have come first.
BikeEnemy& enemy()
{
    return *BikeState::getInstance()->getCurrentEnemy();
}

}

TEST(RunOnStage, TreasureBoxesComeFromTheQuestAndAreGainedThere)
{
    support::Screen screen;
    Masters::put("treasure_box", R"([{ "id": "1", "treasure_box_rate": 100 }])");
    const auto quest = startRun();
    // The block number is ignored, so each block that is laid asks for a random item in the same
    // slot. How many appear then depends on the quest and not on the course.
    const auto boxes = [](int, BikeReadMapData& block) { block.items[1][3] = ItemMaster::BikeMapItemType::RANDOM; };

    StageRide memory;
    memory.course = boxes;
    // Has to be set before fill(), which lays the items.
    memory.field->setTreasureActive(false);
    memory.fill();
    EXPECT_TRUE(memory.field->getItemField().getItems().empty());

    StageRide ride;
    ride.course = boxes;
    ride.fill();
    const auto& items = ride.field->getItemField().getItems();
    // Fatal, since items[1] is read right after.
    ASSERT_EQ(items.size(), 2u); // no box is made of paper
    EXPECT_EQ(items[1]->getPosition(), Point(420, 235));

    ride.field->getBikeNode()->setPosition({ 420, 190 });
    EXPECT_EQ(ride.field->checkItemCollisions(BikeBehavior()), ItemMaster::BikeMapItemType::RANDOM);
    // The second item shown is the bronze box. It is reported by its index in the answer, 2, which
    // counts the paper box that never appeared, and not by its place 1 among the items.
    EXPECT_EQ(quest->getGainedTreasureBoxIndexList(), std::vector{ 2 });
}

TEST(RunOnStage, RowsSinkAsTheEnemyNearsAndHurryBackWhenHeFlees)
{
    support::Screen screen;
    startRun();
    // 55 is the middle of the enemy's range of 10 to 100, and there the rows aren't sunk at all.
    // 32.5 lies halfway between 10 and 55, so the row is down by half of its greatest depth of
    // 142, which is 71.
    enemy().setDistance(32.5f);
    StageRide ride(58);
    const auto sunkAfter = [&](float seconds) {
        // The road stands still and the camera stays level, so only the enemy's distance moves the
        // row. The sign is turned so that a deeper row gives a larger number.
        ride.background->slide(0, 50, seconds);
        return -ride.background->getChildren().at(9)->getPositionY();
    };
    EXPECT_FLOAT_EQ(sunkAfter(1), 71);

    // Now the row heads for the full 142, but at 14.2 points a second. The 71 above was already
    // there after one second, so a ride starts with its rows in place. Even at distance 0 the row
    // stops at 142.
    enemy().setDistance(0);
    EXPECT_FLOAT_EQ(sunkAfter(1), 71 + 14.2f);
    EXPECT_FLOAT_EQ(sunkAfter(100), 142);

    enemy().setDistance(55);
    // While the distance mode is being prepared the row returns ten times as fast: half a second
    // takes it from 142 to 71. Afterwards the same half second is worth only 7.1.
    ride.background->prepareDistanceMode();
    EXPECT_FLOAT_EQ(sunkAfter(0.5f), 71);
    ride.background->finishPreparingDistanceMode();
    EXPECT_FLOAT_EQ(sunkAfter(0.5f), 71 - 7.1f);
    EXPECT_FLOAT_EQ(sunkAfter(100), 0);
}

TEST(RunOnStage, TheBulbsSwingTheWilderTheWeakerTheEnemyIs)
{
    support::Screen screen;
    startRun();
    // Speeds are relative to the row's usual pace. With 1 hp left they range from 0.3 to 2.88,
    // while an enemy with no hp leaves the bulbs as steady as one with full hp.
    for (auto [hp, slowest, fastest] :
        { std::tuple(enemy().getMaxHp(), 1.f, 1.f), std::tuple(1, 0.3f, 2.88f), std::tuple(0, 1.f, 1.f) }) {
        enemy().setHp(hp);
        StageRide ride(71);
        const Node& nearest = *ride.background->getChildren().at(13);
        std::set<float> speeds;
        for (int frame = 0; frame < 700; ++frame) {
            const float before = nearest.getPositionX();
            // No time passes, so the swing has to come from the sliding itself.
            ride.background->slide(1, 50, 0);
            // The row moves 0.3 points for each point ridden, so dividing by that gives 1 for an
            // even pace. At that pace 700 frames make 210 points. A wrap within them would show up
            // as a false slowest speed.
            speeds.insert((before - nearest.getPositionX()) / 0.3f);
        }
        // The set is sorted, so its first entry is the slowest frame and its last the fastest.
        EXPECT_NEAR(*speeds.begin(), slowest, 0.11f) << hp;
        EXPECT_NEAR(*speeds.rbegin(), fastest, 0.19f) << hp;
    }
}

TEST(RunOnStage, SpheresThatChangeTakeTheAgilityOfABuffForTheirNewElement)
{
    support::Screen screen;
    // The component below finds its value through the id 900 of this row: 2.5 at level 1, for nine
    // seconds.
    Masters::put("skill_power_growth", R"([{ "id": "900", "level_table": { "1": { "value": 2.5, "period": 9 } } }])");
    Masters::put("skill_component", R"([{ "id": "900", "type": "buff_agility", "period_type": "second", 
        "skill_power_growth_master_id": "900", "target_element_list": [2] }])");
    startRun();
    BikeState::getInstance()->addBuff(BikeBuff::createBikeBuffByRaid(SkillComponentMaster::get("900"), 1, false));

    StageRide ride;
    ride.course = StageRide::showcase;
    ride.fill();
    // The reference is kept through both changes, so the spheres have to be altered in place and
    // not replaced.
    const SphereSpriteNode& strong = *ride.field->getSphereField().getSpheres().at(0);
    ride.field->changeSpheresElement(Element::WATER);
    EXPECT_EQ(strong.getAgility(), 2.5f);
    // The buff's target list holds only the element 2, so a sphere that turns dark falls back to
    // the plain agility of 1.
    ride.field->changeSpheresElement(Element::DARK);
    EXPECT_EQ(strong.getAgility(), 1);
}

TEST(RunOnStage, TheReaperShowsForTheLastFifteenSecondsAndClosesIn)
{
    support::Screen screen;
    startRun();
    StageRide ride(16);
    ride.field->getBikeNode()->setPositionX(600);
    // The node is there from the start and merely hidden, so it can be looked up before its time
    // has come.
    const Node& reaper = *screen.findFront<GrimReaperNode>();
    for (auto [seconds, isShown] : { std::pair(16, false), std::pair(15, true), std::pair(4, true) }) {
        // The same id is written anew in each pass, so the master has to be fetched again after
        // this.
        Masters::put("enemy_skill",
            R"([{ "id": "900", "type": "death_timer", "period_type": "second", "period": )" + std::to_string(seconds)
                + "}]");
        // Takes off the buff of the pass before, so that only the new period counts.
        BikeState::getInstance()->removeBuff(EnemySkillType::DEATH_TIMER);
        BikeState::getInstance()->addBuff(
            BikeBuff::createBikeBuffByEnemy(EnemySkillMaster::get("900"), BikeState::getInstance()->getCurrentEnemy()));
        ride.ride(4, 600);
        EXPECT_EQ(reaper.isVisible(), isShown);
        // The reaper keeps 22.5 points behind the bike for each second left: 262.5 at 15 seconds
        // and 510 at 4. At 16 seconds he is hidden but already placed by the same rule, at 240.
        EXPECT_LE(reaper.getPosition().distanceTo({ 600 - 22.5f * float(seconds), 134 }), 10);
    }
    screen.savePicture("reaper");

    BikeState::getInstance()->removeBuff(EnemySkillType::DEATH_TIMER);
    // With the buff gone, an update of no length is enough to hide him.
    ride.field->updateGrimReaper(0);
    EXPECT_FALSE(reaper.isVisible());
}

TEST(FeverBackground, CoversTheStageOnlyWhileItIsFullyShown)
{
    support::Screen screen(support::WIDE_DISPLAY);
    for (bool isLightweight : { true, false }) {
        // Has to be set before the layer is created, since it decides how many pictures the layer
        // gets.
        UserSettings::setIsBattleLightweightMode(isLightweight);
        const auto stage = Node::create();
        const auto fever = screen.add(BikeFeverBackgroundLayer::create(screen.token()));
        ASSERT_EQ(fever->getChildren().size(), isLightweight ? 1u : 2u);
        const Node& glow = *fever->getChildren()[0];

        fever->showFeverBackground(true); // outside a raid, the plain look
        fever->updateFeverBackground(stage, 0.3f);
        // Asking again during the fade-in must not start it over. The fade takes half a second, so
        // 0.3 seconds give 0.6 of 255, which is 153.
        fever->showFeverBackground(false);
        EXPECT_EQ(glow.getOpacity(), 153);
        EXPECT_TRUE(glow.isVisible() && stage->isVisible());
        // 0.6 seconds in all, past the end of the fade. The glow now covers everything, so the
        // stage behind it is hidden and blending is turned off.
        fever->updateFeverBackground(stage, 0.3f);
        EXPECT_FALSE(stage->isVisible());
        EXPECT_EQ(glow.getBlend(), Blend::OFF);
        screen.savePicture("fever");

        // Once the glow is translucent again, the stage must be back behind it and blending on.
        // Half of the fade-out leaves 127, which is 127.5 cut down.
        fever->hideFeverBackground(stage);
        fever->updateFeverBackground(stage, 0.25f);
        EXPECT_TRUE(stage->isVisible());
        EXPECT_EQ(glow.getOpacity(), 127);
        EXPECT_EQ(glow.getBlend(), Blend::NORMAL);
        fever->updateFeverBackground(stage, 0.3f);
        EXPECT_EQ(std::ranges::count(fever->getChildren(), true, &Node::isVisible), 0);
    }
}

TEST(FeverBackground, ABoostDuringTheFadeOutPutsThePlainLookAway)
{
    support::Screen screen;
    startRun("7");
    const auto stage = Node::create();
    // In a raid the layer holds four pictures: the first two are the plain look, the last two the
    // boosted one.
    const auto fever = BikeFeverBackgroundLayer::create(screen.token());
    fever->showFeverBackground(false);
    fever->hideFeverBackground(stage);
    fever->updateFeverBackground(stage, 0.1f);
    // The plain look is still fading here. It has to vanish at once, or both looks would show
    // together.
    fever->showFeverBackground(true);

    std::vector<bool> shown;
    std::ranges::transform(fever->getChildren(), std::back_inserter(shown), &Node::isVisible);
    EXPECT_EQ(shown, (std::vector{ false, false, true, true }));
}

TEST(MultiSkillBackground, ANewOneReplacesTheLastAndLeavesAtItsEnd)
{
    support::Screen screen;
    const auto layer = BikeMultiSkillBackgroundLayer::create(screen.token());
    layer->showMultiSkillBackground(false);
    layer->updateMultiSkillBackground(1.5f);
    // The second one runs on its own time: it is still there after 1.5 seconds and gone after 2.5.
    // Had it kept the clock of the first, 3 seconds would have passed by the first check and the
    // layer would be empty.
    layer->showMultiSkillBackground(true);
    layer->updateMultiSkillBackground(1.5f);
    EXPECT_EQ(layer->getChildren().size(), 1u);
    layer->updateMultiSkillBackground(1);
    EXPECT_TRUE(layer->getChildren().empty());
}
