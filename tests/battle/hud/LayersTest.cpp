/*
 * Drives the battle's layers and the bike through whole animations and checks places, labels,
 * visibility, child counts and finished callbacks at chosen moments. A test first sets up the
 * shared BikeState, then creates its layers, because they are built for the current quest and its
 * enemy. Frame callbacks, or direct update calls, then move the layers on while the test waits.
 * Times are picked on both sides of an expected change, so altering an animation's length can fail
 * a test whose end state is still right. Several tests also save a picture.
 */
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/battle/hud/BikeBackgroundEffectLayer.h"
#include "game/battle/hud/BikeBlackOutLayer.h"
#include "game/battle/hud/BikeColorBlinkLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeFieldEffectLayer.h"
#include "game/battle/hud/BikeKanban.h"
#include "game/battle/hud/BikeRemoteUnitLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/SpecialSkillAnimLayer.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/StageCatalogue.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Ears.h"
#include "tests/support/FixedRun.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;
using namespace korvan;

namespace {

constexpr char FAR_ENEMY[] = "10";
constexpr char BIG_ENEMY[] = "28";
constexpr char HIDDEN_ENEMY[] = "29";

// The token returned here is what a layer is created with. Naming nothing but fonts/UI.fnt gives a
// layer that has to manage without its animations, which two tests use on purpose.
AssetToken grant(const AssetNames& files)
{
    return autoasset::AutoAsset::getInstance()->requestAssets(files, autoasset::Dispatcher::PRIORITY_SCREEN);
}

// Counts the animations that are visible themselves and through their parents, so one under a
// hidden node adds nothing. The condition is a bool and adds 0 or 1.
int countAnimations(Node& top)
{
    int count = 0;
    top.forEachInSubtree([&](Node& node) { count += dynamic_cast<QAVNode*>(&node) && node.isVisibleInTree(); });
    return count;
}

// A missing movie gives "(none)" instead of a null dereference, so a failed comparison stays
// readable. The length of that word matters to TheBigTextsShowTheirNumbers, which cuts six
// characters off the result.
std::string labelOf(QAVNode* animation, std::string_view movie)
{
    const QAV::Movie* found = animation->findMovie(movie);
    return found ? std::string(found->GetLabel()) : "(none)";
}

// Relies on the animation being the layer's newest child. The layer must not be empty, as back()
// needs an element, and the result is null when the last child is another kind of node.
QAVNode* lastAnimationOf(Node& layer)
{
    return dynamic_cast<QAVNode*>(layer.getChildren().back().get());
}

// Compares by distance, not by coordinate, so x and y together may be off by less than half a
// unit. That absorbs float error in places reached by many small steps.
void expectAt(Point actual, Point expected)
{
    EXPECT_LT(actual.distanceTo(expected), 0.5f) << actual.x << ", " << actual.y;
}

// A run with the layers of its two sides on a stage, each stepped by the frames as the scene would.
class Layers : public testing::Test, public support::Screen {
protected:
    explicit Layers(Size display = support::NORMAL_DISPLAY)
        : Screen(display)
    {
    }

    // Has to return void because ASSERT_TRUE leaves the function it stands in with a plain return.
    // The battle is prepared only once the quest is initialized, and tests read the current enemy
    // after this.
    void startRun(const support::FixedRun& run)
    {
        ASSERT_TRUE(state.initializeQuest(run.makeRecord(token()), false) && state.prepareNextBattle(false));
    }

    // Can be called again within a test: the scene is emptied and the layers are replaced. Given
    // assets reach only the enemy and unit layers; background and road keep the full token, so a
    // test can starve the two sides alone.
    void begin(const support::FixedRun& run = {}, const AssetToken& assets = nullptr)
    {
        startRun(run);
        runningScene()->removeAllChildren();
        add(StageCatalogue::createBackgroundLayer(*state.getQuest()->getQuestMaster(), token()));
        road = add(StageCatalogue::createActionLayer(*state.getQuest()->getQuestMaster(), token()));
        enemies = add(BikeEnemyLayer::create(assets ? assets : token()));
        units = add(BikeUnitLayer::create(assets ? assets : token()));
        // One callback on the enemy layer steps both sides and the road, which fixes their order
        // within a frame. It reads the fixture's members when it runs, not copies taken here.
        stepped(enemies, [this](float seconds) {
            enemies->updateEnemyLayer(seconds, 0);
            units->updateUnitLayer(seconds);
            road->updateFrameOut(seconds);
        });
    }

