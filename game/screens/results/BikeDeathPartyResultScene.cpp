/*
 * Plays the end of a duel as a chain of steps in the order of Step. begin() starts the present
 * step's work, and goOn() moves to the next step that isSkipped() lets through. A step ends by a
 * callback from whenDone(), by its own check in the code, or by the time limit in update(). From
 * MOVE_UNIT on the steps share one animation whose events drive them; boards and medals are made
 * together with it and stay empty when it can't be created. After the messages the scene rests in
 * END until a tap leads to the bonus scene or out.
 */
#include "game/screens/results/BikeDeathPartyResultScene.h"

#include "engine/actions/Actions.h"
#include "engine/text/Label.h"
#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/master/units/FlipUnitProhibitionMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/duel/DeathPartyProfileScene.h"
#include "game/screens/results/BikeDeathPartyResultBonusScene.h"
#include "game/screens/results/duel/duelNews.h"
#include "game/screens/results/duel/leaveDuelResult.h"
#include "game/ui/animation/movies.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/ui/widgets/shownName.h"
#include "game/ui/widgets/silhouette.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyResult.h"
#include "game/userdata/duels/DeathPartyStatus.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { MY_NAME = 3, MY_SCORE = 10, ENEMY_SCORE = 17, ENEMY_NAME = 23, BACKGROUND = 65 };
// In the order of scores[], since countScores() uses one index for both: 0 is the player, 1 the
// opponent.
constexpr int SCORES[] = { MY_SCORE, ENEMY_SCORE };

// LAYOUT places the layout within the scene; the others order nodes inside the layout, from the
// glow at 1 behind the leaders at 2 up to the score labels at 6, above the animation at 5.
enum Z { GLOW = 1, LEADERS, LAYOUT, ANIMATION = 5, SCORE_LABELS };

// What ends a step that its animation doesn't.
constexpr float LONGEST_STEP = 8;

// Both times run from the start of the step, so the full scores stand still for half a second,
// from 1 to 1.5.
constexpr float COUNT_SECONDS = 1;
constexpr float SCORES_STAY_UNTIL = 1.5f;
constexpr float GLOW_SECONDS = 0.5f;
constexpr float RATE = 5;

// By result code; the opponent's own word for each. Without a label the stamp stays away.
constexpr const char* MY_STAMPS[] = { "", "win", "lose", "giveUp", "timeUp", "", "" };
// Differs from the player's table in the last two codes: 5 and 6 stamp the opponent but leave the
// player's side empty.
constexpr const char* ENEMY_STAMPS[] = { "", "win", "lose", "giveUp", "timeUp", "closed", "decline" };

// Codes outside the table, negative ones included, give the same empty label as code 0. With seven
// entries, 6 is the last that is looked up.
std::string getStamp(std::span<const char* const> stamps, int result)
{
    return result >= 0 && result < std::ssize(stamps) ? stamps[static_cast<size_t>(result)] : "";
}

// Null when the record has no units for that side, so callers check before they use it.
std::shared_ptr<UnitMaster> getLeader(const DeathPartyCurrent& duel, DeathPartyResultSide side)
{
    const auto units = side == DeathPartyResultSide::MY ? duel.getMyUnits() : duel.getOtherUnits();
    return units ? getNamed<UnitMaster>(units->getUnits()[RecordedParty::LEADER].masterId) : nullptr;
}

// The black copy starts invisible and fades in to 127 of 255, about half, while the sprite shrinks
// to 0.9; lightUp() is the counterpart for the winner.
void darken(Sprite& loser)
{
    const auto shadow = addSilhouette(&loser, Color::BLACK);
    shadow->setOpacity(0);
    shadow->runAction(easeOut(fadeTo(GLOW_SECONDS, 127), RATE));
    loser.runAction(easeOut(scaleTo(GLOW_SECONDS, 0.9f), RATE));
}

}

void BikeDeathPartyResultScene::getRequiredAssets(AssetNames& files)
{
    LineMessageNode::getRequiredAssets(files);
    MedalShow::getRequiredAssets(files);
    BikeDeathPartyResultBonusScene::getRequiredAssets(files);
    DeathPartyProfileScene::getRequiredAssets(files);
    using enum Resources::Sound;
    addAssets(files, Resources::Music::Boss01, Resources::Layout::DeathPartyResult, Resources::QAV::DeathPartyResult,
        Resources::QAV::DeathPartyUnitGlow, Tamashiiget02, Tamashiiget07, Success01, Success03);
}

