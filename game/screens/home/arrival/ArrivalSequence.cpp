/*
 * Plays the popups of an arrival by walking down the table RULES. start() picks the row to begin
 * with, and update() takes rows until one has to be waited for or none is left. take() settles the
 * following step before it shows the current one, and hands it a callback that shares a flag with
 * the sequence. isWaiting() reads that flag to learn whether the popup is over. Some steps also
 * lower the flag in HomeScene or UserData that made them due, so that they don't come again.
 */
#include "game/screens/home/arrival/ArrivalSequence.h"

#include "game/app/web/WebViewLayer.h"
#include "game/flow/SceneManager.h"
#include "game/net/identity/RegisterUser.h"
#include "game/screens/duel/DeathPartyManager.h"
#include "game/screens/duel/DeathPartySendInviteLayer.h"
#include "game/screens/gacha/putOffClosedLesson.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/home/arrival/HomeStories.h"
#include "game/screens/home/arrival/supporters/SupportHistory.h"
#include "game/screens/home/bonuses/HomeLoginBonus2Layer.h"
#include "game/screens/home/bonuses/MonthCardLoginBonusLayer.h"
#include "game/screens/social/FriendRequestFromDavoziDialog.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/units/UnitNovelReleaseLineMessageNode.h"
#include "game/title/MaintenanceManager.h"
#include "game/ui/menu/AbsMenuLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

using Done = ArrivalSequence::Done;
using enum ArrivalSequence::Step;

// For a step that finds out by itself whether it has something to show.
bool always(HomeScene&)
{
    return true;
}

template <auto find>
bool hasStory(HomeScene&)
{
    // One that the tables lack would push the news and the bonuses aside at every arrival.
    const auto story = find();
    return story && NovelLayer::exists(story->novelId);
}

// Searches a second time instead of keeping what hasStory() found. Taking the value unchecked
// relies on take(), which calls show straight after isDue has said yes.
template <auto find>
void showStory(HomeScene& scene, Done done)
{
    HomeStories::play(scene, *find(), done);
}

template <auto find>
constexpr ArrivalSequence::Rule story(ArrivalSequence::Step step, std::optional<ArrivalSequence::Step> skipsTo = {})
{
    // Without skipsTo the step is followed by the next row, whether it was due or not.
    return { step, hasStory<find>, showStory<find>, skipsTo };
}

// The renewal story tells old players what has changed, which is nothing to a new one.
bool isNewSinceRenewal(HomeScene&)
{
    // findRenewal() wants chapter 1 cleared and this wants it not cleared, so at most one of the
    // two renewal steps is due.
    return !UserSettings::isReadRenewalTutorialNovel() && !UserData::getInstance()->isChapter1Cleared();
}

// Drops its callback, so the step is over at once. Having been due, it still jumps to the artifact
// story and passes the rental unit one.
void passRenewalNovel(HomeScene&, Done)
{
    UserSettings::setReadRenewalTutorialNovel();
}

bool hasNewsPage(HomeScene&)
{
    return !RegisterUser::getInstance()->IsTencent();
}

void showNews(HomeScene& scene, Done done)
{
    WebViewLayer::showPage(scene.getAssetToken(), WebViewLayer::NEWS, WebViewLayer::START)
        ->setOnWillDismissCallback(done);
}

bool hasSupportedOthers(HomeScene&)
{
    return UserData::getInstance()->getNumberOfIdentifier(UserData::TYPE_SUPPORTED_USER) > 0;
}

void showSupportHistory(HomeScene& scene, Done done)
{
    goToSupportUserList(scene.getAssetToken(), done);
}

// The type is a template argument because a Rule holds plain function pointers, which can't carry
// a captured value.
template <auto type>
void showLoginBonus(HomeScene& scene, Done done)
{
    auto layer = HomeLoginBonus2Layer::create(scene.getAssetToken());
    scene.addChild(layer, ZOrder::DIALOG);
    layer->setType(type);
    layer->setDissmissCallback(done);
    layer->show();
}

// Looks at the scene's direct children; a menu deeper in the tree doesn't count.
bool isBeneathMenu(const HomeScene& scene)
{
    return std::ranges::any_of(
        scene.getChildren(), [](const auto& child) { return dynamic_cast<AbsMenuLayer*>(child.get()); });
}

