// What the reader can do in a story, and how loud its music is beside the voices.
#include "game/screens/story/NovelLayer.h"

#include "game/base/callIfSet.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/platform/sound/SoundCore.h"
#include "game/screens/story/controls/NovelButtons.h"
#include "game/screens/story/script/NovelPlayer.h"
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

std::string appearanceStoryOf(const rows::QuestNovel& stories, int battle)
{
    for (const rows::BattleValue entry : stories.battle_values()) {
        if (entry.battle_number() == battle)
            return entry.after_enemy_appearance_novel_id();
    }
    return "";
}

// The story that the quest plays right after this one, or "".
std::string findNextStory(const rows::QuestNovel& stories, const std::string& novelId)
{
    const BikeState& state = *BikeState::getInstance();
    const int battle = std::max(state.getBattleCount(), 0);
    if (novelId == stories.before_novel_id()) {
        const std::string first = appearanceStoryOf(stories, 0);
        return first.empty() ? stories.novel_id_2() : first;
    }
    if (novelId == stories.novel_id_2())
        return appearanceStoryOf(stories, battle);
    if (state.getQuest() && novelId == state.getAfterBattleNovelID() && !state.isLastBattle())
        return appearanceStoryOf(stories, battle + 1);
    return "";
}

}

void NovelLayer::addControls()
{
    const OpeningRun& opening = *OpeningRun::getInstance();
    NovelButtons::Handlers handlers;
    if (UserSettings::isStorySkipEnabled() && !player->getHasTutorial() && !opening.getIsOpeningPlaying()
        && !isInRidingLesson())
        handlers.onSkip = [this] { onSkipTapped(); };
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
    if (buttons->noteTouch() && !buttons->contains(touch.location) && tapHandler && !isComplete)
        tapHandler->processTap(true);
    return true;
}

void NovelLayer::onSkipTapped()
{
    if (!buttons->isAwake() || loader || isComplete)
        return;
    callIfSet(onSkipped);
    if (const NovelActionPtr music = player->getLastMusicAction())
        playMusic(*music);
    removeFullVoice();
    recursivePause(true); // or a line could still begin to speak in this last frame
    completeNovelPlayback();
}

void NovelLayer::onAutoTapped(bool isOn)
{
    if (!buttons->isAwake() || loader)
        return;
    UserSettings::setIsStoryAutoSpeakEnabled(isOn);
    buttons->showAutoSpeak(isOn);
    if (NovelBalloon* line = conversation.getLatest())
        isOn ? line->updateAutoSpeak() : line->stopAutoSpeak();
}

void NovelLayer::enableForceAutoSpeak()
{
    forcesAutoSpeak = true;
    buttons->lockAutoSpeak();
    if (NovelBalloon* line = conversation.getLatest())
        line->enableForceAutoSpeak();
}

// Between two voiced stories of a quest the music stays low.
void NovelLayer::startFullVoice(const std::shared_ptr<BikeQuest>& quest)
{
    isFullVoice = UserSettings::isStoryFullVoiceEnabled() && player->getHasFullVoice();
    if (!isFullVoice)
        return;
    lowerMusic();
    if (quest && quest->getQuestMaster())
        restoresVolume = !hasFullVoice(findNextStory(quest->getQuestMaster()->getQuestNovelMaster(), novelId));
}

void NovelLayer::removeFullVoice()
{
    SoundCore::getInstance()->removeSoundContainer(SoundCore::STORY_VOICE);
}

}
