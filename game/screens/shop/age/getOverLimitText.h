#pragma once

#include "game/base/StringResource.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

// What young players may spend, by the terms of use that hold for this player.
inline std::string getOverLimitText()
{
    constexpr int COUNTS_AS_AGREED = 1;
    const int renewal = UserData::getInstance()->isRenewAgreed(UserSettings::getAgreeRenewDate());
    return tableText(renewal == COUNTS_AS_AGREED ? "dialog_shop_over_limit_2" : "dialog_shop_over_limit_1");
}

}
