#pragma once

#include "game/screens/quest/world/StoryScene.h"

namespace engine {
class Sprite;
}

namespace korvan {

class ChapterMaster;
class FastHorizontalScrollView;
class SectionSelectLayer;

// The map of the selected chapter over its scenery, which moves more slowly than the map. It opens on the quests of the
// selected section, where a battle leads back to.
class SectionScene : public StoryScene {
public:
    // Null when the tables lack the selected chapter or its scenery.
    static engine::Ref<SectionScene> create(const AssetToken& token) { return engine::create<SectionScene>(token); }
    // Those of the selected chapter too.
    static void getRequiredAssets(AssetNames& files);
    static void addMapFiles(AssetNames& files, const ChapterMaster& chapter);
    bool init(const AssetToken& token);

    void update(float seconds) override;

    SectionSelectLayer* getMap() const { return map; }

private:
    void goBack() override;
    void onFirstEntered() override;
    void teachToOpenSection();
    void teachToChooseQuest();
    void pointAt(const engine::Rect& target, std::function<void()> onTapped);

    engine::Ref<engine::Sprite> scenery;
    FastHorizontalScrollView* scrollView = nullptr;
    SectionSelectLayer* map = nullptr;
};

}
