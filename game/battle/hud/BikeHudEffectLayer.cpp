/*
 * Runs the brief effects of a fight from one place. Each play method hands its request to a helper
 * in Effects, and updateHudEffectLayer then moves the helpers on, frame by frame. Most helpers
 * draw into a Steady node that undoes the layer's own movement, while heal labels are given the
 * layer itself and move with it. Damage labels are different: they are children of the HUD, and
 * this layer only holds, steps and finally removes them.
 */
#include "game/battle/hud/BikeHudEffectLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/battle/hud/BikeHudEffectDamageLabel.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/hud/effects/ChainCheer.h"
#include "game/battle/hud/effects/CountDown.h"
#include "game/battle/hud/effects/PickUps.h"
#include "game/battle/hud/effects/SphereEnergy.h"
#include "game/battle/hud/labels/HealLabel.h"
#include "game/ui/ZOrder.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int OVERLAY_Z = 1;

// For what belongs to the HUD: the camera of a fight moves the layer, but not what lies in here.
class Steady : public Node {
public:
    void visit(Renderer& renderer, const Transform& parentToWorld, bool parentMoved) override
    {
        // The correction depends on the layer's transform alone, so it is worked out again only
        // when parentMoved is set. It must come before Node::visit, or the children would be drawn
        // with the old place.
        if (parentMoved) {
            const Node& layer = *getParent();
            const Point cornerAtRest = getDesignAreaCenter() - getDesignArea().center();
            // The two scales cancel out: a layer at scale 2 gives 0.5 here, and 2 * 0.5 = 1. The
            // inverted transform does the same for the position, so that the layer's transform
            // brings this node's origin back to cornerAtRest.
            setScale(1 / layer.getScale());
            setPosition(layer.getNodeToParentTransform().inverted().apply(cornerAtRest));
        }
        Node::visit(renderer, parentToWorld, parentMoved);
    }
};

}

// Members are built in the order in which they are declared. The token, the layer and steady must
// stay above the helpers that take them.
struct BikeHudEffectLayer::Effects {
    void updateLabels(float seconds);

    const AssetToken token;
    Node& layer;
    Node& steady = *layer.add(make<Steady>(), OVERLAY_Z);
    SphereEnergy energy{ token, steady };
    ChainCheer chain{ token, steady };
    CountDown countDown{ token, steady };
    PickUps pickUps{ token, steady };
    HealLabel heal{ token, layer };
    // The Ref keeps a label alive while it is stepped here, whatever happens to its parent.
    std::vector<Ref<BikeHudEffectDamageLabel>> damageLabels; // children of the HUD
    EffectList overlays;
    ManualActionUpdater updater;
};

void BikeHudEffectLayer::Effects::updateLabels(float seconds)
{
    // Removal is tested before the step, so a label that finishes fading in this update leaves its
    // parent in the next one.
    std::erase_if(damageLabels, [seconds](const auto& label) {
        if (label->getAllowRemoveDamageLabel()) {
            label->removeFromParent();
            return true;
        }
        label->updateLabel(seconds);
        return false;
    });
    heal.update(seconds);
}

void BikeHudEffectLayer::getRequiredAssets(AssetNames& names)
{
    SphereEnergy::getRequiredAssets(names);
    PickUps::getRequiredAssets(names);
    BikeHudEffectDamageLabel::getRequiredAssets(names);
    addAssets(names, Resources::QAV::Chain2, Resources::QAV::ChainEnhanced, Resources::Font::NumRecovery02,
        Resources::Font::UIStroke);
}

void BikeHudEffectLayer::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    BikeHudEffectDamageLabel::getRequiredContentAssets(names, features);
    if (features.getFeatureAvailable(BikeAssetFeature::TREASURE_BOX))
        addAssets(names, Resources::QAV::GetItemMark);
    if (features.getFeatureAvailable(BikeAssetFeature::TIME_LIMIT))
        addAssets(names, Resources::QAV::TimeLimit, Resources::Sound::Tinnitus);
    if (features.getFeatureAvailable(BikeAssetFeature::MULTIPLAYER))
        addAssets(names, Resources::QAV::MultiChain, Resources::QAV::MultiChainEnhanced);
}

Ref<BikeHudEffectLayer> BikeHudEffectLayer::create(const AssetToken& token)
{
    return engine::create<BikeHudEffectLayer>(token);
}

