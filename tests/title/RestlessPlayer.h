#pragma once

#include "tests/support/Game.h"

#include <fstream>
#include <random>

// Somebody who presses everything, often with two fingers, and seldom waits for an animation or an answer. What has
// been pressed least draws them most, so they get deep into the game. Each step is a line of
// build/test/restless/NAME.log.
class RestlessPlayer {
public:
    RestlessPlayer(support::Game& game, const std::string& name, unsigned seed);

    void makeMove();

    // Into the battle of some quest, without the menus before it, or at once to its result.
    void startRide();

    // From the home's board into one of the areas that it leads to.
    void startRoad(size_t number);

    // To the special quests that luck seldom finds: a ranking, a duel, an invasion.
    void startEvent();

    // What a calm player does to get back to the home's board, a step at a time. False after too many of them.
    [[nodiscard]] bool findWayHome();

    size_t roll(size_t sides) { return random() % sides; }
    void note(const std::string& step);
    // Scenes, and layers over them.
    const std::map<std::string, int>& getVisits() const { return visits; }

private:
    struct Target {
        std::string name;
        engine::Point place;
    };

    std::vector<Target> findTargets();
    Target pickTarget();
    engine::Point anyPlace();

    void pressTwoTargets();
    void rideOn();
    void win();
    void leaveAndReturn();
    void takeStepHome(int triesHere);
    void takeMemberOut();
    // The one that was taken least on this way home: a form may refuse the "Yes" for ever.
    bool tapWayOut();
    std::vector<Target> findWaysOut();
    bool isOnBoard() const;
    bool isLoading() const;
    std::string nameOfScreen() const;

    support::Game& game;
    std::mt19937 random;
    std::ofstream diary;
    size_t complaints = 0;
    std::map<std::string, int> pressed;
    std::map<std::string, int> waysTaken;
    std::map<std::string, int> visits;
};
