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

constexpr float FADE_DELAY = 4;
constexpr float FADE_SECONDS = 1.2f;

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
        if (!handlers.onSkip)
            button->setPosition(skip->getPosition());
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
    if (std::ranges::none_of(std::array{ skip, autoOn, autoOff }, &Node::isVisible))
        return;
    showAutoSpeak(true);
    autoOn->setEnabled(false);
}

bool NovelButtons::noteTouch()
{
    idleSeconds = 0;
    setButtonOpacity(255);
    return std::exchange(awake, true);
}

bool NovelButtons::contains(Point location) const
{
    return std::ranges::any_of(std::array{ skip, autoOn, autoOff },
        [&](const Node* button) { return button->isVisible() && button->getWorldBoundingBox().contains(location); });
}

void NovelButtons::update(float seconds)
{
    idleSeconds += seconds;
    if (idleSeconds < FADE_DELAY)
        return;
    awake = false;
    setButtonOpacity(static_cast<int>(255 * std::max(0.f, 1 - (idleSeconds - FADE_DELAY) / FADE_SECONDS)));
}

// Asleep they take no touch, so that the one which wakes them can't also skip the story.
void NovelButtons::setButtonOpacity(int opacity)
{
    for (Node* button : { skip, autoOn, autoOff }) {
        button->setOpacity(opacity);
        for (const Ref<Listener>& listener : button->getListeners())
            listener->setEnabled(idleSeconds < FADE_DELAY);
    }
}

}
