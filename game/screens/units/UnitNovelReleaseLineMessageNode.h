#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// The line of news about the units' stories that have just been released: the title of one, or how many there are.
//
//     UnitNovelReleaseLineMessageNode::announce([this] { goOn(); });
class UnitNovelReleaseLineMessageNode : public engine::Node {
public:
    using Callback = std::function<void()>;

    // Over the running scene, with files that it fetches itself. It calls back at once when there is no news.
    static void announce(Callback onPlayed);

    static engine::Ref<UnitNovelReleaseLineMessageNode> create(const AssetToken& token)
    {
        return engine::make<UnitNovelReleaseLineMessageNode>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    explicit UnitNovelReleaseLineMessageNode(AssetToken token);

    // For a node that is on the scene.
    void play(Callback onPlayed);

private:
    void showLineMessage(Callback onPlayed, const std::string& text, float keepSeconds);

    AssetToken token;
};

}
