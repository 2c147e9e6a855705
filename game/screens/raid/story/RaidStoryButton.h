#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

#include <functional>
#include <string>

namespace korvan {

class LayoutLoaderNode;
class RaidStoryChapterMaster;

// A button on the tower of the raids' story: that of one chapter, or the one that stands for all the others.
class RaidStoryButton : public engine::Node {
public:
    // Gets what is written on the button.
    using TapCallback = std::function<void(const std::string& caption)>;

    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<RaidStoryButton> create(
        const AssetToken& token, const std::string& chapterMasterId, TapCallback onTapped)
    {
        return engine::create<RaidStoryButton>(token, chapterMasterId, std::move(onTapped));
    }
    static engine::Ref<RaidStoryButton> createBaseButton(const AssetToken& token, TapCallback onTapped)
    {
        return create(token, "", std::move(onTapped));
    }
    bool init(const AssetToken& token, const std::string& chapterMasterId, TapCallback onTapped);

private:
    // Of its chapter; without one, of all but the main chapter.
    bool hasNews() const;

    LayoutLoaderNode* layout = nullptr;
    std::string chapterId;
};

}
