#pragma once

#include "game/battle/room/RoomPropertyData.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/QuestChoice.h"

namespace korvan {

class GameServerRequest;

// A chosen quest with all that its start needs, and the exchange with the server that makes a run of it. It needs no
// screen:
//
//     auto start = QuestStart::of("10101");
//     send(start->buildRequest(), [=](GameServerRequest& answered) { ride(start->accept(answered.getResponse())); });
class QuestStart : public QuestChoice {
public:
    // Where the server looks for a quest that no menu lists: the riding lesson and the openings.
    struct HiddenPlace {
        std::string scenarioId;
        std::string chapterId;
        std::string sectionId;
    };

    QuestStart() = default;
    explicit QuestStart(QuestChoice choice)
        : QuestChoice(std::move(choice))
    {
    }

    // The quest at its first place in the scenarios, with the current deck, its cost now and no supporter.
    // Null for an id that names no quest. One in no scenario has a place of nulls.
    static std::shared_ptr<QuestStart> of(const std::string& questId);

    // Such a quest costs nothing and is ridden with the first deck. Null for an id that names no quest.
    static std::shared_ptr<QuestStart> ofHidden(const std::string& questId, HiddenPlace place);

    // What the record must know of the player, before the answer changes it. `buildRequest` notes it by itself; a run
    // that a room starts has no such request.
    void notePlayer();
    std::shared_ptr<GameServerRequest> buildRequest();

    // The server has agreed: uses the supporter up and builds the record. Null when the tables lack an enemy of it.
    std::shared_ptr<BikeQuest> accept(const JsonPtr& answer) const;

    // The same for a run that a room has started, from the player's own part of the answer.
    std::shared_ptr<BikeQuest> acceptShared(const JsonPtr& answer, std::string sessionId);

    // The record of a run that is only practice. The server isn't asked: the enemies are drawn here, and nothing is
    // won.
    std::shared_ptr<BikeQuest> train();

    // What a raid's answer says of the boss, and of those who have fought it.
    static RoomPropertyEnemyData readRaidEnemy(const JsonPtr& answer);
    static RoomPropertyPlayerData readRaidScores(const JsonPtr& answer);

    std::string deckId;
    int difficulty = 0; // from 1; 0 when the quest has no levels
    std::optional<std::string> duelOpponentId;
    AssetToken token;

private:
    std::shared_ptr<GameServerRequest> buildHiddenRequest() const;
    void findPlace();
    bool isLastOfChapter() const;
    JsonPtr describeDeck() const;
    std::shared_ptr<BikeQuest> record(const JsonPtr& answer) const;

    std::optional<HiddenPlace> hiddenPlace;
    std::string qsid;
    bool isShared = false;
    int beforeSc2 = 0;
    QuestBook::STATUS beforeStatus = QuestBook::STATUS_NOT_PLAYED;
};

}
