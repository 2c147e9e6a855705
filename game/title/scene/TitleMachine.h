#pragma once

#include "game/app/SceneBase.h"
#include "game/title/scene/TitleState.h"
#include "game/title/steps/updateQueue.h"

namespace korvan {

class TitleView;

// The title's start-up, as the objects of its scene share it: where it stands, and how a step says what comes next.
struct TitleMachine {
    using Callback = std::function<void()>;

    explicit TitleMachine(SceneBase& scene)
        : scene(scene)
    {
    }

    // The next frame enters it. Requesting the current state does nothing.
    void request(TitleState state) { nextState = state; }
    // Does nothing once the title has gone.
    Callback requesting(TitleState state);
    // Has the next frame run the current state's step once more.
    void enterAgain() { request(std::exchange(currentState, TitleState::NONE)); }

    // Shows the message, and leads to `retry` when it is closed.
    void fail(const std::string& message, TitleState retry);
    void failAndOfferRetry(TitleState retry, int64_t neededBytes = 0);

    // Builds a fresh title.
    void doBackToTitle();

    // Touches and keys count only then: in any other state they would start a second run beside the first, or end it.
    bool isWaitingForPlayer() const;

    SceneBase& scene;
    engine::Queue& queue = updateQueue(); // for what blocks; it never sees the scene
    TitleView* view = nullptr; // until the layout is set up

    TitleState currentState = TitleState::NONE;
    TitleState nextState = TitleState::NONE;
    std::string errorMessage;
    TitleState retryState = TitleState::BACK_TO_TITLE;

    bool isReturnFromOpening = false;
    bool isSecretOpeningRequested = false; // in place of the home
    bool isStartTapped = false;
    bool isMigrated = false; // the player has come from another device
};

}