// A menu that has stayed open would hide the line. It then comes once the menu has gone, and holds nothing up.
void showMonthCardLoginBonus(HomeScene& scene, Done done)
{
    constexpr char AFTER_MENU[] = "showMonthCardLoginBonus";
    // Ends an earlier wait, so that two arrivals don't leave two of them. It is also what stops
    // the polling when the frame callback below calls this function again.
    scene.unschedule(AFTER_MENU);
    // The waiting callback doesn't keep done. The flag of the step therefore expires and the
    // sequence goes on without the bonus.
    if (isBeneathMenu(scene))
        return scene.scheduleEveryFrame(AFTER_MENU, [&scene](float) {
            // Waits for the end of the arrival too, or the bonus could come up together with a
            // later step.
            if (!isBeneathMenu(scene) && !scene.getArrival().isRunning())
                showMonthCardLoginBonus(scene, nullptr);
        });

    auto layer = MonthCardLoginBonusLayer::create();
    scene.addChild(layer, HomeScene::ABOVE_BOARD_Z);
    layer->setDissmissCallback(done);
    layer->show();
}

bool hasOpenedMusic(HomeScene& scene)
{
    return scene.getIsShowOpenMusicLineMessage();
}

void showOpenMusicLineMessage(HomeScene& scene, Done done)
{
    // Lowered before the line plays, so that the next arrival doesn't find this step due again.
    scene.setIsShowOpenMusicLineMessage(false);
    SceneManager::getInstance()->playOneLineMessage(done);
}

bool hasUnitProfiles(HomeScene&)
{
    return UserData::getInstance()->isUnitProfileUnlocked();
}

void showUnitNovelLineMessage(HomeScene&, Done done)
{
    UnitNovelReleaseLineMessageNode::announce(done);
}

bool hasInvitationToSend(HomeScene& scene)
{
    return scene.getIsSendDeathPartyInvitation();
}

void sendInvitation(HomeScene& scene, Done done)
{
    scene.setIsSendDeathPartyInvitation(false);
    DeathPartySendInviteLayer::open(done);
}

bool isInvited(HomeScene&)
{
    return DeathPartyManager::getInstance()->hasLetter();
}

void showInvitation(HomeScene&, Done done)
{
    DeathPartyManager::getInstance()->showReceiveInvitationCard(done);
}

bool hasFriendRequests(HomeScene&)
{
    return !UserSettings::getFriendRequestIds().empty();
}

void startFriendRequests(HomeScene&, Done)
{
    FriendRequestFromDavoziDialog::open();
}

// A menu that has stayed open would hide where the lesson points.
bool hasLessonPutOff(HomeScene& scene)
{
    return UserData::getInstance()->isLessonPutOff() && !isBeneathMenu(scene);
}

void resumeLessonIfOpen(HomeScene& scene, Done done)
{
    // The request's callback holds done, so the arrival stands still until the answer is there or
    // the callback is let go.
    MaintenanceManager::getInstance()->checkUpdateMaintenaceData(whileAlive(&scene, [&scene, done] {
        // Cleared before the call below; clearing it afterwards would wipe out anything that call
        // sets.
        UserData::getInstance()->setLessonPutOff(false);
        putOffClosedLesson();
        if (scene.shouldStartTutorial())
            scene.startTutorial();
        done();
    }));
}

void cleanUp(HomeScene& scene, Done)
{
    scene.stateCleanUp();
}

