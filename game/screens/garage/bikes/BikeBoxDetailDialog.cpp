/*
 * Shows one bike in a window of its own, with its picture and its parts. open() gathers the files
 * first and builds the dialog only when openScreen() hands over a token for them. init() then
 * stores the bike, and setupContent() fills the layout from it.
 */
#include "game/screens/garage/BikeBoxDetailDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/screens/garage/placeBike.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/setOptionalVisible.h"
#include "game/userdata/bikes/BikeBox.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { BIKE = 1, UNUSED = 2, LEAVE = 31 };

struct Row {
    int ground;
    int picture;
    int name;
    int skill;
};
// Must keep the order of listParts(), because setupContent() pairs the two by index.
constexpr Row ROWS[] = { { 16, 26, 17, 19 }, { 10, 22, 11, 13 }, { 4, 3, 5, 7 } }; // the main part, then the sub parts

}

void BikeBoxDetailDialog::open(const Bike& bike)
{
    AssetNames files;
    AbsDialog::getRequiredAssets(files);
    BikeDisplayNode::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal69);
    addBikeAssets(files, *bike);
    // The lambda holds its own copy of bike, since the caller's reference may be gone once the
    // files have come.
    openScreen(files, [bike](const AssetToken& token) { return engine::create<BikeBoxDetailDialog>(token, bike); });
}

bool BikeBoxDetailDialog::init(const AssetToken& assets, const Bike& shown)
{
    // Set ahead of AbsDialog::init(), so that setupContent() finds the bike whenever the base
    // class asks for the content.
    bike = shown;
    if (!AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    moveCloseButtonToCorner();
    return true;
}

// An empty slot for a sub part says so.
Ref<Node> BikeBoxDetailDialog::setupContent(LayoutLoader*)
{
    const auto layout = loadLayout(token, Resources::Layout::Modal69);
    setOptionalVisible(*layout, { UNUSED }, false);
    layout->onTap(LEAVE, [this] { onCancelClicked(); });
    if (auto* picture = placeBike(*layout->child(BIKE), token, bike->getBikeSkinMaster())) {
        picture->setDoUpdate(false);
        // Replaces the scale that placeBike() worked out from the holder's size.
        picture->setScale(1);
    }

    const std::vector<PartsInfo> parts = listParts(*bike);
    for (size_t index = 0; index < std::size(ROWS); ++index) {
        const Row& row = ROWS[index];
        // A bike with two parts leaves index 2 null, so node 3 gets the empty picture, node 5 the
        // text for a missing part and node 7 a blank.
        const PartsInfo* part = index < parts.size() ? &parts[index] : nullptr;
        UIUtil::fixScaleToNode(layout->child(row.picture),
            part ? BikePartsThumbnailNode::create(token, part->thumbnail)
                 : BikePartsThumbnailNode::createEmptySubParts(token));
        layout->write(row.name, part ? part->name : tableText("dialog_modal69.not_have_title"));
        layout->write(row.skill, part ? part->describeSkill(part->level) : "");
    }
    return layout;
}

}