// Static, so it can't use the scene's own records and asks UserData for the duel instead. Without
// a duel, or a leader on one side, that picture is simply not requested.
void BikeDeathPartyResultScene::getRequiredContentAssets(AssetNames& files)
{
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    for (const Side side : { Side::MY, Side::ENEMY }) {
        if (const auto leader = duel ? getLeader(*duel, side) : nullptr)
            files.insert(leader->getImagePath());
    }
}

BikeDeathPartyResultScene::BikeDeathPartyResultScene() = default;
BikeDeathPartyResultScene::~BikeDeathPartyResultScene() = default;

bool BikeDeathPartyResultScene::init(const AssetToken& granted, Callback onEnd)
{
    DeathPartyResult::getInstance()->stopAwaiting();
    duel = DuelRecords::take();
    // Later steps use duel.current, duel.beforeCurrent and duel.status without checking them, so
    // incomplete records must stop the scene here.
    if (!duel.areComplete() || !SceneBase::init(granted))
        return false;
    onFinished = std::move(onEnd);
    verdict = judgeDuel(duel);
    setAndroidBackKeyEnabled(false);
    BgmEngine::getInstance()->play(assetPath(token, Resources::Music::Boss01));

    layout = addScreenLayout(*this, token, Resources::Layout::DeathPartyResult, LAYOUT);
    // Many of them are never shown.
    layout->hideChildren({ 1, 2, 3, 4, 5, 6, 7, 8, 10, 11, 12, 13, 14, 15, 17, 18, 19, 20, 21, 22, 23, BACKGROUND });

    const auto opponent = duel.current->getOtherUserInfo();
    layout->write(MY_NAME, UserData::getInstance()->getName());
    layout->write(ENEMY_NAME, opponent ? shownName(opponent->getName()) : "");
    for (const int tag : SCORES) {
        layout->write(tag, "0");
        // The animation joins the same parent later at 5; at 6 the numbers stay above it.
        layout->child<Label>(tag)->setLocalZOrder(SCORE_LABELS);
    }
    addLeaders();
    addListener({ .swallows = true, .onBegan = [this](const Touch&) { return onTouched(); } });
    scheduleUpdate();
    // Not goOn(), which would advance first and so leave out FADE_IN_BG.
    begin();
    return true;
}

void BikeDeathPartyResultScene::addLeaders()
{
    // The side's number is the index. stateUnitGlow() picks leaders by 0 and 1, so MY must stay 0
    // and ENEMY 1.
    for (const Side side : { Side::MY, Side::ENEMY })
        leaders[static_cast<int>(side)] = addLeader(side);
}

// With white copies that the animation moves beside it.
Ref<Sprite> BikeDeathPartyResultScene::addLeader(Side side)
{
    const auto unit = getLeader(*duel.current, side);
    auto leader = unit ? Sprite::create(assetPath(token, unit->getImagePath())) : nullptr;
    if (!leader)
        return nullptr;
    // The opponent's picture is mirrored unless this table forbids it for the unit. If the table
    // is missing, nothing is forbidden.
    const auto unturned = getNamed<FlipUnitProhibitionMaster>("death_party_result");
    leader->setFlippedX(side == Side::ENEMY && !(unturned && unturned->isProhibited(unit->getID())));

    const std::string movie = side == Side::MY ? "myUnit" : "enemyUnit";
    // Each sprite starts hidden and is tied to an animation part by name: the opponent's second
    // white copy follows "enemyUnitWhite2".
    const auto add = [&](const Ref<Sprite>& sprite, const std::string& followed) {
        sprite->setVisible(false);
        layout->addChild(sprite, LEADERS);
        followers.add(sprite, followed);
    };
    add(leader, movie);
    for (const char* copy : { "White1", "White2", "White3" })
        add(createSilhouette(*leader, Color::WHITE), movie + copy);
    return leader;
}

// The steps

void BikeDeathPartyResultScene::goOn()
{
    if (medals)
        medals->clear();
    // Passes over several steps in one go: without medals and without a grade change, UNIT_GLOW
    // leads straight to MESSAGE_INFO. The loop ends there at the latest, because isSkipped() is
    // false for that step.
    do
        step = static_cast<Step>(step + 1);
    while (isSkipped(step));
    stepSeconds = 0;
    // This may call goOn() again at once when a step has nothing to play, so step and clock must
    // be set before it.
    begin();
}

