/*
 * Fills the tab about who a unit is with blocks stacked from the bottom up. setProfile decides
 * which blocks there are and in what order; addText, addRelatives and addEvolution each load a
 * layout, fit it to its content and pass it to stack, which places it at the running height and
 * adds to that. Thumbnails from all blocks gather in unitNodeList, where the page looks for the
 * one under a finger. getRequiredContentAssets runs the same searches beforehand, to ask for the
 * files of the units that the blocks will show.
 */
#include "game/screens/units/book/UnitProfileProfileLayer.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/master/units/UnitEvolveMaster.h"
#include "game/master/units/UnitMultiEvolveCompoundMaster.h"
#include "game/screens/units/book/createBookUnit.h"
#include "game/screens/units/book/stretchDown.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/detailPage.h"

namespace korvan {

using namespace engine;
using enum Resources::Layout;

namespace {

constexpr float CAPTION_LIFT = 5;
constexpr float TEXT_MARGINS = 20;

constexpr int RELATIVES_CAPTION = 1, RELATIVES_FRAME[] = { 4, 5 };
constexpr int COLUMNS = 4;
constexpr float CELL = 132;
// Position of the first thumbnail. Columns run to the right by CELL and rows downward, so the
// fourth column is at x 28 + 3 * 132 = 424.
constexpr Point FIRST_CELL{ 28, 129 };
// The frame's height in the layout, and the height it needs for a single row; each further row
// adds a CELL.
constexpr float FRAME_OF_RELATIVES = 256, FRAME_OF_ONE_ROW = 147;
constexpr int THUMBNAIL_Z = 10;

// Tags of nodes in the evolution layout; the thumbnails are put inside the slots.
enum EvolutionTag { NEXT_CAPTION = 1, ARROW = 3, PREVIOUS_CAPTION = 4, NEXT_SLOT = 8, PREVIOUS_SLOT = 10 };

// An empty id stands for no unit, as findNext and findPrevious return it. Thumbnails are limited
// to units that pass here.
bool hasPage(const std::string& unitMasterId)
{
    return !unitMasterId.empty() && UnitProfileMaster::get(unitMasterId, false);
}

void lift(Node* node, float distance)
{
    node->setPositionY(node->getPositionY() + distance);
}

}

// The frame is as high as designed for, and then changes with its text.
struct UnitProfileProfileLayer::TextBlock {
    Resources::Layout layout;
    // text, caption and frame hold tags of child nodes in the layout; the two frame tags are the
    // same for the three blocks that setProfile defines.
    int text;
    int caption;
    float designedHeight;
    std::array<int, 2> frame{ 6, 7 };
};

void UnitProfileProfileLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, UnitProfileDetailBitrh, UnitProfileDetailStory, UnitProfileDetailEvolve, UnitProfileDetailHowtoget,
        UnitProfileDetailRelation, UnitProfileDetailEvolutionbranch);
}

void UnitProfileProfileLayer::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    const auto profile = UnitProfileMaster::get(unit->getUnitMasterId(), false);
    if (!profile)
        return;
    // Relations are taken as they come; addRelatives tests them for a page when it draws them, so
    // this may ask for more than is shown.
    std::vector<Relative> shown = findRelations(*profile);
    for (const Relative& result : findMultiEvolutions(*unit))
        shown.push_back(result);
    for (const std::string& id : { findPrevious(*unit), findNext(*unit) }) {
        if (hasPage(id))
            shown.push_back({ id });
    }
    for (const Relative& relative : shown)
        UnitNode::getRequiredContentAssets(files, std::make_shared<Unit2>(relative.unitMasterId, 1, 1, 0));
}

bool UnitProfileProfileLayer::init(const AssetToken& granted)
{
    token = granted;
    return true;
}

