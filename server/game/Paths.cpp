/*
 * Maps the name of a path to the function that answers it and to who may call it. The names are
 * searched from the top, and one that isn't listed still yields a usable entry.
 */
#include "server/game/Paths.h"

namespace server {

namespace {

// An entry that names no access is for current players only, so a path that must work earlier has
// to say so.
constexpr Path PATHS[] = {
    { "user/register", registerPlayer, Access::Anyone },
    { "user/login", logIn, Access::Anyone },
    { "user_data", sendUserData, Access::Player },
    { "user/setting", storeSettings },
    { "time", nullptr, Access::Anyone },
    { "keyword_list", nullptr, Access::Anyone },
    { "friend/refresh", sendFriends },
    { "quest/supporter", sendSupporters },
    { "supporter/rental_frame", sendRentalFrame },
    { "sign_in/list", listSignIns },
    { "sign_in/sign", signToday },
    { "sign_in/resign", signPassedDay },
    { "sign_in/bonus", takeMonthRewards },
    { "home_order/refresh", refreshMissions },
    { "home_order/reward", payMissions },
    { "home_order/reward_complete", payMissionGroup },
    { "collaboration", creditCollaborations },
    { "exchange_serial_code", exchangeSerialCode },
    { "tutorial/progress", advanceTutorial },
};

}

Path findPath(std::string_view name)
{
    for (const Path& path : PATHS) {
        if (path.name == name)
            return path;
    }
    // The name is a view of the caller's text, which must outlive the returned entry.
    return { name };
}

}
