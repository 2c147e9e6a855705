/*
 * Turns a button of a layout into a link to a web page, or hides it together with its frame.
 */
#include "game/screens/shop/connectHelpLink.h"

#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

void connectHelpLink(LayoutLoaderNode& layout, const AssetToken& token, const HelpLink& link)
{
    auto* button = layout.getChildByTag<Button>(link.button);
    if (!button)
        return;
    if (auto* frame = layout.getChildByTag(link.frame)) {
        frame->setVisible(false);
        button->setVisible(false);
    }
    // Copies the token and the page, because link may be gone when the tap comes.
    button->addTapHandler([token, page = link.page] {
        MenuSound::play(MenuSound::DECIDE01);
        WebViewLayer::showPage(token, page);
    });
}

}
