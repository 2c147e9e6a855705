#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/ui/DoubleTapCover.h"

namespace korvan {

class BikeQuest;

// A story as a scene of its own. It never leaves by itself: its end callback shows the next scene. For an id that has
// no story, that is called after the frame.
class NovelPlaybackScene : public SceneBase, public TakesTouchesAtOnce {
public:
    using Callback = std::function<void()>;

    static void getRequiredContentAssets(AssetNames& files, const std::string& novelId);

    // With `debug`, a story that was read before plays again.
    static engine::Ref<NovelPlaybackScene> create(
        const AssetToken& token, const std::string& novelId, Callback onEnd, bool debug = false);
    static engine::Ref<NovelPlaybackScene> create(const AssetToken& token, const std::string& novelId,
        const std::shared_ptr<BikeQuest>& quest, Callback onEnd, bool debug = false);

    // Over the running scene, which is back when `onEnd` is called. Also one that was read before.
    static void push(const AssetToken& token, const std::string& novelId, Callback onEnd);

    // The run that a story opens is paid for, but saved only after it.
    bool isLostAtTitle() const override { return opensRun; }

private:
    bool opensRun = false;
};

}
