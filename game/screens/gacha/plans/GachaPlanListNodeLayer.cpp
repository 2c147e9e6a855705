/*
 * Fills a scroll view with one row for each gacha, and turns the index of a tapped row back into
 * that gacha's id for the loop.
 */
#include "game/screens/gacha/plans/GachaPlanListNodeLayer.h"

#include "game/assets/assetPath.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/VerticalScrollBar.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { SCROLL_VIEW = 1, SCROLL_BAR = 2 };
constexpr int NAME = 1; // of a row
constexpr MenuListLayer::Margins MARGINS{ .top = 30, .bottom = 20 };
}

void GachaPlanListNodeLayer::getRequiredAssets(AssetNames& files)
{
    MenuListLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal76Contents);
}

bool GachaPlanListNodeLayer::init(
    const AssetToken& token, const GachaEvents& events, const GachaState::Gachas& gachas, Node* holder)
{
    if (!MenuListLayer::init(token))
        return false;
    Nodes rows;
    for (const auto& gacha : gachas) {
        auto row = loadLayout(token, Resources::Layout::Modal76Contents);
        row->write(NAME, gacha->getName());
        // One row for each gacha, in the same order: the tap callback relies on equal indices.
        rows.push_back(std::move(row));
    }
    auto* view = childOf<FastScrollView>(holder, SCROLL_VIEW);
    setMargins(MARGINS);
    setupScroll(view);
    setupList(std::move(rows), true);
    // Copies the loop's pointer and the whole list, as both parameters are references that may be
    // gone by the time of a tap. Tapping one row twice queues a single event while the first still
    // waits at the end.
    setOnSelectedCallback([=](int index, auto&&...) {
        events->notifyOnce({ GachaEvent::TOUCH_GACHA_PLAN_LIST_NODE, gachas[static_cast<size_t>(index)]->getID() });
    });

    childOf(holder, SCROLL_BAR)->setVisible(getScrollContentSize().height > view->getContentSize().height);
    return true;
}

}
