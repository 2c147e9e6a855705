/*
 * Shows one line of a list and turns the page's touch calls into a tap or a long press. Touching
 * starts a timer if the entry has a long press, and once that has fired, lifting the finger no
 * longer taps. onTouchCancelled is the common way back to rest, used by setEntry and onTouchEnd
 * too, so a line can be given a new entry at any time.
 */
#include "game/screens/units/book/UnitProfileDetailItemNode.h"

#include "engine/actions/Actions.h"
#include "engine/input/fingers.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { MESSAGE = 1, VOICE_ICON = 3, BUTTON = 4 };
constexpr int LOCKED_OPACITY = 128;
constexpr float STRETCH_SECONDS = 0.1f;
constexpr float STRETCHED = 1.25f;
constexpr char LONG_PRESS[] = "longPress";

}

void UnitProfileDetailItemNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::ListDictionaryUnitProfile);
}

UnitProfileDetailItemNode::UnitProfileDetailItemNode(const AssetToken& token)
    : layout(addLayout(*this, token, Resources::Layout::ListDictionaryUnitProfile))
{
    // Lets the opacity set in setEntry reach the text and the icon inside the layout.
    setCascadeOpacityEnabled(true);
    layout->setCascadeOpacityEnabled(true);
}

void UnitProfileDetailItemNode::setEntry(const Entry& newEntry)
{
    // Must come before the new entry is stored. stretchButton ignores locked entries, so if the
    // new one were locked, a button stretched for the old one would stay large.
    onTouchCancelled();
    entry = newEntry;
    layout->write(MESSAGE, entry.message);
    layout->child(VOICE_ICON)->setVisible(entry.hasVoice);
    setOpacity(entry.isUnlocked ? 255 : LOCKED_OPACITY);
}

void UnitProfileDetailItemNode::stretchButton(float scale)
{
    if (!entry.isUnlocked)
        return;
    Node* button = layout->child(BUTTON);
    // Ends a stretch still under way, so that growing and shrinking do not work against each
    // other.
    button->stopAllActions();
    button->runAction(actions::scaleTo(STRETCH_SECONDS, 1, scale));
}

void UnitProfileDetailItemNode::onTouchBegan()
{
    stretchButton(STRETCHED);
    if (!entry.onLongPress)
        return;
    // Scheduled under a name, so that onTouchCancelled can stop it.
    scheduleOnce(LONG_PRESS, LONG_PRESS_SECONDS, [this] {
        isLongPressed = true;
        callIfSet(entry.onLongPress);
    });
}

void UnitProfileDetailItemNode::onTouchEnd()
{
    // Read first, because onTouchCancelled resets the flag.
    const bool isTap = !isLongPressed;
    onTouchCancelled();
    if (isTap)
        callIfSet(entry.onTap);
}

void UnitProfileDetailItemNode::onTouchCancelled()
{
    unschedule(LONG_PRESS);
    isLongPressed = false;
    stretchButton(1);
}

}
