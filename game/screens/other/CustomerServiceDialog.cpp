#include "game/screens/other/CustomerServiceDialog.h"

#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/flow/SupportCodes.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"

#include <charconv>

namespace korvan {

namespace {

// Of the leading digits; 0, which is no code, for a text without any and for a number that is too large.
int readCode(const std::string& text)
{
    int code = 0;
    const char* start = text.data() + std::min(text.find_first_not_of(' '), text.size());
    std::from_chars(start, text.data() + text.size(), code);
    return code;
}

}

void CustomerServiceDialog::ask()
{
    askForCode(tableText("common_cs_dialog_title"), tableText("common_cs_dialog_msg"), 0);
}

void CustomerServiceDialog::onClicked()
{
    MenuSound::play(MenuSound::DECIDE01);
    auto cover = LoadingLayer::create();
    cover->show();
    SupportCodes::execCsCode(readCode(getText()), [cover, assets = token](bool mayGoOn, CsCode kind) {
        cover->dismiss();
        const bool isKnown = kind == CsCode::KNOWN;
        auto notice =
            CommonDialog::create(assets, tableText(isKnown ? "common_cs_dialog_success" : "common_cs_dialog_failure"));
        if (isKnown && !mayGoOn)
            notice->setDismissedCallback([] { openers::returnToTitle(); });
        notice->show(ZOrder::TOP);
    });
}

}
