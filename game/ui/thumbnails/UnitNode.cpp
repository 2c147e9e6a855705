/*
 * Shows a unit on the shared thumbnail layout: its picture, rarity, element frame and the veils
 * over it, and a stepper for counts on top. setUnit stores the unit and draws it plainly. The
 * profile and home views then draw the stored unit again by how far the player has gained its
 * profile, hiding the picture of one that is still unknown. Presses hand the stored unit to the
 * callbacks.
 */
#include "game/ui/thumbnails/UnitNode.h"

#include "game/base/Resources.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/ui/widgets/UnitCountNode.h"

namespace korvan {

using namespace engine;

namespace {

// Serves for no unit as well as for one that the player mustn't see yet.
constexpr Resources::Image EMPTY_SLOT = Resources::Image::UnitThumbnail38;
constexpr int TRANSPARENT_OPACITY = 100;
constexpr float RELATION_WIDTH = 132;
constexpr float RELATION_RISE = 5;

constexpr int ELEMENT_COUNT = 5;
// Indexed by the element's number. The fifth tag doesn't follow on from the others, so it can't be
// reckoned.
constexpr int SINGLE_ELEMENT_FRAMES[ELEMENT_COUNT] = { 26, 27, 28, 29, 39 };
constexpr int FIRST_DUAL_ELEMENT_FRAME = 40; // then by element and first sub-element

// Guards the table and the sums below: an element outside this range would pick a tag that belongs
// to something else.
bool hasFrame(Element element)
{
    return element >= Element::FIRE && element <= Element::DARK;
}

std::shared_ptr<UnitMaster> masterOf(const UnitNode::Unit& unit)
{
    return unit ? unit->getUnitMaster() : nullptr;
}

// Null without a unit, so a profile in hand also means that there is a unit.
std::shared_ptr<UnitProfileMaster> profileOf(const UnitNode::Unit& unit)
{
    return unit ? UnitProfileMaster::get(unit->getUnitMasterId(), false) : nullptr;
}

}

void UnitNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Layout::UnitThumbnail));
    files.insert(Resources::getPath(EMPTY_SLOT));
    UnitCountNode::getRequiredAssets(files);
}

void UnitNode::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    if (auto master = masterOf(unit))
        files.insert(master->getFrameImagePath());
}

bool UnitNode::init(const AssetToken& granted)
{
    build(granted, FACE);
    setContentSize(layout->getContentSize());
    // The limit applies before the label is scaled, so it is divided by the scale: at 0.5, a width
    // of 132 allows 264.
    getRelationLabel()->setMaxLineWidth(RELATION_WIDTH / getRelationLabel()->getScaleX());
    getRelationLabel()->setPositionY(getRelationLabel()->getPositionY() + RELATION_RISE);

    auto onHeld = [this] {
        if (isVisible())
            callIfSet(longPressedCallback, unit);
        return false;
    };
    listenForPresses(*this, { .onHeld = onHeld, .onLiftedInside = [this] { callIfSet(pressedCallback, unit); } });
    return true;
}

// The unit is stored first because the picture is drawn from it. Null gives the empty slot and no
// rarity frame.
void UnitNode::setUnit(Unit newUnit)
{
    unit = std::move(newUnit);
    setUnitThumbnail();
    setRarity(masterOf(unit) ? masterOf(unit)->getRarity() : 0);
}

void UnitNode::setUnitThumbnail()
{
    auto master = masterOf(unit);
    // A master is only found through a unit, so the unit can be read here.
    if (master && !(showsOnlyWhatIsKnown && unit->getGainedProfileStatus() == Unit2::NOT_GAINED))
        showPicture(master->getFrameImagePath());
    else
        setDefaultUnitThumbnail();
}

void UnitNode::setDefaultUnitThumbnail()
{
    showPicture(Resources::getPath(EMPTY_SLOT));
}

// All seven frames count here: rarity 7 is index 6, the frame with tag 90.
void UnitNode::setRarity(int rarity)
{
    showOneOf(RARITY_FRAMES, rarity - 1);
    setAbilityLabel();
}

void UnitNode::setTransparent(bool transparent)
{
    for (Node* part : std::initializer_list<Node*>{ getFrameFaceSprite(), getCenterYellowLabel(), getLevelLabel() })
        part->setOpacity(transparent ? TRANSPARENT_OPACITY : 255);
}

void UnitNode::setPenetrationSpriteVisibilityFromUnit(bool visible, const Unit& shape)
{
    // All three go first, as the last unit may have had another shape and its veil would stay. No
    // unit counts as the plain shape.
    layout->hideChildren({ VEIL, SUB_ELEMENTS_VEIL, SKILL_SPHERE_VEIL });
    if (shape && shape->isSkillSphere())
        getSkillSpherePenetrationSprite()->setVisible(visible);
    else
        sprite(isSubElements(shape) ? SUB_ELEMENTS_VEIL : VEIL)->setVisible(visible);
}

