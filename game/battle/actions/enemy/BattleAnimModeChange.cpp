/*
 * Turns the enemy into its next form while keeping picture and rules apart. The subject step lets
 * the sprite sink to rest, zooms in and runs a `PictureSwap`, whose events drive the circle, the
 * shaking, the sounds and the zoom out. Only the target step exchanges the enemies, carrying buffs
 * over and, for a named form, the share of HP. `findNewEnemy` is asked at several points and must
 * give the same enemy each time, so the phase number may change only after the last of them.
 */
#include "game/battle/actions/enemy/BattleAnimModeChange.h"

#include "game/battle/actions/swap/formChange.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/playMusic.h"

namespace korvan {

using namespace engine;
using enum BattleAnimState;

namespace {

struct Kind {
    SkillEffectType effect;
    EnemySkillType type; // a skill of any other is only shown
    bool showsNewForm; // else the old one stays until the enemies are exchanged
};

constexpr Kind KINDS[] = {
    { SkillEffectType::MODE_CHANGE_CUT_IN, EnemySkillType::MODE_CHANGE_CUT_IN, false },
    { SkillEffectType::MODE_CHANGE_STAY, EnemySkillType::MODE_CHANGE_STAY, true },
    { SkillEffectType::MODE_CHANGE_SWITCH, EnemySkillType::MODE_CHANGE_SWITCH, true },
};

const Kind& kindOf(const EnemySkillMaster& skill)
{
    // The skill's effect type must be in the table, as the result is used without a check. A new
    // kind of mode change needs its row first.
    return *std::ranges::find(KINDS, skill.getEffectType(), &Kind::effect);
}

std::shared_ptr<BikeEnemy> findOrListed(const auto& enemies, const auto& key)
{
    // A key without an entry falls back on the quest's own enemy for the current battle, which
    // must exist, since `at` throws otherwise.
    const auto found = enemies.find(key);
    return found != enemies.end() ? found->second : battle().getQuest()->getEnemies().at(battle().getBattleCount());
}

// The same share of its maximum, rounded up so that whatever lived lives on.
int carryHpOver(const BikeEnemy& from, const BikeEnemy& to)
{
    // With 100 of 300 HP and a new maximum of 1000, this gives (100 * 1000 + 299) / 300 = 334, and
    // 1 of 300 with a new maximum of 100 still gives 1. HP above the old maximum counts as full, a
    // maximum below 1 can't cause a division by zero, and 64 bits keep the product from
    // overflowing.
    const int64_t oldMax = std::max(from.getMaxHp(), 1);
    return static_cast<int>((std::min<int64_t>(from.getHp(), oldMax) * to.getMaxHp() + oldMax - 1) / oldMax);
}

// The two may be the same enemy.
void carryBuffsOver(const BikeEnemy& from, BikeEnemy& to)
{
    // A copy, taken before the removal: if both are the same enemy, a reference would be left with
    // nothing to add back.
    const BikeBuffs buffs = from.getBuffs();
    to.removeAllBuff();
    for (const auto& buff : buffs)
        to.addBuff(buff);
    if (battle().isRaidQuest())
        to.setDebuffHitCountMap(from.getDebuffHitCountMap());
}

}

bool BattleAnimModeChange::updateSubject(float seconds)
{
    if (requestNovel(NovelTiming::BeforeZoom))
        return true;
    if (sinking.start())
        startSinking();
    // Holds the step back until the sprite has sunk. Once the step has begun, further actions on
    // the sprite no longer delay it.
    if (step(SUBJECT).phase == Step::NOT_STARTED && actionUpdater.getActionCount(enemyLayer->getEnemySprite()) > 0)
        return true;

    if (step(SUBJECT).begin()) {
        announceSkill();
        zoomInTo(getEnemyNearPoint(), ZOOM_IN_DURATION, ZOOM_IN_SCALE, false);
    }
    if (updateZoom(seconds))
        return true;
    if (subjectEffect.start())
        startSwap();
    if (swap && swap->update())
        return true;

    startZoomOut();
    return false;
}

void BattleAnimModeChange::startSinking()
{
    enemyLayer->setFloatEnabled(false);
    // Covers an action that is dropped halfway; in the normal course `updateTarget` turns the
    // floating on again.
    undoWhenDropped([enemies = Ref(enemyLayer)] { enemies->setFloatEnabled(true); });
    constexpr Point REST = BikeEnemyLayer::SPRITE_POSITION;
    // The second argument is how far the picture is above its rest at this moment, as it may be
    // caught anywhere in its floating.
    if (Sprite* picture = enemyLayer->getEnemySprite())
        actionUpdater.registerAction(picture, formChange::sinkTo(REST, picture->getPositionY() - REST.y));
}

void BattleAnimModeChange::startSwap()
{
    const auto next = findNewEnemy();
    const auto unit = next->getSrcEnemy()->getUnitMaster();
    const Point origin = enemyLayer->getEnemySpriteDefaultPosition();
    // An enemy without a unit master counts as having a normal picture.
    const auto placeAfter = [origin, isBig = unit && unit->getIsBigImage()](Size picture) {
        // The layer's place for a picture of that size, shifted by as much as the enemy now stands
        // away from the layer's usual spot.
        return origin + BikeEnemyLayer::getUnitSpritePosition(picture, isBig) - BikeEnemyLayer::SPRITE_POSITION;
    };

    swap = PictureSwap::play(*unitEffectLayer, assetToken,
        {
            .files = getSkill().getQavSubjectPathList(),
            .figure = enemyLayer->getEnemySprite(),
            .origin = origin,
            .beforePicture = action->getSubjectEnemy()->getImagePath(),
            .afterPicture = kindOf(getSkill()).showsNewForm ? next->getImagePath() : "",
            .placeAfter = placeAfter,
            .isMirrored = true,
            .events = { "hideCircleBefore", "showCircleAfter", "showUnitAfter", "startZoomOut", "shake", "sound1",
                "sound2", "sound3", "sound4", "sound5" },
            .onEvent = [this](const std::string& event) { onSwapEvent(event); },
        });
}

void BattleAnimModeChange::onSwapEvent(const std::string& event)
{
    // The digit at the end of a sound event gives the index: "sound1" plays entry 0 and "sound5"
    // entry 4. "showUnitAfter" has no branch of its own and is what arrives at the last one, where
    // only a change of the "stay" kind tells the battle script.
    if (event == "hideCircleBefore")
        enemyLayer->playEnemyCircleHideAnimation();
    else if (event == "showCircleAfter")
        enemyLayer->playEnemyCircleShowAnimation(findNewEnemy()->getElement());
    else if (event == "startZoomOut")
        startZoomOut();
    else if (event == "shake")
        hudLayer->shakeBig();
    else if (event.starts_with("sound"))
        playSkillSound(event.back() - '1');
    else if (getSkill().getEffectType() == SkillEffectType::MODE_CHANGE_STAY)
        BattleScript::ofRun().onEnemyChanged(*hudLayer);
}

void BattleAnimModeChange::startZoomOut()
{
    // Both the "startZoomOut" event and the end of the subject step come here, so the camera pulls
    // back once, even if the animation never sends the event.
    if (zoomingOut.start())
        zoomOut(ZOOM_OUT_DURATION);
}

bool BattleAnimModeChange::updateTarget(float)
{
    Step& target = step(TARGET);
    if (target.isDone())
        return false;
    // The first call only begins the step; the exchange happens on the next one.
    if (target.begin())
        return true;

    swap = nullptr;
    // A skill can borrow the look of a mode change without being one; then the enemy stays who it
    // was.
    if (getSkill().getType() == kindOf(getSkill()).type)
        changeEnemy();
    enemyLayer->setFloatEnabled(true);
    finishSkill();
    cleanup();
    return target.continueWhile(false);
}

std::shared_ptr<BikeEnemy> BattleAnimModeChange::findNewEnemy() const
{
    const BikeQuest& quest = *battle().getQuest();
    // Phases count down: in phase 3 the next enemy is listed under 2.
    if (action->getIsChangeHpPhase())
        return findOrListed(quest.getHpPhaseEnemies(), battle().getPhaseNum() - 1);
    return findOrListed(quest.getModeChangeEnemies(), entryOf(getSkill().getSubValueStringList(), 0));
}

void BattleAnimModeChange::changeEnemy() const
{
    const auto old = battle().getCurrentEnemy();
    // Has to come before the phase number is lowered below, or it would find the enemy one phase
    // further on.
    const auto next = findNewEnemy();
    next->setAnimating(true);
    if (action->getIsChangeHpPhase()) {
        battle().setPhaseNum(battle().getPhaseNum() - 1);
    } else {
        // Only a named form inherits the share of HP; the enemy of a new phase keeps the HP it
        // comes with.
        next->setHp(carryHpOver(*old, *next));
        battle().setIsModeChangeEnemy(true);
        battle().setModeChangeEnemyId(entryOf(getSkill().getSubValueStringList(), 0));
    }
    carryBuffsOver(*old, *next);

    enemyLayer->showEnemy(next, false);
    hudLayer->dismissEnemyBars();
    hudLayer->showEnemyBars();
    const auto row = next->getSrcEnemy()->getFbsEnemyMaster();
    if (playMusic(assetToken, row.bgm_master_id(), row.bgm_path()))
        battle().setPrefferedBgmType(BikeState::PrefferedBgm::ENEMY);
    battle().setModeChangeCount(battle().getModeChangeCount() + 1);
    battle().setRequiresSave(true);
}

}
