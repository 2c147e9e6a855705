#pragma once

#include "engine/relay/RoomInfo.h"
#include "game/assets/AssetToken.h"
#include "game/ui/widgets/Button.h"

namespace engine {
class ClippingNode;
}

namespace korvan {

class LayoutLoaderNode;
class Unit2;

// A room in the lobby's list: its quest, its host and who is wanted.
class MultiplayRoomItemNode : public engine::Node {
public:
    static engine::Ref<MultiplayRoomItemNode> create(const AssetToken& token, const relay::RoomInfo& room)
    {
        return engine::create<MultiplayRoomItemNode>(token, room);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const relay::RoomInfo& room);

    const std::string& getRoomNo() const { return roomNo; }
    // The host's leader. Null when the tables don't know it.
    const std::shared_ptr<Unit2>& getUnit() const { return unit; }
    // The leader's picture, once its files are here.
    void setUnitNode(engine::Ref<engine::Node> thumbnail);

private:
    void hideMarks();
    void listenToButton();
    void setRoomMemberNum(int count);
    void setQuest(const relay::Hashtable& room);
    void setDifficulty(int difficulty);
    void setRoomMessage(const std::string& messageId);
    void setBonusSprite(bool visible);

    LayoutLoaderNode* layout = nullptr;
    engine::ClippingNode* questName = nullptr;
    std::string roomNo;
    std::shared_ptr<Unit2> unit;
};

}
