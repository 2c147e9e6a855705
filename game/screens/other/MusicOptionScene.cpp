/*
 * Sets up the screen for choosing music: a background, the layer with the options and a header
 * with a back button. The layer does the actual work, and the scene passes on to it the time for
 * which options are offered and the news that the scene is active again. init has to succeed
 * before didBecomeActive, since it sets the layer.
 */
#include "game/screens/other/MusicOptionScene.h"

#include "engine/scene/Director.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/screens/other/music/MusicOptionLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan {

using namespace engine;

namespace {
enum Level { BACKGROUND_Z = 1, LAYER_Z, HEADER_Z };
constexpr auto BACKGROUND = Resources::Background::Bg0070;
}

void MusicOptionScene::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    UIBackgroundNode::getRequiredAssets(files);
    MusicOptionLayer::getRequiredAssets(files);
    addAssets(files, BACKGROUND);
}

void MusicOptionScene::getRequiredContentAssets(AssetNames& files, long time)
{
    MusicOptionLayer::getRequiredContentAssets(files, time);
}

bool MusicOptionScene::init(const AssetToken& token, long time)
{
    if (!SceneBase::init(token))
        return false;

    addBackdrop(*this, token, BACKGROUND, BACKGROUND_Z)->setHeaderVisible(false);

    layer = add(MusicOptionLayer::create(token, time), LAYER_Z);
    contents.push_back(layer);

    auto header = HeaderNode::create(token);
    header->setHomeVisibility(false);
    // While a dialog is open the button does nothing, so the scene isn't taken away from under it.
    header->setOnBackButtonClicked([this] {
        if (!isShowingDialog())
            Director::getInstance().popScene(); // without the slide that it came with
        return true;
    });
    addChild(header, HEADER_Z);
    setUpAnimation();
    return true;
}

void MusicOptionScene::didBecomeActive()
{
    layer->onResumed();
}

MusicOptionScene::~MusicOptionScene()
{
    // Called from the destructor, so it runs however the scene ends. The callback must not use the
    // scene any more.
    callIfSet(goBackToHomeCallback);
}

}
