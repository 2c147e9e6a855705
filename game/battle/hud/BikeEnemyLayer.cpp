// Showing an enemy, its frame and its place. Hits and the defeat are in enemy/BikeEnemyLayerHits.cpp, the staged moves
// in enemy/BikeEnemyLayerMoves.cpp.
#include "game/battle/hud/BikeEnemyLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/hud/distanceLook.h"
#include "game/battle/hud/enemy/EnemyAuras.h"
#include "game/battle/hud/enemy/EnemyBuffMarks.h"
#include "game/battle/hud/units/StagedEntrance.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/ui/animation/movies.h"
#include "game/ui/shaders/Shaders.h"
#include "game/ui/units/circles.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using Animation = Resources::QAV;

namespace {

constexpr float CLOSE_FLOAT_SECONDS = 1;
constexpr float SLIDE_IN_SECONDS = 0.3f;
constexpr float SHADOW_HEIGHT = -60;
// Shares of the camera's height
constexpr float FAR_ENEMY_PARALLAX = 0.6f;
// Negative, so the shadow moves against the enemy when the camera rises or falls.
constexpr float SHADOW_PARALLAX = -0.2f;

// An enemy without a current skill counts as not charging.
bool isCharging(const BikeEnemy& enemy)
{
    const SkillEffectType effect =
        enemy.getCurrentSkill() ? enemy.getCurrentSkill()->getEffectType() : SkillEffectType::NONE;
    return effect == SkillEffectType::CHARGE_AND_BULLET_AND_TARGET || effect == SkillEffectType::CHARGE_AND_JUMP_ATTACK;
}

}

// What is needed whichever enemy comes. Files that depend on a feature are in
// getRequiredContentAssets().
void BikeEnemyLayer::getRequiredAssets(AssetNames& files)
{
    BikeUnitLayerBase::getRequiredAssets(files);
    addAssets(files, Animation::Unit, Resources::Font::UI);
}

void BikeEnemyLayer::getRequiredContentAssets(AssetNames& files, const BikeAssetFeature& features)
{
    const auto addFor = [&](BikeAssetFeature::Feature feature, auto... names) {
        if (features.getFeatureAvailable(feature))
            addAssets(files, names...);
    };
    addFor(BikeAssetFeature::ENEMY_STAGE_PARTS, Animation::TrapAttackBg, Resources::Image::Circle);
    addFor(BikeAssetFeature::ENEMY_SHIELD, Animation::ShieldStart, Animation::ShieldDamage, Animation::ShieldBreak);
    // Two features use the same shadow, and either may be on without the other.
    addFor(BikeAssetFeature::RAID, Resources::Image::BossShadow);
    addFor(BikeAssetFeature::LONG_DISTANCE, Resources::Image::BossShadow);
    addFor(BikeAssetFeature::OPTICAL_CAMOUFLAGE, Animation::CamouflageDamage);
    EnemyAuras::getRequiredContentAssets(files, features);
    EnemyBuffMarks::getRequiredContentAssets(files, features);
}

// Defined here, where the types that the unique_ptr members own are complete.
BikeEnemyLayer::BikeEnemyLayer() = default;
BikeEnemyLayer::~BikeEnemyLayer() = default;

bool BikeEnemyLayer::init(const AssetToken& assets)
{
    auras = std::make_unique<EnemyAuras>(assets);
    buffMarks = std::make_unique<EnemyBuffMarks>(assets);
    lightweightMode = UserSettings::isBattleLightweightMode();
    return BikeUnitLayerBase::init(assets);
}

// The order matters. addEnemyNodes() clears the last enemy away, the camouflage flag must be set
// before the pictures are made because they read it, and floating and auras need the sprite that
// those steps leave in `shown`.
void BikeEnemyLayer::showEnemy(const std::shared_ptr<BikeEnemy>& enemy, bool slideIn)
{
    addEnemyNodes();
    shown.isCamouflaged = enemy->isInvisibleByOpticalCamouflage();
    const bool isLongDistance = enemy->getSrcEnemy()->getIsLongDistance();
    if (isLongDistance)
        addLongDistancePictures(*enemy);
    else
        addClosePicture(*enemy);

    if (slideIn)
        slideEnemyIn();
    startFloating(isLongDistance);
    showAurasOf(*enemy);
}

// Assigning a fresh set drops every move except a mode change, which goes on from where it is. The
// pictures stay as they are.
void BikeEnemyLayer::releaseEnemyActions()
{
    moves = { .modeChange = moves.modeChange };
}

