/*
 * Leads the player through the part of a lesson that is played on the home screen. start() finds
 * the lesson by type and page in a table and calls its opening method, which chains closures: a
 * story, a pointer whose tap carries out the button's action, a wait for the menu to fade in, and
 * the next pointer. A chain ends by opening another screen, by reporting progress to the server or
 * by handing over to the arrival sequence. Between the steps only lastPointer is kept, from which
 * start() sees that a walk is still waiting for its tap.
 */
#include "game/screens/home/tutorial/HomeTutorial.h"

#include "engine/actions/Actions.h"
#include "game/app/openScreen.h"
#include "game/base/callIfSet.h"
#include "game/flow/SceneManager.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/growth/EvolveComposeScene.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/home/arrival/HomeStories.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/home/hub/menu/SmartphoneMenuLayer.h"
#include "game/screens/other/OtherMenuLayer.h"
#include "game/screens/other/UserNameDialog.h"
#include "game/ui/UIUtil.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

// Used both for the row that is pointed at and for the gacha that the tap opens, so the two can't
// drift apart.
constexpr int TUTORIAL_GACHA_ROW = 1;

// The row is measured when pointIntoMenu() has the menu in hand, not when the lesson is set up.
auto rowOfMenu(int row)
{
    return [row](AbsMenuLayer& menu) { return menu.getBoundingBoxByIndex(row); };
}

void openDecks(const Hold& free)
{
    // The callback has nothing to do but own a copy of the hold, which lasts as long as the
    // callback is kept.
    DeckManager::getInstance()->pushDeckTopScene({}, [free](bool) {});
}

}

// One row of the table: type and page together pick the method with which a lesson begins or
// resumes.
struct HomeTutorial::Lesson {
    TutorialType type;
    int page; // above 0, the count of guided taps with which the player comes back from the lesson's other screens
    void (HomeTutorial::*start)();
};

// Both values must match exactly. DECK with page 6 gives startDeckTutorial6(), while DECK with
// page 3 gives null, which start() answers by beginning again at page 0.
const HomeTutorial::Lesson* HomeTutorial::findLesson(TutorialType type, int page)
{
    using enum TutorialType;
    // Static, because a pointer to a row is handed out and has to outlast the call.
    static constexpr Lesson LESSONS[] = {
        { QUEST, 0, &HomeTutorial::startQuestTutorial },
        { DECK, 0, &HomeTutorial::startDeckTutorial0 },
        { DECK, 6, &HomeTutorial::startDeckTutorial6 },
        { GACHA, 0, &HomeTutorial::startGachaTutorial1 },
        { GACHA, 4, &HomeTutorial::startGachaTutorial4 },
        { ENHANCE, 0, &HomeTutorial::startEnhanceTutorial },
        { EVOLVE, 0, &HomeTutorial::startEvolveTutorial },
        { SUPPORTER, 0, &HomeTutorial::startSupporterTutorial },
        { SUPPORTER, 5, &HomeTutorial::finishSupporterTutorial },
        { SPECIAL_QUEST, 0, &HomeTutorial::startSpecialQuestTutorial },
    };
    for (const Lesson& lesson : LESSONS) {
        if (lesson.type == type && lesson.page == page)
            return &lesson;
    }
    return nullptr;
}

void HomeTutorial::getRequiredAssets(AssetNames& files)
{
    TutorialLayer::getRequiredAssets(files);
    UserNameDialog::getRequiredAssets(files);
}

bool HomeTutorial::isDue()
{
    // Page 0 is asked for whatever page the player is on, since each type in the table has a row
    // for it.
    return findLesson(UserData::getInstance()->getCurrentTutorialType(), 0) != nullptr;
}

void HomeTutorial::start()
{
    UserData* player = UserData::getInstance();
    const Lesson* lesson = findLesson(player->getCurrentTutorialType(), player->getTutorialPage());
    // The scene has shown the dialog on entering. Only the lesson about names ends without another entry: after the
    // title, it would begin anew.
    const bool hasNewName = lesson && lesson->start == &HomeTutorial::finishSupporterTutorial;
    if (!hasNewName && SceneManager::getInstance()->isDayToDay(false))
        return;
    // Another scene has come and gone over a pointer that still waits for its tap.
    if (auto pointer = lastPointer.lock(); pointer && pointer->getParent())
        return;

    // A missing row or one for page 0 means a fresh start. The lookup is repeated because the
    // first may have missed: DECK at page 3 ends up in startDeckTutorial0(), whereas DECK at page
    // 6 skips this block and keeps its page and local progress.
    if (!lesson || lesson->page == 0) {
        player->setTutorialPage(0);
        player->setLocalTutorialProgress(player->getTutorialProgress());
        lesson = findLesson(player->getCurrentTutorialType(), 0);
        if (lesson)
            closeMenus();
    }
    if (lesson)
        (this->*lesson->start)();
}

// The lessons

void HomeTutorial::startQuestTutorial()
{
    playStory(0, [this] { pointAtStoryQuest(nullptr); });
}

