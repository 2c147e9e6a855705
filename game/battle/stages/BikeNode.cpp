/*
 * Draws the bike with its rider and accessory, and plays what belongs to them: smoke, flight,
 * magnet, invincibility, poison, item pick-up and the death countdown. The quest or the player's
 * current bike chooses a skin, whose files replace the usual ones. That choice is made once when
 * assets are listed and again in init, so both must come out the same for the files to be there.
 * Time reaches the animations and action slots through updateBikeNode, except for the collision
 * blinking, which is stepped by updateInvincible.
 */
#include "game/battle/stages/BikeNode.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/ui/animation/movies.h"
#include "game/ui/shaders/Shaders.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using Animation = Resources::QAV;

namespace {

// The picture of a bike's animation that a skin replaces.
constexpr char BODY_PICTURE[] = "body.png";

// Rider keys as the quest gives them. A key that is not listed here falls back to GirlRiding01 in
// getCharacterQavPath.
constexpr std::pair<std::string_view, Animation> HEROINES[] = {
    { "whiskerton", Animation::GirlRidingNeko },
    { "red_miru", Animation::GirlRiding02 },
    { "tesselle", Animation::GirlRidingSkateboard },
    { "lirel", Animation::GirlRidingLirel },
};

// Drawing order. The three bodies take 1 to 3 and the seven effects 4 to 10, one number apiece, so
// adding a body or an effect means moving the numbers after it.
enum Z { FIRST_BODY_Z = 1, FIRST_EFFECT_Z = 4, POISON_Z = 11, DEATH_TIMER_Z, ITEM_GET_Z };

constexpr Point MIDDLE{ 0, BikeNode::BIKENODE_SIZE_HEIGHT / 2 };
constexpr float LIGHT_SMOKE_SPEED = 760;
constexpr float STRONG_SMOKE_SPEED = 850;
constexpr int HIGHEST_URGENT_COUNT = 10;
constexpr Color URGENT_COLOR{ 255, 102, 102 };
constexpr Color POISON_COLOR{ 158, 30, 158 };
constexpr float POISON_IN_SECONDS = 0.03f;
constexpr float POISON_HOLD_SECONDS = 0.1f;
constexpr float POISON_OUT_SECONDS = 0.8f;

bool isLightweight()
{
    return UserSettings::isBattleLightweightMode();
}

std::string getRiderKey(const QuestMaster* quest)
{
    // Without a quest the key is empty, which matches no entry in HEROINES and so gives the usual
    // rider.
    return quest ? quest->getFbsQuest().character_type() : "";
}

// The skin's file, where it names one.
std::string choose(const BikeNode::Skin& skin, std::string (BikeSkinMaster::*getFile)() const, ResourceName auto usual)
{
    // The getter is called only if there is a skin. A skin may also leave a file empty, and then
    // the usual one is used.
    const std::string own = skin ? (*skin.*getFile)() : "";
    return own.empty() ? Resources::getPath(usual) : own;
}

}

// A skin fixed by the quest comes before that of the player's current bike. Null means the usual
// look, and is also the answer when there is no quest, whatever bike the player has.
BikeNode::Skin BikeNode::chooseSkin(const QuestMaster* quest)
{
    if (!quest)
        return nullptr;
    if (const std::string fixed = quest->getFixedBikeSkinMasterId(); !fixed.empty())
        return BikeSkinMaster::get(fixed);
    const auto bike = UserData::getInstance()->getCurrentBikeBox();
    return bike ? bike->getBikeSkinMaster() : nullptr;
}

void BikeNode::getRequiredAssets(AssetNames& files)
{
    // The usual bike and smoke are listed even when a skin will be worn, because the skin may
    // leave any of them unnamed and `choose` then falls back to these.
    addAssets(files, Animation::BikeBase00, Animation::GirlRiding01, Animation::Smoke1, Animation::Smoke2,
        Animation::Levitation, Animation::Flight, Animation::Magnet, Animation::RubMagnet, Animation::Invincible,
        Resources::Font::NumDamage02, Resources::Image::BikeBase00);
}

