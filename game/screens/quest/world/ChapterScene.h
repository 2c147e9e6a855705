#pragma once

#include "game/screens/quest/world/ChapterSelectLayer.h"
#include "game/screens/quest/world/StoryScene.h"

namespace korvan {

struct World;

// The chapters of the selected world, three to a page, under the world's banner.
class ChapterScene : public StoryScene {
public:
    // Null when the selected world has no chapters to choose from.
    static engine::Ref<ChapterScene> create(const AssetToken& token) { return engine::create<ChapterScene>(token); }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

private:
    void goBack() override;
    void onFirstEntered() override;
    int getPageCount() const;
    int getFirstPage() const;
    void showChapterLayer(int page);
    void teachToChoose();
    static void openChapter(const std::string& id);

    const World* world = nullptr;
    ChapterSelectLayer::Chapters chapters;
    ChapterSelectLayer* chapterLayer = nullptr;
};

}