bool UnitNode::penetrationSpriteIsVisible() const
{
    return sprite(VEIL)->isVisible() || sprite(SUB_ELEMENTS_VEIL)->isVisible()
        || sprite(SKILL_SPHERE_VEIL)->isVisible();
}

bool UnitNode::isSubElements(const Unit& unit)
{
    return masterOf(unit) && !masterOf(unit)->getSubElements().empty();
}

// Puts the element frame in place of the thumbnail sprite. It doesn't hide an earlier frame, so
// resetElementFrameSprite has to come before it when the unit changes.
void UnitNode::setElementFrameSprite(const Unit& shown)
{
    setThumbnailSpriteVisibility(false);
    auto master = masterOf(shown);
    if (!master || !hasFrame(master->getElement()))
        return;

    // The pairs lie in rows of five, one row for each element: element 2 with sub-element 3 is 40
    // + 5 * 2 + 3 = 53.
    int element = static_cast<int>(master->getElement());
    if (master->getSubElements().empty())
        sprite(SINGLE_ELEMENT_FRAMES[element])->setVisible(true);
    else if (Element second = master->getSubElements().front(); hasFrame(second))
        sprite(FIRST_DUAL_ELEMENT_FRAME + ELEMENT_COUNT * element + static_cast<int>(second))->setVisible(true);
}

void UnitNode::resetElementFrameSprite()
{
    setThumbnailSpriteVisibility(true);
    // Index -1 matches no frame and so hides all five. The loop then does the same for the 25
    // pairs, tags 40 to 64.
    showOneOf(SINGLE_ELEMENT_FRAMES, -1);
    for (int pair = 0; pair < ELEMENT_COUNT * ELEMENT_COUNT; ++pair)
        sprite(FIRST_DUAL_ELEMENT_FRAME + pair)->setVisible(false);
}

void UnitNode::setProfileView()
{
    if (showAsFarAsKnown())
        setMultiSkillIconSpriteVisible();
    else
        setMultiSkillIconSpriteVisible(false);

    auto profile = profileOf(unit);
    // Either of the two texts is enough for the icon.
    bool hasText = profile && !(profile->getProfile().empty() && profile->getDescription().empty());
    setProfileIconVisibility(hasText, profile && profile->hasProfileVoice());
}

void UnitNode::setHomeUnitView()
{
    showAsFarAsKnown();
    auto profile = profileOf(unit);
    setProfileIconVisibility(false, profile && profile->hasProfileVoice());
}

// A unit without a profile counts as not gained. An unknown unit gets the empty slot, the unknown
// mark and a veil; one gained in part shows its picture under the veil; one fully gained has no
// veil. With no unit there is just the empty slot.
bool UnitNode::showAsFarAsKnown()
{
    auto status = profileOf(unit) ? unit->getGainedProfileStatus() : Unit2::NOT_GAINED;
    bool isKnown = status != Unit2::NOT_GAINED;

    resetElementFrameSprite();
    setUnknownSpriteVisibility(unit && !isKnown);
    setPenetrationSpriteVisibility(unit && status != Unit2::GAINED);
    if (isKnown)
        setUnitThumbnail();
    else
        setDefaultUnitThumbnail();
    // Comes after the reset above, which would hide the frame again.
    if (unknownSpriteIsVisible())
        setElementFrameSprite(unit);
    return isKnown;
}

// Takes an earlier stepper away first, so there is one at most. Its point at three quarters of its
// height lies on the layout's centre, so most of it hangs below.
void UnitNode::createCountNode(int current, int addable)
{
    removeCountNode();
    countNode = add(UnitCountNode::create(token, current, addable), ZOrder::TOP);
    countNode->setAnchorPoint({ 0.5f, 0.75f });
    countNode->setPosition(layout->getContentSize().center());
}

void UnitNode::removeCountNode()
{
    if (!countNode)
        return;
    // The animation and the callbacks are dropped before the node goes, so that a stepper still
    // held elsewhere reports to nobody.
    UIUtil::stopAppear(countNode);
    countNode->setOnPlusCallback(nullptr);
    countNode->setOnMinusCallback(nullptr);
    removeAndForget(countNode);
}

// createCountNode has to come first. The closure keeps its own copy of the stepper, so it measures
// the one that appeared even if another has taken its place, and measures it when called, not now.
void UnitNode::showCoutNode(std::function<void(Rect)> onShown)
{
    UIUtil::runAppear(
        countNode, [stepper = countNode, onShown] { callIfSet(onShown, stepper->getWorldBoundingBox()); });
}

bool UnitNode::isVisibleCountNode() const
{
    return countNode && countNode->isVisible();
}

}
