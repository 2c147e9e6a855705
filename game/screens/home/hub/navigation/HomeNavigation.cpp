/*
 * Leads each tap on a home button to its screen through one table that names the opener, the rules
 * and the unlock condition. A tap passes the guard, the short lock, the sound, the unlock check
 * and the day check, in this order, before the opener runs. Screens with files of their own are
 * made once those are granted, and menus are remembered weakly by kind so that getMenu can find
 * them while they are shown. The board, the guard and the contents and news in the ties are held
 * by reference and must outlive this object.
 */
#include "game/screens/home/hub/navigation/HomeNavigation.h"

#include "engine/scene/Director.h"
#include "engine/settings/Settings.h"
#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/base/StringResource.h"
#include "game/base/leadingNumber.h"
#include "game/flow/SceneManager.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/home/HomeBannerMaster.h"
#include "game/master/raids/RaidIdeaMaster.h"
#include "game/master/shops/SaleIconMaster.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/screens/gacha/GachaMenuLayer.h"
#include "game/screens/gacha/GachaScratchScene.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/home/hub/menu/SmartphoneMenuLayer.h"
#include "game/screens/home/missions/HomeOrderScene.h"
#include "game/screens/home/signin/DailySignScene.h"
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "game/screens/multiplayer/MultiplayRoomSettingDialog.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/screens/quest/questRefusals.h"
#include "game/screens/raid/RaidEntranceScene.h"
#include "game/screens/shop/ShopMenuLayer.h"
#include "game/screens/units/UnitMenuLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/refusals.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/isTeaching.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace homeTags;
using engine::Ref;

namespace {

constexpr int LAST_PLACEHOLDER_RAID_ID = 99;

// Bits that are combined with |, so both rules together give 3 and a further one would have to be
// 4.
enum Rule { LOCKS_TAPS = 1, CHECKS_DAY = 2 };

void noteMenuOpenedFromHome()
{
    engine::Settings::getInstance()->setString("key_rightmenu_opened_layer", "val_rightmenu_opened_home");
}

bool isRaidRunning()
{
    const auto ideas = RaidIdeaMaster::getAll(false);
    if (ideas.empty())
        return false;
    // Only the first idea decides. An id that starts with 99 or less is a placeholder and never
    // runs, while one that starts with 100 goes on to its schedule.
    const std::string id = ideas.front()->getId();
    const bool isPlaceholder = !id.empty() && leadingNumber(id) <= LAST_PLACEHOLDER_RAID_ID;
    return !isPlaceholder && Schedule::canPlay(ideas.front()->getScheduleId());
}

}

// Without isUnlocked the button is open to everyone; with it, lockedText must be set too, since
// refuseIfLocked shows it.
struct HomeNavigation::Road {
    int button;
    void (HomeNavigation::*open)();
    int rules;
    bool (UserData::*isUnlocked)() const = nullptr;
    const char* lockedText = nullptr;
};

// The order is free, as rows are found by their button, but each button needs a single row because
// the first match wins. MULTI has no day rule here, since openMultiplay asks for itself after the
// tutorial.
const HomeNavigation::Road HomeNavigation::ROADS[] = {
    { STORY, &HomeNavigation::openStory, LOCKS_TAPS },
    { SPECIAL, &HomeNavigation::showSpecialQuest, LOCKS_TAPS | CHECKS_DAY,
        &UserData::isSupporterAndSpecialQuestUnlocked, "dialog_modal69.2" },
    { INVASION, &HomeNavigation::openInvasion, LOCKS_TAPS | CHECKS_DAY, &UserData::isInvasionQuestUnlocked,
        "dialog_modal69.4" },
    { MULTI, &HomeNavigation::openMultiplay, LOCKS_TAPS, &UserData::isMultiPlayFeatureUnlocked, "dialog_modal69.8" },
    { RAID, &HomeNavigation::goToRaid, LOCKS_TAPS | CHECKS_DAY, &UserData::isRaidQuestUnlocked, "dialog_modal69.14" },
    { GACHA, &HomeNavigation::openGacha, LOCKS_TAPS | CHECKS_DAY, &UserData::isGachaUnlocked, "dialog_modal69.1" },
    { UNIT_LABO, &HomeNavigation::openUnitLabo, LOCKS_TAPS },
    { SHOP, &HomeNavigation::openShop, 0 },
    { SMARTPHONE, &HomeNavigation::openSmartphone, 0 },
    { MISSIONS, &HomeNavigation::openMissions, LOCKS_TAPS | CHECKS_DAY },
    { DAILY_SIGN, &HomeNavigation::openDailySign, LOCKS_TAPS },
};

HomeNavigation::HomeNavigation(const Board& board, TapGuard& guard, Ties ties)
    : board(board)
    , guard(guard)
    , ties(std::move(ties))
{
    // The handlers hold this object's address, so it must not be moved or copied away once they
    // are set. The rows are static and can be referred to freely.
    for (const Road& road : ROADS)
        board.onTap(road.button, [this, &road] { press(road.button); });
}

