#pragma once

#include "game/screens/social/friends/FriendBoxControlable.h"
#include "game/ui/unitbox/dialogs/BoxControlDialog.h"

namespace korvan {

// Sorts and filters a list of friends or of supporters. Both lists share the stored choice.
class FriendBoxControlDialog : public BoxControlDialog<FriendBoxSortType, FriendBoxFilterType> {
public:
    static engine::Ref<FriendBoxControlDialog> create(const AssetToken& token)
    {
        return engine::create<FriendBoxControlDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    FriendBoxControlDialog();
};

}
