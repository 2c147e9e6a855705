#pragma once

#include "tests/support/LocalServer.h"

#include <atomic>

namespace support {

// Keeps the answers to a call back until they are let go, for what the player does meanwhile.
//
//     HeldAnswer deck(game.server, "ranking/user/deck");
//     game.tapText("Look");
//     ASSERT_TRUE(game.waitUntil([&] { return deck.isAsked(); }));
//     game.back();
//     deck.letGo();
class HeldAnswer {
public:
    HeldAnswer(LocalServer& server, std::string pattern, server::Fault outcome = fault::slow({}))
    {
        server.script(std::move(pattern), [state = state, outcome](const auto& request, const auto& usual) {
            state->isAsked = true;
            state->isLetGo.wait(false);
            return outcome(request, usual);
        });
    }
    HeldAnswer(const HeldAnswer&) = delete;
    ~HeldAnswer() { letGo(); }

    bool isAsked() const { return state->isAsked; }

    void letGo()
    {
        state->isLetGo = true;
        state->isLetGo.notify_all();
    }

private:
    struct State {
        std::atomic<bool> isAsked = false;
        std::atomic<bool> isLetGo = false;
    };

    std::shared_ptr<State> state = std::make_shared<State>();
};

}
