#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class UnitNovelMaster;

// Plays a unit's story over the running scene. The first time, it reports the reading to the server, shows what that
// has paid, and announces the stories that it has released. A list of stories keeps one as its child:
//
//     player->play(story, [this] { refresh(); }, [this] { refresh(); });
class UnitNovelPlayer : public engine::Node {
public:
    using Callback = std::function<void()>;
    using Story = std::shared_ptr<UnitNovelMaster>;

    static engine::Ref<UnitNovelPlayer> create(const AssetToken& token) { return engine::make<UnitNovelPlayer>(token); }
    static void getRequiredAssets(AssetNames& files);
    // The menu's music, which comes back after a story's own.
    static void getRequiredContentAssets(AssetNames& files);
    explicit UnitNovelPlayer(AssetToken token);

    // One of the callbacks follows, unless the player is gone by then. The second is for a story that couldn't be
    // played, or whose reading the server hasn't taken down.
    void play(const Story& story, Callback onComplete, Callback onReadFailed);

    // Tells after the reward where the story can be read again, since the museum no longer lists it.
    void setIsMuseumPlayback(bool isMuseum) { isMuseumPlayback = isMuseum; }

private:
    struct Play;

    void start(const AssetToken& granted, const Play& play);
    void finish(const Play& play);
    void sendReadRequest(const Play& play);
    std::vector<std::string> getRewardLines(const UnitNovelMaster& story, long sc1Before, long sc2Before) const;
    void showRewards(const std::vector<std::string>& lines, const Callback& onComplete);
    void showLineMessages(std::vector<std::string> lines, const Callback& onShown);

    AssetToken token;
    engine::Ref<Node> novelLayer;
    bool isMuseumPlayback = false;
};

}
