/*
 * Turns a tutorial type into its channel name; a type added later gets none until it has a case
 * here.
 */
#include "game/platform/notifications/PushNotification.h"

#include "game/master/tutorial/TutorialType.h"

namespace korvan {

std::string PushNotification::getChannel(TutorialType type)
{
    switch (type) {
    case TutorialType::GACHA: return "gacha";
    case TutorialType::SUPPORTER: return "supporter";
    default: return "";
    }
}

}
