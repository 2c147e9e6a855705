#pragma once

#include "engine/frame/Agenda.h"
#include "game/assets/AssetToken.h"
#include "game/platform/Singleton.h"
#include "game/title/opening/OpeningBattle.h"
#include "game/title/scene/TitleState.h"

#include <functional>
#include <optional>
#include <vector>

namespace korvan {

class AsyncResourceLoader;
class BikeLoadingScene;
class BikeQuest;

// Runs the opening, which is a scripted battle with its stories, and is every screen's way back to the title.
//
// The opening is a machine: a step ends by requesting the next state, and `update` enters it. The title drives it in
// its OPENING_BATTLE, and else a timer of its own. opening/OpeningSteps.cpp has the table.
class OpeningManager : public Singleton<OpeningManager> {
public:
    using Callback = std::function<void()>;

    // The device stores these numbers.
    enum State {
        NONE,
        OLD_TITLE,
        SECRET_NOVEL,
        SECRET_TITLE,
        PREPARE_BATTLE_STAND_ALONE,
        PREPARE_BATTLE_STAND_ALONE_SUCCESS,
        PREPARE_BATTLE_STAND_ALONE_FAILURE,
        BEFORE_BATTLE_SCENARIO,
        STAND_ALONE_END,
        BATTLE_START,
        BATTLE_WAITING_ACTION,
        BATLLE_SLOW_DOWN,
        BATTLE_STOP,
        BATTLE_AFTER_NOISE,
        BATTLE_END,
        SECRET_NOVEL_LAST,
        AFTER_BATTLE_SCENARIO,
        END,
        SAVE_OPENING_STATUS,
        SAVED,
        ERROR,
    };

    struct AssetCallbacks {
        std::function<void(float fraction)> onProgress;
        std::function<void(AssetToken)> onReady;
        std::function<void()> onFailure;
    };

    OpeningManager();

    // Starts from what the device has stored, and drops an opening that was under way.
    void initialize();

    // From the choice of worlds. Ignored while an opening runs.
    void startOpening();
    // From the title: with its battle, or only the story that leads to a second title.
    void startSecretOpening(bool withBattle);

    State getCurrentState() const { return currentState; }
    bool isEnd() const { return currentState >= BATTLE_END && currentState <= SAVED; }
    bool hasSaved() const { return currentState == SAVED; }

    // The server knows that the opening is over.
    void saved(bool isSecretOpening);

    // Enters the state that was requested. A result is where the title is to go.
    std::optional<TitleState> update(float seconds);

    // The battle's record and the party's deck. On the title's road, the files come next.
    void prepareBattle(Callback onReady, Callback onFailure);
    void prepareBattleAssets(Callback onReady, std::function<void(float)> onProgress, Callback onFailure);
    const std::string& getStartNovel() const { return startNovel; }
    const AssetToken& getToken() const { return token; }
    static void getRequiredAssets(AssetNames& files);
    // All that a tap on its world waits for.
    static void addFilesToFetchAhead(AssetNames& files);

    // What opening/OpeningScript hears from the battle, and what it shows there
    void enemyAttack();
    void enemyModeChange();
    void enemyNovelFinish();
    bool isStopState(const std::string& questId) const; // the ride stands still
    bool isSlowDownState() const; // touches do nothing any more
    engine::Ref<engine::Node> getScreenEffect(); // of the latest mode change; may be null
    void showBackground(engine::Node& background, float distance);
    void playBattleInAnimation(engine::Node& hudEffectLayer) { battle.playIn(token, hudEffectLayer); }

    // Freezes whatever runs, fades to black and builds a fresh title on an empty stack.
    void returnToTitle(bool isReturnFromOpening);

    // Gets files for a screen that shows the progress itself. When they are all on the device, `onReady` runs inside
    // this call. A lack of storage is shown, and retried.
    static void prepareAssets(const AssetNames& files, const AssetCallbacks& callbacks, bool keepsTouches = false);

    // The quests whose interrupted run must not be resumed.
    static std::vector<std::string> getProhibitedQuestIdList();
    static void setProhibitedQuestIdList(const std::vector<std::string>& questIds);

    // Set while a data migration has changed the player, whose rows are yet to be fetched.
    bool isUserDataReloadRequired = false;

private:
    void replaceScenesWithTitle(bool isReturnFromOpening);

    // The machine
    void request(State state) { nextState = state; }
    // These do nothing once another opening has begun, or a title.
    Callback requesting(State state);
    Callback whileItLasts(Callback call);
    bool changeState();
    void enter(State state);
    void start(State first, bool isSecret);
    void stop();
    void driveItself();
    void onEnemyActed();

    // The steps (opening/OpeningSteps.cpp)
    void doWait() {}
    void doOldTitle() { request(BEFORE_BATTLE_SCENARIO); }
    void doSecretNovel();
    void doSecretTitle();
    void doPrepareBattle();
    void fetchOwnFiles();
    void doLoadBattle();
    void doGiveUp();
    void doBeforeBattle();
    void playNovel(Callback onEnd);
    void addBattleMusic(AssetNames& files) const;
    void playBattleMusic() const;
    void doStartBattle();
    void doLeaveTitle();
    void tell(const std::string& storyId, State next);

    // From the battle's end on (opening/OpeningEnding.cpp)
    void doSlowDown() { battle.slowDown(requesting(BATTLE_STOP)); }
    void doStop() { battle.playNoise(token, requesting(BATTLE_AFTER_NOISE)); }
    void doAfterNoise() { battle.playCollapse(token, requesting(BATTLE_END)); }
    void doBattleEnd();
    void doSecretNovelLast();
    void doAfterBattle();
    void doEnd();
    void saveOpeningStatus();
    void doSaved();

    static constexpr char TIMER[] = "opening";

    State currentState = NONE;
    State nextState = NONE;
    int openingCount = 0;
    std::shared_ptr<BikeQuest> quest;
    std::string startNovel;
    AssetToken token;
    OpeningBattle battle;
    engine::WeakRef<BikeLoadingScene> loadingScene;
    engine::Ref<AsyncResourceLoader> asyncResourceLoader;
    engine::Agenda agenda;
};

}
