#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layers/ModalLayer.h"

namespace korvan {

class MenuListLayer;

// The players who have taken the player's unit along since the last visit: a modal layer, despite its name.
// Each is listed once, since the records are deleted as soon as the list is on the screen.
class HomeSupportUserListScene : public ModalLayer {
public:
    static engine::Ref<HomeSupportUserListScene> create(const AssetToken& token)
    {
        return engine::create<HomeSupportUserListScene>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // Called once, when the player closes the list.
    void setCallback(Callback onClosed) { callback = std::move(onClosed); }
    const Callback& getCallback() const { return callback; }
    MenuListLayer* getListLayer() const { return listLayer; }

    void onOkPressed();
    void onAndroidBackKeyPressed() override { close(); }
    void onEnterTransitionDidFinish() override;

private:
    void close();

    MenuListLayer* listLayer = nullptr;
    Callback callback;
    bool clearSupportedUsersOnEnter = true;
};

}
