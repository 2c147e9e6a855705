/*
 * Shows up to three figures, the leader, the attacker and the blocker, each a node that carries a
 * picture and its circles. place builds a figure afresh, and showCircles then dresses it. Moving
 * or fading the node affects the whole figure, while the setters for position, alpha and scale
 * change just the picture, the attacker's if there is one and otherwise the leader's.
 * updateUnitLayer has to run every frame, as circles, fades, floating, entrance and cut-in are
 * stepped from there.
 */
#include "game/battle/hud/BikeUnitLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/callIfSet.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/cutin/createMultiCutIn.h"
#include "game/battle/hud/units/StagedEntrance.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/units/circles.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr int LEADER_Z = 4;
constexpr int ACTOR_Z = 5;
constexpr float FLOAT_HALF_PERIOD = 1;
constexpr float LEADER_FADE_SECONDS = 0.2f;
constexpr float ENTRANCE_WAIT = 1.5f;
constexpr float ENTRANCE_GLIDE_SECONDS = 2;

const UnitMaster& masterOf(const BikeUnit& unit)
{
    return *unit.getUnit()->getUnitMaster();
}

bool showsCircles()
{
    return !UserSettings::isBattleLightweightMode();
}

}

void BikeUnitLayer::getRequiredAssets(AssetNames& files)
{
    BikeUnitLayerBase::getRequiredAssets(files);
}

void BikeUnitLayer::updateUnitLayer(float seconds)
{
    actionUpdater.update(seconds);
    leaderEnter.step(seconds);
    for (Figure* figure : { &attacker, &blocker, &leader })
        figure->stepCircles(seconds);
    // Not stepping the action holds the leader where it is, and floating goes on from there once
    // it is enabled again.
    if (enableFloatAction)
        leaderFloat.step(seconds);
    if (entrance)
        entrance->step(seconds);
    multiCutIn.step(seconds);
}

void BikeUnitLayer::showLeaderUnit()
{
    const auto unit = BikeState::getInstance()->getLeaderUnit();
    if (!unit)
        return;

    const UnitMaster& master = masterOf(*unit);
    // place creates the sprite and gives it the default position, so the position that depends on
    // the picture's size has to follow. The circles come after that, because those of a limit
    // break copy the sprite's position.
    place(leader, AssetFileUtils::getSprite(token, master.getImagePath()), LEADER_Z);
    leader.sprite->setPosition(getUnitSpritePosition(leader.sprite->getContentSize(), master.getIsBigImage()));
    // The sprite is made clear, not its node, so the circles stand there at once while the picture
    // fades in.
    leader.sprite->setOpacity(0);
    if (showsCircles())
        showCircles(leader, getRank(*unit));
    startFloatAction(leaderFloat, leader.sprite, FLOAT_HALF_PERIOD);
    leaderEnter.start(leader.sprite, fadeIn(LEADER_FADE_SECONDS));
}

void BikeUnitLayer::showUnitAppearanceAnimation(BikeActionLayer* actionLayer, BikeEnemyLayer* enemyLayer,
    const std::shared_ptr<UnitMaster>& unit, std::function<void()> onEnd, bool showIntroScene)
{
    // The copies keep the unit and the callback alive until the entrance ends. The two layers are
    // plain pointers and must outlive it.
    const auto onFinish = [=, this](Ref<Sprite> picture) {
        enemyLayer->moveEnemyTutorialUnitToLeftSide();
        adoptLeader(std::move(picture), *unit, onEnd);
    };
    entrance = std::make_unique<StagedEntrance>(*this, token,
        StagedEntrance::Script{
            .unit = unit,
            .road = actionLayer,
            .wait = ENTRANCE_WAIT,
            .showsIntro = showIntroScene,
            .onDarken = [enemyLayer] { enemyLayer->moveEnemyTutorialUnitToRightSide(); },
            .onFinish = onFinish,
        });
}

