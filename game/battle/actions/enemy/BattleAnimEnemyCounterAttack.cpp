/*
 * Plays an enemy's counter shot by polling: each update returns true while its step still has
 * something to show. The subject step plays the counter animation, waits for its "end" event
 * through `subjectEffect` and then fires the muzzle flash. The bullet step flies the bullet while
 * a blocker may be reacting, and `getImpact` supplies the look and sound of the hit. All of them
 * take their files from the same row of `SHOTS`, found from the acting enemy's element.
 */
#include "game/battle/actions/enemy/BattleAnimEnemyCounterAttack.h"

#include "game/assets/assetPath.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"

namespace korvan {

using enum BattleAnimState;

namespace {

using Animation = Resources::QAV;
using Sound = Resources::Sound;

struct Shot {
    Animation muzzle;
    Animation bullet;
    Animation hit;
    Sound sound;
};

// By element.
constexpr Shot SHOTS[] = {
    { Animation::SkillAttackShootFire, Animation::BulletFire1, Animation::AttackFire1, Sound::AttFire },
    { Animation::SkillAttackShootWater, Animation::BulletWater1, Animation::AttackWater1, Sound::AttWater },
    { Animation::SkillAttackShootForest, Animation::BulletForest1, Animation::AttackForest1, Sound::AttForest },
    { Animation::SkillAttackShootLight, Animation::BulletLight1, Animation::AttackLight1, Sound::AttLight },
    { Animation::SkillAttackShootDark, Animation::BulletDark1, Animation::AttackDark1, Sound::AttDark },
};

// An enemy of any other element shoots plain light.
const Shot& getShot(const BikeBattleAction& action)
{
    // The element is used as the row number, so the rows must stay in the order of `Element`. A
    // negative value becomes a huge one in the cast and so fails the bound check too, ending at
    // the light row.
    const auto element = static_cast<size_t>(action.getSubjectEnemy()->getElement());
    return SHOTS[element < std::size(SHOTS) ? element : static_cast<size_t>(Element::LIGHT)];
}

}

void BattleAnimEnemyCounterAttack::getRequiredAssets(AssetNames& files)
{
    // Being static, this has no action to ask for an element, so it lists the files of every row.
    addAssets(files, Animation::Counter, Sound::Counter);
    for (const Shot& shot : SHOTS)
        addAssets(files, shot.muzzle, shot.bullet, shot.hit, shot.sound);
}

bool BattleAnimEnemyCounterAttack::updateSubject(float)
{
    if (subjectEffect.start()) {
        hideAuras();
        unitEffectLayer->playSkillEffect(enemyLayer->getEnemySpriteDefaultPosition(),
            Resources::getPath(Animation::Counter), { "end" }, 1, true, finisherOf(subjectEffect));
        playActionSound(Resources::getPath(Sound::Counter));
    }
    if (!subjectEffect.isFinished)
        return true;

    unitEffectLayer->playSkillEffect(getEnemyNearPoint(), { Resources::getPath(getShot(*action).muzzle) }, 1);
    return false;
}

bool BattleAnimEnemyCounterAttack::updateBullet(float seconds)
{
    if (step(BULLET).begin()) {
        calcBlock();
        loadBullets({ Resources::getPath(getShot(*action).bullet) });
        callBlocker();
    }
    step(BULLET).elapsed += seconds;
    // Updated before the return, because `||` would skip the blocker for as long as the bullets
    // fly.
    const bool isBlocking = updateBlocker();
    return updateStraightBullets() || isBlocking;
}

BattleAnimEnemyCounterAttack::Impact BattleAnimEnemyCounterAttack::getImpact() const
{
    const Shot& shot = getShot(*action);
    return { .effects = { Resources::getPath(shot.hit) }, .sound = Resources::getPath(shot.sound) };
}

}
