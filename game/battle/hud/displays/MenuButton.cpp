/*
 * Puts a layout panel against the display's right edge and forwards taps on its button to a
 * callback. The loader and getter are static, so the panel can be had without a MenuButton. The
 * slide that fadeOut starts advances through update.
 */
#include "game/battle/hud/displays/MenuButton.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/setButtonPicture.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int BUTTON_TAG = 1;
constexpr int PANEL_Z = 2;
}

Ref<LayoutLoaderNode> MenuButton::loadPanel(const AssetToken& token, Resources::Image picture)
{
    auto panel = loadLayout(token, Resources::Layout::QuestBattleRight);
    const float right = ScreenResolution::WIDE_SCREEN_WIDTH + ScreenResolution::getOffsetXForSuperWideScreen()
        + static_cast<float>(ScreenResolution::getSuperWideScreenMarginRight());
    panel->setPosition({ right - panel->getContentSize().width, 0 });
    setButtonPicture(*getButton(*panel), assetPath(token, picture));
    return panel;
}

Button* MenuButton::getButton(LayoutLoaderNode& panel)
{
    return panel.child<Button>(BUTTON_TAG);
}

MenuButton::MenuButton(const AssetToken& token, Node& hud)
{
    const auto panel = loadPanel(token, Resources::Image::BattlePause);
    hud.addChild(panel, PANEL_Z);
    button = getButton(*panel);
    // The callback is looked up at the tap, so it may be set after construction. The handler holds
    // this, so the object must keep its address while the button can be tapped.
    button->addTapHandler([this] { callIfSet(pauseMenuCallback); });
}

void MenuButton::setAvailable(bool isAvailable)
{
    button->setVisible(isAvailable);
    button->setEnabled(isAvailable);
}

void MenuButton::fadeOut()
{
    // Disabled first, so that claims lets go of touches at once, while the button is still
    // sliding.
    button->setEnabled(false);
    move.start(button, actions::moveBy(0.5f, { 100, 100 }));
}

bool MenuButton::claims(Point touch) const
{
    return button->isEnabled() && button->isVisible() && button->getWorldBoundingBox().contains(touch);
}

}