void HomeTutorial::startEnhanceTutorial()
{
    // The hold goes on to the next screen's manager, so the menu stays locked for as long as that
    // keeps it.
    walkToUnitMenuEntry(UnitMenuLayer::ENHANCE, [this](const Hold& free) {
        EnhanceManager::getInstance()->showEnhanceTopScene(free);
        stateCleanUp();
    });
}

void HomeTutorial::startEvolveTutorial()
{
    walkToUnitMenuEntry(UnitMenuLayer::EVOLVE, [this](const Hold& free) {
        openScreen({ &scene, free }, filesOf<EvolveComposeScene>(), create<EvolveComposeScene, const AssetToken&>);
        stateCleanUp();
    });
}

void HomeTutorial::startDeckTutorial0()
{
    walkToUnitMenuEntry(UnitMenuLayer::DECK, [](const Hold& free) {
        MenuSound::play(MenuSound::DECIDE01);
        openDecks(free);
    });
}

void HomeTutorial::startDeckTutorial6()
{
    // The lesson is completed locally on the tap itself, without going through reportProgress().
    playStory(5, [this] { pointAtStoryQuest([this] { scene.completeLocalTutorial(); }); });
}

void HomeTutorial::startGachaTutorial1()
{
    auto pressGacha = [this] {
        board().disableGachaButtonForWhile();
        board().onGachaPressed();
        // Can be called right after the press, as it waits for the menu by itself.
        startGachaTutorial2();
    };
    playStory(0, [=, this] { point(board().onGachaButtonRect(), pressGacha); });
}

void HomeTutorial::startGachaTutorial2()
{
    auto openGacha = [](const Hold& free) {
        // The scene arrives through a callback, so the hold travels inside it to keep the menu
        // locked until then.
        GachaTopSceneFactory::create(
            TUTORIAL_GACHA_ROW, [free](const Ref<GachaTopScene>& gacha) { showScreen(gacha); });
    };
    // Captured by copy, because this method has returned long before the wait and the story are
    // over.
    auto pointAtGacha = [=, this] { pointIntoMenu(HomeMenu::Gacha, rowOfMenu(TUTORIAL_GACHA_ROW), openGacha); };
    afterMenuHasAppeared([=, this] { playStory(1, pointAtGacha); });
}

void HomeTutorial::startGachaTutorial4()
{
    // The number is the story's index, not the page. Here both are 4, but page 6 of DECK plays
    // story 5.
    playStory(4, [this] { pointAtUnitLab([this] { startGachaTutorial5(); }); });
}

void HomeTutorial::startGachaTutorial5()
{
    // A stray tap during the fade could close the menu and leave nothing to point into.
    // pointIntoMenu() allows closing again once its pointer is due.
    withMenu(HomeMenu::Unit, [](AbsMenuLayer& menu) { menu.setDissmissEnabled(false); });
    afterMenuHasAppeared([this] { pointIntoMenu(HomeMenu::Unit, rowOfMenu(0), openDecks); });
}

void HomeTutorial::startSupporterTutorial()
{
    // The closures are written last step first, since each captures the one that follows it: the
    // story leads to pressSmartphone, then pointAtOptions, then selectOptions and at last
    // pointAtUserName().
    auto selectOptions = [this] {
        MenuSound::play(MenuSound::DECIDE01);
        if (auto menu = board().getSmartphoneMenuLayer())
            menu->selectOptionNode();
        afterMenuHasAppeared([this] { pointAtUserName(); });
    };
    auto pointAtOptions = [=, this] {
        // The menu is asked for again at each step instead of being captured, as it may have
        // closed during the wait.
        if (auto menu = board().getSmartphoneMenuLayer())
            point(menu->getOptionBoundingBox(), selectOptions);
    };
    auto pressSmartphone = [=, this] {
        board().getSmartphoneButton()->disableButtonForWhile();
        board().onSmartphonePressed();
        afterMenuHasAppeared(pointAtOptions);
    };
    playStory(0, [=, this] { point(UIUtil::getGlobalBoundingRect(board().getSmartphoneButton()), pressSmartphone); });
}

void HomeTutorial::pointAtUserName()
{
    auto rename = [this] {
        MenuSound::play(MenuSound::DECIDE01);
        withMenu(HomeMenu::Other, [](AbsMenuLayer& menu) { menu.setDissmissEnabled(true); });
        // This walk ends with the dialog; page 5 of the lesson resumes in
        // finishSupporterTutorial().
        UserNameDialog::create(scene.getAssetToken())->show();
    };
    withMenu(HomeMenu::Other,
        [=, this](AbsMenuLayer& menu) { point(static_cast<OtherMenuLayer&>(menu).getUserNameBoundingBox(), rename); });
}

void HomeTutorial::finishSupporterTutorial()
{
    playStory(1, [this] { reportProgress([this] { stateCleanUp(); }); });
}

void HomeTutorial::startSpecialQuestTutorial()
{
    auto arrive = [this] {
        scene.setOutOfControlStateStart(false);
        scene.startState();
    };
    // Set before the story starts and taken back in arrive, once the report has succeeded. That is
    // why arrive has to start the state itself.
    scene.setOutOfControlStateStart(true);
    playStory(0, [=, this] { reportProgress(arrive); });
}

