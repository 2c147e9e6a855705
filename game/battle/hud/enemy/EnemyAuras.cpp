/*
 * Makes each of an enemy's two auras when it is first shown, and from then on switches its
 * visibility and moves it. The auras become children of the enemy's node, and what is kept here is
 * a bare pointer to each. So forget has to follow when that node goes, before another call touches
 * them; the next show then makes new ones.
 */
#include "game/battle/hud/enemy/EnemyAuras.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/battle/hud/BikeUnitLayerBase.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;
using Animation = Resources::QAV;

namespace {

constexpr float LONG_DISTANCE_SIZE = 3;

// An empty node stands in for a missing file, which is then not asked for again in every frame.
Node* addAura(Node& enemy, Ref<Node> aura, float size)
{
    if (!aura)
        aura = Node::create();
    // The scale and the node's place in the enemy are set once, here; the position is left to the
    // show methods.
    aura->setScale(size);
    return enemy.add(aura, BikeUnitLayerBase::UNIT_Z);
}

}

void EnemyAuras::getRequiredContentAssets(AssetNames& files, const BikeAssetFeature& features)
{
    addAssets(files, Animation::EnemyAttackCharge);
    // The conditions match what the show methods can ask for: the larger charge aura and the
    // interrupt aura are listed only if their feature is available.
    if (features.getFeatureAvailable(BikeAssetFeature::LONG_DISTANCE))
        addAssets(files, Animation::EnemyAttackCharge2);
    if (features.getFeatureAvailable(BikeAssetFeature::INTERRUPT_SKILL))
        addAssets(files, Animation::EnemyInterruptCharge, Resources::Sound::InterruptUp);
}

void EnemyAuras::showCharge(Node& enemy, Point place, bool isLongDistance)
{
    // isLongDistance counts only when the aura is made. Until forget is called, later calls show
    // the same one again, whatever they pass.
    if (!charge)
        charge = isLongDistance ? addAura(enemy, createEffect(token, Animation::EnemyAttackCharge2), LONG_DISTANCE_SIZE)
                                : addAura(enemy, createEffect(token, Animation::EnemyAttackCharge), SIZE);
    charge->setVisible(true);
    charge->setPosition(place);
}

void EnemyAuras::showInterrupt(Node& enemy, Point place)
{
    if (!interrupt) {
        const auto aura = createEffect(token, Animation::EnemyInterruptCharge);
        // The handler goes on before addAura, while a missing file can still be told from the
        // empty node that replaces it. It captures this object, which must therefore stay at its
        // address as long as the aura can send events.
        if (aura)
            aura->getAnimation().AddEventHandler("sound", [this] { playEffect(token, Resources::Sound::InterruptUp); });
        interrupt = addAura(enemy, aura, SIZE);
    }
    interrupt->setVisible(true);
    interrupt->setPosition(place);
}

void EnemyAuras::hideCharge()
{
    if (charge)
        charge->setVisible(false);
}

void EnemyAuras::hideInterrupt()
{
    if (interrupt)
        interrupt->setVisible(false);
}

void EnemyAuras::moveTo(Point place)
{
    // A hidden aura is moved as well; one that has not been made yet is skipped.
    for (Node* aura : { charge, interrupt }) {
        if (aura)
            aura->setPosition(place);
    }
}

// Though the method is const, the callback gets the nodes themselves and may change them.
void EnemyAuras::forEachVisible(const std::function<void(Node&)>& call) const
{
    for (Node* aura : { charge, interrupt }) {
        if (aura && aura->isVisible())
            call(*aura);
    }
}

}
