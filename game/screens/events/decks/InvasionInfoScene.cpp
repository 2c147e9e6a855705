/*
 * Puts a background, the header and an InvasionInfoLayer into a scene of its own. The same quest
 * parameters go through openScreen to the asset list and to init, so the files fetched match the
 * decks shown.
 */
#include "game/screens/events/decks/InvasionInfoScene.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/screens/events/decks/InvasionInfoLayer.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan {

using namespace engine;

namespace {
constexpr auto BACKGROUND = Resources::Background::Bg0010_2;
// The numbers rise from the background at 1 over the header at 2 to the content at 3.
enum Z { BACKGROUND_Z = 1, HEADER_Z, CONTENT_Z };
}

void InvasionInfoScene::open(const InvasionInfoSceneParams& quest)
{
    openScreen<InvasionInfoScene>(quest);
}

void InvasionInfoScene::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    InvasionInfoLayer::getRequiredAssets(files);
    addAssets(files, BACKGROUND);
}

// These files depend on the units and artifacts in the decks, so they can't be part of the fixed
// list above.
void InvasionInfoScene::getRequiredContentAssets(AssetNames& files, const InvasionInfoSceneParams& quest)
{
    InvasionInfoListLayer::getRequiredContentAssets(files, quest);
}

bool InvasionInfoScene::init(const AssetToken& token, const InvasionInfoSceneParams& quest)
{
    if (!SceneBase::init(token))
        return false;
    addBackdrop(*this, token, BACKGROUND, BACKGROUND_Z);
    addChild(HeaderNode::create(token), HEADER_Z);

    addChild(InvasionInfoLayer::create(token, quest), CONTENT_Z);
    return true;
}

}
