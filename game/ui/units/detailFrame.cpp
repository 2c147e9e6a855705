/*
 * Sets the scene around a page: the backdrop goes one layer below PAGE_Z and the header one above,
 * so that what is added at PAGE_Z lies between them.
 */
#include "game/ui/units/detailFrame.h"

#include "engine/scene/Director.h"
#include "game/assets/assetPath.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan::detailFrame {

namespace {
constexpr auto BACKGROUND = Resources::Background::Bg0010_2;
}

void getRequiredAssets(AssetNames& files)
{
    addAssets(files, BACKGROUND);
    HeaderNode::getRequiredAssets(files);
    UIBackgroundNode::getRequiredAssets(files);
}

HeaderNode* addTo(engine::Scene& scene, const AssetToken& token)
{
    // The backdrop's own header is switched off, as a separate one is added below.
    addBackdrop(scene, token, BACKGROUND, PAGE_Z - 1)->setHeaderVisible(false);

    const auto header = HeaderNode::create(token);
    header->setHomeVisibility(false);
    return scene.add(header, PAGE_Z + 1);
}

}
