#pragma once

#include "engine/scene/Director.h"
#include "game/assets/AssetToken.h"
#include "game/base/Json.h"

#include <functional>
#include <string>

namespace korvan {

class HttpRequest;
class Unit2;

// What every scene of the game has: the clock's tick, the back key with its stack of closable layers, content that
// slides in and out, the day-change check, and the maintenance and tutorial requests. A subclass's `init` begins
// with this one's.
class SceneBase : public engine::Scene {
public:
    using Callback = std::function<void()>;
    using RequestCallback = std::function<void(std::shared_ptr<HttpRequest>)>;
    using Nodes = std::vector<engine::Ref<engine::Node>>;

    static constexpr float SLIDE_SECONDS = 0.2f;

    static engine::Ref<SceneBase> create() { return engine::create<SceneBase>(); }
    // With the token of the files that the scene shows, unless all are packaged.
    bool init(const AssetToken& granted = nullptr);

    // The running scene, when it is one of the game's.
    static SceneBase* getRunning() { return engine::runningSceneAs<SceneBase>(); }

    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;

    // Hooks
    virtual void showLatestHeader() {}
    virtual bool shouldStartTutorial() { return false; }
    virtual void startTutorial() {}
    virtual void willResignActive() {}
    virtual void didBecomeActive() {}
    // The splash and the title say no: the start-up does its own check.
    virtual bool checksMaintenanceOnReturn() const { return true; }
    // Whether the title would lose what the player has here, such as a run that isn't saved. Then neither a maintenance
    // nor a refused call leads there, unless the server would take no other call from this phone either.
    virtual bool isLostAtTitle() const { return false; }
    // Of the running scene.
    static bool mayReturnToTitle();

    void setSceneExitCallback(Callback callback) { sceneExitCallback = std::move(callback); }
    Callback getSceneExitCallback() const { return sceneExitCallback; }
    void setSkipReboot(bool skip) { skipReboot = skip; } // neither a new day nor new data leads away, as from a ride
    bool getSkipReboot() const { return skipReboot; }
    void updateCurrentTime();

    // The back key closes the top layer of the stack, or else pops the scene. A layer that is removed from the scene
    // leaves the stack by itself.
    virtual void onAndroidBackKeyPressed();
    bool getIsAndroidBackKeyEnabled() const { return isAndroidBackKeyEnabled; }
    void setIsAndroidBackKeyEnabled(bool enable) { isAndroidBackKeyEnabled = enable; }
    void setAndroidBackKeyEnabled(bool enable) { isAndroidBackKeyEnabled = enable; }
    void pushBackableLayer(engine::Node* layer);
    void popBackableLayer(engine::Node* layer);
    engine::Node* getTopBackableLayer() const;
    bool isShowingDialog() const { return getTopBackableLayer(); }

    // Adds a layer to a scene, and to its back-key stack if it has one; and takes it off that stack again.
    static void present(engine::Scene& scene, engine::Node* layer, int zOrder);
    static void leaveBackKeyStack(engine::Node* layer);

    // The slide of `contents` and the fade of `fadeContents`. A scene that calls setUpAnimation while it builds itself
    // slides in at its first entry; the other two play before the callback changes the scene.
    void setUpAnimation();
    void playPushAnimation(Callback onPlayed);
    void playPopAnimation(Callback onPlayed);
    const Nodes& getContents() const { return contents; }
    const Nodes& getFadeContents() const { return fadeContents; }

    // Reports the tutorial's progress, and offers to try again until the server has it.
    void sendTutorialAPI(const std::string& gachaId, const std::string& key, const std::string& value,
        RequestCallback onSuccess, bool returnHome);
    void sendTutorialAPI(const std::string& gachaId, RequestCallback onSuccess, bool returnHome);
    void completeLocalTutorial();
    static std::shared_ptr<Unit2> getUnitFromTutorialResponse(const std::shared_ptr<HttpRequest>& request);

    // Asks the content host about maintenance and renewed terms. `onMaintenance` runs when its page is being opened,
    // and `onContinue` after it if no page can be reached. Empty callbacks are skipped.
    void checkMaintenanceWithUpdate(
        Callback onContinue, Callback onMaintenance, Callback onFailure, bool askForRenewal);
    void checkMaintenanceWithoutUpdate(Callback onContinue, Callback onMaintenance, bool askForRenewal);
    // The content host's file as it was read last: an empty one when there is none, null when it can't be read.
    const JsonPtr& getMaintenanceData() const { return maintenanceData; }
    bool isInMaintenanceTime() const;
    void showMaintenanceWebView(Callback onMissing);
    void showUrlIfExists(const std::string& url, Callback onMissing);
    void checkAgreementUpdating(Callback onContinue, bool askForRenewal);

protected:
    void onChildRemoved(engine::Node& child) override;

    // Whether the key may do anything now; for scenes that add closing rules of their own.
    bool isBackKeyAllowed() const;
    void playBackKeySound() const;

    AssetToken token;
    Nodes contents;
    Nodes fadeContents;
    Callback enterAnimationCallback;
    bool playsBackKeySound = true;
    JsonPtr maintenanceData;

private:
    enum class EnterAnimation { FromLeft, None, FromRight };

    void listenForBackKey();
    void closeTopLayer(engine::Node& layer);
    void slideContents(float distance, int opacity);

    Nodes backableLayers; // the last is on top
    Callback sceneExitCallback;
    EnterAnimation enterAnimationType = EnterAnimation::None;
    bool isAndroidBackKeyEnabled = true;
    bool skipReboot = false;
    bool isPopping = false;
};

}