    void meet(const std::string& enemy)
    {
        begin({ .enemy = enemy });
        enemies->showEnemy(state.getCurrentEnemy(), false);
    }

    static void stepped(Node* node, std::function<void(float)> update)
    {
        node->scheduleEveryFrame("test", std::move(update));
    }

    // For layers outside the two sides. The callback binds the raw pointer because the node itself
    // holds the callback: a Ref in there would make the node keep itself alive.
    template <class Layer>
    Ref<Layer> addStepped(Ref<Layer> layer, void (Layer::*update)(float))
    {
        stepped(layer, std::bind_front(update, layer.get()));
        return add(layer);
    }

    // The singleton that the game code uses too, so what a test puts into it is seen by the layers
    // without being passed to them.
    BikeState& state = *BikeState::getInstance();
    Ref<BikeActionLayer> road;
    Ref<BikeEnemyLayer> enemies;
    Ref<BikeUnitLayer> units;
    // Tests compare the exact number, so a callback that comes twice fails like one that never
    // comes. Loops set it back to 0 for each case.
    int ends = 0;
    std::function<void()> countEnd = [this] { ++ends; };
};

}

TEST_F(Layers, TheLeaderFloatsOnItsCirclesAndOthersStepInForIt)
{
    begin({ .units = { "90", "2" }, .enemy = BIG_ENEMY });
    state.getLeaderUnit()->getUnit()->setLimitBreakRank(3);
    units->showLeaderUnit();
    enemies->showEnemy(state.getCurrentEnemy(), true);
    wait(1);
    // The two sides mirror each other about x 568: 568 - 227.2 and 908.8 - 568 are both 340.8.
    expectAt(units->getUnitPosition(), { 227.2f, 370 });
    expectAt(enemies->getEnemySpriteDefaultPosition(), { 908.8f, 340 });
    EXPECT_EQ(countAnimations(*units), 3);

    // Switching the float off must bring the leader back to its base height, not leave it wherever
    // the movement was interrupted.
    units->setEnableFloatAction(false);
    wait(0.6f);
    expectAt(units->getUnitPosition(), { 227.2f, 370 });
    savePicture("layers-sides");

    units->createAttackUnit(state.getUnits()[1]);
    units->createAttackAf(state.getAfs()[0]);
    EXPECT_EQ(units->getChildren().size(), 2u);
    expectAt(units->getUnitPosition(), { 227.2f, 350 });
    units->deleteAttackUnit();
    EXPECT_EQ(units->getLeaderOrAttackUnitSprite(), units->getLeaderUnitSprite());
}

TEST_F(Layers, LightweightModeKeepsOnlyTheBlockersCircle)
{
    // Set before the layers are created and the enemy shown, so that everything they build falls
    // under the mode.
    UserSettings::setIsBattleLightweightMode(true);
    meet(HIDDEN_ENEMY);
    enemies->setVisibleAura(false); // his first skill may be one that he charges
    units->showLeaderUnit();
    units->createAttackUnit(state.getUnits()[1]);
    EXPECT_EQ(countAnimations(*units) + countAnimations(*enemies), 0);
    units->createBlockUnit(state.getUnits()[1]);
    EXPECT_EQ(countAnimations(*units), 1);

    // The damage animation makes this enemy visible for a while: he is still seen after 0.25 s and
    // hidden again by 0.35 s.
    enemies->playEnemyDamagedAnimation();
    wait(0.25f);
    EXPECT_TRUE(enemies->getEnemySprite()->isVisible());
    wait(0.1f);
    EXPECT_FALSE(enemies->getEnemySprite()->isVisible());
}

