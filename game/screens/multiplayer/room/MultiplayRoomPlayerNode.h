#pragma once

#include "game/screens/multiplayer/room/SeatedPlayer.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

class LayoutLoaderNode;

// One seat of a room: a rider with their party and bike, or the wait for one. It never changes; the room makes new
// ones.
class MultiplayRoomPlayerNode : public engine::Node {
public:
    using Callback = std::function<void()>;

    static engine::Ref<MultiplayRoomPlayerNode> create(const AssetToken& token, const SeatedPlayer& player)
    {
        return engine::create<MultiplayRoomPlayerNode>(token, player);
    }
    // An empty seat, which a friend or anybody may take.
    static engine::Ref<MultiplayRoomPlayerNode> create(const AssetToken& token, bool isPublic)
    {
        return engine::create<MultiplayRoomPlayerNode>(token, isPublic);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const SeatedPlayer& player);
    bool init(const AssetToken& token, bool isPublic);

    void setOnDeckPressedCallback(Callback callback) { onDeckPressed = std::move(callback); }
    void setOnLatestQuestDeckPressedCallback(Callback callback) { onLatestQuestDeckPressed = std::move(callback); }

    // The leader, if it has a multi skill, and the button that asks about it.
    const std::shared_ptr<Unit2>& getMultiSkillUnit() const { return multiSkillUnit; }
    Button* getMultiSkillInfoButton() const;
    // It grants the pictures of this rider's party.
    const AssetToken& getToken() const { return token; }

private:
    void build(const AssetToken& token);
    void showParty(const SeatedPlayer& player);
    void showBike(const std::shared_ptr<BikeSkinMaster>& skin);
    void showUnit(const SeatedPlayer& player, int place);
    void showMultiSkill(const std::shared_ptr<Unit2>& leader);
    void showDeckButtons(bool visible);
    void runWaitingText(int label, const char* textKey);
    static bool latestQuestDeckEnabled();

    AssetToken token;
    LayoutLoaderNode* layout = nullptr;
    std::shared_ptr<Unit2> multiSkillUnit;
    Callback onDeckPressed;
    Callback onLatestQuestDeckPressed;
};

}
