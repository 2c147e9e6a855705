#pragma once

#include "engine/base/Ref.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace korvan {

class DeathPartyTargetSelectLayer;
class DeckChoice;
class GameServerRequest;
class QuestStart;
struct PendingQuest;
struct QuestChoice;
struct StartedRun;

// From the start button to the battle, once nothing stands in the way.
class RunStart {
public:
    RunStart(PendingQuest& pending, const DeckChoice& decks);

    // A raid asks first who may come to the rescue.
    void begin();

private:
    void greet();
    void askForRescue();
    void playStartSound() const;
    void start();
    void logStart() const;
    void startDuel();
    void chooseOpponent(const std::string& duelId);
    std::shared_ptr<QuestStart> describeStart() const;
    void sendRequest(const std::optional<std::string>& duelOpponentId = std::nullopt);
    std::function<void(bool)> whatFollows(const GameServerRequest& failed);
    void startTrainingMode();
    void enter(const StartedRun& run);

    PendingQuest& pending;
    QuestChoice& choice;
    const DeckChoice& decks;
    engine::WeakRef<DeathPartyTargetSelectLayer> rivals; // to choose from for a duel
};

}