TEST_F(Layers, ADefeatedEnemyGoesAndNothingMindsThatItHas)
{
    meet("1");
    enemies->setVisibleAura(true);
    // Taken directly after the aura is switched on, while it is the enemy node's last child. The
    // plain reference is good only until the enemy is removed, so its opacity is read before the
    // wait that empties the layer.
    const Node& aura = *enemies->getEnemyNode()->getChildren().back();
    enemies->playEnemyDamagedAnimation();
    wait(0.03f);
    // Death begins 0.03 s into the damage animation, and must not inherit a hidden node from it.
    enemies->playEnemyDeadAnimation();
    EXPECT_TRUE(enemies->getEnemyNode()->isVisible());
    wait(0.9f);
    EXPECT_LT(aura.getOpacity(), 50) << "it goes with him, not after him";
    wait(0.2f);
    EXPECT_TRUE(enemies->getChildren().empty());

    expectAt(enemies->getEnemySpriteDefaultPosition(), { 908.8f, 350 });
    // With the enemy gone, each of these has to return without touching him and without adding a
    // child. The list works because all nine are member functions of one type; setVisibleAura
    // takes an argument and is called on its own. The wait afterwards lets the frame updates run
    // over the empty layer as well.
    for (auto operation : { &BikeEnemyLayer::playEnemyDamagedAnimation, &BikeEnemyLayer::playEnemyDeadAnimation,
             &BikeEnemyLayer::resetEnemySprite, &BikeEnemyLayer::toggleEnemyMode,
             &BikeEnemyLayer::moveDownForDistanceMode, &BikeEnemyLayer::startFeverMode,
             &BikeEnemyLayer::changeToJumpAttackMode, &BikeEnemyLayer::prepareEnemyMovingDown,
             &BikeEnemyLayer::startMovingDownFromJumpAttacking })
        (*enemies.*operation)();
    enemies->setVisibleAura(true);
    wait(1);
    EXPECT_TRUE(enemies->getChildren().empty());
}

TEST_F(Layers, EachMarkShowsTheAmountOfItsOwnBuff)
{
    meet("1");
    // The rows must be in place before EnemySkillMaster::get looks them up. The value 12.7 is
    // chosen to tell cutting from rounding: the mark has to read +12, not +13.
    support::Masters::put("enemy_skill", R"([
        { "id": "901", "type": "def_plus", "buff_type": "buff", "period_type": "forever", "value": 12.7, "sub_value_list": [1] },
        { "id": "902", "type": "shield", "buff_type": "buff", "period_type": "forever", "value": 300, "sub_value_list": [300] }])");
    const auto enemy = state.getCurrentEnemy();
    for (const char* skill : { "901", "902" })
        enemy->addBuff(BikeBuff::createBikeBuffByEnemy(EnemySkillMaster::get(skill), enemy));
    enemies->setVisibleAura(true);
    // Played twice and cleared once further down, where a single child may remain, so a repeated
    // call must not leave a second effect behind.
    enemies->playStageInsertionEffect();
    enemies->playStageInsertionEffect();
    wait(1);
    EXPECT_TRUE(shows("+12") && shows("300"));
    savePicture("layers-marks");

    // Only the shield is taken away, so its 300 must vanish within half a second while +12 stays.
    enemy->removeBuff(EnemySkillType::SHIELD);
    enemies->clearStageInsertionEffect();
    wait(0.5f);
    EXPECT_TRUE(shows("+12") && !shows("300"));
    EXPECT_EQ(enemies->getChildren().size(), 1u);
}