void BikeUnitLayer::adoptLeader(Ref<Sprite> sprite, const UnitMaster& unit, std::function<void()> onArrived)
{
    // The picture must not jump when it changes parents. Its place is noted before place
    // overwrites it, and the node is then set so that node and sprite offset add up to the same
    // point. If SPRITE_POSITION were (0, 100), a picture standing at (600, 300) would get a node
    // at (600, 200).
    const Point standing = sprite->getPosition();
    // The scale is reset before showCircles, which copies it to the circles.
    sprite->setScale(1);
    place(leader, sprite, LEADER_Z);
    leader.node->setPosition(standing - SPRITE_POSITION);
    // The limit break stays at its default of 0, so just the element's circle appears.
    showCircles(leader, { unit.getElement(), unit.getRarity() });
    startFloatAction(leaderFloat, leader.sprite, FLOAT_HALF_PERIOD);

    const auto glide = easeExponentialOut(moveTo(ENTRANCE_GLIDE_SECONDS, getUnitBasePosition()));
    // The glide moves the node while the floating acts on the sprite, so the two run together
    // without overwriting each other.
    actionUpdater.registerAction(leader.node, sequence({ glide, call([onArrived] { callIfSet(onArrived); }) }));
}

void BikeUnitLayer::createAttackUnit(const std::shared_ptr<BikeUnit>& unit)
{
    stepIn(attacker, masterOf(*unit).getImagePath());
    if (showsCircles())
        showCircles(attacker, getRank(*unit));
}

void BikeUnitLayer::createAttackAf(const std::shared_ptr<BikeAf>& af)
{
    const Artifact& artifact = *af->getAf();
    stepIn(attacker, artifact.getImagePath());
    if (showsCircles())
        showCircles(attacker, { artifact.getElement(), artifact.getRarity() });
}

void BikeUnitLayer::createBlockUnit(const std::shared_ptr<BikeUnit>& unit)
{
    stepIn(blocker, masterOf(*unit).getImagePath());
    showCircles(blocker, getRank(*unit));
}

void BikeUnitLayer::changeUnitSprite(const std::shared_ptr<BikeUnit>& unit)
{
    // Index 0 stands for the leader, and any other index for whoever is acting. If that figure
    // isn't on stage, nothing changes.
    Figure& figure = unit->getIndex() == 0 ? leader : attacker;
    if (!figure.sprite)
        return;

    const UnitMaster& master = masterOf(*unit);
    // Swapping the frame keeps the sprite itself, with its opacity, scale and running actions. The
    // position is worked out again afterwards because the new form may differ in size.
    figure.sprite->setFrame(AssetFileUtils::getSprite(token, master.getImagePath())->getFrame());
    figure.sprite->setPosition(getUnitSpritePosition(figure.sprite->getContentSize(), master.getIsBigImage()));
    if (showsCircles())
        showCircles(figure, getRank(*unit));
}

Point BikeUnitLayer::getUnitPosition() const
{
    const Sprite* sprite = getLeaderOrAttackUnitSprite();
    // A sprite's position is relative to its node, so the node's resting place is added. That lies
    // at x 1136 / 5 = 227.2, and a sprite at x 10 is reported at 237.2.
    return getUnitBasePosition() + (sprite ? sprite->getPosition() : SPRITE_POSITION);
}

void BikeUnitLayer::setUnitPosition(Point onLayer)
{
    if (Sprite* sprite = getLeaderOrAttackUnitSprite())
        sprite->setPosition(onLayer - getUnitBasePosition());
}

void BikeUnitLayer::setUnitAlpha(float alpha)
{
    // Alpha is a share, with 1 giving an opacity of 255. fadeToCircle, by contrast, takes the
    // opacity itself.
    if (Sprite* sprite = getLeaderOrAttackUnitSprite())
        sprite->setOpacity(saturatingInt(alpha * 255));
}

void BikeUnitLayer::setUnitScaleX(float factor)
{
    if (Sprite* sprite = getLeaderOrAttackUnitSprite())
        sprite->setScaleX(factor);
}

void BikeUnitLayer::setUnitScaleY(float factor)
{
    if (Sprite* sprite = getLeaderOrAttackUnitSprite())
        sprite->setScaleY(factor);
}

void BikeUnitLayer::fadeToCircle(float toOpacity, float duration)
{
    attacker.fadeCircles(saturatingInt(toOpacity), duration);
    if (showsCircles())
        leader.fadeCircles(saturatingInt(toOpacity), duration);
}

void BikeUnitLayer::setLeaderUnitColor(Color tint)
{
    if (leader.sprite)
        leader.sprite->setColor(tint);
}