// begin() uses medals unchecked for both medal steps, so these tests are what keeps it from
// reaching into an empty optional.
bool BikeDeathPartyResultScene::isSkipped(Step next) const
{
    switch (next) {
    case SNATCH_GOLD_MEDAL: return !medals || !verdict.snatchesGold;
    case MOVE_SILVER_MEDAL: return !medals;
    case GRADE_UP: return !verdict.isUserGradeUp && !verdict.isEnemyGradeUp;
    default: return false;
    }
}

void BikeDeathPartyResultScene::begin()
{
    switch (step) {
    case FADE_IN_BG: return stateFadeInBg();
    case MOVE_UNIT: return stateMoveUnit();
    case SCORE_UP: return stateScoreUp();
    case JUDGE: return stateJudge();
    case UNIT_GLOW: return stateUnitGlow();
    case SNATCH_GOLD_MEDAL: return medals->snatchGold(whenDone());
    case MOVE_SILVER_MEDAL: return medals->moveSilver(whenDone());
    case GRADE_UP: return stateGradeUp();
    case MESSAGE_INFO: return stateMessageInfo();
    // Nothing starts here. END waits for the tap in onTouched().
    case END:
    case LEFT: return;
    }
}

SceneBase::Callback BikeDeathPartyResultScene::whenDone()
{
    // The step is copied when the callback is made and compared when it runs. If the time limit
    // has already ended JUDGE, a late "showResultFinish" finds UNIT_GLOW and does nothing, instead
    // of cutting that step short.
    return [this, left = step] {
        if (step == left)
            goOn();
    };
}

void BikeDeathPartyResultScene::update(float seconds)
{
    stepSeconds += seconds;
    // The leaders follow the animation in this step only; afterwards they keep their last place,
    // where the glow is set.
    if (step == MOVE_UNIT && animation)
        followers.follow(*animation);
    else if (step == SCORE_UP)
        countScores(seconds);
    // Messages wait for taps, so no limit applies from there on. If countScores() has just moved
    // on, goOn() has set the clock back to 0 and this can't advance a second time.
    if (step < MESSAGE_INFO && stepSeconds > LONGEST_STEP)
        goOn();
}

void BikeDeathPartyResultScene::onEvent(const char* event, Callback handler)
{
    // Without an animation the handler is dropped, so a step that relies on an event needs another
    // way to end.
    if (animation)
        animation->getAnimation().AddEventHandler(event, std::move(handler));
}

// The step ends at the event, or at once when the animation has no such part.
void BikeDeathPartyResultScene::playScene(const char* label, const char* endEvent)
{
    // Registered before playing, so an event at the very start isn't missed. If the part can't be
    // played, the handler stays behind but is harmless, as its step is over.
    onEvent(endEvent, whenDone());
    if (!playLabel(animation, "scene", label))
        goOn();
}

void BikeDeathPartyResultScene::stateFadeInBg()
{
    Node* background = layout->child(BACKGROUND);
    // Made transparent before it is made visible, so it doesn't flash up before the fade.
    background->setOpacity(0);
    background->setVisible(true);
    background->runAction(sequence({ fadeIn(1), call(whenDone()) }));
}

void BikeDeathPartyResultScene::stateMoveUnit()
{
    animation = QAVNode::create(assetPath(token, Resources::QAV::DeathPartyResult));
    // boards and medals stay empty too. The later steps test for that and pass on, so the result
    // still reaches its scores and messages.
    if (!animation)
        return goOn();
    animation->setPosition({ 0, layout->getContentSize().height });
    layout->addChild(animation, ANIMATION);
    boards.emplace(animation, duel);
    medals.emplace(token, layout, animation, duel, verdict);
    // All handlers have to be in place before playScene() starts the part that sends these events.
    onEvent("showName", [this] { showNames(); });
    onEvent("UnitCollisionSound", [this] { playEffect(token, Resources::Sound::Tamashiiget02); });
    playScene("start", "showScore");
}

