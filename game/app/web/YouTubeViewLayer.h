#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layers/ModalLayer.h"

namespace korvan {

// Stands for a video while the host plays it, and goes when it ends. A failure is told in a dialog.
// Its files are in the package, so the token may be null.
class YouTubeViewLayer : public ModalLayer {
public:
    static engine::Ref<YouTubeViewLayer> create(const AssetToken& token)
    {
        return engine::create<YouTubeViewLayer>(token);
    }
    bool init(const AssetToken& token);

    // Without one, the deployment's default video plays.
    void setId(const std::string& id) { videoId = id; }
    const std::string& getUrl() const { return videoId; }

    // Runs once: at the video's end, or when the player has closed the dialog of a failure.
    void setOnDismissCallback(Callback callback) { onDismiss = std::move(callback); }

    using ModalLayer::show;
    void show() override;
    // The host's video lies over every dialog, so one that opens meanwhile waits for its end.
    int getZOrder() const override { return ZOrder::LOADING; }
    void onAndroidBackKeyPressed() override { onEnded(); }

protected:
    ~YouTubeViewLayer() override;

private:
    void buildBackdrop();
    void onEnded();
    void onFailed();

    AssetToken token;
    std::string videoId;
    Callback onDismiss;
};

}
