#pragma once

#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/home/hub/board/Board.h"
#include "game/screens/home/hub/contents/WaitingNews.h"
#include "game/screens/home/hub/navigation/TapGuard.h"

#include <map>

namespace korvan {

// Where the home's buttons lead, and what holds each back.
class HomeNavigation {
public:
    // What the rest of the board holds, and what it wants to hear of.
    struct Ties {
        const HomeLayer::Args& contents;
        const WaitingNews& news;
        std::function<void()> onContentsOutdated;
        std::function<void(const MuseumStories&)> onUnitStoriesChanged;
        std::function<void()> onDailySignChanged;
    };

    HomeNavigation(const Board& board, TapGuard& guard, Ties ties);

    // Those of the screens that the buttons open, so that nobody waits at a first tap.
    static void getNextScreensAssets(AssetNames& files);

    void press(int buttonTag);
    void pressBanner(const HomeBannerMaster& banner);

    void showSpecialQuest();
    void goToRaid();
    void moveToGacha(const std::string& gachaId);
    engine::Ref<SmartphoneMenuLayer> createSmartphoneMenuLayer();
    engine::Ref<SpecialSectionMenuLayer> createSpecialSectionMenu(const AssetToken& token);

    engine::Ref<AbsMenuLayer> getMenu(HomeMenu kind) const;
    void setMenu(HomeMenu kind, AbsMenuLayer* menu);

    std::function<void()> onMusicChosen;
    std::string specialSectionToOpen; // as soon as the special quests are shown; "" for none

private:
    struct Road;
    static const Road ROADS[];
    static const Road& getRoad(int buttonTag);

    bool refuseIfLocked(const Road& road) const;
    void openStory();
    void openInvasion();
    void openMultiplay();
    void openGacha();
    void openUnitLabo();
    void openShop();
    void openSmartphone();
    void openMissions();
    void openDailySign();

    void offerMultiplayTutorial();
    void showMenu(HomeMenu kind, AbsMenuLayer* menu);

    const Board& board;
    TapGuard& guard;
    Ties ties;
    std::map<HomeMenu, engine::WeakRef<AbsMenuLayer>> menus;
};

}
