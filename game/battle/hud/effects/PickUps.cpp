/*
 * Shows what a beaten enemy leaves behind and what a treasure box adds. playEnemyDeadEffect starts
 * a sequence in which each part triggers the next: the burst, a wait, the coins, then the soul.
 * Boxes take their own way through waitingBoxes. Coins, soul and treasure share play, which runs
 * an animation and changes its number from the old count to the new one at an event. Nothing moves
 * unless update is called.
 */
#include "game/battle/hud/effects/PickUps.h"

#include "engine/actions/Actions.h"
#include "engine/scene/View.h"
#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;

namespace {

using Effect = Resources::QAV;
using Sound = Resources::Sound;

constexpr Point DEFEAT_OFFSET{ 0, 150 };
constexpr float WAIT_SECONDS = 1;

struct Rarity {
    std::string_view label;
    Sound sound;
};
constexpr int PLAINEST_RARITY = 2;
constexpr Rarity RARITIES[] = {
    { "rare1", Sound::Tamashiiget01 },
    { "rare2", Sound::Tamashiiget02 },
    { "rare3", Sound::Tamashiiget03 },
    { "rare4", Sound::Tamashiiget04 },
};

Point getTopLeft()
{
    return { 0, visibleSize().height };
}

int countEarlierSouls(const BikeState& state)
{
    // Looks only at as many enemies from the front of the list as battles are counted; the soul
    // now being won is added by playGetTamashii.
    const auto beaten = state.getQuest()->getEnemies() | std::views::take(state.getBattleCount());
    return static_cast<int>(
        std::ranges::count_if(beaten, [](auto& enemy) { return !enemy->getDropUnitMasterId().empty(); }));
}

}

void PickUps::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Effect::Destroy, Effect::GetShizuku, Effect::GetSoul, Effect::GetSphere, Sound::Shizukuicon,
        Sound::Tamashiiicon, Resources::Font::Num02);
    for (const Rarity& rarity : RARITIES)
        addAssets(names, rarity.sound);
}

void PickUps::playEnemyDeadEffect(Point position, int soulRarity, int dropCount)
{
    if (const auto& sounds = BikeState::getInstance()->getQuest()->getSoundProxy())
        sounds->playEnemyVanish();

    const auto playSoul = [this, soulRarity] {
        if (soulRarity > 0)
            playGetTamashii(soulRarity);
    };
    // The soul is handed on as the end callback of the coins, so the two never overlap here.
    // Without coins it starts straight away.
    const auto playBoth = [this, dropCount, playSoul] {
        if (dropCount > 0)
            playGetShizuku(dropCount, playSoul);
        else
            playSoul();
    };
    // Drops still waiting from an enemy beaten just before are given up, so they cannot start in
    // the middle of this burst.
    waitForDrops.clear();
    QAVNode* burst = defeat.play(layer, createEffect(token, Effect::Destroy), position + DEFEAT_OFFSET, 1,
        [this, playBoth] { waitForDrops.start(&layer, actions::after(WAIT_SECONDS, playBoth)); });
    if (burst)
        burst->setScale(2);
}

void PickUps::playGotTreasureBox(Point position)
{
    // Whether to wait is decided now, not when the box is due. Even with no wait, the box is
    // started by waitingBoxes and not within this call.
    waitingBoxes.registerAction(
        &layer, actions::after(isPlaying() ? WAIT_SECONDS : 0, [this, position] { playTreasure(position); }));
}

bool PickUps::isPlaying() const
{
    return drop.effect.isPlaying() || soul.effect.isPlaying() || treasure.effect.isPlaying();
}

void PickUps::update(float seconds)
{
    // The wait is stepped before the burst, so a wait that begins as the burst ends is not
    // shortened by the same update.
    waitForDrops.step(seconds);
    defeat.step(seconds);
    waitingBoxes.update(seconds);
    bursts.step(seconds);
    for (PickUp* pickUp : { &drop, &soul, &treasure }) {
        pickUp->effect.step(seconds);
        // The label is a child of the layer and not of the animation, so it has to be placed after
        // each step to ride along with the movie.
        syncSpriteWithQAVMovie(pickUp->count, pickUp->effect.findMovie("count"), getTopLeft());
    }
}

QAVNode* PickUps::play(PickUp& pickUp, const Kind& kind, int before, int after, std::function<void()> onEnd)
{
    QAVNode* effect = pickUp.effect.play(layer, createEffect(token, kind.file), getTopLeft(), 0, std::move(onEnd));
    if (!effect)
        return nullptr;
    effect->scaleForHeight(visibleSize().height);
    playLabel(effect, kind.movie, kind.label);

    // Made at first use and then kept for later pick-ups; z 1 puts it in front of the animation at
    // 0.
    if (!pickUp.count) {
        pickUp.count = Label::create();
        pickUp.count->setBitmapFont(assetPath(token, Resources::Font::Num02));
        pickUp.count->setVisible(false);
        layer.addChild(pickUp.count, 1);
    }
    pickUp.count->setString(std::to_string(before));
    // The callers pass a temporary Kind, so the sound is copied. The PickUp is held by reference
    // and has to be a member that outlives the animation.
    effect->getAnimation().AddEventHandler("setItemCount", [this, &pickUp, after, sound = kind.countSound] {
        pickUp.count->setString(std::to_string(after));
        if (sound)
            playEffect(token, *sound);
    });
    return effect;
}

void PickUps::playGetShizuku(int count, std::function<void()> onEnd)
{
    // With 120 coins and a drop of 5 the label reads 120, then 125 at the event.
    const int coins = BikeState::getInstance()->getSc1();
    play(
        drop, { Effect::GetShizuku, "getShizuku", "show", Sound::Shizukuicon }, coins, coins + count, std::move(onEnd));
}

void PickUps::playGetTamashii(int rarity)
{
    const int souls = countEarlierSouls(*BikeState::getInstance());
    QAVNode* effect = play(soul, { Effect::GetSoul, "getSoul", "show", Sound::Tamashiiicon }, souls, souls + 1);
    if (!effect)
        return;

    // Rarity 2 gives "rare1" and 5 gives "rare4"; 1 and 6 are held to those same ends. The table
    // is static, so the handler below may keep a reference into it.
    const Rarity& look = RARITIES[std::clamp<int>(rarity - PLAINEST_RARITY, 0, std::size(RARITIES) - 1)];
    stopAtLabel(effect, "soul", look.label);
    effect->getAnimation().AddEventHandler("showRarity", [this, effect, &look] {
        playLabel(effect, "rarity", look.label);
        playEffect(token, look.sound);
    });
}

void PickUps::playTreasure(Point position)
{
    bursts.play(layer, createEffect(token, Effect::GetSphere), position);
    // Counted even if the animation cannot be made, so that the next box shows the right number.
    ++treasureCount;
    play(treasure, { Effect::GetItemMark, "effect", "get" }, treasureCount - 1, treasureCount);
}

}