void BikeDeathPartyResultScene::showNames()
{
    layout->setChildrenVisible({ MY_NAME, ENEMY_NAME }, true);
    if (!boards)
        return;
    for (const Side side : { Side::MY, Side::ENEMY }) {
        // Grade and streak are shown as they were before the duel; showStreaks() and
        // stateGradeUp() change them later.
        boards->setGradeQav(side, duel.getBefore(side).grade);
        boards->setMedalBoadQav(side);
        boards->setContinuousWinNumQav(side, duel.getBefore(side).wins);
    }
}

void BikeDeathPartyResultScene::stateScoreUp()
{
    // init() hid the name, so its visibility tells whether the "showName" event has come. If it
    // hasn't, through a missing animation or the time limit, the names are caught up on here.
    if (!layout->child(MY_NAME)->isVisible())
        showNames();
    layout->setChildrenVisible({ MY_SCORE, ENEMY_SCORE }, true);
    scores[0] = RollingNumber(duel.current->getMyScore(), RollingNumber::Pace::Even, COUNT_SECONDS);
    scores[1] = RollingNumber(duel.current->getOtherScore(), RollingNumber::Pace::Even, COUNT_SECONDS);
    ticking = ManagedSound::loop(MenuSound::getCountUpSound());
}

void BikeDeathPartyResultScene::countScores(float seconds)
{
    for (int side = 0; side < 2; ++side) {
        scores[side].advance(seconds);
        layout->write(SCORES[side], NumberUtil::getNumberStringWithCommas(scores[side].getValue()));
    }
    // Must follow the loop, which writes the opponent's "0" anew each frame. Only a zero score
    // together with one of these two results becomes "--"; a zero from a duel that was played
    // stays "0".
    const int other = duel.current->getOtherResult();
    if (duel.current->getOtherScore() == 0 && (other == DuelRecords::CLOSED || other == DuelRecords::DECLINED))
        layout->write(ENEMY_SCORE, "--");

    // Replacing the looped sound with an empty one ends it. One long frame can meet both
    // conditions, so this comes before goOn().
    if (stepSeconds >= COUNT_SECONDS)
        ticking = {};
    if (stepSeconds >= SCORES_STAY_UNTIL)
        goOn();
}

void BikeDeathPartyResultScene::stateJudge()
{
    playEffect(token, Resources::Sound::Tamashiiget07);
    playScene("showResult", "showResultFinish");
    stampResults();
}

void BikeDeathPartyResultScene::stampResults() const
{
    // A win by default overrides the player's own code, while the opponent's stamp still comes
    // from the table, such as "decline" for 6.
    const std::string mine = duel.isWinByDefault() ? "winByDefault" : getStamp(MY_STAMPS, duel.current->getMyResult());
    stopAtLabel(animation, "myResultType", mine);
    stopAtLabel(animation, "enemyResultType", getStamp(ENEMY_STAMPS, duel.current->getOtherResult()));
}

// The animation plays on by itself meanwhile.
void BikeDeathPartyResultScene::stateUnitGlow()
{
    // No new part is played here: these events come from the one that stateJudge() started.
    onEvent("startMoveMedal", whenDone());
    onEvent("hideResult", [this] {
        for (const int tag : { MY_NAME, ENEMY_NAME, MY_SCORE, ENEMY_SCORE })
            layout->child(tag)->runAction(fadeOut(0.25f));
    });
    showStreaks();

    // Without a win for the player, the opponent's leader is the one lit up. Either leader may be
    // null for want of a picture.
    if (Sprite* winner = leaders[verdict.isWin ? 0 : 1])
        lightUp(*winner);
    if (Sprite* loser = leaders[verdict.isWin ? 1 : 0])
        darken(*loser);
    // onEvent() has dropped both handlers in this case, so nothing else would end the step before
    // the time limit.
    if (!animation)
        goOn();
}

void BikeDeathPartyResultScene::lightUp(Sprite& winner)
{
    const auto light = addSilhouette(&winner, Color::WHITE);
    light->runAction(sequence({ easeOut(fadeOut(GLOW_SECONDS), RATE), removeSelf() }));
    winner.runAction(easeOut(scaleTo(GLOW_SECONDS, 1.1f), RATE));
    if (const auto glow = QAVNode::create(assetPath(token, Resources::QAV::DeathPartyUnitGlow))) {
        glow->setPosition(winner.getPosition());
        // The handler holds a plain pointer, since a Ref kept inside the glow's own animation
        // would keep the glow alive for good. The layout owns it until then.
        glow->getAnimation().AddEventHandler("end", [shown = glow.get()] { shown->removeFromParent(); });
        layout->addChild(glow, GLOW);
    }
}

