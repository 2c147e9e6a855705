/*
 * Puts the map layer into a scene, or leads home when the scene can't be made. The back key goes
 * by the layer's isFree, so it can't cut off a rising building, a lesson or a way out that has
 * begun.
 */
#include "game/screens/raid/idea/RaidIdeaScene.h"

#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/raid/idea/RaidIdeaLayer.h"

namespace korvan {

void RaidIdeaScene::getRequiredAssets(AssetNames& files)
{
    RaidIdeaLayer::getRequiredAssets(files);
}

void RaidIdeaScene::open(const AssetToken& token)
{
    if (const auto scene = create(token))
        engine::Director::getInstance().replaceScene(scene);
    else
        HomeScene::returnToHome();
}

bool RaidIdeaScene::init(const AssetToken& token)
{
    const auto layer = RaidIdeaLayer::create(token);
    if (!SceneBase::init(token) || !layer)
        return false;
    map = add(layer);
    return true;
}

void RaidIdeaScene::onAndroidBackKeyPressed()
{
    if (!map->isFree())
        return;
    MenuSound::play(MenuSound::CANCEL);
    HomeScene::returnToHome();
}

}
