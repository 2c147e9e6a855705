#pragma once

#include "game/net/GameServerError.h"

#include <functional>
#include <memory>
#include <vector>

namespace korvan {

class GameServerRequest;
class StateUpdateMasterData;
struct TitleMachine;

// Brings the device up to date: whether there is maintenance, the player's rows, the master data and the assets.
class DataUpdates {
public:
    explicit DataUpdates(TitleMachine& title)
        : title(title)
    {
    }

    // Clears away what an older application or a damage has left, before anybody is looked for.
    void checkDevice();
    void updateMasterDataProgress();

    // Its states
    void doCheckMaintenance();
    void doCanPlay();
    void doInMaintenance();
    void doUpdateUserData();
    void doSaveOpeningState();
    void doDeleteAsset();
    void doAutoAssetReset();
    void doUpdateMasterData();
    void doAssetPreparation();

private:
    void checkStoredMasterData();
    void leaveWithoutUserData(const GameServerRequest& failed);
    void onVersionRefused(const std::vector<GameServerError>& errors);
    void chooseRoadToAssets();
    void onMasterDataUpdated(bool succeeded);
    void checkFont();

    TitleMachine& title;
    std::shared_ptr<StateUpdateMasterData> masterDataUpdater; // while it runs
};

}
