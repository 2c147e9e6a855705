/*
 * Plays the outcome of a raid and then swaps it for the ranking of its riders. Once init has built
 * the layout, reward icons and boss, events of the stage animation bring in the verdict and start
 * the numbers, which go through STAGES by turns of slideIn and countUp. popRewards ends that chain
 * and lets a touch open the score list, whose OK button leaves. Both halves use the same layout
 * member, so after showScoreList its tags are those of the list.
 */
#include "game/screens/raid/RaidResultScene.h"

#include "engine/actions/Actions.h"
#include "engine/text/Label.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/raids/goods/RaidRewardMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/raid/RaidEntranceScene.h"
#include "game/screens/raid/RaidRequestUtility.h"
#include "game/screens/raid/goods/raidPoints.h"
#include "game/screens/raid/result/RaidResultListLayer.h"
#include "game/screens/raid/shared/addStageAnimation.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/animation/movies.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/showMaterial.h"
#include "game/ui/widgets/silhouette.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { OTHER_MARK = 19, BACKGROUND = 50 };
enum ListTag { OK = 3, LIST = 23 };
constexpr std::initializer_list<int> BORDER_NOTICE = { 51, 53, 55 };
constexpr int REWARD_UNIT_NODE_TAGS[] = { 48, 47, 46, 45, 44, 43, 42, 41, 40, 39, 57, 56 };
constexpr RaidPointTags POINTS{ .weekly = 12, .mostWeekly = 16, .total = 3, .mostTotal = 7 };
constexpr RaidPointTags LIST_POINTS{ .weekly = 15, .mostWeekly = 19, .total = 6, .mostTotal = 10 };

enum Z { BACKGROUND_Z, ANIMATION_Z, BOSS_Z, BOSS_SHAPE_Z, VERDICT_Z, LAYOUT_Z };

constexpr float ROLL_TIME = 0.5f;
constexpr float SLIDE_TIME = 0.2f;
constexpr float SLIDE_DISTANCE = 570;
constexpr float POP_DROP_REWARD_INTERVAL = 0.2f;
constexpr float MUSIC_FADE = 2;

// Indexed by isWin, so the music for a defeat has to come first.
constexpr const char* MUSIC[] = { "idea_result_failure", "idea_result" };

}

// What slides in together, and the number that counts up then. The goods have none: they pop up one by one.
struct RaidResultScene::Stage {
    std::initializer_list<int> nodes;
    int label = 0;
    // Null ends the chain: slideIn then calls popRewards instead of counting and going on to the
    // next stage.
    int RaidResult::* value = nullptr;
};

// countUp moves on by adding one to the pointer, so the stage without a value must stay last, or
// the walk would run past the array. The first place matters too, as the border notice follows it.
const RaidResultScene::Stage RaidResultScene::STAGES[] = {
    { { 25, 23, 21 }, 21, &RaidResult::totalScore },
    { { 30, 28, 26 }, 26, &RaidResult::totalDefeat },
    { { 35, 49, 33, 31 }, 31, &RaidResult::raidPoint },
    { { 38, 36 } },
};

void RaidResultScene::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::RaidResult, Resources::Layout::RaidResultList, Resources::QAV::RaidResult,
        Resources::QAV::RaidResultWin, Resources::QAV::RaidResultFailure, Resources::Image::HeaderLabel0270);
    for (const char* id : MUSIC) {
        if (const auto music = getNamed<MusicMaster>(id))
            files.insert(music->getPath());
    }
    UnitNode::getRequiredAssets(files);
    RaidResultListNode::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
}

void RaidResultScene::getRequiredContentAssets(AssetNames& files, const RaidResult& result)
{
    if (const auto unit = UnitMaster::get(result.bossUnitId))
        files.insert(unit->getImagePath());
    // A reward may be unknown, or have no item or no unit, so these lookups are checked before a
    // picture is added.
    for (const std::string& id : result.rewardIds) {
        const auto reward = RaidRewardMaster::get(id);
        if (const auto item = reward ? reward->getRaidItemMaster() : nullptr)
            files.insert(item->getImagePath());
        if (const auto unit = reward ? reward->getUnitMaster() : nullptr)
            files.insert(unit->getFrameImagePath());
    }
}

