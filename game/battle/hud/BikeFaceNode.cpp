/*
 * Builds a battle portrait and fills it for whomever it shows. A factory creates the node, whose
 * `init` loads the layout and finds its children, and then normally runs one set-up method; this
 * order matters, since set-up uses the nodes that `init` found. Set-up passes through
 * `showPicture`, which shows one of two groups, the artifact's or the one that units, the enemy
 * and the heroine share, and `showActionBar`, which colours or hides the bar. Each group remembers
 * its picture's name, so that an unchanged picture is not loaded again.
 */
#include "game/battle/hud/BikeFaceNode.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/battle/hud/effects/pulse.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/animation/loadTexture.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

using Picture = Resources::Image;

// Child tags in the loaded layout; they must agree with the layout file, or `init` finds the wrong
// nodes.
enum Tag { ACTION_BAR = 3, ACTION_BAR_FRAME = 4, UNIT_GROUP = 5, AF_GROUP = 13, INTERRUPT_MARK = 16 };
// These are looked up inside the artifact group, not at the root.
enum AfTag { AF_COUNT = 6, AF_COUNT_PLATE = 12, AF_COVER = 18 };
constexpr int PICTURE_Z = -3;

// By element.
constexpr Picture ACTION_BARS[] = { Picture::ActionBarR, Picture::ActionBarB, Picture::ActionBarG, Picture::ActionBarY,
    Picture::ActionBarP };

// The order of `faces` must follow `MiruStatus`, whose value is the index. POISONED is 2, which is
// why the 090 pictures stand before the 030 ones.
struct Heroine {
    std::string_view riderKey;
    std::array<Picture, 4> faces; // by status
};

// The first is everybody else's too.
constexpr Heroine HEROINES[] = {
    { "", { Picture::IconMiru010, Picture::IconMiru020, Picture::IconMiru090, Picture::IconMiru030 } },
    { "red_miru", { Picture::IconMiru2_010, Picture::IconMiru2_020, Picture::IconMiru2_090, Picture::IconMiru2_030 } },
    { "lirel", { Picture::IconLirel010, Picture::IconLirel020, Picture::IconLirel090, Picture::IconLirel030 } },
};

// An unknown rider key falls back to the first row, and a status outside the four faces to face 0.
// For example, "lirel" with POISONED gives index 2, IconLirel090.
std::string getMiruFaceImagePath(std::string_view riderKey, BikeFaceNode::MiruStatus status)
{
    const Heroine* found = std::ranges::find(HEROINES, riderKey, &Heroine::riderKey);
    const auto& faces = (found == std::end(HEROINES) ? HEROINES[0] : *found).faces;
    const auto index = static_cast<size_t>(status);
    return Resources::getPath(faces[index < faces.size() ? index : 0]);
}

// It stretches evenly, where a nine-slice would squeeze only the middle of a face.
Ref<NineSliceSprite> createStretchedPicture(const std::string& path)
{
    auto picture = path.empty() ? nullptr : NineSliceSprite::create(path);
    // An empty path or a failed load gives an empty sprite, so the caller never hands a null
    // background to the button.
    if (!picture)
        return NineSliceSprite::create();
    picture->setCapInsets({ {}, picture->getOriginalSize() });
    return picture;
}

}

void BikeFaceNode::getRequiredAssets(AssetNames& names)
{
    using enum Resources::QAV;
    addAssets(names, Resources::Layout::QuestBattleBtnUnit, ThumbnailAttack, ThumbnailSphere, ThumbnailSkill,
        ThumbnailArtifactSkill, Vanish);
    for (Picture bar : ACTION_BARS)
        addAssets(names, bar);
    // All twelve faces are listed, as this static method knows neither the rider nor the status to
    // come.
    for (const Heroine& heroine : HEROINES) {
        for (Picture face : heroine.faces)
            addAssets(names, face);
    }
}

void BikeFaceNode::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    if (features.getFeatureAvailable(BikeAssetFeature::TRANSFORMATION))
        addAssets(names, Resources::QAV::TransformationReady, Resources::QAV::TransformationKeep);
    if (features.getFeatureAvailable(BikeAssetFeature::INTERRUPT_SKILL))
        addAssets(names, Resources::QAV::InterruptPrepare, Resources::Sound::InterruptOn);
    if (features.getFeatureAvailable(BikeAssetFeature::GENERATE_AF))
        addAssets(names, Resources::QAV::ActiveArtifact);
}

BikeFaceNode::Face BikeFaceNode::createWithUnit(
    const AssetToken& token, std::shared_ptr<BikeUnit> unit, bool hidesActionBar)
{
    Face face = engine::create<BikeFaceNode>(token, "");
    face->setUpUnit(std::move(unit), hidesActionBar);
    return face;
}

BikeFaceNode::Face BikeFaceNode::createWithAf(const AssetToken& token, std::shared_ptr<BikeAf> af, bool showsCount)
{
    Face face = engine::create<BikeFaceNode>(token, "");
    face->setUpAf(std::move(af), showsCount);
    return face;
}

BikeFaceNode::Face BikeFaceNode::createWithEnemy(const AssetToken& token, std::shared_ptr<BikeEnemy> enemy)
{
    Face face = engine::create<BikeFaceNode>(token, "");
    face->setUpEnemy(std::move(enemy));
    return face;
}

BikeFaceNode::Face BikeFaceNode::createWithMiru(const AssetToken& token, const std::string& riderKey)
{
    Face face = engine::create<BikeFaceNode>(token, riderKey);
    face->setUpMiru();
    return face;
}

