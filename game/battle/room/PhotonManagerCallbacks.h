#pragma once

#include "game/battle/room/TopInfoType.h"

#include <functional>
#include <memory>
#include <string>

struct json_t;

namespace korvan {

class ChapterMaster;
class QuestMaster;
class ScenarioMaster;
class SectionMaster;
enum class Element;

// What the screen that is showing wants to hear of its room. An empty member is skipped. They outlive the screen, so
// wrap them in `whileAlive`.
//
// Indexes of units and artifacts are -1 or a slot that a party can have, though the slot may be empty. Ids of stamps
// and skills have a row, or (a skill's) are empty. Texts are a peer's own: never use one as a format.
struct PhotonManagerCallbacks {
    using StampCallback = std::function<void(const std::string& stampId, int playerIndex, int playerNr)>;
    using DamageCallback = std::function<void(int damage, bool isWeakPoint, Element element, float seconds,
        int playerIndex, int unitIndex, int afIndex, int battleCount, const std::string& skillId)>;

    std::function<void()> onRoomListUpdated; // once, for the first list
    std::function<void()> onRoomMemberChanged;
    std::function<void(int playerIndex, int playerNr)> onRoomMemberLeft;
    std::function<void()> onDisconnected; // outside a quest
    std::function<void()> onRoomEntered; // by a guest
    StampCallback onStampOnRoom;
    StampCallback onStampOnBikeScene;
    StampCallback onStampOnResult;
    std::function<void(int playerNr, int unitIndex, int afIndex, const std::string& skillId, bool isReady, bool isSkill,
        bool isMultiSkill, bool isTransformation)>
        onBaloonInfo;
    std::function<void()> onRoomPublicChanged;
    std::function<void()> onRoomClosed;
    std::function<void(std::shared_ptr<ScenarioMaster>, std::shared_ptr<ChapterMaster>, std::shared_ptr<SectionMaster>,
        std::shared_ptr<QuestMaster>, const std::string& questSessionId, int difficulty,
        std::shared_ptr<json_t> startResponse)>
        onStartQuest;
    DamageCallback onDealsDamage; // by another player, to the shared enemy
    std::function<void(int heal)> onDealsHeal; // of the shared enemy, on another player's screen
    std::function<void(int playerNr, TopInfoType)> onTopInfo; // -1 is the local player
    std::function<void(const std::string& text, TopInfoTypeRaid)> onRaidTopInfo;
};

}
