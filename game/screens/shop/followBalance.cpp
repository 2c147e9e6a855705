#include "game/screens/shop/followBalance.h"

#include "engine/text/Label.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/userdata/UserData.h"

namespace korvan {

void followBalance(engine::Label& label)
{
    const auto show = [&label](long gems) {
        label.setString(tableText("common_number", CurrencyUtil::getFormatedHcBalance(gems)));
        return gems;
    };
    label.scheduleEveryFrame("followBalance", [=, shown = show(UserData::getInstance()->getHC())](float) mutable {
        if (const long gems = UserData::getInstance()->getHC(); gems != shown)
            shown = show(gems);
    });
}

}