void BikeNode::getRequiredContentAssets(
    AssetNames& files, const BikeAssetFeature& features, const std::shared_ptr<QuestMaster>& quest)
{
    // The rider's file depends on the quest, so it is listed here and not with the fixed assets.
    files.insert(getCharacterQavPath(getRiderKey(quest.get())));
    if (features.getFeatureAvailable(BikeAssetFeature::POISON))
        addAssets(files, Resources::Image::EffPoison);
    if (features.getItemAvailable() || features.getFeatureAvailable(BikeAssetFeature::TREASURE_BOX))
        addAssets(files, Animation::GetItem);

    const Skin skin = chooseSkin(quest.get());
    if (!skin)
        return;
    for (const std::string& file : { skin->getBikeQAVPath(), skin->getBikeSkinPath(), skin->getBikeQAVAccessoryPath(),
             skin->getBikeQAVSmokePath1(), skin->getBikeQAVSmokePath2(), skin->getBikeSEPath() }) {
        files.insert(file);
    }
}

std::string BikeNode::getCharacterQavPath(std::string_view riderKey)
{
    // For example, "lirel" gives GirlRidingLirel, while an empty or unknown key runs through the
    // table and gives GirlRiding01.
    for (const auto& [key, animation] : HEROINES) {
        if (key == riderKey)
            return Resources::getPath(animation);
    }
    return Resources::getPath(Animation::GirlRiding01);
}

Ref<QAVNode> BikeNode::createBikeQav(const AssetToken& token, const Skin& skin)
{
    const auto bike = createEffect(token, choose(skin, &BikeSkinMaster::getBikeQAVPath, Animation::BikeBase00));
    // Unlike the animation, the body picture has no fallback for a skin that leaves it empty: the
    // animation then keeps the picture it came with. BikeBase00 is put in only when there is no
    // skin at all.
    const std::string body = skin ? skin->getBikeSkinPath() : Resources::getPath(Resources::Image::BikeBase00);
    if (bike && !body.empty())
        bike->replaceTexture(BODY_PICTURE, assetPath(token, body));
    return bike;
}

Ref<QAVNode> BikeNode::createBikeQavAccessory(const AssetToken& token, const Skin& skin)
{
    return skin && !skin->getBikeQAVAccessoryPath().empty() ? createEffect(token, skin->getBikeQAVAccessoryPath())
                                                            : nullptr;
}

bool BikeNode::init(const AssetToken& assets)
{
    token = assets;
    // Holds the bodies and effects, so that playPrepareFlight can turn them together without
    // turning the countdown, which is a child of the node itself.
    container = add(Node::create());

    // There may be no running quest; the bike then gets no skin and the usual rider.
    const auto& run = BikeState::getInstance()->getQuest();
    const QuestMaster* quest = run ? run->getQuestMaster().get() : nullptr;
    const Skin skin = chooseSkin(quest);
    addBodies(skin, getRiderKey(quest));
    addEffects(skin);
    addDeathTimer();
    runIdleAction();
    return true;
}

void BikeNode::addBodies(const Skin& skin, std::string_view riderKey)
{
    // The order must be that of the body kinds, because the index here is also the index into
    // `bodies` and the drawing order.
    const Ref<QAVNode> animations[BODY_COUNT] = { createBikeQav(token, skin),
        createEffect(token, getCharacterQavPath(riderKey)), createBikeQavAccessory(token, skin) };
    for (int kind = 0; kind < BODY_COUNT; ++kind) {
        // A body that is missing, such as the accessory of a skin without one, leaves its slot
        // null. Code that goes through `bodies` has to allow for that.
        if (!animations[kind])
            continue;
        container->addChild(animations[kind], FIRST_BODY_Z + kind);
        bodies[kind].animation = animations[kind];
        // The blinking is set up once and never ends, but it stands still until updateInvincible
        // steps it.
        bodies[kind].blink.start(animations[kind], forever(blink(1, 10)));
    }
    // Bikes differ in where the rider sits, so the skin gives the place. Without a skin she stays
    // where her animation puts her.
    if (skin && getCharacter())
        getCharacter()->setPosition(skin->getMiruPosition());
}

