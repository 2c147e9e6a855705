/*
 * Shows a part with its picture, hint and skill, at its present level and at its highest. open
 * fetches the files and has the dialog made, and init keeps the part for setupContent. The layout
 * has one group of nodes for a part that can still rise and one for a part that can't; both are
 * filled, and then one is hidden.
 */
#include "game/screens/garage/parts/BikePartsDetailDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/setOptionalVisible.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag {
    NAME = 1,
    PICTURE = 3,
    HINT = 6,
    BEST_SKILL = 8,
    ARROW = 10,
    SKILL = 13,
    BEST_LEVEL = 16,
    LEVEL = 17,
    REACHED_LEVEL = 18,
    REACHED_SKILL = 21,
    LEAVE = 31,
};
// The bare numbers are nodes that get no text here but have to vanish along with their group.
constexpr std::initializer_list<int> OF_LEVEL{ LEVEL, SKILL, ARROW, BEST_LEVEL, BEST_SKILL, 5, 12, 15 };
constexpr std::initializer_list<int> OF_REACHED_LEVEL{ REACHED_LEVEL, REACHED_SKILL, 20, 26 };
}

void BikePartsDetailDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal70);
}

void BikePartsDetailDialog::open(const PartsInfo& parts, bool showsLevel)
{
    AssetNames files;
    getRequiredAssets(files);
    // The shared files don't include this part's own picture, so it is added for each call.
    BikePartsThumbnailNode::getRequiredContentAssets(files, parts.thumbnail);
    openScreen(files, [=](const AssetToken& token) { return create(token, parts, showsLevel); });
}

bool BikePartsDetailDialog::init(const AssetToken& assets, const PartsInfo& shown, bool hasLevel)
{
    // Kept before the base's init, because setupContent reads both.
    parts = shown;
    showsLevel = hasLevel;
    return AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY);
}

Ref<Node> BikePartsDetailDialog::setupContent(LayoutLoader*)
{
    const auto layout = loadLayout(token, Resources::Layout::Modal70);
    layout->onTap(LEAVE, [this] { onCancelClicked(); });
    const auto picture = BikePartsThumbnailNode::create(token, parts->thumbnail);
    // Affects only the picture; the texts about levels below are written either way.
    picture->setLevelVisiblity(showsLevel);
    layout->child(PICTURE)->addChild(picture);

    const std::string best = tableText("dialog_modal70.16", parts->maxLevel);
    const std::string bestSkill = parts->describeSkill(parts->maxLevel);
    const std::pair<Tag, std::string> texts[] = {
        { NAME, parts->name },
        { HINT, parts->hint },
        { LEVEL, tableText("dialog_modal70.17", parts->level) },
        { SKILL, parts->describeSkill(parts->level) },
        { BEST_LEVEL, best },
        { BEST_SKILL, bestSkill },
        { REACHED_LEVEL, best },
        { REACHED_SKILL, bestSkill },
    };
    for (const auto& [tag, text] : texts)
        layout->write(tag, text);
    // The list picked here is the one that is hidden. A part at level 10 of 10 loses OF_LEVEL and
    // keeps the reached level with its skill; at 9 of 10 it is the other way round.
    setOptionalVisible(*layout, parts->isMaxLevel() ? OF_LEVEL : OF_REACHED_LEVEL, false);
    return layout;
}

}
