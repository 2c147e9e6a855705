/*
 * Fills the side menu from one table and opens a screen for the row that is tapped. A row's index
 * picks its entry in the table, with title, icon, handler and optional lock, and also its badge
 * among the menu's own copy of the waiting counts. When the mail, the music screen or a menu
 * opened through openMenu closes, the counts are taken again and the badges redrawn. Changes to
 * the unit stories are also passed on through a callback.
 */
#include "game/screens/home/hub/menu/SmartphoneMenuLayer.h"

#include "game/app/openScreen.h"
#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/other/MusicOptionScene.h"
#include "game/screens/other/OtherMenuLayer.h"
#include "game/screens/quest/MuseumMenuLayer.h"
#include "game/screens/quest/QuestMemoryTypeMenuLayer.h"
#include "game/screens/social/FriendMenuLayer.h"
#include "game/screens/social/MailScene.h"
#include "game/screens/units/UnitNovelReleaseLineMessageNode.h"
#include "game/ui/menu/rows/MenuItemSimpleNode.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

using engine::Ref;
using Image = Resources::Image;

namespace {

// Turns a member function of UserData into a plain function, so that the table can hold it in the
// same field as canChangeMusic.
template <bool (UserData::*isUnlocked)() const>
bool playerHas()
{
    return (UserData::getInstance()->*isUnlocked)();
}

bool canChangeMusic()
{
    // Without a chosen option the music row is locked too.
    auto option = HomeMusic::getChosen();
    return option && !option->getIsUnchangeable();
}

}

// A null isUnlocked means that the row is open to everyone; a row that sets it needs a lockedText
// as well, since updateSimpleItemNode looks that text up.
struct SmartphoneMenuLayer::Row {
    const char* title;
    Image icon;
    void (SmartphoneMenuLayer::*select)();
    bool (*isUnlocked)() = nullptr;
    const char* lockedText = nullptr;
};

// The entries must stand in the order of RowIndex, because the row's index is used directly to
// find them.
const SmartphoneMenuLayer::Row SmartphoneMenuLayer::ROWS[] = {
    { "menu_smartphone_menu_mail", Image::HomeMenuiconMail, &SmartphoneMenuLayer::selectMailNode },
    { "menu_smartphone_menu_friend", Image::HomeMenuiconFriend, &SmartphoneMenuLayer::selectFriendNode,
        playerHas<&UserData::isFriendUnlocked>, "dialog_modal69.9" },
    { "menu_smartphone_menu_bgm", Image::HomeMenuiconMusic, &SmartphoneMenuLayer::selectBgmNode, canChangeMusic,
        "dialog_music_cannot_change" },
    { "menu_smartphone_menu_memory", Image::HomeMenuiconMemory, &SmartphoneMenuLayer::selectMemoryNode,
        playerHas<&UserData::isUnitProfileUnlocked>, "dialog_modal69.3" },
    { "menu_smartphone_menu_questmemory", Image::HomeMenuiconQuestmemory, &SmartphoneMenuLayer::selectQuestMemoryNode,
        playerHas<&UserData::isChapter1Cleared>, "dialog_modal69.3" },
    { "menu_smartphone_menu_option", Image::HomeMenuiconOther, &SmartphoneMenuLayer::selectOptionNode },
    { "menu_bike_garage", Image::HomeMenuiconBikegarage, &SmartphoneMenuLayer::selectGarageNode },
};

void SmartphoneMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    MailScene::getRequiredAssets(files);
    FriendMenuLayer::getRequiredAssets(files);
    files.merge(filesOf<MusicOptionScene>(Time::now()));
    files.merge(filesOf<MuseumMenuLayer>());
    QuestMemoryTypeMenuLayer::getRequiredAssets(files);
    OtherMenuLayer::getRequiredAssets(files);
    files.insert(Resources::getPath(Image::ListHeaderBtfMenu));
    // Takes the icons of locked rows as well, as those are shown too.
    for (const Row& row : ROWS)
        files.insert(Resources::getPath(row.icon));
}

bool SmartphoneMenuLayer::init(const AssetToken& menuToken, const WaitingNews& waiting)
{
    news = waiting;
    if (!AbsMenuLayer::init(menuToken))
        return false;
    setTitleImage(Image::ListHeaderBtfMenu);
    return true;
}

// The lesson points at the last row, which may be cut by the edge of the screen.
void SmartphoneMenuLayer::show()
{
    AbsMenuLayer::show();
    // The offset is half the height of the mail row, so a row 100 high gives 50.
    if (isTeaching(TutorialType::SUPPORTER))
        getScroll()->scrollToPoint({ 0, getItemByIndex(MAIL)->getContentSize().height / 2 }, false);
}

int SmartphoneMenuLayer::getItemCount()
{
    // The garage is hidden by leaving off the last index: 7 rows with it, 6 without. This works
    // only while GARAGE is the last one.
    return playerHas<&UserData::isBikeGarageUnlocked>() ? GARAGE + 1 : GARAGE;
}

void SmartphoneMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* item)
{
    const Row& row = ROWS[index];
    item->setIconTitleLabel(tableText(row.title));
    item->setIconSprite(Resources::getPath(row.icon));
    item->setBadgeCount(getBadgeCount(index));
    // The condition is asked here and not again in onSelectedSimpleItem, which runs the row's
    // handler straight away.
    if (row.isUnlocked && !row.isUnlocked()) {
        item->setLockedMessage(tableText(row.lockedText));
        item->lock();
    }
}

void SmartphoneMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    MenuSound::play(MenuSound::DECIDE01);
    (this->*ROWS[index].select)();
}

// Friends are answered behind them, and a code brings a letter.
template <class Menu>
void SmartphoneMenuLayer::openMenu(std::function<void(Menu&)> setUp, Callback onWillDismiss)
{
    openScreen(this, filesOf<Menu>(), [=, this](const AssetToken& granted) {
        const auto menu = Menu::create(granted);
        // The menu is set up before it opens, so handlers and the dismiss switch are in place by
        // the time the player sees it.
        if (setUp)
            setUp(*menu);
        // The badges are renewed first, then the caller's own step follows, such as the recount of
        // stories after the museum.
        openOver(*menu, true, [=, this] {
            recountNews();
            callIfSet(onWillDismiss);
        });
    });
}

void SmartphoneMenuLayer::selectMailNode()
{
    openScreen(this, filesOf<MailScene>(), [this](const AssetToken& granted) {
        const auto mail = MailScene::create(granted);
        // Mail is a scene rather than a menu, so it can't go through openMenu and brings its own
        // recount. The stories come second, since they depend on what was received.
        mail->setOnDismissedCallback(whileAlive(this, [this] {
            recountNews();
            announceReleasedStories();
        }));
        return mail;
    });
}

void SmartphoneMenuLayer::selectFriendNode()
{
    openMenu<FriendMenuLayer>();
}

void SmartphoneMenuLayer::selectBgmNode()
{
    const auto onBack = whileAlive(this, [this] {
        callIfSet(musicChosenCallback);
        recountNews();
    });
    // One time serves both the file list and the scene, so that an option whose period ends during
    // the loading can't make the two differ.
    const long now = Time::now();
    openScreen(this, filesOf<MusicOptionScene>(now), [=](const AssetToken& granted) {
        const auto scene = MusicOptionScene::create(granted, now);
        scene->setGoBackToHomeCallback(onBack);
        return scene;
    });
}

void SmartphoneMenuLayer::selectMemoryNode()
{
    // The stories are recounted when the museum is about to close and told once it has closed, so
    // the listener gets the new numbers.
    openMenu<MuseumMenuLayer>(
        [this](MuseumMenuLayer& museum) { museum.setOnDismissedCallback(whileAlive(this, [this] { tellStories(); })); },
        [this] { recountStories(); });
}

void SmartphoneMenuLayer::selectQuestMemoryNode()
{
    openMenu<QuestMemoryTypeMenuLayer>();
}

void SmartphoneMenuLayer::selectGarageNode()
{
    BikeGarageManager::getInstance()->showBikeGarageMenu();
}

void SmartphoneMenuLayer::selectOptionNode()
{
    openMenu<OtherMenuLayer>([this](OtherMenuLayer& menu) {
        menu.setDissmissEnabled(!isTeaching(TutorialType::SUPPORTER));
        // Kept so that getOtherMenuLayer can find the menu later.
        otherMenu = &menu;
    });
}

Ref<AbsMenuLayer> SmartphoneMenuLayer::getOtherMenuLayer() const
{
    Ref<AbsMenuLayer> menu = otherMenu.lock();
    // A menu that has been closed may still be alive through another reference; only one with a
    // parent counts as open.
    return menu && menu->getParent() ? menu : nullptr;
}

// What the mail has brought may release units' stories.
void SmartphoneMenuLayer::announceReleasedStories()
{
    UserData* player = UserData::getInstance();
    // The parent is needed below, as the whole scene is paused through it.
    if (!player->isUnitProfileUnlocked() || !getParent())
        return;
    player->setUnitNovelReleaseStatusByReleaseConditionQueue();
    getParent()->setListenersPausedInSubtree(true);
    // The scene and the menu are held apart on purpose: the listeners must wake up again even when
    // the menu has gone in the meantime, and only the recount needs the menu.
    UnitNovelReleaseLineMessageNode::announce(whileAlive(getParent(), [scene = getParent(), menu = weak(this)] {
        scene->setListenersPausedInSubtree(false);
        if (auto open = menu.lock()) {
            open->recountStories();
            open->tellStories();
        }
    }));
}

void SmartphoneMenuLayer::recountNews()
{
    news.recount();
    showBadges();
}

void SmartphoneMenuLayer::recountStories()
{
    // WaitingNews::recount leaves this field alone, so it has to be collected here.
    news.unitStories = MuseumStories::collect();
    showBadges();
}

void SmartphoneMenuLayer::tellStories() const
{
    callIfSet(unitNovelCallback, news.unitStories);
}

int SmartphoneMenuLayer::getBadgeCount(int index) const
{
    // The first four values follow RowIndex from MAIL to UNIT_MEMORIES; the remaining ones are
    // filled with 0, so index 5, the options, gets no count.
    const int counts[std::size(ROWS)] = { news.mail, news.friends, news.unplayedMusic, news.unitStories.unread };
    return counts[index];
}

void SmartphoneMenuLayer::showBadges()
{
    // Goes by getItemCount and not by the table's size, because the garage row may not exist.
    for (int index = 0; index < getItemCount(); ++index)
        getItemByIndex(index)->setBadgeCount(getBadgeCount(index));
}

}