TEST_F(Layers, AFarEnemyFollowsItsDistanceComesCloseAndLeavesAgain)
{
    meet(FAR_ENEMY);
    const auto enemy = state.getCurrentEnemy();
    const Node& scaler = *enemies->getEnemyScalerNode();
    // Kept for the whole test to compare by address. Close mode hides this sprite and shows
    // another, and after the return to distance mode the very same object has to be back, so the
    // layer must not destroy it in between.
    const Sprite* flying = enemies->getEnemySprite();
    // A single step after each change is enough: the enemy is placed by his distance at once and
    // does not glide there.
    for (const auto& [distance, place] : { std::pair(150, Point(1080, 440)), { 10, { 729, 295 } } }) {
        enemy->setDistance(distance);
        step();
        expectAt(scaler.getPosition(), place);
    }
    EXPECT_EQ(flying->getColor(), (Color{ 0, 18, 78 }));
    savePicture("layers-far");
    enemies->startFeverMode();
    wait(0.5f);
    EXPECT_EQ(flying->getColor(), Color::BLACK);
    enemies->finishFeverMode();

    // The callback falls between 0.85 s and 0.95 s, when the far sprite is already hidden. Being
    // told so is not the same as being settled: the final place and isChangingMode are checked
    // four seconds later.
    enemies->changeToCloseMode(countEnd);
    wait(0.85f);
    EXPECT_EQ(ends, 0);
    wait(0.1f);
    EXPECT_TRUE(ends == 1 && enemies->isCloseMode() && !flying->isVisible());
    wait(4);
    EXPECT_FALSE(enemies->isChangingMode());
    expectAt(scaler.getPosition(), { 1073.8f, 255 });
    EXPECT_NEAR(enemies->getEnemySpriteDefaultPosition().x, 908.8f, 0.1f);

    enemies->setVisibleAura(true);
    const Node& aura = *enemies->getEnemyNode()->getChildren().back();
    const Point aroundHim = aura.getPosition();
    // Putting the enemy where he already stands must not shift the aura, which would happen if an
    // offset were added anew on each call.
    enemies->setEnemyPosition(enemies->getEnemySpriteDefaultPosition());
    expectAt(aura.getPosition(), aroundHim);

    // The jump has to come before the move down. The distance is still 10 from the loop above, so
    // the enemy lands on the same 729, 295 as there.
    enemies->jumpUpForDistanceMode();
    wait(1.6f);
    enemies->moveDownForDistanceMode();
    wait(1.9f);
    EXPECT_EQ(enemies->getEnemySprite(), flying);
    expectAt(scaler.getPosition(), { 729, 295 });

    enemies->changeToJumpAttackMode();
    // Preparing lifts the sprite until even its lower edge is above 640, so the descent starts
    // with none of him below that height.
    enemies->prepareEnemyMovingDown();
    EXPECT_GT(flying->getWorldBoundingBox().minY(), 640);
    enemies->startMovingDownFromJumpAttacking();
    wait(1.9f);
    EXPECT_FALSE(enemies->isMovingDownFromJumpAttacking());
    expectAt(enemies->getEnemyNode()->getPosition(), { 0, -105 });
}

TEST_F(Layers, EntrancesEndInTheirPlacesWithAndWithoutTheirFiles)
{
    // The same entrances run with all files and then with just a font. Without files nothing can
    // play, but the callbacks must still come and both sides must still reach their places, or the
    // battle would never go on.
    for (const bool hasFiles : { true, false }) {
        if (!hasFiles)
            allowInLog("");
        ends = 0;
        begin({}, hasFiles ? token() : grant({ "fonts/UI.fnt" }));
        enemies->showTutorialUnit(road, UnitMaster::get("2"), countEnd);
        wait(6.5f);
        // With its files the introduction holds until the player taps, so nothing has ended after
        // 6.5 s. Without them there is no tap, and it has to end by itself within that time.
        if (hasFiles) {
            EXPECT_EQ(ends, 0);
            savePicture("layers-intro");
            tap({ 500, 300 });
            wait(2.5f);
        }
        EXPECT_EQ(ends, 1);

        units->showUnitAppearanceAnimation(road, enemies, UnitMaster::get("1"), countEnd, false);
        wait(3.8f);
        if (hasFiles)
            savePicture("layers-entrance");
        wait(3.5f);
        EXPECT_EQ(ends, 2);
        expectAt(units->getLeaderUnitNode()->getPosition(), BikeUnitLayer::getUnitBasePosition());
        expectAt(enemies->getEnemyNode()->getPosition(), BikeEnemyLayer::getEnemyNodeBasePosition());
        // The entrances add nodes of their own for a while; two children over both layers means
        // that these are gone again.
        EXPECT_EQ(units->getChildren().size() + enemies->getChildren().size(), 2u);
    }
}

