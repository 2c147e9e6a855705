#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/base/Resources.h"
#include "game/screens/social/friends/FriendInfoNode.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/scroll/ScrollMemory.h"

namespace korvan {

class MenuListLayer;
class ModalLayer;

// What the screens of friends and of requests share: the header, the list, its renewal from the server and the way out.
//
//     list = PlayerList::create(token, *this, Resources::Layout::FriendInfo);
//     list->onPicked = [this](const auto& player) { ... };
//     list->onRenewed = [this] { showFriends(); };
class PlayerList : public engine::Node {
public:
    using Player = std::shared_ptr<FriendRequest>;
    using Fill = std::function<void(FriendInfoNode& row, int index)>;

    // `screen` is what holds it, and what it closes.
    static engine::Ref<PlayerList> create(const AssetToken& token, ModalLayer& screen, Resources::Layout layout)
    {
        return engine::create<PlayerList>(token, screen, layout);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, ModalLayer& screen, Resources::Layout layout);

    LayoutLoaderNode& getRoot() { return *root; }

    // Fetches the players' pictures and lists them, or the text when there are none. Only the latest call counts.
    void show(std::vector<Player> players, const std::string& emptyText, Fill fill, std::function<void()> onListed);

    // Asks the server for all friends and requests, and lists them in the same place or from the top.
    void renew(bool isFromTop = false);
    // Lists what the device has of them now.
    void readAgain(bool isFromTop = false);

    // Whether both of them use the partner's community app.
    static bool isLinked(const FriendRequest& player);

    std::function<void(const Player&)> onPicked;
    // A tap on the mark of the partner's community app; without this it picks the row.
    std::function<void(const Player&)> onMarkPicked;
    std::function<void()> onRenewed;

private:
    void buildList();
    FastScrollView* getListView() const;
    void fillList(const std::vector<Player>& players, const std::string& emptyText, const Fill& fill);
    void leave();

    AssetToken token;
    ModalLayer* screen = nullptr;
    LayoutLoaderNode* root = nullptr;
    MenuListLayer* list = nullptr;
    std::vector<engine::Ref<FriendInfoNode>> rows; // used again for each new list
    int showCount = 0;
    float lastPlace = 0;
    ScrollMemory place{ lastPlace };
    bool returnsToPlace = false; // once the rows that are read anew are listed
    Lock lock; // while the list is renewed
};

}
