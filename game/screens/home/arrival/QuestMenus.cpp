// Rebuilds at once the stack of menus that a player opens on the way to a quest, for those who come back from one.
// A menu that nothing makes ends its stack; the arrival goes on underneath in any case.
#include "engine/actions/Actions.h"
#include "game/Openers.h"
#include "game/assets/AssetFileUtils.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/QuestPlace.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/home/hub/menu/SmartphoneMenuLayer.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/QuestMemoryTypeMenuLayer.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

using namespace engine;
using Step = ArrivalSequence::Step;

namespace {

constexpr float SECTION_MENU_SHIFT = 32;
constexpr float MEMORY_MENU_SHIFT = 30;
constexpr float SLIDE_BACK_SECONDS = 0.3f;
constexpr float SLIDE_BACK_RATE = 3;

// A menu joins the running scene, so it waits for a home that has only just been made, and for its files.
void withFiles(HomeScene& home, const AssetNames& files, std::function<void(const AssetToken&)> build)
{
    home.runAction(actions::call([=, &home] { AssetFileUtils::prepareAssets(files, whileAlive(&home, build)); }));
}

// `then` gets null when nothing was made.
template <class Menu, class... Details>
void make(HomeScene& home, const ScreenMaker<Menu, Details...>& maker,
    std::type_identity_t<std::function<void(Menu*)>> then, const std::type_identity_t<Details>&... details)
{
    AssetNames files;
    maker.addAssets(files, details...);
    withFiles(home, files, [=, &maker](const AssetToken& token) { then(maker.make(token, details...).get()); });
}

void shiftLeft(Node& menu, float distance)
{
    menu.setPositionX(menu.getPositionX() - distance);
}

void showListOver(
    HomeScene& home, Node* beneath, float shift, const ScreenMaker<AbsMenuLayer, QuestPlace>& maker,
    const QuestPlace& place, HomeScene::Callback then = [] {})
{
    auto slideBack = whileAlive(beneath, [beneath] {
        using namespace actions;
        beneath->runAction(easeIn(moveBy(SLIDE_BACK_SECONDS, { SECTION_MENU_SHIFT, 0 }), SLIDE_BACK_RATE));
    });
    auto show = [=, below = Ref(beneath)](AbsMenuLayer* list) {
        if (list) {
            shiftLeft(*below, shift);
            list->showWithoutAnimation(false);
            list->setOnWillDismissCallback(slideBack);
        }
        then();
    };
    make(home, maker, show, place);
}

void showSpecialSections(HomeScene& home, std::function<void(AbsMenuLayer&)> then)
{
    AssetNames files;
    SpecialSectionMenuLayer::getRequiredAssets(files);
    withFiles(home, files, [&home, then](const AssetToken& token) {
        const auto menu = SpecialSectionMenuLayer::create(token);
        menu->showWithoutAnimation(true);
        home.getHomeLayer()->setMenu(HomeMenu::SpecialSection, menu);
        then(*menu);
    });
}

// The bonuses are passed over; what follows them still comes.
void arriveUnderMenus(HomeScene& home)
{
    home.setIsShowQuestSection(false);
    home.getArrival().goOnFrom(Step::MultiplayTutorialNovel);
}

void restoreSpecialQuests(HomeScene& home, const QuestPlace& place)
{
    showSpecialSections(home, [&home, place](AbsMenuLayer& sections) {
        const auto& list = place.section->getRanking() ? openers::rankingQuestMenu : openers::questMenu;
        showListOver(home, &sections, SECTION_MENU_SHIFT, list, place);
    });
    arriveUnderMenus(home);
}

void restoreInvasionQuests(HomeScene& home, const QuestPlace& place)
{
    if (place.section->getQuests().empty())
        return arriveUnderMenus(home);

    auto arrive = [&home] { arriveUnderMenus(home); };
    auto showList = [=, &home](Node* sections) {
        if (!sections)
            return arrive();
        showListOver(home, sections, SECTION_MENU_SHIFT, openers::invasionQuestMenu, place, arrive);
    };
    auto onAnswer =
        whileAlive(&home, [=, &home](auto) { make(home, openers::shownInvasionSectionMenu, showList, place); });

    auto request = std::make_shared<GameServerRequest>("quest/deck");
    request->addParam("quest_id", place.section->getQuests().front()->getID());
    LoadingLayer::create()->showWithRequest(request, onAnswer, onAnswer, &home);
}

void stackMemoryMenus(HomeScene& home, const AssetToken& token, const QuestPlace& place, int chapterIndex)
{
    const auto phone = home.getHomeLayer()->createSmartphoneMenuLayer();
    const auto types = QuestMemoryTypeMenuLayer::create(token);
    phone->showWithBlack();
    phone->openOver(*types, false);
    const auto memories = types->openMemories(chapterIndex, false);
    showListOver(home, memories, MEMORY_MENU_SHIFT, openers::questMenu, place);
}

void restoreQuestMemories(HomeScene& home, QuestPlace place, const std::string& chapterId)
{
    const auto& chapters = place.scenario->getChapters();
    const auto found = std::ranges::find(chapters, chapterId, &ChapterMaster::getID);
    const int index = found == chapters.end() ? 0 : static_cast<int>(found - chapters.begin());
    place.chapter = chapters[index];

    AssetNames files;
    QuestMemoryTypeMenuLayer::getRequiredAssets(files);
    withFiles(home, files, [=, &home](const AssetToken& token) { stackMemoryMenus(home, token, place, index); });
    arriveUnderMenus(home);
}

}

void HomeScene::showSpecialQuestMenuWithoutAnimation()
{
    auto cleanUp = whileAlive(this, [this] { arrival.goOnFrom(Step::CleanUp); });
    showSpecialSections(*this, [cleanUp](AbsMenuLayer& menu) { menu.setOnDismissedCallback(cleanUp); });

    isShowQuestSection = false;
    outOfControlStateStart = false;
    MainStoryManager::getInstance()->checkStoryOpen();
    setSwitchToStateIdle();
}

void HomeScene::showLimitedQuestMenuWithoutAnimation(
    const std::string& scenarioId, const std::string& chapterId, const std::string& sectionId)
{
    const bool isSpecial = scenarioId == ScenarioMaster::SPECIAL_SCENARIO_ID;
    const bool isInvasion = scenarioId == ScenarioMaster::INVASION_SCENARIO_ID;
    if (!isSpecial && !isInvasion && scenarioId != ScenarioMaster::QUEST_MEMORY_SCENARIO_ID)
        return;

    const auto scenario = ScenarioMaster::get(scenarioId);
    const auto section = SectionMaster::get(sectionId);
    if (!scenario || !section || scenario->getChapters().empty())
        return arriveUnderMenus(*this);

    const QuestPlace place{ scenario, scenario->getChapters().front(), section };
    if (isSpecial)
        restoreSpecialQuests(*this, place);
    else if (isInvasion)
        restoreInvasionQuests(*this, place);
    else
        restoreQuestMemories(*this, place, chapterId);
}

}