// The winner's grows, and the loser's ends. A win by default changes neither.
void BikeDeathPartyResultScene::showStreaks() const
{
    if (!boards || duel.isWinByDefault())
        return;
    const Side winner = verdict.isWin ? Side::MY : Side::ENEMY;
    const Side loser = verdict.isWin ? Side::ENEMY : Side::MY;
    // A winner with 3 wins before now shows 4; one with none keeps what showNames() has set.
    if (const int wins = duel.getBefore(winner).wins; wins > 0)
        boards->setContinuousWinNumQav(winner, wins + 1);
    if (duel.getBefore(loser).wins > 1)
        boards->hideStreak(loser);
}

void BikeDeathPartyResultScene::stateGradeUp()
{
    // isSkipped() looks only at the verdict, and the handlers below use boards unchecked.
    if (!boards)
        return goOn();
    onEvent("changeGrade", [this] {
        // The player's new grade is read from the status after the duel; the opponent's is
        // reckoned as the old one plus one, so 4 becomes 5, on both front and back.
        boards->setGradeQav(Side::MY, duel.status->getGrade());
        playEffect(token, Resources::Sound::Success03);
    });
    onEvent("enemyChangeGrade", [this] {
        for (const bool isFront : { false, true })
            boards->setGradeQav(Side::ENEMY, duel.getBefore(Side::ENEMY).grade + 1, isFront);
        playEffect(token, Resources::Sound::Success03);
    });
    // This only starts the closing part. The step itself ends at "gradeUpEnd" or
    // "enemyGradeUpEnd".
    onEvent("changeGradeEnd", [this] { playLabel(animation, "scene", "gradeUpFinish"); });
    onEvent("enemyChangeGradeEnd", [this] { playLabel(animation, "scene", "enemyGradeUpFinish"); });

    // The front must show the old grade when the part begins; "enemyChangeGrade" then replaces it.
    if (!verdict.isWin)
        boards->setGradeQav(Side::ENEMY, duel.getBefore(Side::ENEMY).grade, true);
    if (verdict.silver == DuelVerdict::Silver::REVERSE) {
        for (const Side side : { Side::MY, Side::ENEMY })
            boards->setMedalBoadQav(side, true);
    }
    if (verdict.isWin)
        playScene("gradeUp", "gradeUpEnd");
    else
        playScene("enemyGradeUp", "enemyGradeUpEnd");
}

void BikeDeathPartyResultScene::stateMessageInfo()
{
    messages.play(
        token, *this, getDuelNews(duel, verdict, DeathPartyResult::getInstance()->getGetRewardIds()), whenDone());
}

// The way on

bool BikeDeathPartyResultScene::onTouched()
{
    // Taps before the messages are not taken, so the steps before them can't be cut short.
    if (step == MESSAGE_INFO)
        messages.tap();
    else if (step == END)
        leave();
    else
        return false;
    return true;
}

void BikeDeathPartyResultScene::leave()
{
    // Set first, because the bonus scene opens through a callback and this scene may still receive
    // taps until then. In LEFT they are ignored, so it is left only once.
    step = LEFT;
    const auto* result = DeathPartyResult::getInstance();
    const bool isPaid = result->getBonusSc1() != 0 || result->getBonusRankExp() != 0 || result->getBonusUnitExp() != 0;
    // Both are needed: with a bonus but an opponent's streak of just 1, the way leads straight
    // out.
    if (isPaid && duel.getBefore(Side::ENEMY).wins > 1)
        showBonus();
    else
        leaveDuelResult(duel.beforeCurrent->isHost(), onFinished);
}

void BikeDeathPartyResultScene::showBonus()
{
    openScreen(this, filesOf<BikeDeathPartyResultBonusScene>(), [this](const AssetToken& bonusToken) {
        // onFinished is copied, not moved, because the fallback below needs it when the bonus
        // scene can't be created.
        const auto bonus = BikeDeathPartyResultBonusScene::create(bonusToken, onFinished);
        if (!bonus)
            return leaveDuelResult(duel.beforeCurrent->isHost(), onFinished);
        bonus->setSkipReboot(getSkipReboot());
        bonus->startAnimation();
        Director::getInstance().replaceScene(bonus);
    });
}

}