void HomeNavigation::getNextScreensAssets(AssetNames& files)
{
    QuestMenuLayer::getRequiredAssets(files);
    SpecialSectionMenuLayer::getRequiredAssets(files);
    InvasionSectionMenuLayer::getRequiredAssets(files);
    MultiplayRoomSettingDialog::getRequiredAssets(files);
    GachaMenuLayer::getRequiredAssets(files);
    GachaMenuLayer::getRequiredContentAssets(files);
    UnitMenuLayer::getRequiredAssets(files);
    ShopMenuLayer::getRequiredAssets(files);
    SmartphoneMenuLayer::getRequiredAssets(files);
    DailySignScene::getRequiredAssets(files);
}

void HomeNavigation::press(int buttonTag)
{
    const Road& road = getRoad(buttonTag);
    if (!guard.isOpen())
        return;
    // Locks before the checks below, so that a refused tap also keeps a second one from opening
    // another dialog.
    if (road.rules & LOCKS_TAPS)
        guard.lock();
    MenuSound::play(MenuSound::DECIDE01);

    if (refuseIfLocked(road))
        return;
    // A road without the day rule opens straight away; for the others a true answer from
    // isDayToDay ends the tap here.
    if (!(road.rules & CHECKS_DAY) || !SceneManager::getInstance()->isDayToDay(true))
        (this->*road.open)();
}

const HomeNavigation::Road& HomeNavigation::getRoad(int buttonTag)
{
    // The button must have a row in the table, as the result of the search is used without a
    // check.
    return *std::ranges::find(ROADS, buttonTag, &Road::button);
}

// True means that the dialog is already on its way and the caller has only to stop.
bool HomeNavigation::refuseIfLocked(const Road& road) const
{
    if (!road.isUnlocked || (UserData::getInstance()->*road.isUnlocked)())
        return false;
    showLockedDialog(board.token, road.lockedText);
    return true;
}

void HomeNavigation::pressBanner(const HomeBannerMaster& banner)
{
    if (!guard.isOpen())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // A banner doesn't go through press, so it starts no tap lock; moveToGacha does the unlock
    // check itself. A link of another kind leads to the news page.
    if (banner.getLink() == HomeBannerMaster::LinkType::GACHA)
        return moveToGacha(banner.getGachaId());

    WebViewLayer::showNews(board.token, banner.getNewsId(), WebViewLayer::SIGNAGE);
}

// Quests

void HomeNavigation::openStory()
{
    if (SceneBase* scene = SceneBase::getRunning())
        scene->setIsAndroidBackKeyEnabled(false);
    MainStoryManager::getInstance()->showMainStory(false);
}

void HomeNavigation::showSpecialQuest()
{
    noteMenuOpenedFromHome();
    // The section is copied at the tap, so a change of specialSectionToOpen during the loading
    // doesn't redirect this menu.
    const auto open = [this, sectionId = specialSectionToOpen](const AssetToken& token) {
        const auto menu = createSpecialSectionMenu(token);
        menu->showWithBlack();
        menu->openSection(sectionId);
    };
    openScreen(board.layer, filesOf<SpecialSectionMenuLayer>(), open);
}

Ref<SpecialSectionMenuLayer> HomeNavigation::createSpecialSectionMenu(const AssetToken& token)
{
    auto menu = SpecialSectionMenuLayer::create(token);
    menu->setOnAllSectionsReadCallback(board.whileAlive(ties.onContentsOutdated));
    // Only remembered here and not shown, which is left to the caller; showSpecialQuest opens the
    // section after showing the menu.
    setMenu(HomeMenu::SpecialSection, menu);
    return menu;
}

void HomeNavigation::openInvasion()
{
    noteMenuOpenedFromHome();
    InvasionSectionMenuLayer::open();
}

void HomeNavigation::openMultiplay()
{
    // The tutorial comes before the day check, so a player who hasn't cleared it gets the offer in
    // any case. Decks and boxes are checked last, just before the matching opens.
    if (!UserData::getInstance()->isMultiPlayTutorialQuestCleared())
        return offerMultiplayTutorial();
    if (SceneManager::getInstance()->isDayToDay(true))
        return;
    if (checkDecksAndBoxes(board.token))
        openScreen<MultiplayMatchingScene>();
}

void HomeNavigation::offerMultiplayTutorial()
{
    // The namespace is needed because this method hides the free function of the same name.
    // Accepting leads straight to the special quests, past the checks in press.
    korvan::offerMultiplayTutorial(board.token, board.whileAlive([this] { showSpecialQuest(); }));
}

