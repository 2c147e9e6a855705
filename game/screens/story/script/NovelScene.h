#pragma once

#include "game/screens/story/script/NovelAction.h"

#include <deque>

namespace korvanfbs {
struct NovelItem;
}

namespace korvan {

// One scene of a story's script: where it plays, how it is seen, and what happens.
class NovelScene {
public:
    static std::shared_ptr<NovelScene> createFromNovelItem(const korvanfbs::NovelItem* row);

    const std::string& getBackground() const { return background; }
    novel::Layout getLayout() const { return layout; }
    novel::Camera getCamera() const { return camera; }
    const std::deque<NovelActionPtr>& getActions() const { return actions; }

    void getRequiredAssets(AssetNames& files) const;

private:
    std::string background;
    novel::Layout layout = novel::Layout::SIDE_BY_SIDE;
    novel::Camera camera = novel::Camera::FIXED;
    std::deque<NovelActionPtr> actions;
};

}
