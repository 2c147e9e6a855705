#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/screens/raid/story/OpenChapters.h"
#include "game/screens/raid/story/TowerPicture.h"

#include <functional>
#include <optional>

namespace korvan {

class BlackCover;
class RaidStoryChapterMenuLayer;
class RaidStorySectionMenuLayer;

// The tower of the raids' story, which grows by a level with each chapter that opens: here the one that stands in the
// town, up to its second level. Its buttons lead to the chapters. When a story has revealed a raid, the way leads out.
class RaidStoryBaseLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);

    static engine::Ref<RaidStoryBaseLayer> create(const AssetToken& token)
    {
        return engine::create<RaidStoryBaseLayer>(token);
    }
    bool init(const AssetToken& token);

    static constexpr int LEVELS_IN_TOWN = 2;
    static int getTowerNumberLevels() { return OpenChapters::find().count; }

    // The town has become too small for the tower.
    void setShouldAppearCityCallback(Callback callback) { onOutgrown = std::move(callback); }
    void setLeaveCallback(Callback callback) { onLeave = std::move(callback); }

    // Whether the player may press something, or leave.
    bool isFree() const;
    void fadeInBlackLayer(Callback onBlack);

    void onEnter() override;

protected:
    void build(const AssetToken& token, Resources::Layout file, float openingSeconds);
    // Places the buttons of the chapters that are open.
    void updateContents();
    void playChapterNovel(Callback then);

    virtual void appearTower();
    // Points out the new chapter, and tells its story.
    virtual void appearArrows(Callback then);
    virtual void disappearArrows() {}

    AssetToken token;
    LayoutLoaderNode* layout = nullptr;
    OpenChapters chapters;

private:
    void playNovel(const std::string& novelId, Callback then, float pause = 0);
    void tellNews(Callback then);
    void settle();

    void showChapterMenuLayer(const std::string& title);
    void showSectionMenuLayer(const std::string& chapterMasterId);
    void onStoryRead(const std::string& storyMasterId);
    void removeMenus();
    void extendTower(Callback then);
    void giveWayToCity();

    Callback onOutgrown;
    Callback onLeave;
    std::optional<TowerPicture> tower;
    BlackCover* cover = nullptr;
    engine::WeakRef<RaidStoryChapterMenuLayer> chapterMenu;
    engine::WeakRef<RaidStorySectionMenuLayer> sectionMenu;
    float openingSeconds = 0;
    bool isBusy = true;
};

}
