#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/screens/social/FriendBoxSortType.h"

namespace korvan {

class Friend;
class FriendRequest;
class LayoutLoaderNode;
class UnitNode;

// One row of a list of players: a friend, or somebody who asks to be one.
class FriendInfoNode : public engine::Node {
public:
    using Player = std::shared_ptr<FriendRequest>;

    static engine::Ref<FriendInfoNode> create(const AssetToken& token) { return engine::create<FriendInfoNode>(token); }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Player& player);
    bool init(const AssetToken& token);

    // A row that is used again needs the token of its new player's pictures first.
    void updateToken(const AssetToken& newToken);

    // `isLinked`: both players use the partner's community app.
    void setFriend(const std::shared_ptr<Friend>& shown, bool isLinked);
    void setFriendRequest(const Player& shown, bool isLinked);
    const Player& getPlayer() const { return player; }

    // Has the leader's picture blink the value that the list is sorted by.
    void setSortType(FriendBoxSortType type);

    // Whether a point of the scene lies on the app's mark.
    bool containsPointInDavoziNode(engine::Point location) const;

private:
    AssetToken token;
    Player player;
    LayoutLoaderNode* root = nullptr;
    UnitNode* unitNode = nullptr;
};

}