// Differs from Layers only in the display, which the constructor has to pass on before any layer
// is created.
class WideLayers : public Layers {
protected:
    WideLayers()
        : Layers(support::WIDE_DISPLAY)
    {
    }
};

TEST_F(WideLayers, AnEntranceDarkensTheScreenFromEdgeToEdge)
{
    // The lambdas read road, enemies and units when called, so they can be listed before begin
    // creates those layers and stay right when it replaces them.
    const std::function<void()> entrances[] = {
        [this] { enemies->showTutorialUnit(road, UnitMaster::get("2"), countEnd); },
        [this] { units->showUnitAppearanceAnimation(road, enemies, UnitMaster::get("1"), countEnd, false); },
    };
    for (const auto& enter : entrances) {
        begin();
        enter();
        // Asserted, not merely expected, because the next line dereferences what was found.
        ASSERT_TRUE(waitUntil([this] { return findFront<ColorLayer>(); }));
        const Rect shade = findFront<ColorLayer>()->getWorldBoundingBox();
        EXPECT_FLOAT_EQ(shade.minX(), 0);
        EXPECT_FLOAT_EQ(shade.maxX(), visibleSize().width);
    }
}

TEST_F(Layers, ACutInShowsWhoActsAndAlwaysEnds)
{
    meet(BIG_ENEMY);
    const auto cutIns =
        addStepped(SpecialSkillAnimLayer::create(token()), &SpecialSkillAnimLayer::updateSpecialSkillLayer);
    // Built after meet, since the actions take their unit, artifact-side entry and enemy from the
    // running state. The second value serves as the expected circle label and as part of the
    // picture's name.
    const std::pair<BikeBattleAction::Shared, std::string> cases[] = {
        { BikeBattleAction::createCutIn(state.getUnits()[2], {}, false), "forest" },
        { BikeBattleAction::createCutIn(state.getAfs()[0], {}), "fire" },
        { BikeBattleAction::createEnemyInterruption(state.getCurrentEnemy()), "water" },
    };
    for (const auto& [action, element] : cases) {
        ends = 0;
        cutIns->startSkillCutIn(action, countEnd);
        // The label is right before any frame has passed, so no wrong circle flashes up first.
        EXPECT_EQ(labelOf(lastAnimationOf(*cutIns), "magicCircle"), element);
        wait(1);
        EXPECT_TRUE(findFront<BikeKanban>());
        savePicture("layers-cut-in-" + element);
        wait(0.6f);
        EXPECT_TRUE(ends == 1 && cutIns->getChildren().empty());
    }

    allowInLog("");
    // This layer is not on the scene and is stepped by hand. Having nothing to play, it must
    // finish in one step of zero seconds: ends is 1 from the last case and becomes 2.
    const auto bare = SpecialSkillAnimLayer::create(grant({ "fonts/UI.fnt" }));
    bare->startSkillCutIn(cases[0].first, countEnd);
    bare->updateSpecialSkillLayer(0);
    EXPECT_EQ(ends, 2);
}

