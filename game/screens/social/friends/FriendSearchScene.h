#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class FriendRequest;

// Finds another player by id, and asks for friendship. It shows the player's own id, to be passed on.
class FriendSearchScene : public ModalLayer {
public:
    static engine::Ref<FriendSearchScene> create(const AssetToken& token)
    {
        return engine::create<FriendSearchScene>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void onAndroidBackKeyPressed() override { dismiss(); }

private:
    void buildContent();
    void onSearchPressed();
    void onCopyPressed();
    void showMessage(const char* textKey);
    void showSendRequestDialog(const std::shared_ptr<FriendRequest>& found);
    void sendRequest(const std::string& userId);

    AssetToken token;
    LayoutLoaderNode* root = nullptr;
};

}