// What they are made of

void HomeTutorial::playStory(size_t index, Step then)
{
    const auto lesson = UserData::getInstance()->getCurrentTutorialContent();
    const auto ids = lesson ? lesson->getNovelMasterIds() : std::vector<std::string>();
    // With three stories, index 4 goes straight on to the next step within this same call. A
    // lesson without content has an empty list, so even index 0 does.
    if (index < ids.size())
        HomeStories::play(scene, { ids[index] }, ZOrder::LOADING, then);
    else
        then();
}

void HomeTutorial::point(const Rect& target, Step onTap)
{
    auto pointer = TutorialLayer::create(target);
    pointer->setCallback(std::move(onTap));
    // The reference is weak: a pointer that has been tapped away or destroyed doesn't keep start()
    // from beginning a lesson.
    lastPointer = scene.add(pointer, ZOrder::MODAL);
}

// After the tap the menu takes no second one while the next screen opens.
void HomeTutorial::pointIntoMenu(HomeMenu kind, const Target& target, Opening onTap)
{
    // The outer closure may capture by reference because withMenu() runs it at once. The one for
    // the tap runs much later and needs copies.
    withMenu(kind, [&](AbsMenuLayer& menu) {
        menu.setDissmissEnabled(true);
        point(target(menu), [=, this] {
            // Looked up anew, since the menu may have gone between the pointing and the tap.
            withMenu(kind, [=](AbsMenuLayer& tapped) {
                tapped.setSelectable(false);
                // Releasing the hold makes the menu selectable again; the guard covers a menu that
                // is gone by then.
                onTap(Hold(whileAlive(&tapped, [&tapped] { tapped.setSelectable(true); })));
            });
        });
    });
}

void HomeTutorial::pointAtStoryQuest(Step afterPress)
{
    // The button is blocked against a second tap and the board is enabled before the press is
    // carried out.
    point(UIUtil::getGlobalBoundingRect(board().getStoryQuestButton()), [=, this] {
        board().getStoryQuestButton()->disableButtonForWhile();
        board().setCanTransition(true);
        board().setEnable(true);
        board().onQuestPressed();
        // May be empty: startQuestTutorial() has nothing more to do after the press.
        callIfSet(afterPress);
    });
}

void HomeTutorial::pointAtUnitLab(Step afterPress)
{
    point(board().onUnitLaboButtonRect(), [=, this] {
        board().disableUnitLaboButtonForWhile();
        board().onUnitLaboPressed();
        // Called without a check, so unlike pointAtStoryQuest() this needs a real step.
        afterPress();
    });
}

void HomeTutorial::walkToUnitMenuEntry(UnitMenuLayer::MENU_ITEM entry, Opening onTap)
{
    // The cast holds because this target is used only with HomeMenu::Unit.
    auto target = [entry](AbsMenuLayer& menu) { return static_cast<UnitMenuLayer&>(menu).getBoundingBox(entry); };
    auto pointAtEntry = [=, this] { pointIntoMenu(HomeMenu::Unit, target, onTap); };
    playStory(0, [=, this] { pointAtUnitLab([=, this] { afterMenuHasAppeared(pointAtEntry); }); });
}

// One that has stayed open would hide where the lesson points.
void HomeTutorial::closeMenus() const
{
    // Walks a copy of the list, because removing a child changes the original in mid-loop. The
    // copy also keeps the children alive until the loop is done.
    for (const Ref<Node>& child : std::vector(scene.getChildren())) {
        if (dynamic_cast<AbsMenuLayer*>(child.get()))
            child->removeFromParent();
    }
}

void HomeTutorial::withMenu(HomeMenu kind, const MenuStep& step)
{
    // The step runs at once or not at all; without the menu the chain just ends here.
    if (auto menu = board().getMenu(kind))
        step(*menu);
}

// The walk stops if the server has moved on to another lesson meanwhile.
void HomeTutorial::afterMenuHasAppeared(Step step)
{
    // Remembered before the wait, to be compared with the lesson that is current after it.
    const TutorialType lesson = UserData::getInstance()->getCurrentTutorialType();
    board().runAction(actions::after(AbsMenuLayer::FADE_IN_DURATION, [=] {
        if (UserData::getInstance()->getCurrentTutorialType() == lesson)
            step();
    }));
}

void HomeTutorial::reportProgress(Step then)
{
    // Local progress follows the server: unless the call succeeds, neither the completion nor the
    // next step runs.
    auto onSuccess = [=, this](auto) {
        scene.completeLocalTutorial();
        then();
    };
    scene.sendTutorialAPI("", onSuccess, true);
}

void HomeTutorial::stateCleanUp()
{
    scene.getArrival().goOnFrom(ArrivalSequence::Step::CleanUp);
}

HomeLayer& HomeTutorial::board() const
{
    // Not checked for null, so the scene must have its home layer before a lesson starts.
    return *scene.getHomeLayer();
}

}