// Works once per layer: height and unitNodeList are only added to, so a second call would pile its
// blocks on top of the first. Without a profile the layer stays without children, which
// isVisibleProfileContents then reports.
void UnitProfileProfileLayer::setProfile(const Unit& unit, FastScrollView* scroll, Unit2::GAINED_PROFILE_STATUS status)
{
    constexpr TextBlock HINT{ UnitProfileDetailHowtoget, 1, 3, 82 };
    constexpr TextBlock DESCRIPTION{ UnitProfileDetailStory, 4, 1, 274 };
    constexpr TextBlock PROFILE{ UnitProfileDetailBitrh, 1, 3, 112 };

    const auto profile = UnitProfileMaster::get(unit->getUnitMasterId(), false);
    if (!profile)
        return;
    const bool isGained = status == Unit2::GAINED;
    // Empty text passes through even for a unit not gained, so that addText leaves the block out
    // instead of masking something that doesn't exist.
    const auto earned = [isGained](const std::string& text) {
        return isGained || text.empty() ? text : detailPage::UNKNOWN_NAME;
    };
    // The hint is shown unmasked either way. For a gained unit it is added first and so lands at
    // the bottom; otherwise it is added last and heads the tab.
    const std::string hint = unit->getUnitMaster()->getFbsUnitMaster().hint();
    if (isGained)
        addText(HINT, hint);
    addRelatives(UnitProfileDetailRelation, findRelations(*profile));
    addRelatives(UnitProfileDetailEvolutionbranch, findMultiEvolutions(*unit));
    addEvolution(findPrevious(*unit), findNext(*unit));
    addText(DESCRIPTION, earned(profile->getDescription()));
    addText(PROFILE, earned(profile->getProfile()));
    if (!isGained)
        addText(HINT, hint);

    setContentSize({ scroll->getContentSize().width, height });
}

std::vector<UnitProfileProfileLayer::Relative> UnitProfileProfileLayer::findRelations(const UnitProfileMaster& profile)
{
    std::vector<Relative> relatives;
    for (const auto& [id, relation] : profile.getRelationUnitMasterIdMap())
        relatives.push_back({ id, relation });
    return relatives;
}

std::vector<UnitProfileProfileLayer::Relative> UnitProfileProfileLayer::findMultiEvolutions(const Unit2& unit)
{
    std::vector<Relative> results;
    // Filtered here, so that with no page to show the list is empty and addRelatives leaves out
    // the block. The relation stays empty, so these thumbnails get no label.
    if (const auto compound = unit.getMultiEvolveCompoundMaster()) {
        for (const auto& evolution : compound->getAvailableUnitMultiEvolveMasterList()) {
            if (hasPage(evolution->getId()))
                results.push_back({ evolution->getId() });
        }
    }
    return results;
}

std::string UnitProfileProfileLayer::findNext(const Unit2& unit)
{
    // The table is asked about first, because the evolve row is followed right after.
    return unit.hasAvailableEvolutionTable() ? unit.getEvolveMaster()->getAfterUnitMasterID() : "";
}

std::string UnitProfileProfileLayer::findPrevious(const Unit2& unit)
{
    // An evolve row names the unit after and the unit before, so the way back is a search through
    // all rows for one that ends in this unit. The first match wins, and an empty id means that
    // there is none.
    for (const auto& evolution : UnitEvolveMaster::getAll()) {
        if (evolution->getAfterUnitMasterID() == unit.getUnitMasterId())
            return evolution->getBeforeUnitMasterID();
    }
    return "";
}

Ref<LayoutLoaderNode> UnitProfileProfileLayer::addBlock(Resources::Layout layout)
{
    return add(loadLayout(token, layout));
}

// What a block has grown by hangs out below it.
void UnitProfileProfileLayer::stack(LayoutLoaderNode& block, float growth)
{
    // The origin moves up by the growth, so that the part hanging below it reaches down to the old
    // height. With height at 100, a block 150 high that grew by 30 goes to y 130 and leaves height
    // at 280. A negative growth moves the block down in the same way.
    block.setPositionY(height + growth);
    height += block.getContentSize().height + growth;
}

