/*
 * Lays a grid of owned units into a scroll view and keeps it current. A subclass calls build once,
 * which fills the grid, adds it to the view's scroll layer and registers renew for refetches. From
 * then on, each entry and each refetch lead to the subclass's readAgain. The scroll position is
 * kept on exit and restored on entry.
 */
#include "game/ui/unitbox/OwnedUnitGrid.h"

#include "game/Openers.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/Resources.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/ui/followRefetches.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/addHelpLine.h"

namespace korvan {

namespace {
constexpr float LEFT_OFFSET = 18;
constexpr float TOP_OFFSET = 10;
}

void OwnedUnitGrid::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Font::UI, Resources::Font::UIStroke);
}

void OwnedUnitGrid::build(const AssetToken& assets, FastScrollView* view, Units units, float bottomOffset)
{
    token = assets;
    setCascadeOpacityEnabled(true);
    setScroll(view);
    setOffsetX(LEFT_OFFSET);
    setOffsetTop(TOP_OFFSET);
    setOffsetBottom(bottomOffset);
    setData(std::move(units));
    prepare();
    addHelpLine(*this, token, "unit_long_press_help");
    fitScrollSize();
    view->scrollToTop();
    view->getScrollLayer()->addChild(this);
    followRefetches(*this, [this] { renew(); });
}

// Units may have come whose pictures the screen didn't name.
void OwnedUnitGrid::renew()
{
    AssetNames files;
    for (const Unit& unit : calcBaseUnits()) {
        UnitNode::getRequiredContentAssets(files, unit);
        UnitVoiceEngine::getRequiredContentAssets(files, unit);
    }
    // The list is read again only in this callback, after the files for the units' pictures and
    // voices have been asked for, so that cells for new units don't come first.
    AssetFileUtils::prepareMore(token, files, whileAlive(this, [this] {
        keepPlace(*scroll, [this] { readAgain(); });
        callIfSet(onRenewed);
    }));
}

void OwnedUnitGrid::onEnter()
{
    readAgain();
    UnitThumbnailGrid::onEnter();
    // Comes after readAgain, which may change how many rows there are and so how far the view can
    // scroll.
    scrollMemory.restore(*scroll);
}

void OwnedUnitGrid::onExit()
{
    scrollMemory.keep(*scroll);
    UnitThumbnailGrid::onExit();
}

bool OwnedUnitGrid::showDetails(int index)
{
    const Unit unit = findUnitByIndex(index);
    // The details stay shut if the index has no unit or if the callback returns true. The method
    // itself returns true in either case.
    if (unit && !(onUnitLongPressed && onUnitLongPressed(unit)))
        openers::showUnitStatus(unit);
    return true;
}

}
