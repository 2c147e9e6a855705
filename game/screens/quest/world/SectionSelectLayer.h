#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"

namespace korvan {

class Button;
class ChapterMaster;
class FastHorizontalScrollView;
class MainSectionNode;
class QuestMenuLayer;
class ScenarioMaster;
class SectionMaster;

// The map of a chapter, which lies in a horizontal scroll view: the sections that can be played along the road, and an
// arrow at each end to the neighbouring chapter. Two flicks past an end do the same as its arrow.
class SectionSelectLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;
    using Section = std::shared_ptr<SectionMaster>;

    static constexpr float FLICK_DISTANCE = 50;

    static engine::Ref<SectionSelectLayer> create(const AssetToken& token, FastHorizontalScrollView* view)
    {
        return engine::create<SectionSelectLayer>(token, view);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const ChapterMaster& chapter);
    // Of the selected chapter.
    bool init(const AssetToken& token, FastHorizontalScrollView* view);

    // Shows a section's quests. One that is locked or can't be played opens nothing.
    void openSection(const Section& section, bool isAnimated);
    // The list that is open, or null.
    engine::Ref<QuestMenuLayer> getQuestMenuLayer() const { return questMenuLayer.lock(); }
    void setOpenSectionCallback(Callback callback) { onSectionOpened = std::move(callback); }
    // Whether the player may close the lists that are opened from now on.
    void setEnableQuestMenuDismiss(bool enable) { questMenuCloses = enable; }

    // The first section that can be played, or null.
    MainSectionNode* getTutorialStoryNode() const { return sections.empty() ? nullptr : sections.front(); }
    const std::vector<MainSectionNode*>& getSectionNodes() const { return sections; }

private:
    struct Exit {
        Button* arrow = nullptr; // null where no chapter follows
        bool isArmed = false; // by a first flick
    };

    void layOut(const ChapterMaster& chapter);
    void addRoad(float end);
    void addSection(const Section& section, float x);
    void addArrow(Exit& exit, const char* picture, float x, bool pointsRight);
    void onSectionTapped(MainSectionNode& node);
    void flick(float distance);
    static bool isReady();
    void leave(const Exit& exit);

    AssetToken token;
    FastHorizontalScrollView* scrollView = nullptr;
    std::vector<MainSectionNode*> sections;
    Exit previous;
    Exit next;
    engine::WeakRef<QuestMenuLayer> questMenuLayer;
    Callback onSectionOpened;
    bool questMenuCloses = true;
    bool isOpening = false; // shortly after a tap has opened a section
    Lock unlocking;
    bool isFlicking = false; // the finger is too far from its start for a tap
};

}
