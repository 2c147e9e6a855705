/*
 * Plays one video through the host's player and reports back when it is over. init() registers the
 * callbacks and takes the default video, which setId may replace until show() starts playback. The
 * end of the video, the close button and the back key all meet in onEnded(), while an error goes
 * through onFailed() and a dialog. Both release the player's callbacks before they dismiss the
 * layer.
 */
#include "game/app/web/YouTubeViewLayer.h"

#include "game/base/Deployment.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/platform/host/YouTubePlayer.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
constexpr const char* BACKDROP_LAYOUT = "ui/webview/video.textures/video.json.txt";
constexpr int CLOSE_BUTTON = 1;
constexpr float MUSIC_FADE_SECONDS = 2;
}

bool YouTubeViewLayer::init(const AssetToken& assetToken)
{
    if (!ModalLayer::init())
        return false;
    token = assetToken;
    videoId = Deployment::current().defaultVideoId;
    buildBackdrop();

    YouTubePlayer* player = YouTubePlayer::getInstance();
    player->setDidChangeToEndedStateCallback(whileAlive(this, [this] { onEnded(); }), this);
    player->setErrorReceiveCallback(whileAlive(this, [this] { onFailed(); }), this);
    // The two music callbacks capture nothing of the layer, so they stay valid after it is gone.
    player->setMuteBGMCallback([] { BgmEngine::getInstance()->mute(MUSIC_FADE_SECONDS); });
    player->setPlayBGMCallback([] { BgmEngine::getInstance()->play(MUSIC_FADE_SECONDS); });
    return true;
}

YouTubeViewLayer::~YouTubeViewLayer()
{
    YouTubePlayer::getInstance()->releaseCallbacks(this);
}

void YouTubeViewLayer::show()
{
    ModalLayer::show();
    YouTubePlayer::getInstance()->play(videoId);
}

// A way out for the player whose host shows no video and never answers. No screen's token grants it.
void YouTubeViewLayer::buildBackdrop()
{
    auto backdrop = LayoutLoader::getInstance()->loadFromJson(nullptr, BACKDROP_LAYOUT);
    backdrop->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    backdrop->onTap(CLOSE_BUTTON, [this] {
        MenuSound::play(MenuSound::CANCEL);
        onEnded();
    });
    addChild(backdrop);
}

void YouTubeViewLayer::onEnded()
{
    if (isDismissing)
        return;
    // Dismissing may drop the last other reference, and onDismiss is still read afterwards, so
    // this one keeps the layer alive until the end.
    const Ref<YouTubeViewLayer> self(this);
    YouTubePlayer::getInstance()->releaseCallbacks(this);
    dismiss();
    callIfSet(onDismiss);
}

void YouTubeViewLayer::onFailed()
{
    // The dialog opens only after the layer is dismissed, so the token and onDismiss are copied
    // into the callback instead of being read from the layer. onDismiss then waits for the dialog
    // to close.
    setOnDismissedCallback([token = token, onDismiss = onDismiss] {
        auto dialog = CommonDialog::create(token, tableText("error_movie_no_connection"));
        dialog->setDismissedCallback(onDismiss);
        dialog->show();
    });
    YouTubePlayer::getInstance()->releaseCallbacks(this);
    dismiss();
}

}