void HomeNavigation::goToRaid()
{
    if (!isRaidRunning())
        return CommonDialog::create(board.token, tableText("raid_will_open"))->show();

    auto enter = [](GameServerRequest&) {
        openScreen(filesOf<RaidEntranceScene>(), [](const AssetToken& token) {
            engine::Director::getInstance().replaceScene(RaidEntranceScene::create(token));
        });
    };
    // The entrance opens from the answer to this request, not before, and only if the home is
    // still there. It then replaces the running scene instead of covering it.
    LoadingLayer::send(std::make_shared<GameServerRequest>("raid/refresh"), board.whileAlive(enter));
}

// Gacha

// A scratch card that isn't used up comes first; the menu waits beneath it.
void HomeNavigation::openGacha()
{
    openScreen(board.layer, filesOf<GachaMenuLayer>(), [this](const AssetToken& token) {
        const auto menu = GachaMenuLayer::create(token);
        menu->setDissmissEnabled(!isTeaching(TutorialType::GACHA));
        showMenu(HomeMenu::Gacha, menu);
        // The mark goes out and every gacha counts as read as soon as the menu is up, whichever
        // ones the player looks at.
        board.show({ GACHA_NEW }, false);
        UserSettings::readAllGacha();

        if (const auto scratchIds = GachaUtil::getRestScratchIds(); !scratchIds.empty())
            GachaScratchScene::push(scratchIds.front());
    });
}

void HomeNavigation::moveToGacha(const std::string& gachaId)
{
    // Banners and outside callers arrive here without press, so the lock of the gacha button is
    // checked again.
    if (refuseIfLocked(getRoad(GACHA)))
        return;
    if (const auto scratchIds = GachaUtil::getRestScratchIds(); !scratchIds.empty())
        return GachaScratchScene::push(scratchIds.front());
    const long now = Time::now();
    // The hold travels inside the callback and keeps TapGuard shut while the scene is being
    // prepared. No tap can open a second screen until the callback is let go.
    GachaTopSceneFactory::create(
        gachaId, now, [hold = guard.opening.hold()](const Ref<GachaTopScene>& scene) { showScreen(scene); });
}

// Menus

void HomeNavigation::openUnitLabo()
{
    using enum TutorialType;
    auto menu = UnitMenuLayer::create(board.token);
    menu->setDissmissEnabled(!isTeaching(DECK, GACHA, ENHANCE, EVOLVE));
    showMenu(HomeMenu::Unit, menu);
}

// A purchase may end a sale.
void HomeNavigation::openShop()
{
    // Read once before the loading, since the contents are a reference and may change; the
    // requested file and the menu's icon thus stay the same.
    const std::string saleIcon = ties.contents->ticketSaleIcon ? ties.contents->ticketSaleIcon->getImagePath() : "";
    AssetNames files = filesOf<ShopMenuLayer>();
    files.insert(saleIcon);
    openScreen(board.layer, files, [=, this](const AssetToken& token) {
        const auto menu = ShopMenuLayer::create(token, saleIcon);
        menu->setOnDismissedCallback(board.whileAlive(ties.onContentsOutdated));
        showMenu(HomeMenu::Shop, menu);
    });
}

void HomeNavigation::openSmartphone()
{
    createSmartphoneMenuLayer()->showWithBlack();
}

Ref<SmartphoneMenuLayer> HomeNavigation::createSmartphoneMenuLayer()
{
    auto menu = SmartphoneMenuLayer::create(board.token, ties.news);
    menu->setUnitNovelCallback(board.whileAlive(ties.onUnitStoriesChanged));
    // Looks up onMusicChosen when music is chosen, so it may be set or replaced after the menu was
    // made.
    menu->setMusicChosenCallback(board.whileAlive([this] {
        if (onMusicChosen)
            onMusicChosen();
    }));
    setMenu(HomeMenu::Smartphone, menu);
    return menu;
}

// A null menu clears the entry for its kind and shows nothing.
void HomeNavigation::showMenu(HomeMenu kind, AbsMenuLayer* menu)
{
    setMenu(kind, menu);
    if (menu)
        menu->showWithBlack();
}

Ref<AbsMenuLayer> HomeNavigation::getMenu(HomeMenu kind) const
{
    // Null when no menu of this kind was set, when it has been freed, or when it is alive but no
    // longer on screen.
    Ref<AbsMenuLayer> menu = menus.contains(kind) ? menus.at(kind).lock() : nullptr;
    return menu && menu->getParent() ? menu : nullptr;
}

void HomeNavigation::setMenu(HomeMenu kind, AbsMenuLayer* menu)
{
    // Stores a weak reference, so whoever shows the menu keeps it alive; a newer menu takes the
    // place of an older one of the same kind.
    menus[kind] = menu;
}

// The home's own screens

void HomeNavigation::openMissions()
{
    HomeOrderScene::open();
}

void HomeNavigation::openDailySign()
{
    DailySignScene::open(board.whileAlive(ties.onDailySignChanged));
}

}
