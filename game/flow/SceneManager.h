#pragma once

#include "engine/frame/Agenda.h"
#include "game/base/state/Manager.h"
#include "game/flow/BattleEndRoad.h"
#include "game/flow/OneLineMessages.h"
#include "game/flow/RentalUnits.h"
#include "game/flow/SupportCodes.h"
#include "game/flow/UserNameCheck.h"

namespace korvan {

// Carries the flows that outlive a single scene, and steps them and its sub-managers in every frame from its first use
// on. Each service is a base class with a header of its own.
class SceneManager : public Manager,
                     public RentalUnits,
                     public SupportCodes,
                     public OneLineMessages,
                     public UserNameCheck {
public:
    static SceneManager* getInstance();

    void gameloop(float seconds) override;
    void reset() override;

    // Leads from the battle to the next place where the player chooses. The parameters stay until the next one ends.
    void startBattleEnd(std::shared_ptr<SceneParams> params);
    BattleEndRoad::State getBattleEndState() const { return road.getState(); }
    std::shared_ptr<BikeQuest> getLastBikeQuest() const { return road.getParams().getBikeQuest(); }
    std::string getLastScenario() const { return road.getParams().getScenarioId(); }

    // Whether the day has changed since the player entered; if so, the dialog leads back to the title.
    bool isDayToDay(bool showsDialog);
    bool getForceReboot() const { return forceReboot; }
    void setForceReboot(bool force) { forceReboot = force; }

    // Keeps every touch from the running scene, its dialogs included.
    void createTouchAbsorbLayer();
    void removeTouchAbsorbLayer();

private:
    SceneManager();

    engine::Agenda agenda;
    BattleEndRoad road;
    bool forceReboot = false;
};

}
