#include "game/screens/garage/top/BikeResultDismantleDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/bikes/BikeBox.h"

#include <array>

namespace korvan {

using namespace engine;

namespace {
enum Tag { LIST = 4, SKIN = 10, AGREE = 31 };
constexpr int PARTS[] = { 9, 8, 3 };
}

void BikeResultDismantleDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal66);
}

std::function<void()> BikeResultDismantleDialog::prepare(const BikeBox& bike)
{
    const Parts parts = listParts(bike);
    std::vector<int> before;
    for (const PartsInfo& part : parts)
        before.push_back(part.countInStock());
    AssetNames files;
    getRequiredAssets(files);
    addBikeAssets(files, bike);

    return [=, skin = bike.getBikeSkinMaster()] {
        Parts gained;
        for (size_t index = 0; index < parts.size(); ++index)
            gained.push_back(parts[index].asCopies(parts[index].countInStock() - before[index]));
        openScreen(files, [=](const AssetToken& token) { return create(token, skin, gained); });
    };
}

bool BikeResultDismantleDialog::init(const AssetToken& assets, const Skin& bikeSkin, const Parts& gained)
{
    skin = bikeSkin;
    parts = gained;
    return AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY);
}

Ref<Node> BikeResultDismantleDialog::setupContent(LayoutLoader*)
{
    const auto layout = loadLayout(token, Resources::Layout::Modal66);
    UIUtil::fixScaleToNode(layout->child(SKIN), BikePartsThumbnailNode::create(token, skin));
    std::array<std::string, std::size(PARTS)> lines;
    for (size_t index = 0; index < std::min(parts.size(), lines.size()); ++index) {
        const PartsInfo& part = parts[index];
        if (part.thumbnail.count < 1)
            continue;
        lines[index] = tableText("dialog_modal66.4", part.name, part.thumbnail.count);
        UIUtil::fixScaleToNode(layout->child(PARTS[index]), createCopies(token, part));
    }
    layout->write(LIST, tableText("dialog_modal66.4_total", lines[0], lines[1], lines[2]));
    layout->onTap(AGREE, [this] {
        MenuSound::play(MenuSound::DECIDE01);
        dismiss();
    });
    return layout;
}

}
