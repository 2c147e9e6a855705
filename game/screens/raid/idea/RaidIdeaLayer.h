#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/screens/raid/story/TowerPicture.h"

#include <optional>

namespace engine {
class QAVNode;
}

namespace korvan {

class BlackCover;
class RaidIdeaMaster;

// The town as the raids' map: a building for each raid that has been revealed, the tower of their story, and an
// airship that leads home. A raid that the story has revealed since rises before the player's eyes, and the raids'
// introduction begins here.
class RaidIdeaLayer : public engine::Layer {
public:
    static void getRequiredAssets(AssetNames& files);

    // Null while the raids have no map.
    static engine::Ref<RaidIdeaLayer> create(const AssetToken& token) { return engine::create<RaidIdeaLayer>(token); }
    bool init(const AssetToken& token);

    // Whether the player may press something, or leave.
    bool isFree() const;

    void onEnter() override;

private:
    struct Site;
    static const Site SITES[];

    void initBackground();
    void addAirship();
    void takeOff();
    void updateArea();
    void showStoryNews();

    void arrive();
    void openArea(const Site& site);
    void teach(const char* novelId, int region, std::function<void()> onTapped);

    void setupTouchListener();
    void onTapped(engine::Point place);
    void enterArea(const Site& site);
    void onStoryButton();
    void leave(AssetNames files, std::function<bool(const AssetToken&)> open);

    AssetToken token;
    std::shared_ptr<RaidIdeaMaster> idea;
    LayoutLoaderNode* layout = nullptr;
    std::optional<TowerPicture> tower;
    engine::QAVNode* airship = nullptr;
    BlackCover* cover = nullptr;
    bool isBusy = true;
    bool hasTouchMoved = false;
};

}
