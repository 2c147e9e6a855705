/*
 * Shows the tower's story in one of two layers, the town or the city, chosen by the tower's number
 * of levels. If the tower outgrows the town while it is on show, the town's callback brings in the
 * city. Both layers get the same way out, and the back key acts on whichever was shown last.
 */
#include "game/screens/raid/story/RaidStoryScene.h"

#include "game/platform/sound/MenuSound.h"
#include "game/screens/raid/story/RaidStoryCityLayer.h"

namespace korvan {

void RaidStoryScene::getRequiredAssets(AssetNames& files)
{
    RaidStoryCityLayer::getRequiredAssets(files);
    RaidStoryCityLayer::getRequiredContentAssets(files);
}

bool RaidStoryScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    playsBackKeySound = false; // each menu has its own
    if (RaidStoryBaseLayer::getTowerNumberLevels() > RaidStoryBaseLayer::LEVELS_IN_TOWN)
        showCity(false);
    else
        showTown();
    return true;
}

void RaidStoryScene::showTown()
{
    const auto town = RaidStoryBaseLayer::create(token);
    // A raw pointer, because a Ref held by the town's own callback would keep the town alive.
    town->setShouldAppearCityCallback([this, leaving = town.get()] {
        // The city comes first, so that the tower field no longer points at the town when that is
        // removed.
        showCity(true);
        leaving->removeFromParent();
    });
    show(town);
}

void RaidStoryScene::showCity(bool isFromTown)
{
    show(RaidStoryCityLayer::create(token, isFromTown));
}

void RaidStoryScene::show(const engine::Ref<RaidStoryBaseLayer>& view)
{
    view->setLeaveCallback([this] { goToRaidIdea(); });
    tower = add(view);
}

void RaidStoryScene::goToRaidIdea()
{
    tower->fadeInBlackLayer([] { engine::Director::getInstance().popScene(); });
}

void RaidStoryScene::onAndroidBackKeyPressed()
{
    if (!tower->isFree())
        return;
    if (isShowingDialog())
        return SceneBase::onAndroidBackKeyPressed();
    MenuSound::play(MenuSound::CANCEL);
    goToRaidIdea();
}

}