bool RaidResultScene::init(const AssetToken& granted, const RaidResult& shown, bool returnsToList)
{
    if (!SceneBase::init(granted))
        return false;
    result = shown;
    isReturnBattleList = returnsToList;
    setAndroidBackKeyEnabled(false);
    // The order matters: addRewards looks for its slots in the layout that addNumbers makes, and
    // addAnimation may start the numbers at once.
    addNumbers();
    addRewards();
    addBoss();
    addAnimation();
    addListener({ .onBegan = [this](const Touch&) {
        // A touch counts only after popRewards has set the flag. The exchange clears it, so a
        // second tap can't open the list again.
        if (!std::exchange(isWaitingForTouch, false))
            return false;
        MenuSound::play(MenuSound::DECIDE01);
        showScoreList();
        return true;
    } });
    // Matches the boss to the animation right away instead of at the first scheduled update.
    update(0);
    scheduleUpdate();
    return true;
}

void RaidResultScene::addNumbers()
{
    layout = addScreenLayout(*this, token, Resources::Layout::RaidResult, LAYOUT_Z);

    // The reference keeps the background alive between leaving the layout and joining the scene.
    // It has to move out because the layout lies in front of the animation and the boss. It gets
    // the same sideways offset as the stage animations.
    const Ref<Node> background = layout->child(BACKGROUND);
    background->removeFromParent();
    background->setPosition(background->getPosition() + Point(ScreenResolution::getOffsetXForSuperWideScreen(), 0));
    addChild(background, BACKGROUND_Z);

    layout->hideChildren(BORDER_NOTICE);
    layout->child(OTHER_MARK)->setVisible(false);
    for (const Stage& stage : STAGES) {
        layout->hideChildren(stage.nodes);
        if (stage.value)
            layout->write(stage.label, "0");
    }
    showRaidPoints(*layout, POINTS);
}

void RaidResultScene::addBoss()
{
    const auto unit = UnitMaster::get(result.bossUnitId);
    if (!unit)
        return;
    boss = AssetFileUtils::getSprite(token, unit->getImagePath());
    bossShape = createSilhouette(*boss, Color::WHITE);
    addChild(boss, BOSS_Z);
    addChild(bossShape, BOSS_SHAPE_Z);
}

void RaidResultScene::addAnimation()
{
    animation = addStageAnimation(*this, token, Resources::QAV::RaidResult, ANIMATION_Z);
    // Without the animation its events would not come and the screen would be stuck, so the
    // numbers start at once and the verdict is left out.
    if (!animation)
        return slideIn(STAGES);
    animation->getAnimation().AddEventHandler("event_branch", [this] { addVerdict(); });
    animation->getAnimation().AddEventHandler("startCountScore", [this] { slideIn(STAGES); });
}

void RaidResultScene::addVerdict()
{
    playLabel(animation, "mcStage", result.isWin ? "_win" : "_lose");
    verdict = addStageAnimation(
        *this, token, result.isWin ? Resources::QAV::RaidResultWin : Resources::QAV::RaidResultFailure, VERDICT_Z);
}

void RaidResultScene::addRewards()
{
    std::vector<Node*> slots;
    for (const int tag : REWARD_UNIT_NODE_TAGS) {
        if (Node* slot = layout->getChildByTag(tag)) {
            slot->setVisible(false);
            slots.push_back(slot);
        }
    }
    for (const std::string& id : result.rewardIds) {
        // Ends when the slots run out, which also keeps the index below in range. A reward without
        // an icon takes no slot: of raid points, an item and a unit, the item gets the first slot
        // and the unit the second.
        if (filledSlots.size() == slots.size())
            return;
        if (const auto icon = createIcon(id)) {
            filledSlots.push_back(slots[filledSlots.size()]);
            UIUtil::fixScaleToNode(filledSlots.back(), icon);
        }
    }
}

// Null for what has no picture: raid points are counted already.
Ref<Node> RaidResultScene::createIcon(const std::string& rewardId) const
{
    const auto reward = RaidRewardMaster::get(rewardId);
    if (!reward)
        return nullptr;
    if (const auto item = reward->getRaidItemMaster())
        return AssetFileUtils::getSprite(token, item->getImagePath());
    const auto unit = reward->getUnitMaster();
    if (!unit)
        return nullptr;
    const auto thumbnail = UnitNode::create(token);
    thumbnail->setUnit(makeDisplayUnit(unit->getID()));
    return thumbnail;
}

void RaidResultScene::onEnter()
{
    SceneBase::onEnter();
    if (const auto music = getNamed<MusicMaster>(MUSIC[result.isWin]))
        BgmEngine::getInstance()->play(token, music, 1, MUSIC_FADE);
}

void RaidResultScene::update(float)
{
    // Null when the animation could not be loaded, and again once showScoreList has taken it away.
    if (!animation)
        return;
    for (const auto& [sprite, movie] : { std::pair(boss.get(), "mcEnemy"), { bossShape.get(), "mcEnemy_Effect" } })
        syncSpriteWithQAVMovie(sprite, animation->findMovie(movie), animation->getPosition(), { .takesColor = true });
}

