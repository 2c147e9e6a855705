#pragma once

#include "engine/frame/Agenda.h"
#include "game/base/state/Manager.h"

namespace korvan {

// Carries the flows that outlive a single scene.
class SceneManager : public Manager {
public:
    static SceneManager* getInstance();

    // Whether the day has changed since the player entered; if so, the dialog leads back to the title.
    bool isDayToDay(bool showsDialog);
    bool getForceReboot() const { return forceReboot; }
    void setForceReboot(bool force) { forceReboot = force; }

private:
    SceneManager();

    engine::Agenda agenda;
    bool forceReboot = false;
};

}
