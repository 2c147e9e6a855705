#pragma once

#include "game/screens/quest/world/KiokuSectionListLayer.h"
#include "game/ui/gesture/HorizontalGestureLayer.h"

namespace korvan {

// Turns the pages of the memory list: one slides out diagonally and the next one in, through a moment of black.
class KiokuSectionGestureLayer : public HorizontalGestureLayer {
public:
    using PageMaker = std::function<engine::Ref<KiokuSectionListLayer>(int page)>;

    static engine::Ref<KiokuSectionGestureLayer> create(PageMaker maker)
    {
        auto layer = engine::make<KiokuSectionGestureLayer>();
        layer->makePage = std::move(maker);
        return layer;
    }

    void showFirstView(int page) override;
    void show(int page, bool isForward) override;
    void hide(int page, bool isForward) override;
    void exitAnimation(std::function<void()> onDone) override;
    bool canMoveTo(bool previous) override { return getPage()->hasPage(previous); }
    void flickButtonStopAction() override { getPage()->stopSwing(); }

    // The moment of black. Whoever opens the first page out of something else leaves it out.
    bool getIsAddedBlackLayer() const { return isAddedBlackLayer; }
    void setIsAddedBlackLayer(bool isAdded) { isAddedBlackLayer = isAdded; }

    KiokuSectionListLayer* getPage() const { return static_cast<KiokuSectionListLayer*>(getCurrentTargetLayer()); }

private:
    KiokuSectionListLayer* addPage(int page);
    void flashBlack(bool comes, float seconds);

    PageMaker makePage;
    bool isAddedBlackLayer = true;
};

}
