/*
 * Sets up a yes/no dialog with starting values, which its opener overwrites with the account's.
 */
#include "game/app/links/ZelmarSdkConfirmGameUserIDDialog.h"

#include "game/ui/layout/LayoutLoader.h"

using namespace korvan;

bool ZelmarSdkConfirmGameUserIDDialog::init()
{
    if (!AbsDialog::init(nullptr, DIALOG_TYPE_YES_NO))
        return false;
    // The setters write through `layout`, which setupContent() assigns, so they must follow the
    // base class's init.
    setID("");
    setName("");
    setRank("0");
    sethc("0");
    return true;
}

engine::Ref<engine::Node> ZelmarSdkConfirmGameUserIDDialog::setupContent(LayoutLoader* loader)
{
    layout = loader->loadFromJson(token, Resources::Layout::Modal37);
    return layout;
}