void BikeUnitLayer::createMultiCutinQav(std::function<void()> onEnd, bool isTransformation)
{
    // The second call's onEnd is dropped along with it and doesn't run.
    if (multiCutIn.isPlaying())
        return;

    // The callback runs first and the leader is looked up after it, so a leader that the callback
    // removes or replaces is handled. Its node and sprite are made visible whatever state the
    // cut-in left them in.
    const auto end = [this, onEnd] {
        callIfSet(onEnd);
        if (leader.node) {
            leader.node->setVisible(true);
            leader.sprite->setVisible(true);
        }
    };
    // The animation is invisible because it serves as a guide: syncMultiSkillCutinQav reads its
    // movie "myUnit" and applies it to the real leader.
    if (QAVNode* cutIn = multiCutIn.play(*this, createMultiCutIn(token, isTransformation), {}, 0, end))
        cutIn->setVisible(false);
}

void BikeUnitLayer::syncMultiSkillCutinQav()
{
    if (multiCutIn.get())
        syncSpriteWithQAVMovie(leader.node, multiCutIn.findMovie("myUnit"), getUnitBasePosition(),
            { .takesY = false, .takesColor = true });
}

BikeUnitLayer::Rank BikeUnitLayer::getRank(const BikeUnit& unit)
{
    return { masterOf(unit).getElement(), masterOf(unit).getRarity(), unit.getUnit()->getLimitBreakRank() };
}

void BikeUnitLayer::place(Figure& figure, Ref<Sprite> sprite, int z)
{
    figure.remove();
    figure.node = add(Node::create(), z);
    // With opacity and colour passed down, changing the node's value covers the picture and its
    // circles alike. stepIn relies on this to bring in a figure wholly clear.
    figure.node->setCascadeOpacityEnabled(true);
    figure.node->setCascadeColorEnabled(true);
    figure.node->setPosition(getUnitBasePosition());
    figure.sprite = figure.node->add(sprite, UNIT_Z);
    figure.sprite->setPosition(SPRITE_POSITION);
}

void BikeUnitLayer::stepIn(Figure& figure, const std::string& picture)
{
    place(figure, AssetFileUtils::getSprite(token, picture), ACTOR_Z);
    figure.node->setOpacity(0);
}

void BikeUnitLayer::showCircles(Figure& figure, const Rank& rank)
{
    // Takes the old animation off the stage before the slot lets go of it. A null animation leaves
    // the slot empty, which is how a circle disappears when the new rank has none.
    const auto replace = [&](Figure::Circle& circle, Ref<QAVNode> animation, Point place, int z) {
        if (circle.animation)
            circle.animation->removeFromParent();
        if ((circle.animation = animation)) {
            animation->setPosition(place);
            // The scale is copied once. A later setUnitScaleX or setUnitScaleY changes the picture
            // but not its circles.
            animation->setScale(figure.sprite->getScaleX(), figure.sprite->getScaleY());
            figure.node->addChild(animation, z);
        }
    };
    const auto limitBreak = [&](CircleSide side) {
        return rank.limitBreak > 0 ? createCircleLimitBreakNode(token, rank.element, rank.limitBreak, side) : nullptr;
    };

    // The order is that of the array in Figure. The back half of a limit break lies at the level
    // of the element's circle and the front half one above the picture, so that the unit stands
    // inside it. Both halves use the picture's present position, which therefore has to be set
    // before this call.
    auto& [element, back, front] = figure.circles;
    replace(element, createCircleNode(token, rank.element, rank.rarity), SPRITE_POSITION, CIRCLE_Z);
    replace(back, limitBreak(CircleSide::Back), figure.sprite->getPosition(), CIRCLE_Z);
    replace(front, limitBreak(CircleSide::Front), figure.sprite->getPosition(), UNIT_Z + 1);
}

void BikeUnitLayer::Figure::remove()
{
    // The sprite and circles are children of the node and leave the stage with it. Resetting the
    // figure then clears the plain pointers, which would otherwise dangle, and makes a repeated
    // call harmless.
    if (node)
        node->removeFromParent();
    *this = {};
}

void BikeUnitLayer::Figure::fadeCircles(int opacity, float duration)
{
    for (Circle& circle : circles)
        circle.fade.start(circle.animation, fadeTo(duration, opacity));
}

void BikeUnitLayer::Figure::stepCircles(float seconds)
{
    for (Circle& circle : circles) {
        // A unit without a limit break has empty slots here, and so has every figure whose circles
        // aren't shown.
        if (circle.animation)
            circle.animation->update(seconds);
        circle.fade.step(seconds);
    }
}

}