TEST_F(Layers, ASharedTransformationChangesTheOtherUnitAndLeavesTheLeaderAsItWas)
{
    begin();
    units->showLeaderUnit();
    const auto others = add(BikeRemoteUnitLayer::create(token()));
    // The remote layer is moved on first and both sides are synchronized after it, so they are
    // matched on the time of the current frame.
    stepped(others, [&](float seconds) {
        others->updateRemoteUnitLayer(seconds);
        others->syncMultiSkillCutinQav();
        units->syncMultiSkillCutinQav();
    });
    units->createMultiCutinQav(countEnd, true);
    // A second request while the first is running must be dropped together with its callback. The
    // two ends counted below come from the first request and from the other side's.
    units->createMultiCutinQav([] { FAIL(); }, false);
    others->createMultiCutinQav(state.getUnits()[4], countEnd, true);
    // Held by a Ref so that the old texture stays alive. If it were freed, a new one could take
    // its address and the comparison would wrongly find them equal.
    const Ref<Texture> before = others->getUnitSprite()->getTexture();
    wait(1.6f);
    EXPECT_NE(others->getUnitSprite()->getTexture(), before.get());
    savePicture("layers-together");
    wait(1.1f);
    EXPECT_TRUE(ends == 2 && others->getChildren().empty());
    expectAt(units->getLeaderUnitNode()->getPosition(), BikeUnitLayer::getUnitBasePosition());
    EXPECT_EQ(units->getLeaderUnitNode()->getScale(), 1);
}

TEST_F(Layers, TheBigTextsShowTheirNumbers)
{
    begin();
    const auto texts = addStepped(BikeTypographyLayer::create(token()), &BikeTypographyLayer::updateTypographyLayer);
    texts->showBattleStartAnimation(countEnd);
    EXPECT_TRUE(texts->getChildren().empty()); // the only battle is the last

    for (const auto& [chain, digits] : { std::pair(7, "7"), { 45, "45" }, { 123, "123" } }) {
        texts->showFeverModeAnimation(chain, false);
        wait(1);
        std::string shown;
        // Read from the highest digit down: for 45, chain_3 gives nothing, chain_2 gives 4 and
        // chain_1 gives 5. Fever_ and the "(none)" of a missing movie are both six characters
        // long, so an absent digit is cut to an empty string.
        for (const char* movie : { "chain_3", "chain_2", "chain_1" })
            shown += labelOf(lastAnimationOf(*texts), movie).substr(std::strlen("Fever_"));
        EXPECT_EQ(shown, digits);
    }
    savePicture("layers-fever");
    // Three chains were shown one after another, so each must have replaced the one before.
    EXPECT_EQ(texts->getChildren().size(), 1u);
    wait(1.3f);

    const JsonPtr list = json::array();
    // Fifteen entries make fifteen battles, enough to need two digits. The text then reads 01 of
    // 15, collected below as 0115; a missing movie would add the closing bracket of "(none)" and
    // fail.
    for (int battle = 0; battle < 15; ++battle)
        json::append(list, json::object({ { "enemy_master_id", "1" } }));
    state.loadQuest(BikeQuest::create({ .questMaster = state.getQuest()->getQuestMaster(), .token = token() },
        json::object({ { "enemy_list", list } }).get()));
    texts->showBattleStartAnimation(countEnd);
    wait(1);
    std::string shown;
    for (const char* movie : { "battleCount_2", "battleCount_1", "battleCountTotal_2", "battleCountTotal_1" })
        shown += labelOf(lastAnimationOf(*texts), movie).back();
    EXPECT_EQ(shown, "0115");
    wait(1);
    EXPECT_EQ(ends, 1);
}

TEST_F(Layers, AClearedQuestEndsInTheMusicOfItsKind)
{
    const std::pair<support::FixedRun, std::string> cases[] = {
        { {}, "korvan_bgm_result" },
        { { .isMultiplay = true }, "korvan_bgm_with_multiresult" },
        { { .isRaid = true }, "korvan_bgm_idea_result" },
    };
    for (const auto& [run, music] : cases) {
        startRun(run);
        const auto texts =
            addStepped(BikeTypographyLayer::create(token()), &BikeTypographyLayer::updateTypographyLayer);
        texts->showWinAnimation();
        // In a raid showWinAnimation adds nothing here, while the other two kinds get their text
        // at once.
        EXPECT_EQ(texts->getChildren().empty(), run.isRaid);
        ends = 0;
        texts->showBattleClearAnimation(countEnd);
        wait(3);
        EXPECT_EQ(ends, 1);
        EXPECT_THAT(support::Ears::hear(), testing::HasSubstr(music));
    }
}

