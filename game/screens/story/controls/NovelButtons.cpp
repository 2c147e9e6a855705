/*
 * Offers the skip button and the two faces of the auto speak switch, as far as there are handlers
 * for them. A NovelState says how visible they are: touches wake it, update lets its time pass,
 * and showState carries the result over to opacity and listeners. Which buttons are offered is
 * kept apart from this, in their visible flags.
 */
#include "game/screens/story/controls/NovelButtons.h"

#include "game/assets/assetPath.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { SKIP = 1, AUTO_ON, AUTO_OFF };
}

void NovelButtons::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::NovelSkip);
}

NovelButtons::NovelButtons(const AssetToken& token, Handlers handlers)
{
    const auto layout = loadLayout(token, Resources::Layout::NovelSkip);
    layout->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    addChild(layout);
    skip = layout->child<Button>(SKIP);
    autoOn = layout->child<Button>(AUTO_ON);
    autoOff = layout->child<Button>(AUTO_OFF);
    for (ControlButton* button : { skip, autoOn, autoOff }) {
        button->setVisible(false);
        button->setCascadeOpacityEnabled(true);
    }

    if (handlers.onSkip) {
        skip->setVisible(true);
        skip->addTapHandler(handlers.onSkip);
    }
    if (!handlers.onAutoSpeak)
        return;
    for (ControlButton* button : { autoOn, autoOff }) {
        // Without a skip button the switch takes its place.
        if (!handlers.onSkip)
            button->setPosition(skip->getPosition());
        // Each button asks for the opposite of what it shows: autoOff is seen while auto speak is
        // off, so a tap on it passes true.
        button->addTapHandler(std::bind_front(handlers.onAutoSpeak, button == autoOff));
    }
    showAutoSpeak(UserSettings::isStoryAutoSpeakEnabled());
}

void NovelButtons::showAutoSpeak(bool isOn)
{
    autoOn->setVisible(isOn);
    autoOff->setVisible(!isOn);
}

void NovelButtons::lockAutoSpeak()
{
    // A lone skip button is enough to bring up the locked switch.
    if (std::ranges::none_of(std::array{ skip, autoOn, autoOff }, &Node::isVisible))
        return;
    showAutoSpeak(true);
    autoOn->setEnabled(false);
}

bool NovelButtons::noteTouch()
{
    const bool wasAwake = state.noteTouch();
    showState();
    return wasAwake;
}

bool NovelButtons::contains(Point location) const
{
    // Goes by the visible flag and not by opacity, so a button that has faded away still counts.
    return std::ranges::any_of(std::array{ skip, autoOn, autoOff },
        [&](const Node* button) { return button->isVisible() && button->getWorldBoundingBox().contains(location); });
}

void NovelButtons::update(float seconds)
{
    state.pass(seconds);
    // While awake nothing changes here; noteTouch has already shown that state.
    if (!isAwake())
        showState();
}

// While they fade they take no touch, so that the one which brings them back can't also skip the story.
void NovelButtons::showState()
{
    for (Node* button : { skip, autoOn, autoOff }) {
        button->setOpacity(static_cast<int>(255 * state.getButtonOpacity()));
        for (const Ref<Listener>& listener : button->getListeners())
            listener->setEnabled(isAwake());
    }
}

}
