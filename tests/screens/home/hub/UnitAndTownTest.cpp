/*
 * Tests the unit that stands on the home screen, the status panel and the town behind them. The
 * unit is the one chosen in the settings or else the leader of the current deck, and unitOf sums
 * up what is seen of it in one string. Tests change the settings or the unit's row in the box,
 * then enter the home again, to see which form is remembered and where the way back leads. The
 * panel and the clouds are tried on a bare Screen, without the rest of the home.
 */
#include "engine/graphics/nodes/ClippingNode.h"
#include "engine/graphics/nodes/SpriteBatchNode.h"
#include "engine/particles/ParticleSystem.h"
#include "game/app/SceneBase.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundCore.h"
#include "game/screens/home/hub/scenery/HomeBackgroundLayer.h"
#include "game/screens/home/hub/scenery/HomeCloudLayer.h"
#include "game/ui/header/HomeStatusNode.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/HubScreen.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;
using namespace korvan::homeTags;
using namespace support;

namespace {

// The unit, its element and the button that changes its form.
std::string unitOf(HubScreen& town)
{
    // Unit 21 reads "big0021 tamashii_bg_dark transform". The space between the two pictures is
    // written in any case, so a board without a unit reads " ".
    return town.pictureOf(town.findFront<ClippingNode>()->getChildByTag(UNIT_IMAGE)) + " "
        + town.pictureOf(UNIT_ELEMENT) + (town.isShown(TRANSFORM) ? " transform" : "")
        + (town.isShown(TRANSFORM_BACK) ? " back" : "");
}

}

TEST(HomeUnit, AChosenOneChangesItsFormAndStaysChosen)
{
    HubScreen town;
    UserSettings::setHomeImageUnitMasterId("21");
    town.enter();
    EXPECT_EQ(unitOf(town), "big0021 tamashii_bg_dark transform");
    town.push(TRANSFORM);
    EXPECT_EQ(unitOf(town), "big0022 tamashii_bg_light back");
    // The new form becomes the choice itself, and the separate setting for a transformed unit
    // stays unused. The way back to 21 must therefore be remembered elsewhere, as the second visit
    // shows.
    EXPECT_EQ(UserSettings::getHomeImageUnitMasterId(), "22");
    EXPECT_EQ(UserSettings::getHomeImageTransformationUnitMasterId(), "");

    town.enter();
    town.push(TRANSFORM_BACK);
    EXPECT_EQ(unitOf(town), "big0021 tamashii_bg_dark transform");
}

TEST(HomeUnit, ComesBackFromAFormThatItShares)
{
    HubScreen town;
    // Units 6 and 21 now both turn into 22, so the way back can't be told from 22 alone.
    Masters::put("unit_transformation", R"([{ "id": "6", "after_transformation_unit_master_id": "22" }])");
    const std::string leader = UserData::getInstance()->getUnitIdsInCurrentDeck().front();
    town.device.update("unit_box", R"({ "a": ")" + leader + R"(", "b": 1, "c": 1, "g": "6" })");
    // In the first pass 6 is shown as the leader and in the second as the chosen unit. The home is
    // entered anew between the change and the way back, so who had changed must outlast the
    // screen.
    for (const char* chosen : { "", "6" }) {
        UserSettings::setHomeImageUnitMasterId(chosen);
        town.enter();
        town.push(TRANSFORM);
        town.enter();
        EXPECT_EQ(unitOf(town), "big0022 tamashii_bg_light back");
        town.push(TRANSFORM_BACK);
        EXPECT_EQ(unitOf(town), "big0006 tamashii_bg_fire transform") << chosen;
    }

    UserSettings::setHomeImageUnitMasterId("22"); // as it was kept before anybody noted who had changed
    // With that note cleared, the way back leads to 21, although 6 turns into 22 as well.
    UserSettings::setHomeImageUnitBeforeTransformation("");
    town.enter();
    town.push(TRANSFORM_BACK);
    EXPECT_EQ(unitOf(town), "big0021 tamashii_bg_dark transform");
}

TEST(HomeUnit, TheLeaderStandsInAndKeepsOnlyItsOwnOtherForm)
{
    HubScreen town;
    UserSettings::setHomeImageUnitMasterId("no such unit");
    // 22 is not a form of the leader, unit 1, so the setting is dropped on entering rather than
    // shown with the wrong unit.
    UserSettings::setHomeImageTransformUnitMasterId("22");
    town.enter();
    EXPECT_EQ(unitOf(town), "big0001 tamashii_bg_fire");
    EXPECT_EQ(UserSettings::getHomeImageTransformationUnitMasterId(), "");

    const std::string leader = UserData::getInstance()->getUnitIdsInCurrentDeck().front();
    // The same leader is now unit 21, to which 22 does belong. Here the form survives a new entry
    // although nobody is chosen.
    town.device.update("unit_box", R"({ "a": ")" + leader + R"(", "b": 1, "c": 1, "g": "21" })");
    town.enter();
    town.push(TRANSFORM);
    town.enter();
    EXPECT_EQ(unitOf(town), "big0022 tamashii_bg_light back");
}

TEST(HomeUnit, ALeaderWhoHasEvolvedMeanwhileStandsThereInTheNewForm)
{
    HubScreen town;
    town.enter();
    // The home stays alive beneath this scene while the leader's row changes. It must notice on
    // its return, since it isn't entered again.
    Director::getInstance().pushScene(SceneBase::create());
    town.step(2);
    const std::string leader = UserData::getInstance()->getUnitIdsInCurrentDeck().front();
    town.device.update("unit_box", R"({ "a": ")" + leader + R"(", "b": 1, "c": 1, "g": "6" })");
    town.back();
    town.step(2);
    EXPECT_EQ(unitOf(town), "big0006 tamashii_bg_fire");
}

