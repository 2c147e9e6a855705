#pragma once

#include "game/base/Json.h"
#include "game/platform/Singleton.h"
#include "game/userdata/decks/Deck.h"

namespace korvan {

// What a battle must know about the scripted opening: whether it is on, its party and enemy, and how far the enemy
// has come with its script. The title's OpeningManager runs the opening itself.
class OpeningRun : public Singleton<OpeningRun> {
public:
    static bool isOpeningQuest(const std::string& questId);

    // Back to no opening, no party and no counts.
    void initialize() { run = {}; }

    bool getIsOpeningPlaying() const { return run.isPlaying; }
    void setIsOpeningPlaying(bool value) { run.isPlaying = value; }
    bool getIsSecretOpening() const { return run.isSecret; }
    void setIsSecretOpening(bool value) { run.isSecret = value; }

    // Its slots hold unit master ids.
    static Deck makeParty();
    void createDeck() { run.deck = makeParty(); }
    const Deck& getDeck() const { return run.deck; }
    void setDeck(Deck value) { run.deck = std::move(value); }
    // The row of a member of that deck, fully grown.
    static JsonPtr getUnitJson(const std::string& unitMasterId, int index);

    // These replace the values of every enemy while the opening plays.
    int getEnemyHp() const { return 500000; }
    int getEnemyAtk() const { return 5000; }

    int getEnemyAttackCount() const { return run.enemyAttackCount; }
    void setEnemyAttackCount(int value) { run.enemyAttackCount = value; }
    int getEnemyNovelFinishCount() const { return run.enemyNovelFinishCount; }
    void setEnemyNovelFinishCount(int value) { run.enemyNovelFinishCount = value; }
    int getEnemyModeChangeCount() const { return run.enemyModeChangeCount; }
    void setEnemyModeChangeCount(int value) { run.enemyModeChangeCount = value; }

private:
    struct Run {
        bool isPlaying = false;
        bool isSecret = false;
        Deck deck;
        int enemyAttackCount = 0;
        int enemyNovelFinishCount = 0;
        int enemyModeChangeCount = 0;
    };

    Run run;
};

}
