/*
 * Holds the header, back handling and entry logic that the derived scenes share. The header's back
 * button and the back key both lead to the derived goBack(), and the end of an enter transition
 * runs either the first-entry hook or the music.
 */
#include "game/screens/quest/world/StoryScene.h"

#include "game/screens/home/HomeScene.h"
#include "game/screens/quest/MainStoryManager.h"

namespace korvan {

void StoryScene::addHeader(HeaderNode::CurrencyMode mode, int zOrder)
{
    header = add(HeaderNode::create(token), zOrder);
    header->setCurrencyMode(mode);
    header->disablePlusButtons();
    header->setOnBackButtonClicked([this] {
        goBack();
        return true;
    });
    header->setOnHomeButtonClicked([] {
        HomeScene::returnToHome();
        return true;
    });
}

void StoryScene::onEnterTransitionDidFinish()
{
    SceneBase::onEnterTransitionDidFinish();
    // The exchange yields the old flag, so only the first entry takes this branch, and the flag is
    // already set when the hook runs.
    if (!std::exchange(hasEntered, true))
        onFirstEntered();
    else
        playMusic(); // the scene that has gone may have had its own
}

void StoryScene::onFirstEntered()
{
    auto* story = MainStoryManager::getInstance();
    if (!story->getSelectSideStorySectionId().empty())
        story->showSideStory(story->getSelectSideStorySectionId(), false);
}

void StoryScene::playMusic() const
{
    MainStoryManager::getInstance()->switchBGM();
}

void StoryScene::onAndroidBackKeyPressed()
{
    // A layer on top gets the key before isBackKeyAllowed() is asked here.
    if (getTopBackableLayer())
        return SceneBase::onAndroidBackKeyPressed();
    if (!isBackKeyAllowed())
        return;
    playBackKeySound();
    goBack();
}

}
