/*
 * Turns a list of banners into pages of a scroll and reports taps with the banner of the current
 * page. show() filters the list and calls layOut() only when the picture paths differ from
 * shownPaths. Touches, arrows and turnPage() share two flags, which keep the automatic turning out
 * of the player's way.
 */
#include "game/screens/home/hub/board/BannerStrip.h"

#include "engine/graphics/TextureCache.h"
#include "game/assets/assetPath.h"
#include "game/master/home/HomeBannerMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"

namespace korvan {

using namespace homeTags;

namespace {
constexpr int SCROLL = 1;
constexpr int DOTS = 2;
enum Arrow { PREVIOUS = 1, NEXT };
}

BannerStrip::BannerStrip(const Board& board, std::function<void(const HomeBannerMaster&)> onTapped)
    : board(board)
    , scroll(childOf<CyclicHorizontalScroll>(board.find(BANNER_AREA), SCROLL))
{
    for (auto& child : board.find(BANNER_AREA)->getChildren())
        child->setVisible(child->getTag() != DOTS);

    scroll->setOnTouchBegin([this](const engine::Touch&) {
        isTouched = wasTouched = !banners.empty();
        return !isTouched;
    });
    scroll->setOnTouchEnd(board.whileAlive([this, onTapped](const engine::Touch&) {
        isTouched = false;
        if (!scroll->isMoving())
            onTapped(*banners.at(scroll->getCurrentNodeIndex()));
    }));
    engine::Node* arrows = board.find(BANNER_INDICATOR);
    scroll->setArrows(childOf(arrows, PREVIOUS), childOf(arrows, NEXT), [this](bool isNext) {
        wasTouched = true;
        if (isNext ? scroll->goNextNode() : scroll->goPrevNode())
            MenuSound::play(MenuSound::DECIDE01);
    });
    // Hides the strip until there are banners. show() wouldn't do it for an empty first list,
    // because its paths equal the empty shownPaths.
    layOut({});
}

void BannerStrip::show(const Banners& wanted, const AssetToken& token)
{
    if (isTouched)
        return;

    // Replaced even when the pictures stay the same, so a tap reports the masters of the latest
    // list. A skipped banner goes into neither list, which keeps index and page in step.
    banners.clear();
    std::vector<std::string> paths;
    for (const auto& banner : wanted) {
        std::string path = assetPath(token, banner->getImagePath());
        if (path.empty() || !engine::TextureCache::getInstance().load(path))
            continue;
        banners.push_back(banner);
        paths.push_back(std::move(path));
    }
    if (paths != shownPaths)
        layOut(paths);
}

void BannerStrip::turnPage()
{
    // The exchange comes last, so wasTouched is cleared only by a call that could otherwise turn:
    // the first call after a touch uses up the flag, the second turns the page.
    if (banners.size() > 1 && !isTouched && !std::exchange(wasTouched, false))
        scroll->goNextNode();
}

void BannerStrip::layOut(const std::vector<std::string>& paths)
{
    shownPaths = paths;
    scroll->removeAllChildren();
    for (const std::string& path : paths)
        scroll->addChildWithIndex(engine::Sprite::create(path), scroll->getNodeCount());
    scroll->setFirstViewIndex(0);
    scroll->setIsCyclic(paths.size() > 1);
    scroll->setUpNodes();
    scroll->setVisible(!paths.empty());
    board.show({ BANNER_FRAME }, !paths.empty());
    board.show({ BANNER_INDICATOR }, paths.size() > 1);
}

}