// The steps, in their order. Of the first five, a start shows one story at most. A step that drops its callback holds
// nothing up.
constexpr ArrivalSequence::Rule RULES[] = {
    story<HomeStories::findRenewal>(RenewalNovel, LoginBonus),
    { RenewalNovelNotNeeded, isNewSinceRenewal, passRenewalNovel, ArtifactTutorialNovel },
    story<HomeStories::findRentalUnitTutorial>(RentalUnitTutorialNovel, News),
    story<HomeStories::findArtifactTutorial>(ArtifactTutorialNovel, News),
    story<HomeStories::findCampaign>(CampaignNovel),
    { News, hasNewsPage, showNews },
    { UserSupporterList, hasSupportedOthers, showSupportHistory },
    { LoginBonus, always, showLoginBonus<HomeLoginBonus2Layer::LOGIN_BONUS> },
    { MonthCardBonus, always, showMonthCardLoginBonus },
    story<HomeStories::findCampaign>(CampaignNovelAfterBonus),
    { MonthlyTicketLoginBonus, always, showLoginBonus<HomeLoginBonus2Layer::MONTHLY_TICKET> },
    story<HomeStories::findMultiplayTutorial>(MultiplayTutorialNovel),
    { OpenMusicLineMessage, hasOpenedMusic, showOpenMusicLineMessage },
    { UnitNovelLineMessage, hasUnitProfiles, showUnitNovelLineMessage },
    { SendDeathPartyInvitation, hasInvitationToSend, sendInvitation, CleanUp },
    story<HomeStories::findDeathPartyGrade>(DeathPartyGradeNovel),
    { ReceiveDeathPartyInvitation, isInvited, showInvitation },
    { FriendRequestFromDavozi, hasFriendRequests, startFriendRequests },
    { LessonPutOff, hasLessonPutOff, resumeLessonIfOpen },
    { CleanUp, always, cleanUp },
};

}

// The result of the search is not checked, so each Step needs a row in RULES. It returns a
// reference into the table because take() steps from there to the neighbouring row.
const ArrivalSequence::Rule& ArrivalSequence::getRule(Step step)
{
    return *std::ranges::find(RULES, step, &Rule::step);
}

void ArrivalSequence::getRequiredAssets(AssetNames& files)
{
    WebViewLayer::getRequiredAssets(files);
    HomeLoginBonus2Layer::getRequiredAssets(files);
}

void ArrivalSequence::start()
{
    goOnFrom(chooseFirstStep());
    update(); // before the first picture, which a story covers
}

// The order of the questions is their priority. A due multiplay story wins even over the home
// tutorial, and that tutorial leaves nothing but the clean-up. A launch from the title gets the
// whole table, a return to the quest sections begins after the bonuses, and any other arrival
// begins with them.
ArrivalSequence::Step ArrivalSequence::chooseFirstStep() const
{
    if (getRule(Step::MultiplayTutorialNovel).isDue(scene))
        return Step::MultiplayTutorialNovel;
    if (HomeTutorial::isDue())
        return Step::CleanUp;
    if (scene.getLaunchFromTitle())
        return Step::RenewalNovel;
    return scene.getIsShowQuestSection() ? Step::OpenMusicLineMessage : Step::LoginBonus;
}

// Forgetting the flag makes isWaiting() false at once. A popup that is still showing may call back
// later, but it then sets a flag that the sequence no longer looks at.
void ArrivalSequence::goOnFrom(Step step)
{
    next = step;
    hasStepEnded.reset();
}

void ArrivalSequence::update()
{
    // A step that isn't due leaves the old flag alone, which has ended or expired by now, so the
    // loop moves straight on to the next row.
    while (next && !isWaiting())
        take(getRule(*next));
}

// There are three cases: an expired flag means that nobody holds the callback any more, true means
// that it was called, and false means that the step is still showing. Only the last one waits.
bool ArrivalSequence::isWaiting() const
{
    const auto hasEnded = hasStepEnded.lock();
    return hasEnded && !*hasEnded;
}

void ArrivalSequence::take(const Rule& rule)
{
    // CleanUp has to stay the last row: it stops the sequence here, where reading the row after it
    // would leave the table.
    if (rule.step == Step::CleanUp)
        stop();
    else
        next = (&rule + 1)->step;
    if (!rule.isDue(scene))
        return;

    // Replaces the neighbour chosen above. After the renewal story, for example, next is
    // LoginBonus instead of RenewalNovelNotNeeded, so the other early stories and the news are
    // passed over.
    if (rule.skipsTo)
        next = rule.skipsTo;
    // This local pointer keeps the flag alive during show. After take() returns, just the copies
    // of the callback own it, so a show that dropped its callback has ended by then. Both members
    // are set before show runs, so that a goOnFrom() or stop() from inside it has the last word.
    const auto hasEnded = std::make_shared<bool>(false);
    hasStepEnded = hasEnded;
    rule.show(scene, [hasEnded] { *hasEnded = true; });
}

}
