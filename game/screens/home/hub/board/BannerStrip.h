#pragma once

#include "game/screens/home/hub/board/Board.h"

namespace korvan {

class CyclicHorizontalScroll;
class HomeBannerMaster;

// The carousel of the home's banners.
class BannerStrip {
public:
    using Banners = std::vector<std::shared_ptr<HomeBannerMaster>>;

    BannerStrip(const Board& board, std::function<void(const HomeBannerMaster&)> onTapped);

    // Leaves out those whose picture can't be had. The same pictures as before aren't laid out anew, and nothing
    // changes under a finger.
    void show(const Banners& wanted, const AssetToken& token);
    // Not under a finger, and not the first time after one.
    void turnPage();

private:
    void layOut(const std::vector<std::string>& paths);

    const Board& board;
    CyclicHorizontalScroll* scroll;
    Banners banners; // one for each page
    std::vector<std::string> shownPaths;
    bool isTouched = false;
    bool wasTouched = false; // since the last turn
};

}
