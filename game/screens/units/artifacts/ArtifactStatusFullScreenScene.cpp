#include "game/screens/units/artifacts/ArtifactStatusFullScreenScene.h"

#include "game/assets/assetPath.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/artifacts/ArtifactStatusFullScreenLayer.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan {

using namespace engine;

void ArtifactStatusFullScreenScene::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Background::Bg0010_2);
    HeaderNode::getRequiredAssets(files);
    UIBackgroundNode::getRequiredAssets(files);
    ArtifactStatusFullScreenLayer::getRequiredAssets(files);
}

bool ArtifactStatusFullScreenScene::init(const AssetToken& token, const std::shared_ptr<Artifact>& artifact)
{
    if (!SceneBase::init())
        return false;
    addFrame(*this, token);
    auto layer = ArtifactStatusFullScreenLayer::create(token, artifact);
    layer->onClosed = [] {
        MenuSound::play(MenuSound::CANCEL);
        Director::getInstance().popScene();
    };
    addChild(layer, PAGE_Z);
    return true;
}

HeaderNode* ArtifactStatusFullScreenScene::addFrame(SceneBase& scene, const AssetToken& token)
{
    auto background = UIBackgroundNode::create(token, HeaderType::Normal);
    background->setType(Resources::Background::Bg0010_2);
    background->setHeaderVisible(false);
    scene.addChild(background, BACKGROUND_Z);

    auto header = HeaderNode::create(token);
    header->setHomeVisibility(false);
    scene.addChild(header, HEADER_Z);
    return header;
}

}
