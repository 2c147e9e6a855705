/*
 * Rebuilds the menus above the home from the bottom up, so that closing one uncovers the menu the
 * player came through. openQuestList() turns the remembered ids into a QuestPlace and picks one of
 * three ways to restore it; openSpecialSections() stops at the list of sections. Each layer waits
 * for its files and opens the next from its callback, so the order lies in the nesting. Meanwhile
 * the arrival is sent on from a later step, which keeps the bonuses from covering the menus.
 */
#include "game/screens/home/arrival/QuestMenus.h"

#include "engine/actions/Actions.h"
#include "game/app/openScreen.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/QuestPlace.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/events/InvasionQuestMenuLayer.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/screens/events/RankingQuestMenuLayer.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/home/hub/menu/SmartphoneMenuLayer.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/QuestMemoryTypeMenuLayer.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

using namespace engine;
using Step = ArrivalSequence::Step;

namespace {

// A menu joins the running scene, so it waits for a home that has only just been made, and for its files.
void withFiles(HomeScene& home, const AssetNames& files, std::function<void(const AssetToken&)> build)
{
    // home is captured by reference by name, because = alone would try to copy the scene. The
    // files and the builder are copied, as they are needed after this function has returned.
    home.runAction(actions::call([=, &home] { openScreen(&home, files, build); }));
}

// List decides both which files are fetched and which menu is made from them. The menu beneath is
// captured as a Ref, to have it at hand when the files are there, and then runs once the list is
// open.
template <class List>
void showListOver(
    HomeScene& home, const Ref<SectionBannerMenuLayer>& beneath, const QuestPlace& place,
    HomeScene::Callback then = [] {})
{
    withFiles(home, filesOf<List>(place), [=](const AssetToken& token) {
        beneath->openAtOnce(*List::create(token, place), place.section);
        then();
    });
}

void showSpecialSections(HomeScene& home, std::function<void(SectionBannerMenuLayer&)> then)
{
    AssetNames files;
    SpecialSectionMenuLayer::getRequiredAssets(files);
    withFiles(home, files, [&home, then](const AssetToken& token) {
        const auto menu = home.getHomeLayer()->createSpecialSectionMenu(token);
        // Shown before then is called, since that may open a list on top of this menu.
        menu->showWithoutAnimation(true);
        then(*menu);
    });
}

// The bonuses are passed over; what follows them still comes.
void arriveUnderMenus(HomeScene& home)
{
    // chooseFirstStep() reads this flag; left up, it would send a later arrival down the same way.
    home.setIsShowQuestSection(false);
    home.getArrival().goOnFrom(Step::MultiplayTutorialNovel);
}

void restoreSpecialQuests(HomeScene& home, const QuestPlace& place)
{
    showSpecialSections(home, [&home, place](SectionBannerMenuLayer& sections) {
        const auto show =
            place.section->getRanking() ? showListOver<RankingQuestMenuLayer> : showListOver<QuestMenuLayer>;
        // The empty callback is written out because a function pointer doesn't carry the default
        // argument.
        show(home, &sections, place, [] {});
    });
    // Doesn't wait for the menus: the files may still be loading when the arrival goes on. The
    // invasion menus differ, where it goes on after the last list has opened.
    arriveUnderMenus(home);
}

void restoreInvasionQuests(HomeScene& home, const QuestPlace& place)
{
    // Without quests there is no deck to ask for and no list to show, so just the arrival
    // continues.
    if (place.section->getQuests().empty())
        return arriveUnderMenus(home);

    auto showMenus = [=, &home](const AssetToken& token) {
        const auto sections = InvasionSectionMenuLayer::create(token);
        sections->showWithoutAnimation(true);
        showListOver<InvasionQuestMenuLayer>(home, sections, place, [&home] { arriveUnderMenus(home); });
    };
    // Serves as the answer to success and failure alike, so the menus come back even when the
    // request fails. It is bound to the life of the home, which may be gone by the time the server
    // answers.
    auto onAnswer = whileAlive(&home, [=, &home](auto) {
        AssetNames files;
        InvasionSectionMenuLayer::getRequiredAssets(files);
        withFiles(home, files, showMenus);
    });

    const auto request = InvasionQuestMenuLayer::createDeckRequest(*place.section);
    LoadingLayer::create()->showWithRequest(request, onAnswer, onAnswer, &home);
}

// The order is that of the player's own way: phone, types, memories, quests. Each menu is opened
// over the one before it, so none can be left out or moved.
void stackMemoryMenus(HomeScene& home, const AssetToken& token, const QuestPlace& place, int chapterIndex)
{
    const auto phone = home.getHomeLayer()->createSmartphoneMenuLayer();
    const auto types = QuestMemoryTypeMenuLayer::create(token);
    phone->showWithBlack();
    phone->openOver(*types, false);
    const auto memories = types->openMemories(chapterIndex, false);
    showListOver<QuestMenuLayer>(home, memories, place);
}

// Takes the place by value because it replaces the chapter, which openQuestList() has filled with
// the first one.
void restoreQuestMemories(HomeScene& home, QuestPlace place, const std::string& chapterId)
{
    const auto& chapters = place.scenario->getChapters();
    const auto found = std::ranges::find(chapters, chapterId, &ChapterMaster::getID);
    // An unknown chapter falls back to the first. With chapters A, B and C, an id of C gives 2 and
    // a missing one gives 0. The list must not be empty, which openQuestList() has checked.
    const int index = found == chapters.end() ? 0 : static_cast<int>(found - chapters.begin());
    place.chapter = chapters[index];

    AssetNames files;
    QuestMemoryTypeMenuLayer::getRequiredAssets(files);
    withFiles(home, files, [=, &home](const AssetToken& token) { stackMemoryMenus(home, token, place, index); });
    arriveUnderMenus(home);
}

}

void questMenus::openSpecialSections(HomeScene& home)
{
    // Runs when the player closes the menu, and then takes the clean-up step alone, so none of the
    // popups follow.
    auto cleanUp = whileAlive(&home, [&home] { home.getArrival().goOnFrom(Step::CleanUp); });
    showSpecialSections(home, [cleanUp](SectionBannerMenuLayer& menu) { menu.setOnDismissedCallback(cleanUp); });

    home.setIsShowQuestSection(false);
    home.setOutOfControlStateStart(false);
    MainStoryManager::getInstance()->checkStoryOpen();
    home.setSwitchToStateIdle();
}

void questMenus::openQuestList(HomeScene& home, const HomeArrival::QuestList& list)
{
    const bool isSpecial = list.scenarioId == ScenarioMaster::SPECIAL_SCENARIO_ID;
    const bool isInvasion = list.scenarioId == ScenarioMaster::INVASION_SCENARIO_ID;
    // Returns without touching the arrival, unlike the check below: there the scenario belongs
    // here but its data is missing, so the arrival has to be sent on.
    if (!isSpecial && !isInvasion && list.scenarioId != ScenarioMaster::QUEST_MEMORY_SCENARIO_ID)
        return;

    const auto scenario = ScenarioMaster::get(list.scenarioId);
    const auto section = getNamed<SectionMaster>(list.sectionId);
    if (!scenario || !section || scenario->getChapters().empty())
        return arriveUnderMenus(home);

    const QuestPlace place{ scenario, scenario->getChapters().front(), section };
    if (isSpecial)
        restoreSpecialQuests(home, place);
    else if (isInvasion)
        restoreInvasionQuests(home, place);
    else
        restoreQuestMemories(home, place, list.chapterId);
}

}
