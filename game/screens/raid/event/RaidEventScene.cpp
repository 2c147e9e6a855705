/*
 * Puts the raid's layer into a scene and remembers where the player came from, which decides
 * whether the cards are dealt with animation, whether the battle list opens at once, and where the
 * back key leads.
 */
#include "game/screens/raid/RaidEventScene.h"

#include "game/screens/raid/event/RaidEventLayer.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void RaidEventScene::getRequiredAssets(AssetNames& files)
{
    RaidEventLayer::getRequiredAssets(files);
}

void RaidEventScene::getRequiredContentAssets(AssetNames& files, const std::string& eventMasterId)
{
    RaidEventLayer::getRequiredContentAssets(files, eventMasterId);
}

bool RaidEventScene::init(const AssetToken& token, const std::string& eventMasterId, PreviousScene from)
{
    const auto content = RaidEventLayer::create(token, eventMasterId, from != PreviousScene::BATTLE);
    if (!SceneBase::init(token) || !content)
        return false;
    layer = add(content);
    previous = from;
    // Stored only when both parts have succeeded, as the entrance scene may lead back to this
    // raid.
    UserSettings::setLastAccessedRaidEvent(eventMasterId);
    return true;
}

void RaidEventScene::onEnter()
{
    SceneBase::onEnter();
    if (previous == PreviousScene::BATTLE)
        layer->goToRaidBattleList(false);
}

void RaidEventScene::onAndroidBackKeyPressed()
{
    // The key does nothing until the cards lie and while a lesson is due; after that an open
    // dialog gets it first.
    if (!layer->getIsCompletedArrangment() || layer->isLessonDue())
        return;
    if (isShowingDialog())
        SceneBase::onAndroidBackKeyPressed();
    else if (previous == PreviousScene::IDEA)
        layer->goToIdea();
    else
        layer->goHome();
}

}
