#pragma once

#include "engine/scene/Node.h"
#include "engine/text/Label.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class Button;
class LayoutLoaderNode;
class SectionMaster;

// The banner over the chapters and the map: the world's mark, the chapter, the memories that the player holds where
// the world asks for them (a tap on them leads to their own world), and the side stories. Made for the selection of
// that moment.
class WorldBannerNode : public engine::Node {
public:
    static engine::Ref<WorldBannerNode> create(const AssetToken& token)
    {
        return engine::create<WorldBannerNode>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // With a picture that leads straight to this one; null leaves only the button.
    void visibleRecommendSideStory(const std::shared_ptr<SectionMaster>& section);

    engine::Label* getKiokuLabel() const;
    engine::Label* getChapterLabel() const;
    Button* getSubStoryButton() const;

private:
    void takeTaps(const std::vector<int>& tags, const std::function<void()>& onTapped);
    void showWorld();
    void showMemories();
    void openSideStories();

    AssetToken token;
    LayoutLoaderNode* root = nullptr;
    std::string recommendedSectionId;
};

}
