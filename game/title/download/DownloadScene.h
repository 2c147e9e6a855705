#pragma once

#include "game/app/SceneBase.h"
#include "game/base/state/StateMachine.h"
#include "game/net/GameServerError.h"
#include "game/title/steps/updateQueue.h"

namespace korvan {

class LoadingLayer;
class StateUpdateMasterData;

// Brings the data up to date in the middle of the game, when the server has found it outdated. AppState says which
// step is next, and this scene does the work behind a loading layer. Like the title, it decides everything on the
// engine thread and leaves only what blocks to its queue.
class DownloadScene : public SceneBase, public StateMachineObserver {
public:
    static engine::Ref<DownloadScene> create() { return engine::create<DownloadScene>(); }
    bool init();

    // Covers the scene in front with one that updates the master data. `onFinish` decides where to go from there.
    // If that is such a scene itself, it ends as it was to end, and begins anew only if it would miss the newest data.
    static void pushUpdate(bool resetOnUpdate, Callback onFinish);

    // A run begins at the master data, or at the very start.
    void updateMasterData();
    void execState();

    // Takes the place of the hand-over to the home scene.
    void setOnFinishCallback(Callback callback) { onFinishCallback = std::move(callback); }
    const Callback& getOnFinishCallback() const { return onFinishCallback; }

    // Whether an error leads to the title, or to another try.
    void setResetOnUpdate(bool resets) { resetOnUpdate = resets; }
    bool getResetOnUpdate() const { return resetOnUpdate; }

    LoadingLayer* getLoadingLayer() const { return loadingLayer; }

    void onNotified(const std::string& stateName) override;
    void update(float seconds) override;
    void didBecomeActive() override;
    bool isLostAtTitle() const override { return coversUnsavedRun; }

protected:
    ~DownloadScene() override;

private:
    void show(const std::string& textKey, const std::string& status = "");
    void failWith(const std::string& textForTitle, const std::string& textForRetry, int64_t neededBytes = 0);
    void restartLater();
    void leaveForTitle();

    void doInit();
    void doCheckMaintenance();
    void offerToWait();
    void doUpdateMasterData();
    void runMasterUpdate();
    void doRegisterUser();
    void doUpdateUserData();
    void onUserData(const std::vector<GameServerError>& errors);
    void doAssetPreparation();
    void renewTokensBelow();
    void finish(const Callback& handOver);
    void doRunningApp();
    void doResumeBikeScene();
    void doError();

    // The partner app (DownloadScenePartnerLink.cpp)
    void doConfirmDavoziConnect();
    void doRequestDavoziOtp();
    void doCheckDavoziToken();
    void doRequestDavoziConnection();
    void doShowDavoziConnectedDialog();
    void skipLinkAfterNotice(const std::string& textKey);

    engine::Queue& queue = updateQueue();
    LoadingLayer* loadingLayer = nullptr;
    Callback onFinishCallback;
    bool resetOnUpdate = true;
    std::string shownMessage;
    std::string shownStatus;
    std::shared_ptr<StateUpdateMasterData> masterDataUpdater;
    const bool coversUnsavedRun = !mayReturnToTitle();
    int restartCount = 0;
    int davoziTokenChecksLeft = 0;
};

}