// The numbers

void RaidResultScene::slideIn(const Stage* stage)
{
    for (const int tag : stage->nodes) {
        Node* node = layout->child(tag);
        // The layout's own position is the goal: the node starts 570 to the right of it and eases
        // back within 0.2 seconds.
        const Point place = node->getPosition();
        node->setPosition(place + Point(SLIDE_DISTANCE, 0));
        node->setVisible(true);
        node->runAction(easeIn(moveTo(SLIDE_TIME, place), 2));
    }
    runAction(after(SLIDE_TIME, [this, stage] {
        if (stage->value)
            countUp(stage);
        else
            popRewards();
    }));
}

void RaidResultScene::countUp(const Stage* stage)
{
    const int value = result.*stage->value;
    // A total of 0 still waits out the roll, but with counting switched off.
    counting.setPlaying(value >= 1);
    const auto showShare = [value](Node& label, float progress) {
        // At a progress of 0.25 a value of 12000 shows 3,000. A double holds an int exactly, where
        // a float would lose digits of large totals.
        static_cast<Label&>(label).setString(
            NumberUtil::getNumberStringWithCommas(static_cast<long long>(static_cast<double>(value) * progress)));
    };
    const auto goOn = [this, stage] {
        counting.setPlaying(false);
        // Comes after the total score, for a win that missed the border, and is left out when the
        // scene will return to the battle list.
        if (stage == STAGES && !result.reachesScoreBorder && !isReturnBattleList && result.isWin)
            layout->setChildrenVisible(BORDER_NOTICE, true);
        slideIn(stage + 1);
    };
    layout->child<Label>(stage->label)->runAction(sequence({ tween(ROLL_TIME, showShare), call(goOn) }));
}

void RaidResultScene::popRewards()
{
    std::vector<Ref<Action>> steps;
    for (Node* slot : filledSlots) {
        steps.push_back(after(POP_DROP_REWARD_INTERVAL, [slot] {
            MenuSound::play(MenuSound::RESULT_ITEM);
            slot->setVisible(true);
        }));
    }
    // Touch opens one interval after the last icon: three icons appear at 0.2, 0.4 and 0.6
    // seconds, and a touch counts from 0.8. Without icons it counts from 0.2.
    steps.push_back(after(POP_DROP_REWARD_INTERVAL, [this] { isWaitingForTouch = true; }));
    runAction(sequence(std::move(steps)));
}

// The scores of all

void RaidResultScene::showScoreList()
{
    // The list holds references of its own, so a node isn't freed while the loop handles it. The
    // verdict or the boss may be null. The background is not among them and stays behind the score
    // list.
    for (const Ref<Node>& shown : std::initializer_list<Ref<Node>>{ layout, animation, verdict, boss, bossShape }) {
        if (shown)
            shown->removeFromParent();
    }
    // Stops update from following movies that are no longer on the screen.
    animation = nullptr;
    layout = addScreenLayout(*this, token, Resources::Layout::RaidResultList, LAYOUT_Z);
    layout->onTap(OK, [this] { leave(); });
    showRaidPoints(*layout, LIST_POINTS);

    const UserData* player = UserData::getInstance();
    // Gives the player a row even if the scores have no entry for them, and leaves an existing
    // entry as it is. The list therefore has at least one row, and fillView needs no notice for an
    // empty one.
    result.scores.try_emplace(player->getID(), RaidScoreInfo{ player->getID(), player->getName() });
    const auto list = RaidResultListLayer::create(token, RaidPlace::listAll(result.scores));
    list->fillView(
        *childOf<FastScrollView>(layout->child(LIST), 1), *childOf<VerticalScrollBar>(layout->child(LIST), 2));
}

void RaidResultScene::leave()
{
    if (lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    if (isReturnBattleList)
        return Director::getInstance().popScene();
    // The callback carries the hold, so further taps on OK are ignored while the request runs.
    // openScreen takes another hold for the loading that follows.
    const auto enter = [this, hold = lock.hold()](const JsonPtr&) {
        openScreen({ this, lock.hold() }, filesOf<RaidEntranceScene>(), [](const AssetToken& granted) {
            Director::getInstance().replaceScene(RaidEntranceScene::create(granted));
        });
    };
    RaidRequestUtility().sendRequest(
        RaidQueryType::REFRESH, whileAlive(this, enter), [] { HomeScene::returnToHome(); });
}

}