TEST_F(Layers, AFieldLeavesBeforeTheNextComesAndWhenItsBuffEnds)
{
    startRun({});
    state.addFieldBuff(BikeFieldBuff::create(EnemySkillMaster::get("27")));
    const auto field = addStepped(BikeFieldEffectLayer::create(token()), &BikeFieldEffectLayer::update);
    const std::string effect = "unit/qav/Field_Water/Field.qav";
    field->setEffect(effect);
    field->setParticle("ui/home/home/Assets_psd/home_particle00.plist");
    wait(1);
    ASSERT_EQ(field->getChildren().size(), 2u);
    // A Ref, because the node is asked for its parent after the layer has dropped it.
    const Ref<Node> first = field->getChildren().front();

    // Even the same effect set again starts a change: the old node is still in front after 0.2 s
    // and gone by one second, leaving one child.
    field->setEffect(effect);
    wait(0.2f);
    EXPECT_EQ(field->getChildren().front(), first);
    wait(0.8f);
    EXPECT_TRUE(field->getChildren().size() == 1 && !first->getParent());

    field->hideAfterWait(0.5f);
    EXPECT_TRUE(field->isVisible());
    // The buff is run out first and the state updated after it, so that the layer finds the field
    // ended when it is next stepped.
    state.getFieldBuff()->update(99);
    state.updateBikeState(0, 0, false);
    wait(1);
    EXPECT_TRUE(field->getChildren().empty() && !field->isVisible());
}

TEST_F(Layers, OverlaysMoveOnlyWhenSteppedAndEndHidden)
{
    const auto dark = add(BikeBlackOutLayer::create());
    const Node& black = *dark->getChildren().front();
    dark->playBlackOut(0.4f);
    // Time passing on the scene must not move the overlay; it waits for updateBlackOutLayer.
    wait(1);
    EXPECT_FALSE(black.isVisible());
    dark->updateBlackOutLayer(0.2f);
    // Clearing starts halfway through the darkening and has to go on from the opacity reached
    // there. Half of its own 0.2 s then leaves about 50.
    dark->clearBlackOut(0.2f);
    dark->updateBlackOutLayer(0.1f);
    EXPECT_NEAR(black.getOpacity(), 50, 1);
    dark->updateBlackOutLayer(0.1f);
    EXPECT_FALSE(black.isVisible());

    const auto blink = BikeColorBlinkLayer::create();
    blink->playGreenBlink();
    blink->updateColorBlinkLayer(0.1f);
    EXPECT_TRUE(blink->isVisible());
    // Red interrupts green and must run its own full course; afterwards the layer is hidden but
    // keeps the last colour.
    blink->playRedBlink();
    blink->updateColorBlinkLayer(0.6f);
    EXPECT_TRUE(blink->getColor() == Color::RED && !blink->isVisible());

    const auto background = BikeBackgroundEffectLayer::create();
    background->addEffect(createEffect(token(), Resources::QAV::GetItem), {});
    // Here ends counts effects instead of callbacks: one before the update and none after it, so
    // the total stays 1.
    background->enumerateEffects({}, [this](QAVNode*) { ++ends; });
    background->updateEffect(1);
    background->enumerateEffects({}, [this](QAVNode*) { ++ends; });
    EXPECT_TRUE(ends == 1 && !background->isVisible());
}

TEST_F(Layers, ASignboardGoesByTheNamesLengthAndTheEnemysComesLate)
{
    // The longer board begins at 18 characters, so 17 and 18 test the border. With the second
    // argument true the element no longer decides the file: water gives multi, not b.
    EXPECT_EQ(BikeKanban::getKanbanPath(Element::WATER, false, std::string(17, 'a')), "bike/kanban/b_0.png");
    EXPECT_EQ(BikeKanban::getKanbanPath(Element::HEAL, false, std::string(18, 'a')), "bike/kanban/y_1.png");
    EXPECT_EQ(BikeKanban::getKanbanPath(Element::WATER, true, std::string(99, 'a')), "bike/kanban/multi_2.png");

    AssetNames files;
    BikeKanban::getRequiredAssets(files);
    const auto board = BikeKanban::create(grant(files), "Pea Soup", Element::WATER, true, false);
    board->playEnterAnimation(countEnd);
    // After 0.25 s this board is still fully transparent. The next step brings the time to 0.95 s,
    // by which it has arrived and reported its end.
    board->updateKanban(0.25f);
    EXPECT_TRUE(ends == 0 && board->getOpacity() == 0);
    board->updateKanban(0.7f);
    EXPECT_EQ(ends, 1);
    expectAt(board->getPosition(), { 568, 490 });
}

