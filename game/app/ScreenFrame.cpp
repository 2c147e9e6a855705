/*
 * Builds a screen's background, layout and header from the files that its description names. A
 * scene first lists them with addAssets, and with a token for them build loads the parts and adds
 * them, stacked in that order.
 */
#include "game/app/ScreenFrame.h"

#include "game/app/SceneBase.h"
#include "game/assets/assetPath.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan {

namespace {
enum Level { BACKGROUND_Z = 1, LAYOUT_Z, HEADER_Z };
}

void ScreenFrame::addAssets(AssetNames& files) const
{
    UIBackgroundNode::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    files.insert({ background.getPath(), title.getPath(), layout.getPath() });
}

ScreenFrame::Parts ScreenFrame::build(SceneBase& scene, const AssetToken& token) const
{
    auto backdrop = UIBackgroundNode::create(token, HeaderType::Normal);
    backdrop->setHomeBackground(background.getPath(), nullptr);
    scene.addChild(backdrop, BACKGROUND_Z, BACKDROP);

    auto root = LayoutLoader::getInstance()->loadFromJson(token, layout.getPath());
    root->updateOffset();
    scene.addChild(root, LAYOUT_Z);

    auto header = HeaderNode::create(token);
    header->setTitleImage(assetPath(token, title.getPath()));
    header->setCurrencyMode(currencies);
    // True keeps the header from going back. The scene is captured by reference, which holds as
    // long as the header stays its child.
    header->setOnBackButtonClicked([&scene] { return scene.isShowingDialog(); });
    scene.addChild(header, HEADER_Z);
    return { root, header };
}

}
