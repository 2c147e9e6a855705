#pragma once

#include "game/screens/social/ControlableFriendLayerBase.h"

namespace korvan {

class Friend;
class FriendDialog;
class GameServerRequest;
class PlayerList;

// All friends, in the order and with the filters that the list of supporters uses too. A tap opens a friend, to be
// marked as a favourite or to be removed.
class FriendListScene : public ControlableFriendLayerBase {
public:
    static engine::Ref<FriendListScene> create(const AssetToken& token)
    {
        return engine::create<FriendListScene>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

private:
    using FriendPtr = std::shared_ptr<Friend>;

    void showChoice() override;
    void showCount();

    void onFriendPressed(const std::string& id);
    void showFriend(const FriendPtr& shown);
    void setFavorite(FriendDialog& dialog, const FriendPtr& shown, bool isFavorite);
    void askToDelete(const FriendPtr& shown);
    void deleteFriend(const FriendPtr& shown);
    // The standard dialogs; then, if that was no friend any more, the list is fetched anew.
    void handleFailure(GameServerRequest& failed, Callback onGone = {});
    void showFriendNotFound();

    PlayerList* list = nullptr;
};

}
