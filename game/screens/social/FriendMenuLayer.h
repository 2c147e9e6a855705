#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

// The way to all that has to do with friends: their list, the requests, and the search. The badges stay true while a
// screen lies over the menu.
class FriendMenuLayer : public AbsMenuLayer {
public:
    enum Row { FRIENDS, REQUESTS, SEARCH, ROW_COUNT };

    static engine::Ref<FriendMenuLayer> create(const AssetToken& token)
    {
        return engine::create<FriendMenuLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    int getItemCount() override { return ROW_COUNT; }
    void updateSimpleItemNode(int index, MenuItemSimpleNode* item) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* item) override;

    static void showFriendListScene();
    static void showFriendRequestScene();
    static void showSearchFriendScene();

private:
    void updateBadge();
};

}
