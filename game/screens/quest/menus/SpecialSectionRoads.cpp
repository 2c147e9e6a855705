// The lesson in riding together, and the way into the duels.
#include "engine/scene/Director.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/screens/duel/DeathPartyManager.h"
#include "game/screens/duel/DeathPartySectionMenuLayer.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/quest/QuestMenuBaseLayer.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/screens/results/BikeDeathPartyResultScene.h"
#include "game/screens/results/requestDuelResult.h"
#include "game/screens/story/playStory.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using engine::Ref;

namespace {

constexpr char RIDING_TOGETHER_NOVEL[] = "t_multi_02";

}

// The back key would close the menus under the lesson. It is off again after each return to the application.
void SpecialSectionMenuLayer::setIsPlayNovel(bool isPlaying)
{
    // Calling onResumed applies the flag at once. Later returns to the application apply it again
    // for as long as the flag is set.
    isPlayNovel = isPlaying;
    onResumed();
}

void SpecialSectionMenuLayer::onResumed()
{
    if (SceneBase* scene = SceneBase::getRunning(); scene && isPlayNovel)
        scene->setIsAndroidBackKeyEnabled(false);
}

// Riding together

void SpecialSectionMenuLayer::teachToRideTogether(QuestMenuBaseLayer& quests)
{
    const std::string questId = UserData::MULTIPLAY_TUTORIAL_QUEST_ID;
    SceneBase* scene = SceneBase::getRunning();
    // The lesson is skipped once it has been read, when no scene is running, or when this menu
    // lacks the tutorial quest, since there would be no row to point at.
    if (UserSettings::isReadMultiPlayTutorialNovel(RIDING_TOGETHER_NOVEL) || !scene || !quests.hasQuest(questId))
        return;

    // The steps are written in reverse, as each one captures the next: the story plays, then the
    // lesson points at the quest, then the tap opens it. The story is marked as read only at that
    // tap, so a lesson broken off earlier starts again next time.
    const auto tapQuest = whileAlive(&quests, [this, questId, &quests] {
        UserSettings::setReadMultiPlayTutorialNovel(RIDING_TOGETHER_NOVEL);
        setIsPlayNovel(false);
        quests.tapQuestNode(questId);
    });
    const auto pointAtQuest = whileAlive(&quests, [=, &quests] {
        // The quest's rectangle is taken when the story has ended, not when this callback is made,
        // so that it matches where the row is by then.
        const auto lesson = TutorialLayer::create(quests.getQuestNodeRect(questId));
        lesson->setCallback(tapQuest);
        scene->addChild(lesson, ZOrder::MODAL);
    });
    // Set before the story starts, so that the back key is already off while it plays.
    setIsPlayNovel(true);
    // pointAtQuest is already tied to the quest menu; the second whileAlive ties it to this one as
    // well, since tapQuest uses both.
    playStory(*scene, ZOrder::LOADING, RIDING_TOGETHER_NOVEL, { .onFinished = whileAlive(this, pointAtQuest) });
}

// The duels. The server settles a duel that has run out before the player goes on.

void SpecialSectionMenuLayer::askForDuelResult(const Section& section)
{
    // The section is copied into the callback because the answer comes later than the return from
    // this method.
    requestDuelResult(whileAlive(this, [this, section] { goOnAfterDuelResult(section); }));
}

void SpecialSectionMenuLayer::goOnAfterDuelResult(const Section& section)
{
    // Without a current duel nothing opens. Otherwise the first case that fits wins: an
    // invitation, then a fetched result, then the opening story, and last the duel menu.
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    if (!duel)
        return;
    // A duel may outlast the event that it belongs to. Then it has no letter, and the menu says so.
    if (duel->isReceiveInvite() && getNamed<DeathPartyMaster>(duel->getDeathPartyMasterId()))
        return DeathPartyManager::getInstance()->showReceiveInvitationCard(
            whileAlive(this, [this] { HomeMusic::play(token, true); }));
    // Only a fetched result is shown here. Other matching states go on towards the duel menu.
    if (duel->getMatchingStatus() == DeathPartyCurrent::RESULT_FETCHED)
        return showDuelResult(duel->isHost());

    const auto event = section->getDeathPartyMaster();
    const std::string novelId = event ? event->getOpenSectionNovelId() : "";
    // A section without an event or without a story goes straight to the duel menu, and so does
    // one whose story has been read.
    if (novelId.empty() || UserSettings::isReadDeathPartySectionOpenNovel(novelId))
        openDuelMenu();
    else
        tellOfDuels(novelId);
}

// A host's result scene leads on by itself.
void SpecialSectionMenuLayer::showDuelResult(bool isHost)
{
    // A guest's scene gets a function that pops it, which leads back to this menu. The host's gets
    // an empty one.
    std::function<void()> leave;
    if (!isHost)
        leave = [] { engine::Director::getInstance().popScene(); };
    openScreen<BikeDeathPartyResultScene>(leave);
}

void SpecialSectionMenuLayer::tellOfDuels(const std::string& novelId)
{
    // The story is marked as read only when it has finished, so one that was interrupted is told
    // again. The home music is started before the duel menu opens.
    const auto goOn = [this, novelId] {
        UserSettings::setReadDeathPartySectionOpenNovel(novelId);
        HomeMusic::play(token, true);
        openDuelMenu();
    };
    playStory(*this, ZOrder::DIALOG, novelId, { .onFinished = goOn });
}

void SpecialSectionMenuLayer::openDuelMenu()
{
    // The menu is made only after its files have been granted. If create gives null, the player is
    // told that the duel was not found and stays in this menu.
    openScreen(this, filesOf<DeathPartySectionMenuLayer>(), [this](const AssetToken& granted) {
        if (const auto duels = DeathPartySectionMenuLayer::create(granted))
            openOver(*duels);
        else
            CommonDialog::create(token, tableText("api_death_party_not_found"))->show();
    });
}

}