void UnitProfileProfileLayer::addText(const TextBlock& block, const std::string& text)
{
    if (text.empty())
        return;
    const auto node = addBlock(block.layout);
    lift(node->child(block.caption), CAPTION_LIFT);
    auto* label = node->child<Label>(block.text);
    // Anchored at its top left, the label keeps its first line in place and runs downward as the
    // text gets longer. The lift then raises that top edge by half the designed height.
    label->setAnchorPoint({ 0, 1 });
    lift(label, block.designedHeight / 2);
    label->setString(text);

    // Measured after setString, as the height depends on the text. For the hint, designed at 82, a
    // text 100 high gives 100 + 20 - 82 = 38 and the frame grows; one 42 high gives -20 and it
    // shrinks.
    const float growth = label->getBoundingBox().size.height + TEXT_MARGINS - block.designedHeight;
    for (int tag : block.frame)
        stretchDown(*node->child(tag), growth);
    stack(*node, growth);
}

void UnitProfileProfileLayer::addRelatives(Resources::Layout layout, const std::vector<Relative>& relatives)
{
    if (relatives.empty())
        return;
    const auto node = addBlock(layout);
    lift(node->child(RELATIVES_CAPTION), CAPTION_LIFT);
    int column = 0;
    int row = 0;
    for (const Relative& relative : relatives) {
        if (column == COLUMNS) {
            column = 0;
            ++row;
        }
        if (hasPage(relative.unitMasterId))
            addThumbnail(*node, relative, FIRST_CELL + Point{ CELL * float(column++), -CELL * float(row) });
    }

    // row is the index of the last row. Up to four units give 147 - 256 = -109, so the frame
    // shrinks; with five the last one starts row 1, and the growth is 132 + 147 - 256 = 23.
    const float growth = CELL * float(row) + FRAME_OF_ONE_ROW - FRAME_OF_RELATIVES;
    for (int tag : RELATIVES_FRAME)
        stretchDown(*node->child(tag), growth);
    stack(*node, growth);
}

void UnitProfileProfileLayer::addEvolution(const std::string& previous, const std::string& next)
{
    const bool hasPrevious = hasPage(previous);
    const bool hasNext = hasPage(next);
    if (!hasPrevious && !hasNext)
        return;
    const auto node = addBlock(UnitProfileDetailEvolve);
    for (int caption : { PREVIOUS_CAPTION, NEXT_CAPTION })
        lift(node->child(caption), CAPTION_LIFT);
    if (hasPrevious)
        addThumbnail(*node->child(PREVIOUS_SLOT), { previous });
    if (hasNext)
        addThumbnail(*node->child(NEXT_SLOT), { next });

    // The arrow needs a unit at both ends.
    node->child(ARROW)->setVisible(hasPrevious && hasNext);
    node->setChildrenVisible({ PREVIOUS_CAPTION, PREVIOUS_SLOT }, hasPrevious);
    node->setChildrenVisible({ NEXT_CAPTION, NEXT_SLOT }, hasNext);
    // With only a next form, that one moves to where the previous would stand, so no gap is left
    // there. The captions have been lifted by now, so the copied position is already the lifted
    // one.
    if (!hasPrevious) {
        node->child(NEXT_CAPTION)->setPosition(node->child(PREVIOUS_CAPTION)->getPosition());
        node->child(NEXT_SLOT)->setPosition(node->child(PREVIOUS_SLOT)->getPosition());
    }
    // No growth, as this block keeps the size of its layout.
    stack(*node);
}

// For relatives the parent is the block and the position a cell of its grid; for evolutions the
// parent is the slot and the position stays at its origin.
void UnitProfileProfileLayer::addThumbnail(Node& parent, const Relative& relative, Point position)
{
    const auto thumbnail = UnitNode::create(token);
    thumbnail->abilityLabelHidden = true;
    thumbnail->setUnit(createBookUnit(relative.unitMasterId));
    thumbnail->setProfileView();
    if (!relative.relation.empty())
        thumbnail->setRelationLabel(relative.relation);
    thumbnail->setPosition(position);
    parent.addChild(thumbnail, THUMBNAIL_Z);
    // The list holds plain pointers; the parent, which has just taken the thumbnail as its child,
    // keeps it alive.
    unitNodeList.push_back(thumbnail);
}

}
