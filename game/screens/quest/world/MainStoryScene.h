#pragma once

#include "game/screens/quest/world/StoryScene.h"
#include "game/screens/quest/world/Worlds.h"

namespace korvan {

class CyclicHorizontalScroll;
class LayoutLoaderNode;

// The choice of worlds: one to a page, with its panorama, its title and its music. One layout file serves as the frame,
// which holds the arrows and takes the taps, and once more as each page.
class MainStoryScene : public StoryScene {
public:
    static engine::Ref<MainStoryScene> create(const AssetToken& token) { return engine::create<MainStoryScene>(token); }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

private:
    void buildFrame();
    void addWorlds();
    engine::Ref<LayoutLoaderNode> createPage(const World& world) const;
    void goBack() override;
    void onFirstEntered() override;
    void playMusic() const override;
    void select();

    std::vector<const World*> worlds; // those on show, by page
    LayoutLoaderNode* frame = nullptr;
    CyclicHorizontalScroll* pages = nullptr;
};

}
