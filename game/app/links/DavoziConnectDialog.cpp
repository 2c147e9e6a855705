/*
 * Builds the dialog from its layout, writes the texts and ties its three buttons to the handlers.
 * The help button opens a web page and leaves the dialog open.
 */
#include "game/app/links/DavoziConnectDialog.h"

#include "game/app/web/WebViewLayer.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"

#include <fmt/format.h>

namespace korvan {

using namespace engine;

namespace {
enum Tag { LATER = 7, CONNECT = 8, HELP = 11 };
// Each tag names both a node of the layout and its text: tag 3 is given the text
// "dialog_modal46.3".
constexpr int LABELS[] = { 1, 3, 5, 9, 12, 14, 16, 18 };
}

bool DavoziConnectDialog::init()
{
    return AbsDialog::init(nullptr, DIALOG_TYPE_CLOSE_ONLY);
}

Ref<Node> DavoziConnectDialog::setupContent(LayoutLoader* loader)
{
    auto root = loader->loadFromJson(token, Resources::Layout::Modal46);
    for (int tag : LABELS)
        root->write(tag, tableText(fmt::format("dialog_modal46.{}", tag)));
    root->onTap(LATER, [this] { onCancelClicked(); });
    root->onTap(CONNECT, [this] { onYesClicked(); });
    root->onTap(HELP, [this] { onHelpClicked(); });
    return root;
}

void DavoziConnectDialog::onHelpClicked()
{
    // A tap during the closing animation is ignored, so no page opens over a dialog that is going
    // away.
    if (isDismissing)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    WebViewLayer::showPath(nullptr, "web/html/davozi_help.html");
}

}
