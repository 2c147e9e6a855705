#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layers/ModalLayer.h"

namespace korvan {

class Friend;
class GameServerRequest;
class LayoutLoaderNode;

// Offers to ask for the friendship of those whom the player has met in the partner's community app. Whatever comes of
// it, they are offered once.
class FriendRequestFromDavoziDialog : public ModalLayer {
public:
    // Nothing shows when nobody waits.
    static void open();

    static engine::Ref<FriendRequestFromDavoziDialog> create(const AssetToken& token)
    {
        return engine::create<FriendRequestFromDavoziDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void show(engine::Scene* scene) override;
    void dismiss() override;
    using ModalLayer::show;

private:
    void forgetOffered();
    void lookUp();
    void listUsers(const GameServerRequest& answered);
    void showUsers(const AssetToken& granted);
    void onFriendRequestDavoziYes();
    void onFriendRequestDavoziNo();
    std::string describeResult(const GameServerRequest& answered) const;
    void fail(GameServerRequest& failed);

    AssetToken token;
    std::vector<std::string> offeredIds;
    std::vector<std::shared_ptr<Friend>> users;
    LayoutLoaderNode* panel = nullptr;
};

}