// No set-up runs here, so `getButton` gives null at first. The generated flag also stays false
// until its setter is called.
BikeFaceNode::Face BikeFaceNode::createWithGenerateAf(const AssetToken& token)
{
    return engine::create<BikeFaceNode>(token, "");
}

bool BikeFaceNode::init(const AssetToken& assetToken, const std::string& key)
{
    token = assetToken;
    riderKey = key;
    auto* root = addLayout(*this, token, Resources::Layout::QuestBattleBtnUnit);
    setCascadeOpacityEnabled(true);

    // The rest positions are read here, before any move can change what the layout gave.
    for (auto [group, tag] : { std::pair(&unitGroup, UNIT_GROUP), std::pair(&afGroup, AF_GROUP) }) {
        group->node = root->child(tag);
        group->restPosition = group->node->getPosition();
    }
    skillMarks.attach(unitGroup.node);
    lockMarks.attach(unitGroup.node);
    afCount = childOf<Label>(afGroup.node, AF_COUNT);
    afCountPlate = childOf(afGroup.node, AF_COUNT_PLATE);
    afCover = childOf(afGroup.node, AF_COVER);
    afCover->setVisible(false);
    interruptMark = root->child(INTERRUPT_MARK);
    actionBarFrame = root->child(ACTION_BAR_FRAME);
    actionBar = root->child<ProgressBarNode>(ACTION_BAR);
    // Keeps the bar from running on the engine's own frame update, as the face moves only through
    // its own update calls.
    actionBar->unscheduleUpdate();
    root->hideChildren({ UNIT_GROUP, AF_GROUP, INTERRUPT_MARK, ACTION_BAR, ACTION_BAR_FRAME });
    return true;
}

// Clearing `af` is needed when the face showed an artifact before: `getButton` prefers the
// artifact's button for as long as `af` is set.
void BikeFaceNode::setUpUnit(std::shared_ptr<BikeUnit> newUnit, bool hidesActionBar)
{
    unit = std::move(newUnit);
    af = nullptr;
    showPicture(unitGroup, unit->getUnit()->getUnitMaster()->getFrameImagePath());
    showActionBar(hidesActionBar ? std::nullopt : std::optional(unit->getElement()));
    skillMarks.show(SkillState::NONE, false, false, true);
}

void BikeFaceNode::setUpAf(std::shared_ptr<BikeAf> newAf, bool showsCount)
{
    af = std::move(newAf);
    unit = nullptr;
    showPicture(afGroup, af->getAf()->getFrameImagePath());
    showActionBar(std::nullopt);
    afCount.set(af->getRemainingSkillCount());
    afCount->setVisible(showsCount);
    afCountPlate->setVisible(showsCount);
    // A counted artifact with no uses left is blocked at once, without waiting for an update.
    // Without `showsCount` its state is left alone.
    if (showsCount && af->getRemainingSkillCount() == 0) {
        afCover->setVisible(false);
        af->setSkillState(SkillState::BLOCKED);
    }
}

// The enemy borrows the unit's group while `unit` and `af` stay null, so `getButton` returns this
// disabled button.
void BikeFaceNode::setUpEnemy(std::shared_ptr<BikeEnemy> newEnemy)
{
    enemy = std::move(newEnemy);
    showPicture(unitGroup, enemy->getFrameImagePath());
    unitGroup.button->setEnabled(false);
    showActionBar(enemy->getElement());
    interruptBlink.start(interruptMark, createPulse());
}

// `miruStatus` is still empty, so FINE counts as a change and `showPicture` creates the button.
// Only after that can the button be disabled.
void BikeFaceNode::setUpMiru()
{
    setMiruStatus(MiruStatus::FINE);
    unitGroup.button->setEnabled(false);
}

// Setting the same status again does nothing; an empty `miruStatus` differs from every status.
void BikeFaceNode::setMiruStatus(MiruStatus status)
{
    if (std::exchange(miruStatus, status) != status)
        showPicture(unitGroup, getMiruFaceImagePath(riderKey, status));
}

// The picture's name must be cleared together with the button. Otherwise showing the same unit
// again would make a new button, find the name unchanged and leave it without a background.
void BikeFaceNode::resetUnit()
{
    unit = nullptr;
    unitGroup.picture.clear();
    removeAndForget(unitGroup.button);
}

void BikeFaceNode::showPicture(Group& group, const std::string& name)
{
    unitGroup.node->setVisible(&group == &unitGroup);
    afGroup.node->setVisible(&group == &afGroup);
    // Made on the group's first use and then kept, so later pictures only change its background.
    if (!group.button) {
        group.button = group.node->add(Button::create(), PICTURE_Z);
        group.button->enableDoubleTapPrevension(false);
        group.button->setPreferredSize(group.node->getContentSize());
        group.button->setPosition(group.getCenter());
    }
    if (std::exchange(group.picture, name) != name)
        group.button->setBackground(ControlState::Normal, createStretchedPicture(assetPath(token, name)));
}

// No element hides both bar and frame. An element beyond the five textures still shows the bar,
// with the texture it had.
void BikeFaceNode::showActionBar(std::optional<Element> element)
{
    actionBar->setVisible(element.has_value());
    actionBarFrame->setVisible(element.has_value());
    Sprite* fill = actionBar->getForegroundSprite();
    if (element && fill && static_cast<size_t>(*element) < std::size(ACTION_BARS))
        fill->setTexture(loadTexture(token, ACTION_BARS[static_cast<int>(*element)]));
}

}
