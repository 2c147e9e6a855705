#include "game/app/ScreenFrame.h"

#include "game/app/SceneBase.h"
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
    files.insert({ Resources::getPath(background), Resources::getPath(title), Resources::getPath(layout) });
}

ScreenFrame::Parts ScreenFrame::build(SceneBase& scene, const AssetToken& token) const
{
    auto backdrop = UIBackgroundNode::create(token, HeaderType::Normal);
    backdrop->setType(background);
    scene.addChild(backdrop, BACKGROUND_Z);

    auto root = loadLayout(token, layout);
    root->updateOffset();
    scene.addChild(root, LAYOUT_Z);

    auto header = HeaderNode::create(token);
    header->setTitleImage(title);
    header->setCurrencyMode(currencies);
    header->setOnBackButtonClicked([&scene] { return scene.isShowingDialog(); });
    scene.addChild(header, HEADER_Z);
    return { root, header };
}

}
