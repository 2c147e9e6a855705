#pragma once

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/screens/story/NovelSheet.h"
#include "game/screens/story/NovelSound.h"
#include "game/screens/story/balloon/NovelConversation.h"
#include "game/screens/story/script/NovelBatch.h"
#include "game/screens/story/stage/NovelSandboxView.h"

namespace korvan {

class AsyncResourceLoader;
class BikeQuest;
class BikeSoundController;
class NovelButtons;
class NovelPlayer;
class NovelQAVLayer;

// Plays a story over any screen: make it, add it, and call `playNovel`. It removes itself at the story's end.
// A story that was read before is over at once, unless the player has asked to see stories again.
// Most screens want playStory.h, which also fetches the files.
class NovelLayer : public engine::ColorLayer {
public:
    // Each is sent once, in this order, after the frame.
    enum StatusCommand {
        CONTINUE, // the story no longer needs the screen: it has detached, or is over
        FINISHED, // the layer has left
    };
    using StatusCallback = std::function<void(StatusCommand)>;

    // Null for an id that has no story.
    static engine::Ref<NovelLayer> create(const AssetToken& token, const std::string& novelId,
        const std::shared_ptr<BikeQuest>& quest, StatusCallback callback);
    static engine::Ref<NovelLayer> create(
        const AssetToken& token, const std::string& novelId, StatusCallback callback, bool neverSkip = false);
    bool init(const AssetToken& token, const std::string& novelId, const std::shared_ptr<BikeQuest>& quest,
        StatusCallback callback);
    NovelLayer();

    static void getRequiredContentAssets(AssetNames& files, const std::string& novelId);
    static bool exists(const std::string& novelId);
    static bool isUnitNovel(const std::string& novelId) { return novelId.find("unitnovel_") != std::string::npos; }
    static bool hasFullVoice(const std::string& novelId);

    void playNovel();

    const std::string& getNovelId() const { return novelId; }
    // It plays on by itself, and lets all touches through.
    bool getIsDetached() const { return isDetached; }
    void recursivePause(bool pause);

    // It plays even when it was read before.
    void setIsDebug(bool debug) { isDebug = debug; }
    void setEnableBGMChange(bool enable) { sound.changesMusic = enable; }
    // For the story's "bike" music action.
    void setBikeSoundController(BikeSoundController* controller);
    void setEnableFadeoutButton(bool enable) { buttonsFade = enable; }
    // With false, the end of the story stays on the screen until its owner takes the layer away.
    void setRemovesItself(bool removes) { removesItself = removes; }
    void setOnSkipTappedCallback(std::function<void()> callback) { onSkipped = std::move(callback); }
    // The story goes on as if auto speak were on, and the reader can't switch it off.
    void enableForceAutoSpeak();

    void update(float seconds) override;

protected:
    ~NovelLayer() override;

private:
    enum Z : int {
        ON_BG_Z = 100,
        STAGE_Z = 200,
        ON_CHARA_Z = 400,
        BALLOON_Z = 500,
        LOCATION_Z = 600,
        FLASH_Z = 2147483641,
        TOP_Z,
        OVERLAY_Z,
        CONTROLS_Z = 2147483646,
    };

    // From scene to scene and from batch to batch: NovelLayerSteps.cpp
    bool isSkipNovel() const;
    void preloadNextNovel();
    void unloadImages(const std::vector<std::string>& names);
    void beginScene();
    void endScene();
    void fadeOverlay(int to, engine::Ref<engine::Action> then);
    void playNext();
    void onBatchEnd();
    void leaveNarration();
    void completeNovelPlayback();
    void updateMultiplayTimer(float seconds);
    novel::Layout getLayout() const;

    // What each action does: NovelLayerActions.cpp
    void execute(const NovelActionPtr& action, NovelSandboxView::Moment moment);
    void setCharacter(const NovelAction& action, NovelSandboxView::Moment moment);
    void updateSpeechBalloon(const NovelActionPtr& action);
    void playIntroduction(const NovelAction& action);
    void showLocation(const NovelAction& action);
    void playAndStopQAV(const NovelAction& action);
    void playFlash(const NovelAction& action);
    void playWait();
    void showItem(const NovelAction& action, bool isAnimated);
    void hideItem(bool isAnimated);
    void changeAnimationSlot(const NovelAction& action);
    void detach();

    // Touches and buttons: NovelLayerControls.cpp
    void addControls();
    bool onTouchBegan(const engine::Touch& touch);
    void onSkipTapped();
    void onAutoTapped(bool isOn);

    AssetToken token;
    std::string novelId;
    std::string scenarioId;
    StatusCallback statusCallback;
    std::function<void()> onSkipped;
    std::unique_ptr<NovelPlayer> player;
    NovelSound sound;

    std::optional<NovelSheet> sheet;
    AssetNames loadedImages;
    engine::Ref<AsyncResourceLoader> loader; // while a scene's pictures are on their way

    engine::Ref<NovelSandboxView> view;
    engine::Ref<Node> overlay;
    engine::Ref<Node> location;
    engine::Ref<Node> item;
    std::array<engine::Ref<NovelQAVLayer>, 3> animationSlots;
    NovelConversation conversation;

    engine::Ref<NovelButtons> buttons;
    engine::Ref<engine::Listener> touchListener;
    NovelTouchHandler* tapHandler = nullptr;
    NovelTouchDummyHandler waitHandler;

    NovelBatch batch{ [this] { onBatchEnd(); } };
    float roomIdleSeconds = 0;
    bool isStarted = false;
    bool isComplete = false;
    bool isDetached = false;
    bool followsNarration = false;

    bool isDebug = false;
    bool neverSkips = false;
    bool buttonsFade = true;
    bool removesItself = true;
    bool forcesAutoSpeak = false;
};

}
