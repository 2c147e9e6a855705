#pragma once

#include "tests/support/Game.h"

// Somebody who wants to get into the game: taps each start prompt once, confirms each dialog and closes each page.
class Player {
public:
    explicit Player(support::Game& game)
        : game(game)
    {
    }

    // Plays until home, until a ride begins, which may be one that was broken off, or until so many things have been
    // met. Answers with what those were, in order: "title", "page", "home", "ride", "lesson" (the story before the
    // first ride), or the key of a dialog's text.
    std::vector<std::string> play(size_t mostEncounters = SIZE_MAX);

    // Runs before the player deals with a dialog or a page.
    std::function<void()> onObstacle;
    std::function<void()> onFrame;

private:
    std::optional<std::string> meetNext();
    std::string nameOfDialog() const;
    bool isNew(engine::Node* obstacle);

    support::Game& game;
    std::vector<engine::WeakRef<engine::Node>> met;
    bool hasTapped = false;
};
