/*
 * Reads the chain, its limit type, the locks and the guard count from the battle state at each
 * update and shows them on nodes of the centre layout. Drawing the number is left to ChainStyles,
 * while this class decides whether the icon may be seen and plays the shine when a guard is used
 * up.
 */
#include "game/battle/hud/panel/ChainPanel.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "game/battle/hud/panel/CentrePanelTags.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/ui/shaders/Shaders.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ChainStyles::Tags SOLO_STYLES{ { 1, 234, 236 }, { 3, 228, 227 }, 226, 225 };
constexpr ChainStyles::Tags MULTI_STYLES{ { 150, 229, 232 }, { 149, 222, 221 }, 224, 223 };
constexpr int SOLO_LOCK[] = { 13, 12, centre::CHAIN_LOCK_LABEL };
constexpr int MULTI_LOCK[] = { 208, 186 };

// A flat-coloured twin of the sprite, hidden until a guard breaks. It is placed by the middle of
// the bounding box, so the original's anchor doesn't matter.
Ref<Node> createSilhouette(const Sprite& original)
{
    const auto silhouette = Sprite::create();
    if (original.getTexture())
        silhouette->showWholeTexture(original.getTexture());
    silhouette->setProgram(getShader(Shader::KRVTextureFlatColorShader));
    silhouette->setPosition(original.getBoundingBox().center());
    silhouette->setLocalZOrder(original.getLocalZOrder());
    silhouette->setVisible(false);
    return silhouette;
}

}

ChainPanel::ChainPanel(LayoutLoaderNode& root, bool isMulti)
    : group(isMulti ? root.child(centre::MULTI_CHAIN_GROUP) : &root)
    , styles(group, isMulti ? MULTI_STYLES : SOLO_STYLES)
    , isMulti(isMulti)
{
    root.child(centre::MULTI_CHAIN_GROUP)->setVisible(isMulti);
    for (int tag : isMulti ? std::span<const int>(MULTI_LOCK) : SOLO_LOCK)
        lockParts.push_back(childOf(group, tag));
    if (isMulti) {
        // Made only for its constructor, which hides the solo labels, icons and marks. They are
        // children of the root, so hiding a group wouldn't reach them.
        [[maybe_unused]] const ChainStyles hidden(&root, SOLO_STYLES);
        for (int tag : SOLO_LOCK)
            root.child(tag)->setVisible(false);
        styles.adjustLabels(0.98f, 3, 7);
        if (BikeState::getInstance()->getExistsTransformableUnit())
            group->setPosition(root.child(centre::CHAIN_GROUP_BESIDE_GAUGE)->getPosition());
    }

    auto* guardSprite = root.child<Sprite>((isMulti ? centre::MULTI : centre::SOLO).chainGuard);
    guardShine = root.add(createSilhouette(*guardSprite));
    guard = guardSprite;
    // Shows the present state before the first frame. As guardCount starts at 0, this can't set
    // off a break.
    update(0);
}

void ChainPanel::update(float seconds)
{
    const BikeState& state = *BikeState::getInstance();
    const bool isLocked =
        std::ranges::any_of(state.getBuffs(), [](auto& buff) { return buff->is(EnemySkillType::CHAIN_LOCK); });
    for (Node* part : lockParts)
        part->setVisible(isLocked);

    // In a room the soul gauge takes the icon's place.
    const MaxChainLimitType type = state.getMaxChainLimitType();
    const bool hasRoomForIcon = !(isMulti && state.getExistsTransformableUnit());
    // Comes before isBlinkedOut is asked below, so that the icon follows the blink's new time.
    styles.update(seconds);
    const bool isUnderLock = isLocked && !isMulti;
    // Only the normal icon blinks along with the number or gives way to the solo lock. The raised
    // and lowered ones stay.
    const bool isPlainIconOut = type == MaxChainLimitType::NORMAL && (isUnderLock || styles.isBlinkedOut());
    styles.show(type, state.getChain(), hasRoomForIcon && !isPlainIconOut);

    shineAction.step(seconds);
    updateChainGuard();
}

Point ChainPanel::getChainPoint() const
{
    // In a room the label's position is relative to its group, so the group's is added. In a solo
    // run the group is the root itself, and there is nothing to add.
    return styles.getLabel(MaxChainLimitType::NORMAL)->getPosition() + (isMulti ? group->getPosition() : Point());
}

void ChainPanel::updateChainGuard()
{
    const int count = BikeState::getInstance()->getChainGuardCount();
    guard->setVisible(count > 0);
    // The exchange stores the new count and hands back the old one, so only a fall counts: 2 to 1
    // shines, 1 to 2 doesn't. A fall to 0 shines too, as the shine is a node apart from the hidden
    // guard.
    if (count < std::exchange(guardCount, count))
        runChainGuardBreak();
}

void ChainPanel::runChainGuardBreak()
{
    using namespace actions;
    constexpr float SECONDS = 0.8f;
    // The last break left the shine faded, enlarged and hidden, or may still be running.
    guardShine->setOpacity(255);
    guardShine->setScale(1);
    guardShine->setVisible(true);
    shineAction.start(
        guardShine, sequence({ parallel({ easeExponentialOut(scaleTo(SECONDS, 5)), fadeOut(SECONDS) }), hide() }));
}

}