void BikeNode::addEffects(const Skin& skin)
{
    const Point exhaust = skin ? skin->getBikeSmokePosition() : Point();
    // Listed in the order of the effect kinds, since the index is used for `effects` as well.
    const std::pair<std::string, Point> placed[EFFECT_COUNT] = {
        { Resources::getPath(Animation::Flight), {} },
        { Resources::getPath(Animation::Magnet), MIDDLE },
        { Resources::getPath(Animation::RubMagnet), MIDDLE },
        { Resources::getPath(Animation::Invincible), {} },
        { Resources::getPath(Animation::Levitation), MIDDLE - Point(0, 25) },
        { choose(skin, &BikeSkinMaster::getBikeQAVSmokePath1, Animation::Smoke1), exhaust },
        { choose(skin, &BikeSkinMaster::getBikeQAVSmokePath2, Animation::Smoke2), exhaust },
    };
    for (int kind = 0; kind < EFFECT_COUNT; ++kind) {
        Ref<Node> effect = createEffect(token, placed[kind].first);
        // An empty node stands in for an effect that could not be made, so the rest of the class
        // can use `effects` without null checks.
        if (!effect)
            effect = Node::create();
        effect->setPosition(placed[kind].second);
        effect->setVisible(false);
        effects[kind] = container->add(effect, FIRST_EFFECT_Z + kind);
    }
}

void BikeNode::addDeathTimer()
{
    // Added to the node and not to the container, so it follows the knock-back move but not the
    // turn before a flight.
    deathTimerLabel = add(Label::create(), DEATH_TIMER_Z);
    deathTimerLabel->setBitmapFont(assetPath(token, Resources::Font::NumDamage02));
    // Anchored at the middle of its lower edge, so the number stays centred above the bike and
    // grows upwards when its scale changes.
    deathTimerLabel->setAnchorPoint({ 0.5, 0 });
    deathTimerLabel->setPositionY(BIKENODE_SIZE_HEIGHT);
    deathTimerLabel->setVisible(false);
}

void BikeNode::updateBikeNode(float seconds)
{
    for (Body& body : bodies) {
        if (body.animation)
            body.animation->update(seconds);
        body.poisonTint.step(seconds);
    }
    itemGet.step(seconds);
    for (Node* effect : effects) {
        // A hidden effect gets no time, so it goes on from where it stopped when it is shown
        // again.
        if (effect->isVisible())
            effect->update(seconds);
    }
    prepareFlight.step(seconds);
    poisonFade.step(seconds);
    knockBackMove.step(seconds);
}

// Steps only the blinking, and only while setCollisionBlinking has turned it on. The animations
// themselves are moved on by updateBikeNode.
void BikeNode::updateInvincible(float seconds)
{
    if (!collisionBlink)
        return;
    for (Body& body : bodies)
        body.blink.step(seconds);
}

void BikeNode::setCollisionBlinking(bool blinks)
{
    collisionBlink = blinks;
    for (Body& body : bodies) {
        // Blinking may stop in the middle of a dark phase, which would leave the body invisible,
        // so it is shown again here.
        if (body.animation && !blinks)
            body.animation->setVisible(true);
    }
}

void BikeNode::playPose(std::string_view label)
{
    for (Body& body : bodies)
        playLabel(body.animation, "bike", label);
}

void BikeNode::runIdleAction()
{
    playPose("idle");
    // The man is part of the bike's animation and the girl part of the rider's, and both have
    // movies of their own beside "bike". Stopping the man at "idle" also takes him out of the
    // "hidden" label that hideKenro sets.
    stopAtLabel(getBike(), "man", "idle");
    stopAtLabel(getCharacter(), "girl", "idle");
}

void BikeNode::runKnockedBackAction()
{
    // Moves the whole node up by 150 within a second, fast at first and then slowing. The move is
    // relative, so it starts from wherever the bike is.
    knockBackMove.start(this, easeExponentialOut(moveBy(1, { 0, 150 })));
    playPose("knockBack");
}

void BikeNode::playPrepareFlight(float duration)
{
    for (QAVNode* animation : { getBike(), getAccessory() }) {
        // Turns the container against the body's rotation at this moment, so that the two cancel
        // out when `duration` is over: a body at 20 gets a turn of -20. The bike is asked first,
        // and the accessory only if the bike has no such movie; if neither has one, nothing turns.
        if (const auto* body = animation ? animation->findMovie("bikeBody") : nullptr)
            return prepareFlight.start(container, rotateBy(duration, -body->GetRotation()));
    }
}

void BikeNode::runFlightAction()
{
    if (effects[FLIGHT]->isVisible())
        return;
    effects[FLIGHT]->setVisible(!isLightweight());
    playPose("fly");
}

