// The one operation of DavoziUtil that shows a dialog.
#include "game/platform/links/DavoziUtil.h"
#include "game/ui/dialogs/offerOutsideLink.h"

namespace korvan {

void DavoziUtil::openDavoziProfileScheme(const std::string& userId)
{
    if (isInstalled())
        offerOutsideLink(nullptr, Outside::App, [userId] { openProfile(userId); });
    else
        offerOutsideLink(nullptr, Outside::Page, openMarket);
}

}
