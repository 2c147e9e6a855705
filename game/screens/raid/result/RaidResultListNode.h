#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/userdata/raids/RaidScoreInfo.h"

#include <memory>
#include <vector>

namespace korvan {

class LayoutLoaderNode;

// One rider's place in a raid.
struct RaidPlace {
    RaidScoreInfo rider;
    int rank = 0;
    bool isAsked = false; // to be the player's friend

    // The best first. Equal scores share a rank, and the next one has its place in the list.
    static std::vector<std::shared_ptr<RaidPlace>> listAll(const RaidScoreMap& scores);
};

// A row about it, with a button that asks the rider to be a friend.
class RaidResultListNode : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<RaidResultListNode> create(const AssetToken& token)
    {
        return engine::create<RaidResultListNode>(token);
    }
    bool init(const AssetToken& token);
    void show(const std::shared_ptr<RaidPlace>& place);

private:
    void showRank();
    void showFriendOffer();
    void onFriendPressed();

    LayoutLoaderNode* layout = nullptr;
    std::string offer;
    std::shared_ptr<RaidPlace> place;
};

}
