/*
 * Declares a modal list of friendship requests, which leaves rows and scrolling to a PlayerList
 * and decides only what a tap and its answer lead to.
 */
#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Json.h"
#include "game/ui/layers/ModalLayer.h"

namespace korvan {

class FriendRequest;
class PlayerList;

// Those who ask to be the player's friends, each to be accepted or declined.
class FriendRequestListScene : public ModalLayer {
public:
    static engine::Ref<FriendRequestListScene> create(const AssetToken& token)
    {
        return engine::create<FriendRequestListScene>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

private:
    using Request = std::shared_ptr<FriendRequest>;

    void updateRequestList();
    void showCount();
    void onFriendPressed(const Request& request);
    // May open the dialog for a larger friend box instead of sending anything.
    void accept(const Request& request);
    void sendAccept(const Request& request);
    void sendDeny(const Request& request);
    void send(const std::string& path, const std::string& key, const json::Value& value);

    // Null until init adds it; the other methods use it unchecked.
    PlayerList* list = nullptr;
};

}
