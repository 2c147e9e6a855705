#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/animation/ActionSlot.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

// The HUD's right panel, whose one button opens the pause menu.
class MenuButton {
public:
    // That panel at the right edge of the display, with this picture on its button. The pause menu has one too.
    static engine::Ref<LayoutLoaderNode> loadPanel(const AssetToken& token, Resources::Image picture);
    static Button* getButton(LayoutLoaderNode& panel);

    MenuButton(const AssetToken& token, engine::Node& hud);

    void setAvailable(bool isAvailable);
    void setEnabled(bool enabled) { button->setEnabled(enabled); }
    bool isVisible() const { return button->isVisible(); }
    void fadeOut();
    void update(float seconds) { move.step(seconds); }

    bool claims(engine::Point touch) const;

    std::function<void()> pauseMenuCallback;

private:
    Button* button;
    ActionSlot move;
};

}