TEST_F(Layers, TheBikePosesWithItsRidersAndShowsWhatItIsTold)
{
    startRun({});
    support::Masters::put(
        "quest", R"([{ "id": "99017", "fixed_bike_skin_master_id": "4", "character_type": "lirel" }])");
    const auto quest = QuestMaster::get("99017");
    state.loadQuest(BikeQuest::create(
        { .questMaster = quest }, json::parse(R"({ "enemy_list": [{ "enemy_master_id": "1" }] })").get()));
    // The features must be enabled before the files are gathered, because the list depends on
    // them, and the bike is created from that list alone.
    BikeAssetFeature features;
    features.enableFeature(BikeAssetFeature::POISON);
    features.enableFeature(BikeAssetFeature::ITEM_WING);
    AssetNames files;
    BikeNode::getRequiredAssets(files);
    BikeNode::getRequiredContentAssets(files, features, quest);
    const auto bike = addStepped(BikeNode::create(grant(files)), &BikeNode::updateBikeNode);

    bike->runSecondJumpAction();
    // Bike, rider and accessory are separate animations with a movie of the same name, and one
    // call has to pose all three.
    for (QAVNode* body : { bike->getBike(), bike->getCharacter(), bike->getAccessory() })
        EXPECT_EQ(labelOf(body, "bike"), "aerial_jump");
    bike->runLandingAction();
    wait(0.4f);
    EXPECT_EQ(labelOf(bike->getBike(), "bike"), "idle");

    // The three posed animations are visible throughout, so anything above 3 is smoke. At 849.9
    // and at 850 there must be exactly one, neither a gap nor two at once.
    for (const auto& [speed, smokes] : { std::pair(759.f, 0), { 849.9f, 1 }, { 850.f, 1 }, { 0.f, 0 } }) {
        bike->runSmokeAction(true, speed);
        EXPECT_EQ(countAnimations(*bike), 3 + smokes) << speed;
    }

    // The second flight call comes during the rise and must not change the pose. Stopping then
    // leads to the fall and hides the effect.
    bike->runFlightAction();
    bike->runRiseAction();
    bike->runFlightAction();
    EXPECT_EQ(labelOf(bike->getBike(), "bike"), "rise");
    bike->stopFlightAction();
    EXPECT_TRUE(labelOf(bike->getBike(), "bike") == "fall" && !bike->getFlightEffect()->isVisible());

    bike->setPosition({ 568, 100 });
    bike->setScale(3);
    bike->runIdleAction();
    bike->playItemGet();
    bike->showPoisonEffect();
    bike->setDeathTimerCount(10);
    bike->getInvincibleEffect()->setVisible(true);
    bike->setInvincibleColor(BikeNode::InvincibleColor::Enhanced);
    wait(0.5f);
    savePicture("layers-bike");
    EXPECT_TRUE(shows("10"));
    // A count of 0 takes the number away, and the bike has to be back to plain white as well.
    bike->setDeathTimerCount(0);
    wait(0.5f);
    EXPECT_TRUE(!shows("10") && bike->getBike()->getColor() == Color::WHITE);

    bike->setCollisionBlinking(true);
    bike->updateInvincible(0.01f);
    EXPECT_FALSE(bike->getCharacter()->isVisible());
    // The step before has just hidden the rider. Ending the blinking must show it at once, without
    // another update, or it could stay invisible.
    bike->setCollisionBlinking(false);
    EXPECT_TRUE(bike->getCharacter()->isVisible());
}
