#pragma once

#include <string>

namespace korvan {

// The way into Davozi, the partner's community app.
class DavoziUtil {
public:
    // Its row among the collaboration targets. Without that row the app counts as not installed.
    static constexpr auto DAVOZI_ID = "5";

    static bool isInstalled();
    static void openMarket();

    // Asks the app to link this player's account. Its answer comes back through the host, into the settings.
    static void openDavoziAuthorizeScheme(const std::string& oneTimePassword);

    // Warns the player, then opens that user's profile, or the store when the app is missing. Defined in game/app.
    static void openDavoziProfileScheme(const std::string& userId);

    // What the warning's yes button does when the app is there.
    static void openProfile(const std::string& userId);
};

}
