#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class ChapterMaster;
class LayoutLoaderNode;
class SectionMaster;

// One page of the sections that memories open, six of them over a map that is larger than the screen.
class KiokuSectionListLayer : public engine::Layer {
public:
    using Section = std::shared_ptr<SectionMaster>;
    using SectionCallback = std::function<void(const Section&)>;
    using TurnCallback = std::function<void(bool toPrevious)>;

    static constexpr int SLOTS = 6;

    static engine::Ref<KiokuSectionListLayer> create(const AssetToken& token, const ChapterMaster& chapter, int page)
    {
        return engine::create<KiokuSectionListLayer>(token, chapter, page);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const ChapterMaster& chapter, int page);
    static int countPages(const ChapterMaster& chapter);

    void setOnSectionSelected(SectionCallback callback) { onSectionSelected = std::move(callback); }
    void setOnSelectedArrow(TurnCallback callback) { onSelectedArrow = std::move(callback); }
    bool hasPage(bool previous) const;
    void stopSwing();

    LayoutLoaderNode* getUILayer() const { return layout; }
    engine::Node* getBgSprite() const { return background; }
    // Where the page lies when its middle is the screen's.
    engine::Point getRestingPlace() const;
    // The page slides while its title and the memories stay where they are on the screen, as do the arrows that it
    // leaves with.
    void slide(engine::Point distance, bool isLeaving);

private:
    void addBackground(int page);
    void addSections(const AssetToken& token, const ChapterMaster& chapter, int page);
    bool touchArrow(engine::Point location) const;

    AssetToken token;
    LayoutLoaderNode* layout = nullptr;
    engine::Node* background = nullptr;
    SectionCallback onSectionSelected;
    TurnCallback onSelectedArrow;
};

}
