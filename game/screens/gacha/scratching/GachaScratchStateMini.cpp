/*
 * Builds a reduced scratch card in two steps: the constructor loads the layout with the info mark
 * hidden, and setUp fills in the background picture and has placeCells add the cells. The cells
 * member keeps what was added, so a later setUp replaces those cells instead of piling new ones on
 * top. The static methods name the files that both steps load, the content ones for one scratch
 * card only.
 */
#include "game/screens/gacha/scratching/GachaScratchStateMini.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/master/gacha/ScratchMaster.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/gacha/Scratch.h"

namespace korvan {

using namespace engine;

namespace {
// The places take tags 1 to 63, as 6 + 7 + 8 + 9 + 10 + 11 + 12 = 63, so CARD is the first tag
// after them.
enum Tag { FIRST_PLACE = 1, CARD = 64, INFO = 65 };
}

void GachaScratchStateMini::getRequiredAssets(AssetNames& files)
{
    GachaScratchIndexNode::getRequiredAssets(files, GachaScratchIndexNode::MINI);
    addAssets(files, Resources::Layout::LotteryScratchMini);
}

void GachaScratchStateMini::getRequiredContentAssets(AssetNames& files, const std::string& scratchMasterId)
{
    files.insert(ScratchMaster::get(scratchMasterId)->getSmallBgImagePath());
    GachaScratchIndexNode::getRequiredContentAssets(
        files, Scratch::get(scratchMasterId)->getScratchCard(), GachaScratchIndexNode::MINI);
}

GachaScratchStateMini::GachaScratchStateMini(AssetToken granted, std::string id)
    : token(std::move(granted))
    , scratchMasterId(std::move(id))
    , layout(addLayout(*this, token, Resources::Layout::LotteryScratchMini))
{
    setCascadeOpacityEnabled(true);
    setScratchInfoVisibility(false);
}

void GachaScratchStateMini::setUp()
{
    layout->child<Sprite>(CARD)->initWithFile(
        assetPath(token, ScratchMaster::get(scratchMasterId)->getSmallBgImagePath()));
    placeCells(cells, *layout, FIRST_PLACE, scratchMasterId, token, GachaScratchIndexNode::MINI);
}

void GachaScratchStateMini::setScratchInfoVisibility(bool visible)
{
    layout->child(INFO)->setVisible(visible);
}

}
