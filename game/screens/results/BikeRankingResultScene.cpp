/*
 * Leads from the score of a battle to the change in ranking, step by step. goToNext() advances and
 * starts the new step; what calls it is a timer or animation through leaving(), the end of a count
 * seen in update(), the last reward message, or a tap after skip() has brought the step to its
 * final look. Callbacks from leaving() are bound to one step, so a tap and a late timer can't both
 * advance. The last step fades the screen out and calls onFinished.
 */
#include "game/screens/results/BikeRankingResultScene.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/flow/SceneParams.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/results/BikeRankingResultRankNode.h"
#include "game/screens/results/ranking/LeaderPresentation.h"
#include "game/screens/results/ranking/RankChangeView.h"
#include "game/screens/results/ranking/ScoreSheet.h"
#include "game/screens/results/ranking/rewardTexts.h"
#include "game/ui/ScreenLayoutUtil.h"
#include "game/ui/widgets/LineMessageNode.h"

#include <climits>

namespace korvan {

using namespace engine;

namespace {

// Close to INT_MAX so that both covers lie above everything else in the scene.
enum Z { HIGH_SCORE_Z = 11, END_COVER_Z = INT_MAX - 3, OPENING_COVER_Z = INT_MAX - 1 };

constexpr float OPENING_COVER_SECONDS = 0.3f;
constexpr float PAUSE_BEFORE_THE_SCORE = 0.5f;
constexpr float PAUSE_BEFORE_THE_HIGH_SCORE = 0.2f;
constexpr float END_FADE_SECONDS = 0.5f;
constexpr float END_PAUSE_SECONDS = 1;

}

void BikeRankingResultScene::getRequiredAssets(AssetNames& names)
{
    LineMessageNode::getRequiredAssets(names);
    BikeRankingResultRankNode::getRequiredAssets(names);
    LeaderPresentation::getRequiredAssets(names);
    using enum Resources::Sound;
    addAssets(names, Success01, Success02, Tamashiiget05, Resources::QAV::HighScore, Resources::QAV::RankingChange,
        Resources::Layout::RankingResult01, Resources::Background::RankingBg01, Resources::Font::Num03);
}

void BikeRankingResultScene::getRequiredContentAssets(AssetNames& names, const SceneParams& battle)
{
    LeaderPresentation::getRequiredContentAssets(names);
    BikeRankingResultRankNode::getRequiredContentAssets(names, battle.getOtherLeaderUnitImage());
}

Ref<BikeRankingResultScene> BikeRankingResultScene::create(
    const AssetToken& token, std::shared_ptr<SceneParams> battle, Callback onFinished)
{
    auto scene = make<BikeRankingResultScene>();
    return scene->initWithResult(token, std::move(battle), std::move(onFinished)) ? scene : nullptr;
}

BikeRankingResultScene::BikeRankingResultScene() = default;
BikeRankingResultScene::~BikeRankingResultScene() = default;

bool BikeRankingResultScene::initWithResult(
    const AssetToken& assetToken, std::shared_ptr<SceneParams> shown, Callback onEnd)
{
    if (!SceneBase::init(assetToken))
        return false;
    battle = std::move(shown);
    onFinished = std::move(onEnd);
    setAndroidBackKeyEnabled(false);

    if (const auto background =
            AssetFileUtils::getBackgroundSprite(token, Resources::getPath(Resources::Background::RankingBg01))) {
        ScreenLayoutUtil::setScaleForWidth(background);
        ScreenLayoutUtil::setPositionToCenter(background);
        addChild(background);
    }
    sheet = std::make_unique<ScoreSheet>(token, *this, *battle);
    // The step is named outright rather than taken from the present one, because a tap may have
    // ended OPENING before this callback runs.
    leader = std::make_unique<LeaderPresentation>(
        token, *this, [this] { runAction(actions::after(PAUSE_BEFORE_THE_SCORE, leaving(OPENING))); });
    // Needs the sheet's total, so the sheet is made first. Left null without a change, which makes
    // goToNext() end after the rewards.
    if (battle->getRankChange())
        rankChange = std::make_unique<RankChangeView>(token, *battle, sheet->getTotal());
    registerTouchHandler();
    scheduleUpdate();

    const auto cover = ColorLayer::create({ 0, 0, 0, 255 });
    cover->runAction(actions::sequence({ actions::fadeOut(OPENING_COVER_SECONDS), actions::removeSelf() }));
    addChild(cover, OPENING_COVER_Z);
    return true;
}

void BikeRankingResultScene::update(float seconds)
{
    if (step <= HIGH_SCORE)
        leader->follow();
    if (rankChange)
        rankChange->follow();
    // count() is reached only in a counting step, and its true result is what ends that step when
    // nobody taps.
    if (isCounting() && sheet->count(seconds))
        goToNext();
}

void BikeRankingResultScene::registerTouchHandler()
{
    addListener({ .onBegan = [this](const Touch&) { return onTouched(); } });
}

bool BikeRankingResultScene::onTouched()
{
    // The ranking change and the closing fade run to their end; taps can't shorten them.
    if (step == RANK_TRANSITION || step == RANK_CHANGE || step == DONE)
        return false;
    // The messages take the tap themselves and call goToNext() after the last one.
    if (step == REWARDS) {
        rewards.tap();
        return true;
    }
    skip();
    goToNext();
    return true;
}

// Leaves the step as it would look at its end.
void BikeRankingResultScene::skip()
{
    // Counting steps also lie before HIGH_SCORE, so they have to be tested ahead of the sliding
    // ones.
    if (step == OPENING)
        leader->skip();
    else if (isCounting())
        sheet->finishCounting();
    else if (step < HIGH_SCORE)
        sheet->finishSliding(groupOfStep());
    else if (step == HIGH_SCORE)
        stopAtLabel(highScore, "scene", "skip");
}

void BikeRankingResultScene::goToNext()
{
    if (step == DONE)
        return;
    // Without a rank change both ranking steps are jumped over; RANK_CHANGE would otherwise use a
    // null rankChange.
    step = step == REWARDS && !rankChange ? DONE : static_cast<Step>(step + 1);
    switch (step) {
    case SCORE:
    case CLEAR_BONUS:
    // Sliding in is ended by a timer, the counting that follows by update().
    case SPECIAL_BONUS: sheet->slideIn(groupOfStep()); return goToNextAfter(ScoreSheet::SLIDE_SECONDS);
    case SCORE_COUNTS:
    case CLEAR_BONUS_COUNTS:
    case SPECIAL_BONUS_COUNTS: return sheet->startCounting(groupOfStep());
    case HIGH_SCORE: return showHighScore();
    case REWARDS:
        return rewards.play(
            token, *this, getRewardStrings(battle->getBikeQuest()->getRankingRewards()), [this] { goToNext(); });
    case RANK_TRANSITION: return showRankingTransition();
    case RANK_CHANGE: return rankChange->show(*this, leaving(RANK_CHANGE));
    case DONE: return completeScene();
    // WAITING starts nothing and sets no timer, so only a tap leads on from it.
    default: return;
    }
}

// Unless a tap has done so first.
BikeRankingResultScene::Callback BikeRankingResultScene::leaving(Step left)
{
    // If a tap ends SCORE during its slide, the timer later finds SCORE_COUNTS and does nothing,
    // so the count isn't cut off.
    return [this, left] {
        if (step == left)
            goToNext();
    };
}

void BikeRankingResultScene::goToNextAfter(float seconds)
{
    runAction(actions::after(seconds, leaving(step)));
}

void BikeRankingResultScene::showHighScore()
{
    // Only a higher total counts: 5000 against an old 5000 just moves on after the short pause.
    if (battle->getIsDeathParty() || sheet->getTotal() <= battle->getBikeQuest()->getOldHighscore())
        return goToNextAfter(PAUSE_BEFORE_THE_HIGH_SCORE);

    runAction(actions::after(PAUSE_BEFORE_THE_HIGH_SCORE, [this] {
        // A tap during the pause can have moved the scene on. Past WAITING the high score no
        // longer appears.
        if (step > WAITING)
            return;
        highScore = QAVNode::create(assetPath(token, Resources::QAV::HighScore));
        // Without the animation its "stop" event can't come, so the callback is called directly;
        // it still checks the step.
        if (!highScore)
            return leaving(HIGH_SCORE)();
        highScore->setPosition(sheet->clearHighScore());
        highScore->getAnimation().AddEventHandler("stop", leaving(HIGH_SCORE));
        addChild(highScore, HIGH_SCORE_Z);
        playLabel(highScore, "scene", "start");
        playEffect(token, Resources::Sound::Tamashiiget05);
    }));
}

void BikeRankingResultScene::showRankingTransition()
{
    sheet->slideOut();
    // Added to the scene rather than to the sheet, so it needs the same slide of its own.
    if (highScore)
        highScore->runAction(ScoreSheet::createSlideOut());
    goToNextAfter(ScoreSheet::SLIDE_SECONDS);
}

void BikeRankingResultScene::completeScene()
{
    const auto cover = ColorLayer::create();
    cover->setOpacity(0);
    // onFinished comes 1.5 seconds after this starts: half a second of fading, then one second
    // fully covered.
    cover->runAction(actions::sequence(
        { actions::fadeIn(END_FADE_SECONDS), actions::delay(END_PAUSE_SECONDS), actions::call(onFinished) }));
    addChild(cover, END_COVER_Z);
}

}
