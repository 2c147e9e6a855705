/*
 * Draws one cell of a scratch card as closed, selected or opened by showing and hiding children of
 * its layout. A Kind holds all that differs between the large and the small card. updateIndexNode
 * chooses between closed and opened by whether the cell's record has a prize id, setSelected moves
 * only between closed and selected, and both end in show, the one place that changes status.
 */
#include "game/screens/gacha/scratching/GachaScratchIndexNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/screens/gacha/scratching/ScratchPrize.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/gacha/Scratch.h"

namespace korvan {

using namespace engine;
using enum ScratchIndexStatus;
using enum Resources::Image;

// The four numbers are tags of children in that kind's layout and differ between the kinds: the
// cover is 2 in FULL but 4 in MINI. getPicture points to the ScratchPrize method that names a
// picture of the right size.
struct GachaScratchIndexNode::Kind {
    Resources::Layout layout;
    int prize;
    int ground;
    int chosenCover;
    int cover;
    std::string (ScratchPrize::*getPicture)() const;
    bool fetchesPictures;
    std::vector<Resources::Image> pictures;
};

const GachaScratchIndexNode::Kind GachaScratchIndexNode::FULL{ Resources::Layout::LotterySilver, 4, 1, 3, 2,
    &ScratchPrize::getCellPicture, true, { Sizuku112, Chip112, Brenholt112 } };
const GachaScratchIndexNode::Kind GachaScratchIndexNode::MINI{
    Resources::Layout::LotteryScratchMiniSilver, 2, 3, 1, 4, &ScratchPrize::getMiniPicture, false,
    { Sizuku38, Chip38, Brenholt38, Tamashii38, TamashiiCopper38, TamashiiSilver38, TamashiiGold38, TamashiiRainbow38 }
};

void GachaScratchIndexNode::getRequiredAssets(AssetNames& files, const Kind& kind)
{
    addAssets(files, kind.layout);
    for (const Resources::Image picture : kind.pictures)
        addAssets(files, picture);
}

void GachaScratchIndexNode::getRequiredContentAssets(
    AssetNames& files, const std::vector<Cell>& cells, const Kind& kind)
{
    for (const Cell& cell : cells)
        files.insert((ScratchPrize(cell->getScratchItemId()).*kind.getPicture)());
}

GachaScratchIndexNode::GachaScratchIndexNode(AssetToken granted, Cell shown, const Kind& kind)
    : token(std::move(granted))
    , cell(std::move(shown))
    , kind(kind)
    , layout(addLayout(*this, token, kind.layout))
{
    setCascadeOpacityEnabled(true);
    // The cover goes up first, because for FULL the update below has to fetch files before it can
    // show a prize.
    show(CLOSED);
    updateIndexNode();
}

void GachaScratchIndexNode::updateIndexNode()
{
    auto update = whileAlive(this, [this](const AssetToken& granted) {
        token = granted;
        show(cell->getScratchItemId().empty() ? CLOSED : OPENED);
    });
    // MINI fetches nothing, so its update runs at once with the token it already has.
    if (!kind.fetchesPictures)
        return update(token);
    AssetNames files;
    // The layout and the fixed pictures are listed again along with the prize, since the token
    // granted for this list replaces the old one.
    getRequiredAssets(files, kind);
    getRequiredContentAssets(files, { cell }, kind);
    AssetFileUtils::prepareAssets(files, update);
}

void GachaScratchIndexNode::setSelected(bool selected)
{
    // An opened cell ignores selection, so a caller may pass false to every cell of a card without
    // covering a prize again.
    if (status != OPENED)
        show(selected ? SELECTED : CLOSED);
}

void GachaScratchIndexNode::show(ScratchIndexStatus newStatus)
{
    status = newStatus;
    layout->child(kind.cover)->setVisible(status == CLOSED);
    layout->child(kind.chosenCover)->setVisible(status == SELECTED);
    layout->child(kind.ground)->setVisible(status == OPENED);
    // The prize picture is loaded only for an opened cell. If there is none, the ground shows
    // alone.
    layout->child(kind.prize)->setVisible(status == OPENED && showPrize());
}

// Whether it has a picture, which is scaled down to fit on the stamp.
bool GachaScratchIndexNode::showPrize()
{
    auto* prize = layout->child<Sprite>(kind.prize);
    const std::string path = assetPath(token, (ScratchPrize(cell->getScratchItemId()).*kind.getPicture)());
    if (path.empty() || !prize->initWithFile(path))
        return false;
    // Pictures only ever shrink: a factor of 0.5 is used as it is, while 2 is cut to 1.
    prize->setScale(std::min(1.f, UIUtil::getFixScale(getContentSize(), prize->getContentSize())));
    return true;
}

}