// May be called with nothing shown. Removing the scaler takes all pictures below it along, so what
// pointed to them has to be cleared in the same go.
void BikeEnemyLayer::cleanUpEnemyNode()
{
    if (shown.scaler)
        shown.scaler->removeFromParent();
    shown = {};
    moves = {};
    auras->forget();
    buffMarks->forget();
    followsDistance = true;
    closeMode = true;
}

// Two nested nodes keep the movements apart: the scaler takes the place and size that come from
// the distance, the node takes the slide, and the sprite inside it floats. On a single node they
// would overwrite each other.
void BikeEnemyLayer::addEnemyNodes()
{
    cleanUpEnemyNode();
    const auto scaler = Node::create();
    const auto node = Node::create();
    scaler->setPosition(SCALER_POSITION);
    node->setPosition(getEnemyNodeBasePosition());
    scaler->addChild(node, 1);
    addChild(scaler, 1);
    shown = { .scaler = scaler, .node = node };
}

// A scaleX of -1 mirrors the picture.
Sprite* BikeEnemyLayer::addPicture(Ref<Sprite> picture, float scaleX)
{
    picture->setPosition(SPRITE_POSITION);
    picture->setScale(scaleX, 1);
    return shown.node->add(picture, UNIT_Z);
}

void BikeEnemyLayer::addShadow()
{
    shown.shadow = shown.node->add(AssetFileUtils::getSprite(token, Resources::getPath(Resources::Image::BossShadow)));
    shown.shadow->setPositionY(SHADOW_HEIGHT);
}

// The circle copies the sprite's position, so the sprite has to be in its place before this is
// called.
void BikeEnemyLayer::addCircle(Element element, int rarity)
{
    if (const auto circle = createCircleNode(token, element, rarity)) {
        circle->setPosition(shown.sprite->getPosition());
        circle->setVisible(!shown.isCamouflaged);
        shown.circle = shown.node->add(circle, CIRCLE_Z);
    }
}

// Both pictures are made at once, the close one mirrored and the flying one not. `sprite` is the
// one on show and `alternateSprite` the one in reserve, so a change between near and far only has
// to swap them.
void BikeEnemyLayer::addLongDistancePictures(const BikeEnemy& enemy)
{
    addShadow();
    shown.sprite = addPicture(AssetFileUtils::getSprite(token, enemy.getImagePath()), -1);
    shown.alternateSprite = addPicture(AssetFileUtils::getSprite(token, enemy.getFlyingImagePath()), 1);
    shown.alternateSprite->setProgram(getShader(Shader::ContrastShader));
    shown.alternateSprite->setColor(Color::BLACK);

    // A distance of exactly 0 means close. For any other the flying picture is swapped in, and the
    // close one is then hidden as the alternate.
    closeMode = enemy.getDistance() == 0;
    if (!closeMode)
        std::swap(shown.sprite, shown.alternateSprite);
    shown.alternateSprite->setVisible(false);
    shown.shadow->setVisible(!closeMode);
    // Gives the enemy the size and place of its distance before it is first drawn.
    updateEnemyScalerNode();
}

void BikeEnemyLayer::addClosePicture(const BikeEnemy& enemy)
{
    const auto unit = enemy.getSrcEnemy()->getUnitMaster();
    shown.sprite = addPicture(AssetFileUtils::getSprite(token, enemy.getImagePath()), -1);
    // A camouflaged enemy still gets a sprite, though a hidden one, because positions, floating
    // and buff marks all rely on it.
    if (shown.isCamouflaged) {
        shown.sprite->setProgram(getShader(Shader::KRVTextureFlatColorShader));
        shown.sprite->setVisible(false);
    } else {
        shown.sprite->setPosition(getUnitSpritePosition(shown.sprite->getContentSize(), unit && unit->getIsBigImage()));
        if (BikeState::getInstance()->isRaidQuest())
            addShadow();
    }
    // An enemy without a unit gets a circle of rarity 0.
    if (!lightweightMode)
        addCircle(enemy.getElement(), unit ? unit->getRarity() : 0);
}

void BikeEnemyLayer::slideEnemyIn()
{
    // The node lies inside the scaler, so a way on the layer is divided by the scale. With 160
    // points to the right edge and a scale of 0.5, the node starts 320 of its own points to the
    // right, and takes 0.3 / 0.5 = 0.6 seconds.
    const Point way{ (getDesignArea().width - shown.scaler->getPositionX()) / getEnemyScale(), 0 };
    shown.node->setPosition(getEnemyNodeBasePosition() + way);
    moves.enter.start(shown.node, moveBy(SLIDE_IN_SECONDS / getEnemyScale(), -way));
}

