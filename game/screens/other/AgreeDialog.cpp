/*
 * Shows the terms and the privacy policy for reading and asks for both to be accepted at once.
 * Accepting stores two flags in the user settings, and when the dialog has been dismissed, the
 * caller's answer is read back from them. So acceptance and refusal share one path.
 */
#include "game/screens/other/AgreeDialog.h"

#include "game/app/web/WebViewLayer.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { TERMS = 7, AGREE = 11, PRIVACY = 16 };
constexpr int FIRST_TEXTS[] = { 17, 12, 5, 14 };

void openPage(WebViewLayer::ContentType type)
{
    MenuSound::play(MenuSound::DECIDE01);
    WebViewLayer::showPage(nullptr, type);
}

}

bool AgreeDialog::init()
{
    if (!AbsDialog::init(nullptr, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    // Without the close button, refusing takes the back key.
    disableCloseButton();
    return true;
}

void AgreeDialog::ask(std::function<void(bool accepted)> onAnswer)
{
    auto dialog = create();
    dialog->setOkCallback(dialog->dismissAfter([] {
        UserSettings::setAgreedUser(true);
        UserSettings::setAgreedPrivacyPolicy(true);
    }));
    dialog->setDismissedCallback([onAnswer = std::move(onAnswer)] { onAnswer(hasAgreed()); });
    dialog->show();
}

bool AgreeDialog::hasAgreed()
{
    // Both flags are needed. A player who has accepted only one of the two texts counts as not
    // having agreed.
    return UserSettings::alreadyAgreed() && UserSettings::getAgreedPrivacyPolicy();
}

Ref<Node> AgreeDialog::setupContent(LayoutLoader*)
{
    const auto layout = loadLayout(token, Resources::Layout::Modal23);
    // A text's tag is also the end of its key: tag 17 gets "dialog_modal23.17".
    for (int tag : FIRST_TEXTS)
        layout->write(tag, tableText(fmt::format("dialog_modal23.{}", tag)));
    layout->onTap(TERMS, [this] { onUserAgreementPressed(); });
    layout->onTap(PRIVACY, [this] { onPlivacyPolicyPressed(); });
    layout->onTap(AGREE, [this] { onOkClicked(); });
    return layout;
}

void AgreeDialog::onUserAgreementPressed()
{
    openPage(WebViewLayer::TERMS);
}

void AgreeDialog::onPlivacyPolicyPressed()
{
    openPage(WebViewLayer::PRIVACY_POLICY);
}

}
