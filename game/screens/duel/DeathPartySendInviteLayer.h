#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/ui/widgets/LineMessageNode.h"

namespace korvan {

// Tells a host that the invitation is on its way: a butterfly carries the letter off. A tap after the message closes
// it.
class DeathPartySendInviteLayer : public ModalLayer {
public:
    // Fetches its files and shows itself.
    static void open(Callback onDismissed);

    static engine::Ref<DeathPartySendInviteLayer> create(const AssetToken& token)
    {
        return engine::create<DeathPartySendInviteLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void dismiss() override;
    void onAndroidBackKeyPressed() override { hideMessage(); }

private:
    void playFlight();
    void showMessage();
    void hideMessage();

    AssetToken token;
    engine::Ref<engine::QAVNode> flight;
    engine::Ref<engine::Node> trail;
    engine::Ref<LineMessageNode> message;
    bool isMessageShown = false;
};

}
