#pragma once

#include "game/battle/room/RoomPropertyData.h"
#include "game/battle/rules/BikeQuest.h"

#include <optional>

namespace korvan {

class ChapterMaster;
class GameServerRequest;
class SectionMaster;

// A quest as the player has chosen it, and the exchange with the server that makes a run of it. It needs no screen:
//
//     auto start = QuestStart::of("10101");
//     send(start->buildRequest(), [=](GameServerRequest& answered) { ride(start->accept(answered.getResponse())); });
class QuestStart {
public:
    struct Raid {
        std::string id;
        std::string rescueTarget; // "both", "not_friend", "friend" or ""
        bool isRetry = false;
        std::string campaignId;
        std::shared_ptr<RaidEnemyMaster> enemy;
        BikeQuest::List<RaidAttribute> attributes;
    };

    // The quest at its first place in the scenarios, with the current deck, its cost now and no supporter.
    // Null for an id that names no quest.
    static std::shared_ptr<QuestStart> of(const std::string& questId);

    // Also notes what the record must know of the player before the answer changes it.
    std::shared_ptr<GameServerRequest> buildRequest();

    // The server has agreed: uses the supporter up and builds the record. Null when the tables lack an enemy of it.
    std::shared_ptr<BikeQuest> accept(const JsonPtr& answer) const;

    // What a raid's answer says of the boss, and of those who have fought it.
    static RoomPropertyEnemyData readRaidEnemy(const JsonPtr& answer);
    static RoomPropertyPlayerData readRaidScores(const JsonPtr& answer);

    // The first four are the quest's place. A quest in no scenario has none of the three above it.
    std::shared_ptr<QuestMaster> quest;
    std::shared_ptr<SectionMaster> section;
    std::shared_ptr<ChapterMaster> chapter;
    std::shared_ptr<ScenarioMaster> scenario;
    std::shared_ptr<QuestSupporter> supporter;
    std::string deckId;
    int stamina = 0;
    int difficulty = 0;
    std::optional<std::string> duelOpponentId;
    std::optional<Raid> raid;
    AssetToken token;

private:
    void findPlace();
    bool isLastOfChapter() const;
    JsonPtr describeDeck() const;

    std::string qsid;
    int beforeSc2 = 0;
    QuestBook::STATUS beforeStatus = QuestBook::STATUS_NOT_PLAYED;
};

}
