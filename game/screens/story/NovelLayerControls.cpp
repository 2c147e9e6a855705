// What the reader can do in a story.
#include "game/screens/story/NovelLayer.h"

#include "game/base/callIfSet.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/screens/story/controls/NovelButtons.h"
#include "game/screens/story/script/NovelPlayer.h"
#include "game/ui/DoubleTapCover.h"
#include "game/userdata/UserData.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

bool isInRidingLesson()
{
    const auto lesson = UserData::getInstance()->getCurrentTutorialContent();
    return lesson && lesson->getType() == TutorialType::BIKE;
}

}

void NovelLayer::addControls()
{
    const OpeningRun& opening = *OpeningRun::getInstance();
    NovelButtons::Handlers handlers;
    if (UserSettings::isStorySkipEnabled() && !player->getHasTutorial() && !opening.getIsOpeningPlaying()
        && !isInRidingLesson())
        handlers.onSkip = [this] { onSkipTapped(); };
    // While an opening plays, "Auto" is offered only in the secret one, and skipping in neither.
    if (UserSettings::isStoryFullVoiceEnabled() && (!opening.getIsOpeningPlaying() || opening.getIsSecretOpening()))
        handlers.onAutoSpeak = [this](bool isOn) { onAutoTapped(isOn); };

    buttons = make<NovelButtons>(token, handlers);
    addChild(buttons, CONTROLS_Z);
    touchListener =
        addListener({ .swallows = true, .onBegan = [this](const Touch& touch) { return onTouchBegan(touch); } });
}

void NovelLayer::update(float seconds)
{
    if (buttonsFade)
        buttons->update(seconds);
}

bool NovelLayer::onTouchBegan(const Touch& touch)
{
    // `noteTouch` stands first so that it hears of every touch, even one that goes no further.
    if (buttons->noteTouch() && !buttons->contains(touch.location) && tapHandler && !isComplete)
        tapHandler->processTap(true);
    // Touches are claimed even when the story makes no use of them, so the screen below stays out
    // of reach until `detach` removes the listener.
    return true;
}

void NovelLayer::onSkipTapped()
{
    if (!buttons->isAwake() || loader || isComplete)
        return;
    callIfSet(onSkipped);
    // Skipping leaps over music changes that haven't come yet, so the last one is played now,
    // before `completeNovelPlayback` finishes the sound.
    if (const NovelActionPtr music = player->getLastMusicAction())
        sound.playMusic(token, *music);
    NovelSound::stopVoices();
    recursivePause(true); // or a line could still begin to speak in this last frame
    completeNovelPlayback();
}

void NovelLayer::onAutoTapped(bool isOn)
{
    if (!buttons->isAwake() || loader)
        return;
    UserSettings::setIsStoryAutoSpeakEnabled(isOn);
    buttons->showAutoSpeak(isOn);
    DoubleTapCover::lay(*buttons); // On and Off lie in one place
    // The line on the screen is already running and must be told of the change itself.
    NovelBalloon* line = conversation.getLatest();
    if (line && isOn)
        line->updateAutoSpeak();
    else if (line)
        line->stopAutoSpeak();
}

void NovelLayer::enableForceAutoSpeak()
{
    // The flag reaches lines, waits and introductions still to come; the line that is already
    // there is told below. The buttons must exist by now, so this comes after `init`.
    forcesAutoSpeak = true;
    buttons->lockAutoSpeak();
    if (NovelBalloon* line = conversation.getLatest())
        line->enableForceAutoSpeak();
}

}