TEST(HomeUnit, APlayerWithoutALeaderStillHasABoard)
{
    HubScreen town;
    UserData::getInstance()->deleteByType(UserData::TYPE_UNIT);
    town.enter();
    EXPECT_EQ(unitOf(town), " ");
    // Touching the empty place must do no harm, and the story button beside it must still work.
    town.push(UNIT_TOUCH_AREA);
    town.push(STORY);
    EXPECT_EQ(town.trail, "story");
}

TEST(HomeUnit, TheMusicMakesRoomWhileItSpeaks)
{
    HubScreen town;
    town.enterWholeHome();
    town.wait(3);
    town.tap(town.node(UNIT_TOUCH_AREA));
    town.wait(0.15f);
    EXPECT_FALSE(SoundCore::getInstance()->isEmpty(SoundCore::PROFILE_VOICE));
    // The music drops to a fifth of its volume while the voice plays, and comes back up by itself
    // afterwards.
    EXPECT_NEAR(BgmEngine::getInstance()->getVolume(), 0.2, 0.01);
    EXPECT_TRUE(town.waitUntil([] { return BgmEngine::getInstance()->getVolume() > 0.99; }));

    UserSettings::setHomeImageUnitMasterId("33"); // she has no voice
    town.enter();
    town.tap(town.node(UNIT_TOUCH_AREA));
    town.wait(0.15f);
    EXPECT_NEAR(BgmEngine::getInstance()->getVolume(), 1, 0.01);
}

TEST(HomeStatus, ShowsTheWayToTheNextRankAndTheMonthCardsEnd)
{
    // 50 of 200 fills 25 percent and leaves 150. With 250 of 200 the rest stops at 0 and the bar
    // at 100. When no experience is needed, the sentence about the next rank is dropped and the
    // bar is full. The end of the card is shown only for a date of eight digits: "20170105"
    // becomes 17/01/05, while "2017" gives dashes.
    const struct {
        long needed, gained;
        const char* cardEnd;
        const char* text;
        float percent;
    } CASES[] = {
        { 200, 50, "", "Rank 1 150 EXP to the next rank Month card until --/--/--", 25 },
        { 200, 250, "20170105", "Rank 1 0 EXP to the next rank Month card until 17/01/05", 100 },
        { 0, 0, "2017", "Rank 1 Month card until --/--/--", 100 },
    };

    Screen screen;
    auto panel = screen.add(HomeStatusNode::create(screen.token()));
    for (const auto& tried : CASES) {
        Masters::put("user_info_master",
            fmt::format(R"([{{ "id": "1", "level_table": {{ "1": {{ "next_experience": {} }} }} }}])", tried.needed));
        UserData::getInstance()->setExperience(tried.gained);
        // The first character tells whether there is a date at all, so the player has a card in
        // the last two cases only.
        UserData::getInstance()->sethasBuyMonthCard(*tried.cardEnd != 0);
        UserData::getInstance()->setMonthCardExpiredDate(tried.cardEnd);
        panel->show();
        EXPECT_EQ(HubScreen::textOf(panel), tried.text);
        EXPECT_FLOAT_EQ(screen.findFront<ProgressBarNode>()->getValue(), tried.percent);
    }
}

TEST(HomeTown, GainsItsBuildingsWithTheLessonsAndTakesThoseOfTheMusic)
{
    HubScreen town;
    Masters::put("music_option", R"([{ "id": "10012", "home_gacha_building_path": "shop/pass/icon.png" }])");
    // Adds a new background layer for each step and names the gacha building by its picture, so
    // "icon" proves that the path from the music option was taken. The gacha building appears with
    // step 2 and the tower with step 3, while that of the units is there from step 1.
    auto buildingsAt = [&](int step) {
        town.setTutorialStep(step);
        Node* map = town.add(HomeBackgroundLayer::create(town.token()))->getNode();
        EXPECT_TRUE(map->getChildByTag(HomeBackgroundLayer::UNIT_BUILDING)->isVisible());
        const bool hasTower = map->getChildByTag(HomeBackgroundLayer::SPECIAL_QUEST_BUILDING)->isVisible();
        return town.pictureOf(map->getChildByTag(HomeBackgroundLayer::GACHA_BUILDING)) + (hasTower ? " tower" : "");
    };
    EXPECT_EQ(buildingsAt(1), "");
    EXPECT_EQ(buildingsAt(2), "icon");
    EXPECT_EQ(buildingsAt(3), "icon tower");
}

TEST(HomeTown, ItsAirIsThatOfTheMusicAndCloudsDoNotPileUp)
{
    Screen screen;
    Masters::put(
        "music_option", R"([{ "id": "10012", "cloud_path": "ui/home/home/Assets_psd/home_eff_cloud.plist" }])");
    screen.add(HomeCloudLayer::create(screen.token()));
    EXPECT_FALSE(screen.findFront<ParticleSystem>());
    screen.wait(1.5f);
    EXPECT_EQ(screen.findFront<SpriteBatchNode>()->getChildren().size(), 3u);
    screen.wait(9);
    // At the pace of the first 1.5 seconds, 3 clouds, there would be 21 after 10.5 seconds. Only 9
    // are left, so old ones are taken away.
    EXPECT_EQ(screen.findFront<SpriteBatchNode>()->getChildren().size(), 9u);

    screen.add(HomeCloudLayer::create(screen.token(), true));
    EXPECT_TRUE(screen.findFront<ParticleSystem>());
}
