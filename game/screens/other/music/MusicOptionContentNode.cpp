/*
 * Builds the disc of a music option from the shared layout, puts the option's own picture on it if
 * it has one, and tints it while the option is locked. The lock is read once, in init, so a disc
 * that already stands keeps its look when its option opens.
 */
#include "game/screens/other/music/MusicOptionContentNode.h"

#include "game/assets/assetPath.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/screens/other/music/MusicOptionLayer.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int DISC = 1;
// Equal parts of red, green and blue, so the tint brings no hue of its own.
constexpr Color LOCKED_TINT(166, 166, 166);
}

void MusicOptionContentNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::MusicContents);
}

void MusicOptionContentNode::getRequiredContentAssets(AssetNames& files, const std::string& optionId)
{
    const auto option = MusicOptionMaster::get(optionId);
    files.insert(option->getMusicImagePath());
    // The track's files are needed too, as MusicOptionLayer plays it when the disc comes to the
    // middle.
    MusicMaster::get(option->getMusicMasterId())->getRequiredAssets(files);
}

bool MusicOptionContentNode::init(const AssetToken& token, const std::string& optionId)
{
    setCascadeOpacityEnabled(true);
    musicOptionMasterId = optionId;
    auto* layout = addLayout(*this, token, Resources::Layout::MusicContents);
    setAnchorPoint(ANCHOR_CENTER);

    // Without a picture, the layout's own disc stays.
    cdSprite = layout->child<Sprite>(DISC);
    const std::string picture = MusicOptionMaster::get(optionId)->getMusicImagePath();
    if (!picture.empty())
        cdSprite->initWithFile(assetPath(token, picture));
    if (!MusicOptionLayer::isOpenMusic(optionId))
        cdSprite->setColor(LOCKED_TINT);
    return true;
}

}