void BikeNode::stopFlightAction()
{
    if (!effects[FLIGHT]->isVisible())
        return;
    effects[FLIGHT]->setVisible(false);
    // Only the bike and its accessory are sent to "fall"; the rider's animation is left as it is.
    playLabel(getBike(), "bike", "fall");
    playLabel(getAccessory(), "bike", "fall");
}

void BikeNode::runSmokeAction(bool isRunning, float speed)
{
    // At most one kind of smoke shows: none below 760, light from 760 and strong from 850. A speed
    // of 800 gives light smoke, and exactly 850 gives strong.
    const bool smokes = isRunning && speed >= LIGHT_SMOKE_SPEED && !isLightweight();
    effects[LIGHT_SMOKE]->setVisible(smokes && speed < STRONG_SMOKE_SPEED);
    effects[STRONG_SMOKE]->setVisible(smokes && speed >= STRONG_SMOKE_SPEED);
}

void BikeNode::playItemGet()
{
    if (!isLightweight())
        itemGet.play(*container, createEffect(token, Animation::GetItem), MIDDLE, ITEM_GET_Z);
}

void BikeNode::showPoisonEffect()
{
    if (isLightweight())
        return;

    // Made at the first poisoning and kept for later ones.
    if (!poisonSprite) {
        poisonSprite =
            container->add(AssetFileUtils::getSprite(token, Resources::getPath(Resources::Image::EffPoison)), POISON_Z);
        poisonSprite->setPosition(MIDDLE - Point(10, 0));
    }
    // A new hit may come while the last fade still runs, so the picture is set back to nothing
    // before it fades in.
    poisonSprite->setOpacity(0);
    poisonFade.start(poisonSprite,
        sequence(
            { show(), fadeIn(POISON_IN_SECONDS), delay(POISON_HOLD_SECONDS), fadeOut(POISON_OUT_SECONDS), hide() }));
    // The tint uses the same times as the picture, 0.03, 0.1 and 0.8 seconds, so both are over
    // after 0.93 seconds and the bodies are back to white.
    for (Body& body : bodies) {
        body.poisonTint.start(body.animation,
            sequence({ tintTo(POISON_IN_SECONDS, POISON_COLOR), delay(POISON_HOLD_SECONDS),
                tintTo(POISON_OUT_SECONDS, Color::WHITE) }));
    }
}

// Shows the seconds of a count above 0 and hides the label otherwise. At 11 the number is white
// and at 0.7 of its size; from 10 down it is red and full size.
void BikeNode::setDeathTimerCount(int count)
{
    const bool isUrgent = count <= HIGHEST_URGENT_COUNT;
    deathTimerLabel->setVisible(count > 0);
    deathTimerLabel->setScale(isUrgent ? 1 : 0.7f);
    deathTimerLabel->setColor(isUrgent ? URGENT_COLOR : Color::WHITE);
    if (count > 0)
        deathTimerLabel->setString(std::to_string(count));
}

void BikeNode::setInvincibleColor(InvincibleColor look)
{
    invincibleColor = look;
    const bool isShifted = look == InvincibleColor::Enhanced;
    effects[INVINCIBLE]->setProgram(isShifted ? getShader(Shader::KRVTextureHSBAdjustShader) : nullptr);
    // With the shader on, the colour carries the shader's adjustment values and is not a tint.
    // Program and colour must therefore change together, and white goes back in with the plain
    // look.
    effects[INVINCIBLE]->setColor(
        isShifted ? KRVTextureHSBAdjustShader::getColorParameter(-135, -40, 0) : Color::WHITE);
}

void BikeNode::setStaticMiruVisible(bool isVisible)
{
    // Remembered even if there is no rider animation to change. Only the "girl" movie is hidden,
    // so whatever else the rider's animation holds stays visible.
    heroineVisible = isVisible;
    if (auto* girl = getCharacter() ? getCharacter()->findMovie("girl") : nullptr)
        girl->SetVisible(isVisible);
}

void BikeNode::hideKenro()
{
    // The man is a movie inside the bike's animation and not a node, so he is hidden by a label.
    // The next runIdleAction brings him back.
    stopAtLabel(getBike(), "man", "hidden");
}

}
