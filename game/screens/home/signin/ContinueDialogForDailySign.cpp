#include "game/screens/home/signin/ContinueDialogForDailySign.h"

#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/flow/showBalance.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
// The layout is that of the battle's continue dialog, which has buttons and a note of its own.
enum Tag { TITLE = 1, MESSAGE = 3, NOTE = 5, BALANCE = 13, OWN_NO = 26, QUESTION = 27, OWN_YES = 33 };

constexpr Point CLOSE_BUTTON_POSITION{ 920, 600 }; // the frame expects a lower window
}

bool ContinueDialogForDailySign::init()
{
    if (!AbsDialog::init(nullptr, DIALOG_TYPE_YES_NO_2))
        return false;
    setAndroidBackButtonEnabled(false);
    setCloseButtonPosition(CLOSE_BUTTON_POSITION);

    childOf<Label>(contentNode, TITLE)->setString(tableText("shop_dialog_title_confirm"));
    childOf<Label>(contentNode, MESSAGE)->setString(tableText("dialog_daily_sign_message_confirm"));
    showBalance(*childOf<Label>(contentNode, BALANCE));
    return true;
}

Ref<Node> ContinueDialogForDailySign::setupContent(LayoutLoader* loader)
{
    auto content = loader->loadFromJson(nullptr, Resources::Layout::Modal20);
    for (Tag unused : { NOTE, OWN_NO, QUESTION, OWN_YES })
        childOf<Node>(content, unused)->setVisible(false);
    return content;
}

}