// Both are defaulted here and not in the header, because unique_ptr can destroy Effects only where
// the struct is complete.
BikeHudEffectLayer::BikeHudEffectLayer() = default;
BikeHudEffectLayer::~BikeHudEffectLayer() = default;

bool BikeHudEffectLayer::init(const AssetToken& token)
{
    coverDesignArea(*this);
    effects = std::make_unique<Effects>(token, *this);
    return true;
}

// The HUD is dereferenced without a check, so it must not be null.
void BikeHudEffectLayer::updateHudEffectLayer(const BikeHudLayer* hud, float seconds)
{
    effects->chain.update(*hud, seconds);
    effects->pickUps.update(seconds);
    effects->updateLabels(seconds);
    effects->energy.update(*hud, seconds);
    effects->overlays.step(seconds);
    effects->countDown.updateCountDown(seconds);
    effects->updater.update(seconds);
}

// The label must not be null and must be added once: a second entry would step it twice in each
// update.
void BikeHudEffectLayer::addDamageLabel(BikeHudEffectDamageLabel* label)
{
    effects->damageLabels.emplace_back(label);
}

void BikeHudEffectLayer::hideDamageLabel()
{
    // This only sets a request in each label. They stay in the list until updateLabels finds them
    // removable.
    for (const auto& label : effects->damageLabels)
        label->endDamageLabel();
}

void BikeHudEffectLayer::zoomOutDamageLabel(float seconds, Point offset)
{
    // Each label gets an action of its own, relative to where it stands. Labels added later aren't
    // moved.
    for (const auto& label : effects->damageLabels)
        effects->updater.registerAction(label, actions::easeIn(actions::moveBy(seconds, offset), 3));
}

void BikeHudEffectLayer::playRecoverLabel(
    Point position, int amount, const std::string& userName, int playerNr, int unitIndex)
{
    effects->heal.play(position, amount, userName, playerNr, unitIndex);
}

void BikeHudEffectLayer::playOverlayEffect(Point position, const std::string& file, bool isMirrored,
    const EventNames& events, EventCallback onEvent, float scale)
{
    const Ref<QAVNode> node = createEffect(effects->token, file);
    playQavAndAddEvent(position, node, isMirrored, events, std::move(onEvent), scale, false);
}

void BikeHudEffectLayer::playQavAndAddEvent(Point position, QAVNode* node, bool isMirrored, const EventNames& events,
    EventCallback onEvent, float scale, bool showsInLightweightMode)
{
    // A null node skips the setup but still goes to the overlays, because its events have to be
    // reported.
    if (node) {
        // Only x is negated: a mirrored effect at scale 2 gets (-2, 2).
        node->setScale(isMirrored ? -scale : scale, scale);
        // Lightweight mode hides the node instead of dropping it, so callers that wait for its
        // events aren't left hanging.
        node->setVisible(showsInLightweightMode || !UserSettings::isBattleLightweightMode());
    }
    effects->overlays.play(effects->steady, node, position, OVERLAY_Z, events, std::move(onEvent));
}

void BikeHudEffectLayer::playSplash(Point position)
{
    effects->overlays.play(effects->steady, createEffect(effects->token, Resources::QAV::Dive), position, ZOrder::TOP);
}

void BikeHudEffectLayer::playGotEnergy(const BikeHudLayer* hud, Point from, Element element)
{
    effects->energy.playGotEnergy(*hud, from, element);
}

void BikeHudEffectLayer::playEnemyDeadEffect(Point position, int soulRarity, bool isSoulDropped, int dropCount)
{
    // A soul that wasn't dropped is passed on as rarity 0, whatever soulRarity says.
    effects->pickUps.playEnemyDeadEffect(position, isSoulDropped ? soulRarity : 0, dropCount);
}

void BikeHudEffectLayer::playGotTreasureBox(Point position)
{
    effects->pickUps.playGotTreasureBox(position);
}

bool BikeHudEffectLayer::isPlayingGetQav() const
{
    return effects->pickUps.isPlaying();
}

void BikeHudEffectLayer::playCountDown()
{
    effects->countDown.playCountDown();
}

void BikeHudEffectLayer::updateCountDown(float seconds)
{
    // The same step as in updateHudEffectLayer, without the other effects.
    effects->countDown.updateCountDown(seconds);
}

void BikeHudEffectLayer::playTurnOffMonitorEffect()
{
    effects->countDown.playTurnOffMonitorEffect();
}

void BikeHudEffectLayer::blackOutBgLayer()
{
    effects->countDown.blackOut();
}

}
