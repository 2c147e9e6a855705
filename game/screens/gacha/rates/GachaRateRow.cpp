/*
 * Draws any kind of line in one reusable row. show hides the layouts that the row has, fetches the
 * one for the line's kind and writes the texts into the nodes that LOOKS names; showThing then
 * sets the rate, background and elements of units and artifacts. Layouts and spheres are made on
 * first need and kept, so each use has to set again whatever an earlier line may have left.
 */
#include "game/screens/gacha/rates/GachaRateRow.h"

#include "game/assets/assetPath.h"
#include "game/ui/UIUtil.h"
#include "game/ui/centerIn.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {

// Stands for a node that a layout lacks, so 0 can't serve as a tag in LOOKS.
constexpr int NONE = 0;

// The nodes of a layout; a thing's row has all of them, and a unit with a second element shows both apart.
struct Look {
    Resources::Layout layout;
    int name = NONE;
    int rate = NONE;
    int raisedRate = NONE;
    int raisedMark = NONE;
    int odd = NONE;
    int even = NONE;
    int element = NONE;
    int race = NONE;
    int mainElement = NONE;
    int subElement = NONE;
};

using enum Resources::Layout;

// By kind.
constexpr Look LOOKS[] = {
    { .layout = Modal77ShortHdr },
    { .layout = Modal77ShortRow, .name = 3, .rate = 1 },
    { .layout = Modal77CautiontextPercentage, .name = 2 },
    { .layout = Modal77WideHdr, .name = 1, .rate = 5 },
    { .layout = Modal77WideRow,
        .name = 8,
        .rate = 6,
        .raisedRate = 1,
        .raisedMark = 3,
        .odd = 11,
        .even = 12,
        .element = 10,
        .race = 4,
        .mainElement = 14,
        .subElement = 13 },
    { .layout = Modal77WideHdrAf, .name = 1, .rate = 3 },
    { .layout = Modal77WideRowAf,
        .name = 6,
        .rate = 4,
        .raisedRate = 1,
        .raisedMark = 3,
        .odd = 9,
        .even = 10,
        .element = 8 },
    { .layout = Modal77Cautiontext, .name = 1 },
};
// Catches a kind without an entry, but not a wrong order: the entries must follow the enum of
// GachaRateLine, as they are found by its value.
static_assert(std::size(LOOKS) == GachaRateLine::COUNT);

// The pictures of a sphere. The other elements have none.
constexpr struct {
    Element element;
    int tag;
} SPHERES[] = {
    { Element::FIRE, 1 },
    { Element::LIGHT, 2 },
    { Element::DARK, 3 },
    { Element::FOREST, 4 },
    { Element::WATER, 5 },
};

constexpr int SPHERE = 1;

void showElement(const AssetToken& token, Node& holder, Element element, decltype(centerIn)& place = centerIn)
{
    // A holder gets its sphere once, and `place` matters just that time; later calls only switch
    // the pictures.
    if (!holder.getChildByTag<Node>(SPHERE))
        place(&holder, loadLayout(token, Modal77Sphere), 0, SPHERE);
    Node& sphere = *childOf<LayoutLoaderNode>(&holder, SPHERE);
    // An element that isn't in SPHERES matches nothing and so hides all the pictures.
    for (const auto& [shown, tag] : SPHERES)
        childOf(&sphere, tag)->setVisible(shown == element);
}

}

void GachaRateRow::getRequiredAssets(AssetNames& files)
{
    for (const Look& look : LOOKS)
        addAssets(files, look.layout);
    addAssets(files, Modal77Sphere);
}

LayoutLoaderNode& GachaRateRow::getLayout(GachaRateLine::Kind kind)
{
    // A reference, so that the new layout is stored in the row. A row reused for different kinds
    // gathers a layout for each.
    auto& layout = layouts[kind];
    if (!layout)
        layout = add(loadLayout(token, LOOKS[kind].layout));
    return *layout;
}

void GachaRateRow::show(const GachaRateLine& line)
{
    // A reused row may still show the layout of another kind.
    for (const auto& layout : layouts) {
        if (layout)
            layout->setVisible(false);
    }
    LayoutLoaderNode& layout = getLayout(line.kind);
    const Look& look = LOOKS[line.kind];
    layout.setVisible(true);
    if (look.name != NONE)
        layout.write(look.name, line.name);
    if (look.rate != NONE)
        layout.write(look.rate, line.rate);
    // Only the lines of units and artifacts carry an item. Headers, groups and cautions are done
    // here.
    if (line.item)
        showThing(layout, line);
}

void GachaRateRow::showThing(LayoutLoaderNode& layout, const GachaRateLine& line)
{
    const Look& look = LOOKS[line.kind];
    // A count of 1 shows the plain rate; 2 or more shows the raised one with its mark.
    const bool isRaised = line.item->count > 1;
    // show has already written the same text into the plain node, so the two need only trade
    // visibility.
    layout.write(look.raisedRate, line.rate);
    layout.setChildrenVisible({ look.raisedRate, look.raisedMark }, isRaised);
    layout.child(look.rate)->setVisible(!isRaised);
    layout.child(look.odd)->setVisible(line.isOdd);
    layout.child(look.even)->setVisible(!line.isOdd);
    // Of the two kinds with items, the artifact is the one without a race in LOOKS. It has a
    // single element, so its row is done here.
    if (look.race == NONE)
        return showElement(token, *layout.child(look.element), line.item->element);

    const bool hasSubElement = !line.item->subElements.empty();
    layout.write(look.race, line.item->raceShortName);
    // One element uses its own holder and two use the main and sub holders. What is hidden keeps
    // its old sphere, which is set anew before it is seen again.
    layout.child(look.element)->setVisible(!hasSubElement);
    layout.setChildrenVisible({ look.mainElement, look.subElement }, hasSubElement);
    showElement(token, *layout.child(hasSubElement ? look.mainElement : look.element), line.item->element);
    // Only the first of the sub-elements is shown.
    if (hasSubElement)
        showElement(token, *layout.child(look.subElement), line.item->subElements.front(), UIUtil::fixScaleToNode);
}

}
