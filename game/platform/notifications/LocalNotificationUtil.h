#pragma once

#include "game/platform/Singleton.h"

namespace korvan {

class LocalNotificationUtil : public Singleton<LocalNotificationUtil> {
public:
    // Has the phone announce the moment when the fuel is full again. Call it whenever the stamina has changed.
    void updateStaminaNotification() const;
    void cancelStaminaNotification() const;
};

}
