/*
 * Shows renewed terms and waits until the player accepts them. Agreeing closes the dialog and
 * tells the caller, who has to store the acceptance, since nothing is stored here.
 */
#include "game/screens/other/AgreeRenewDialog.h"

#include "game/app/web/WebViewLayer.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { TERMS = 7, AGREE = 11 };
}

bool AgreeRenewDialog::init()
{
    if (!AbsDialog::init(nullptr, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    // The dialog can't be cancelled, as no path here would report a refusal.
    setCancelable(false);
    return true;
}

void AgreeRenewDialog::ask(std::function<void(bool accepted)> onAnswer)
{
    auto dialog = create();
    // The callback is only ever called with true.
    dialog->setOkCallback(dialog->dismissAfter([onAnswer = std::move(onAnswer)] { onAnswer(true); }));
    dialog->show();
}

Ref<Node> AgreeRenewDialog::setupContent(LayoutLoader*)
{
    const auto layout = loadLayout(token, Resources::Layout::Modal50);
    layout->onTap(TERMS, [this] { onUserAgreementPressed(); });
    layout->onTap(AGREE, [this] { onOkClicked(); });
    return layout;
}

void AgreeRenewDialog::onUserAgreementPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    WebViewLayer::showPage(nullptr, WebViewLayer::GEM);
}

}