void BikeEnemyLayer::startFloating(bool isLongDistance)
{
    startFloatAction(moves.floating, shown.sprite, isLongDistance ? FAR_FLOAT_SECONDS : CLOSE_FLOAT_SECONDS);
    if (isLongDistance) {
        // The shadow shrinks and grows in the same FAR_FLOAT_SECONDS that the picture's floating
        // is given. Under a close enemy in a raid it keeps its size.
        const auto breathe = [](float size) { return easeInOut(scaleTo(FAR_FLOAT_SECONDS, size), 2.5f); };
        moves.shadowFloating.start(shown.shadow, forever(sequence({ breathe(0.9f), breathe(1) })));
    }
}

void BikeEnemyLayer::updateEnemyLayer(float seconds, float actionLayerY)
{
    // Stored first, since updateEnemyScalerNode() reads it further down.
    actionLayerOffsetY = actionLayerY;
    actionUpdater.update(seconds);
    moves.enter.step(seconds);
    updateEnemyDamagedActions(seconds);
    updateCircles(seconds);
    // The end of the death empties `shown` and `moves` in the middle of the step. What follows
    // must therefore bear having no enemy, as the checks for null sprites and nodes do.
    if (moves.death.step(seconds))
        cleanUpEnemyNode();

    if (const auto enemy = BikeState::getInstance()->getCurrentEnemy(); enemy && shown.sprite)
        buffMarks->update(seconds, *enemy, *shown.sprite, closeMode);
    updateEnemyScalerNode();
    // Comes before the auras are stepped, so that one which has just appeared moves in the same
    // step.
    updateInterruptAuraVisible();
    auras->forEachVisible([seconds](Node& aura) { aura.update(seconds); });

    moves.modeChange.step(seconds);
    updateStageInsertion(seconds);
    updateFloating(seconds);
    moves.tint.step(seconds);
    if (entrance)
        entrance->step(seconds);
}

// A jump attack has the picture to itself. Floating is not stopped meanwhile but only left
// unstepped, and goes on from the same point afterwards.
void BikeEnemyLayer::updateFloating(float seconds)
{
    if (moves.jumpAttack.isRunning()) {
        moves.jumpAttack.step(seconds);
    } else if (moves.floating.isRunning() && floatEnabled) {
        moves.floating.step(seconds);
        moves.shadowFloating.step(seconds);
        moves.shadow.step(seconds);
    }
}

void BikeEnemyLayer::updateEnemyScalerNode()
{
    const auto enemy = BikeState::getInstance()->getCurrentEnemy();
    // Both are asked because the current enemy of the rules need not be the one whose pictures are
    // shown. Only long-distance pictures have an alternate.
    if (!followsDistance || !shown.alternateSprite || !enemy || !enemy->getSrcEnemy()->getIsLongDistance())
        return;
    if (closeMode)
        return shown.scaler->setPosition(SCALER_POSITION + CLOSE_MODE_SHIFT);

    const float farness = getFarness(*enemy->getSrcEnemy(), enemy->getDistance());
    const float size = enemy->getScaleFromDistance();
    shown.scaler->setScale(size);
    // The camera's height is scaled by the enemy's size, so a far, small one moves less. With an
    // offset of 100 and a size of 0.5 it rises 100 * 0.5 * 0.6 = 30 points, while the shadow goes
    // from -60 to -80.
    shown.scaler->setPosition(
        getEnemyPositionFromDistance(farness) + Point(0, size * actionLayerOffsetY * FAR_ENEMY_PARALLAX));
    shown.shadow->setPositionY(SHADOW_HEIGHT + actionLayerOffsetY * SHADOW_PARALLAX);
    // Fever mode and a running tint set the colour themselves, and the shade for the distance
    // would wipe it out.
    if (!feverMode && !moves.tint.isRunning())
        shown.sprite->setColor(getEnemyContrastColorFromDistance(farness));
}

// A long-distance enemy that has come close stands further right than it is aimed at.
Point BikeEnemyLayer::getCloseModeShift() const
{
    return shown.alternateSprite && closeMode ? CLOSE_MODE_SHIFT : Point();
}

// Uses the node's resting place, not its present one, so that an enemy which is still sliding in
// is aimed at where it will stand. Without an enemy the scaler's usual place is taken.
Point BikeEnemyLayer::toLayer(Point inEnemyNode) const
{
    const Point scaler = shown.scaler ? shown.scaler->getPosition() : SCALER_POSITION;
    return scaler + (getEnemyNodeBasePosition() + inEnemyNode) * getEnemyScale() - getCloseModeShift();
}

