#pragma once

#include "game/base/state/Manager.h"

namespace korvan {

// Carries the flows that outlive a single scene.
class SceneManager : public Manager {
public:
    static SceneManager* getInstance();

    // Whether the day has changed since the player entered; if so, the dialog leads back to the title.
    bool isDayToDay(bool showsDialog);
};

}
