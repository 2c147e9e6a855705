#pragma once

#include "engine/frame/Agenda.h"
#include "game/assets/AssetToken.h"
#include "game/platform/Singleton.h"

#include <functional>
#include <vector>

namespace korvan {

// Knows how far the player has come in the first-play opening, and is every screen's way back to the title.
class OpeningManager : public Singleton<OpeningManager> {
public:
    // The device stores these numbers. Those in between belong to the opening's scripted battle.
    enum State { NONE = 0, SECRET_NOVEL = 2, BATTLE_END = 14, SECRET_NOVEL_LAST = 15, END = 17, SAVED = 19 };

    // The player's settings on the server that say, with the status SEEN, that an opening is over.
    static constexpr int OPENING_SETTING = 11;
    static constexpr int SECRET_OPENING_SETTING = 14;
    static constexpr int SEEN = 1;

    struct AssetCallbacks {
        std::function<void(float fraction)> onProgress;
        std::function<void(AssetToken)> onReady;
        std::function<void()> onFailure;
    };

    OpeningManager() { initialize(); }

    // Starts from what the device has stored.
    void initialize();

    State getCurrentState() const { return currentState; }
    bool isEnd() const { return currentState >= BATTLE_END; }
    bool hasSaved() const { return currentState == SAVED; }

    // The server knows that the opening is over.
    void saved(bool isSecretOpening);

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

    State currentState = NONE;
    engine::Agenda agenda;
};

}
