/*
 * Sends motes of light from a collected sphere to the bars it fills. playGotEnergy picks the
 * targets and send gives each one a hidden mote from a fixed pool, if one is left. update moves
 * the visible motes along their curves; an arriving mote is hidden, which frees it, and arrive
 * then lights the face and its spark. The layer owns the nodes, and the vectors hold plain
 * pointers to them, so the layer has to outlive their use.
 */
#include "game/battle/hud/effects/SphereEnergy.h"

#include "engine/graphics/nodes/SpriteBatchNode.h"
#include "game/assets/assetPath.h"
#include "game/base/Random.h"
#include "game/battle/hud/BikeBattleAnimation.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr size_t MOTE_COUNT = 64;
constexpr size_t FACE_COUNT = 6;
constexpr float SPARK_SECONDS = 0.4f;
constexpr float PULSE_PERIOD = 0.24f;
constexpr float SMALLEST_SCALE = 0.33f;
constexpr float BENDS[] = { -1, 0, 1, 0.5f, -0.5f };
constexpr float LENGTH_OF_FULL_BEND = 2000;

}

void SphereEnergySprite::playMoveToActionBar(int index, Point from, Point to)
{
    Random& random = *Random::getInstance();
    const Point across{ to.y - from.y, to.x - from.x };
    // Longer flights bend more. Over a distance of 1000 a bend of 0.5 becomes 0.25, which moves
    // the control point 250 away from the middle.
    const float bend = BENDS[random.getRandomInt(0, std::ssize(BENDS) - 1)] * across.length() / LENGTH_OF_FULL_BEND;
    targetIndex = index;
    start = from;
    control = (from + to) / 2 + across * bend;
    end = to;
    time = 0;
    // A phase from 0 to 0.23, just short of one period, keeps motes that start together from
    // pulsing together.
    pulsePhase = static_cast<float>(random.getRandomInt(0, 23)) / 100;
    setVisible(true);
    // A step of 0 puts the mote at its start, so it is not seen where its last flight ended.
    updateSphereEnergySprite(0);
}

bool SphereEnergySprite::updateSphereEnergySprite(float seconds)
{
    time += seconds;
    // Runs from 1 down to 0 and back within a period. At 0.12 seconds it is 0 and the scale 0.33;
    // at 0.06 it is 0.5 and the scale 0.665.
    const float pulse = std::abs(std::fmod(pulsePhase + time, PULSE_PERIOD) / PULSE_PERIOD * 2 - 1);
    setScale(std::lerp(SMALLEST_SCALE, 1.f, pulse));

    // A cubic curve whose first two points are the start, eased in.
    const float progress = std::min(time / BikeBattleAnimation::ENERGY_UPDATE_ACTION_BAR_DURATION, 1.f);
    const float t = progress * progress;
    setPosition(start + (control - start) * (3 * (1 - t) * t * t) + (end - start) * (t * t * t));
    // std::min hands back exactly 1 once the time is up, so the comparison needs no tolerance.
    return progress == 1;
}

void SphereEnergy::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Image::SphereEnergy, Resources::QAV::ChargeEnergy);
}

SphereEnergy::SphereEnergy(const AssetToken& token, Node& layer)
{
    // Both vectors stay empty, and the other methods then find nothing to send or step.
    if (UserSettings::isBattleLightweightMode())
        return;
    const auto batch = SpriteBatchNode::create(assetPath(token, Resources::Image::SphereEnergy), MOTE_COUNT);
    if (!batch)
        return;

    layer.addChild(batch);
    while (motes.size() < MOTE_COUNT) {
        const auto mote = make<SphereEnergySprite>();
        mote->showWholeTexture(batch->getTexture());
        mote->setVisible(false);
        batch->addChild(mote);
        motes.push_back(mote);
    }
    while (barEffects.size() < FACE_COUNT) {
        const auto spark = createEffect(token, Resources::QAV::ChargeEnergy);
        // The list may end up shorter than the number of faces, which is why arrive checks it
        // separately.
        if (!spark)
            break;
        spark->setVisible(false);
        layer.addChild(spark);
        barEffects.push_back({ spark });
    }
}

void SphereEnergy::playGotEnergy(const BikeHudLayer& hud, Point from, Element element)
{
    if (element == Element::HEAL)
        return send(SphereEnergySprite::HP_BAR, from, hud.getHpBarEndPosition());

    const BikeUnits& units = BikeState::getInstance()->getUnits();
    // Every unit that gains from the element gets a mote of its own, so one sphere can take
    // several from the pool.
    for (int index = 0; index < std::ssize(units); ++index) {
        if (units[index]->getAgilityByElement(element) > 0)
            send(index, from, hud.getSphereDstPosition(index));
    }
}

void SphereEnergy::send(int index, Point from, Point to)
{
    if (const auto free = std::ranges::find_if_not(motes, &Node::isVisible); free != motes.end())
        (*free)->playMoveToActionBar(index, from, to);
}

void SphereEnergy::update(const BikeHudLayer& hud, float seconds)
{
    for (SphereEnergySprite* mote : motes) {
        // The mote keeps the target point it was sent to, while a spark below follows its bar at
        // each update.
        if (mote->isVisible() && mote->updateSphereEnergySprite(seconds)) {
            mote->setVisible(false);
            arrive(hud, mote->getTargetIndex());
        }
    }
    // Runs after the motes, so a spark lit in this update is placed before it can be seen at an
    // old position.
    for (int index = 0; auto& [spark, secondsLeft] : barEffects) {
        if (spark->isVisible()) {
            spark->update(seconds);
            spark->setPosition(hud.getSphereDstPosition(index));
            spark->setVisible((secondsLeft -= seconds) >= 0);
        }
        ++index;
    }
}

void SphereEnergy::arrive(const BikeHudLayer& hud, int index)
{
    // HP_BAR is -1 and turns into a huge number here, so it fails the range check: the HP bar has
    // no face to light.
    const auto face = static_cast<size_t>(index);
    if (face >= hud.getFaceNodes().size())
        return;
    hud.getFaceNodes()[face]->playSphere();
    if (face < barEffects.size()) {
        barEffects[face].spark->setVisible(true);
        // A second mote that arrives while the spark is lit only renews its time.
        barEffects[face].secondsLeft = SPARK_SECONDS;
    }
}

}
