/*
 * Builds a scene out of the shared detail frame and one artifact layer. The layer reports a close
 * through its callback, and the scene answers by taking itself off the Director's stack.
 */
#include "game/screens/units/artifacts/ArtifactStatusFullScreenScene.h"

#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/artifacts/ArtifactStatusFullScreenLayer.h"
#include "game/ui/units/detailFrame.h"

namespace korvan {

using namespace engine;

void ArtifactStatusFullScreenScene::getRequiredAssets(AssetNames& files)
{
    detailFrame::getRequiredAssets(files);
    ArtifactStatusFullScreenLayer::getRequiredAssets(files);
}

bool ArtifactStatusFullScreenScene::init(const AssetToken& token, const std::shared_ptr<Artifact>& artifact)
{
    if (!SceneBase::init(token))
        return false;
    detailFrame::addTo(*this, token);
    auto layer = ArtifactStatusFullScreenLayer::create(token, artifact);
    // The layer knows nothing of scenes, so sound and pop are both left to this callback.
    layer->onClosed = [] {
        MenuSound::play(MenuSound::CANCEL);
        Director::getInstance().popScene();
    };
    addChild(layer, detailFrame::PAGE_Z);
    return true;
}

}
