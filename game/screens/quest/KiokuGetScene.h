#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class LayoutLoaderNode;

// Tells the player, after a battle, that the quest has brought memories, and how many there are now. It comes out of a
// black screen, and a short tap fades it to black again.
class KiokuGetScene : public SceneBase {
public:
    static engine::Ref<KiokuGetScene> create(const AssetToken& token, const Callback& onFinished)
    {
        return engine::create<KiokuGetScene>(token, onFinished);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const Callback& onFinished);

    void onEnter() override;

private:
    void buildLayout();
    void playAnimation();
    void showCount();
    void listenForTap();
    void close();

    Callback onFinished;
    LayoutLoaderNode* layout = nullptr;
    engine::Node* cover = nullptr;
    bool isHeld = false; // too long, or too far, for a tap
    bool isClosing = false;
};

}