// Goes by where the sprite is now, and by its usual place if there is none.
Point BikeEnemyLayer::getEnemySpriteDefaultPosition() const
{
    return toLayer(shown.sprite ? shown.sprite->getPosition() : SPRITE_POSITION);
}

// A big picture lies lower by half of what its height exceeds SPRITE_POSITION.y. With a y of 100
// and a height of 300 that is (300 - 100) / 2 = 100 points.
Point BikeEnemyLayer::getEnemySpritePosition(Size picture, bool isBigPicture) const
{
    return toLayer(SPRITE_POSITION - Point(0, isBigPicture ? (picture.height - SPRITE_POSITION.y) / 2 : 0));
}

void BikeEnemyLayer::setEnemyPosition(Point onLayer)
{
    if (!shown.sprite)
        return;

    const Point local =
        (onLayer - shown.scaler->getPosition()) / getEnemyScale() - getEnemyNodeBasePosition() + getCloseModeShift();
    shown.sprite->setPosition(local);
    // The auras are not children of the sprite, so they have to be moved along with it.
    auras->moveTo(getAuraPlace());
}

void BikeEnemyLayer::setEnemyAlpha(float alpha)
{
    changeLook([alpha](Node& node, float) { node.setOpacity(saturatingInt(alpha * 255)); });
}

// The factor replaces the sprite's scale, mirroring included. A close picture stands at -1, so it
// takes a negative factor to keep it facing the same way.
void BikeEnemyLayer::setEnemyScaleX(float factor)
{
    changeLook([factor](Node& node, float own) { node.setScaleX(factor * own); });
}

void BikeEnemyLayer::setEnemyScaleY(float factor)
{
    changeLook([factor](Node& node, float own) { node.setScaleY(factor * own); });
}

void BikeEnemyLayer::setEnemyRotation(float degrees)
{
    changeLook([degrees](Node& node, float) { node.setRotation(degrees); });
}

void BikeEnemyLayer::resetEnemySprite()
{
    if (!shown.sprite)
        return;

    changeLook([](Node& node, float own) {
        node.setOpacity(255);
        node.setScale(own);
        node.setRotation(0);
    });
    // Has to follow changeLook(), which has just set both scales to 1 and so undone the mirroring
    // of a close picture.
    shown.sprite->setScaleX(closeMode ? -1 : 1);
    shown.sprite->setPosition(SPRITE_POSITION);
    // Comes last, because the auras take their place from the sprite.
    auras->moveTo(getAuraPlace());
}

// `ownScale` is the size that a node has at a factor of 1, which differs between the sprite and
// the auras. Auras that are hidden at the time are not changed.
void BikeEnemyLayer::changeLook(const std::function<void(Node&, float ownScale)>& change) const
{
    if (shown.sprite)
        change(*shown.sprite, 1);
    auras->forEachVisible([&](Node& aura) { change(aura, EnemyAuras::SIZE); });
}

// Where the picture stands at the moment.
Point BikeEnemyLayer::getAuraPlace() const
{
    // Needs a sprite, which the callers check for.
    return shown.sprite->getPosition() - getCloseModeShift();
}

// Hiding works at any time, but showing does nothing without a sprite to put the aura at.
void BikeEnemyLayer::setVisibleAura(bool isVisible)
{
    if (!isVisible)
        auras->hideCharge();
    else if (shown.sprite)
        auras->showCharge(*shown.node, getAuraPlace(), shown.alternateSprite);
}

void BikeEnemyLayer::setVisibleInterruptAura(bool isVisible)
{
    if (!isVisible)
        auras->hideInterrupt();
    else if (shown.sprite)
        auras->showInterrupt(*shown.node, getAuraPlace());
}

// The charge aura is switched on or off here, the interrupt aura only on.
void BikeEnemyLayer::showAurasOf(const BikeEnemy& enemy)
{
    setVisibleAura(isCharging(enemy));
    if (enemy.getIsCurrentSkillInterrupt())
        setVisibleInterruptAura(true);
}

// Asked in each step, as the enemy's skill can change while it is shown. It only ever switches the
// aura on, and returns early once that is visible.
void BikeEnemyLayer::updateInterruptAuraVisible()
{
    const auto enemy = BikeState::getInstance()->getCurrentEnemy();
    if (!enemy || !shown.node || auras->isInterruptVisible())
        return;

    // The aura is for a living enemy that still has to wait before its skill. The charge aura then
    // gives way to it.
    if (enemy->getHp() > 0 && enemy->getIsCurrentSkillInterrupt() && enemy->getWait() > 0) {
        setVisibleInterruptAura(true);
        setVisibleAura(false);
    }
}

}
