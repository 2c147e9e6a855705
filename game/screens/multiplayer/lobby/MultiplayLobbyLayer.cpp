/*
 * Shows the relay's rooms in two lists, one behind each tab, and passes the player's taps on to
 * the callbacks. updateRoomList() is the centre: it reads the rooms from PhotonManager, fills both
 * lists, brings the notices and buttons in line through showTab(), and then asks for the leaders'
 * pictures. The rows therefore appear first and get their pictures when the files are there.
 * Switching tabs reads nothing anew; it shows what the last update left in tabs.
 */
#include "game/screens/multiplayer/lobby/MultiplayLobbyLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/multiplayer/lobby/MultiplayRoomItemNode.h"
#include "game/screens/multiplayer/lobby/RoomFilters.h"
#include "game/screens/multiplayer/lobby/listRooms.h"
#include "game/screens/shop/ShopStaminaRecoverConfirmDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/tabs.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    OPEN_LIST = 1,
    REFRESH,
    NOBODY,
    HELP = 6,
    FRIEND_LIST,
    FILTER_ON_NOTE = 11,
    FILTER_OFF,
    FRIENDS_WAIT = 23,
    FILTER_OFF_NOTE,
    FILTER_ON,
    CREATE_ROOM = 81,
};
constexpr int SCROLL = 1; // in the list
// In the order of TabIndex, because the position that findTabAt() returns is cast to it and shown
// is handed to markOpenTab() as a position here.
constexpr TabTags TABS[] = { { 14, { OPEN_LIST, 21 }, { 22 } }, { 13, { FRIEND_LIST, 17 }, { 18 } } };
enum Z { BACKGROUND_Z = 1, CONTENT_Z, HEADER_Z };

constexpr float REFRESH_SECONDS = 0.25f;

}

void MultiplayLobbyLayer::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    UIBackgroundNode::getRequiredAssets(files);
    MenuListLayer::getRequiredAssets(files);
    MultiplayRoomItemNode::getRequiredAssets(files);
    ShopStaminaRecoverConfirmDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    addAssets(
        files, Resources::Layout::MultiLobby, Resources::Background::MultiLobby, Resources::Image::HeaderLabel0170);
}

bool MultiplayLobbyLayer::init(const AssetToken& granted, const std::string& questId, Callbacks asked)
{
    token = granted;
    onlyQuestId = questId;
    callbacks = std::move(asked);

    addBackdrop(*this, token, Resources::Background::MultiLobby, BACKGROUND_Z);
    layout = addScreenLayout(*this, token, Resources::Layout::MultiLobby, CONTENT_Z);
    buildHeader();
    buildButtons();
    buildTab(OPEN, OPEN_LIST);
    buildTab(FRIENDS, FRIEND_LIST);
    listenToTabs();
    layout->write(NOBODY, tableText("multiplay_not_exist_room"));
    // Must come before the hiding below: isEmpty starts out true, so this call makes the notice
    // that there are no rooms visible, though no list has been read yet.
    showTab();
    layout->hideChildren({ NOBODY, FRIENDS_WAIT }); // until there is a list
    return true;
}

void MultiplayLobbyLayer::buildHeader()
{
    header = add(HeaderNode::create(token), HEADER_Z);
    header->setTitleImage(Resources::Image::HeaderLabel0170);
    header->setOnHomeButtonClicked([this] {
        callIfSet(callbacks.onHome);
        return false;
    });
    header->setOnBackButtonClicked([this] {
        callIfSet(callbacks.onBack);
        return true;
    });
}

void MultiplayLobbyLayer::showLatestHeader()
{
    header->showLatestInfo();
}

void MultiplayLobbyLayer::buildButtons()
{
    // The handlers get pointers to members of this layer's own callbacks, not copies. They read
    // them at the tap, so an entry that is empty then does nothing beyond the sound.
    onTap(CREATE_ROOM, &callbacks.onCreateRoom);
    onTap(FILTER_ON, &callbacks.onFilter);
    onTap(FILTER_OFF, &callbacks.onFilter);
    onTap(HELP, &callbacks.onHelp);
    layout->onTap(REFRESH, [this] {
        MenuSound::play(MenuSound::DECIDE01);
        updateRoomListWithLoading();
    });
}

void MultiplayLobbyLayer::onTap(int button, Callback* callback)
{
    layout->onTap(button, [callback] {
        MenuSound::play(MenuSound::DECIDE01);
        callIfSet(*callback);
    });
}

void MultiplayLobbyLayer::buildTab(TabIndex index, int container)
{
    Tab& tab = tabs[index];
    tab = { layout->child(container), MenuListLayer::create(token) };
    tab.list->setupScroll(childOf<FastScrollView>(tab.container, SCROLL));
    tab.list->setOnSelectedCallback([this](int, Node* item, const Point&) {
        MenuSound::play(MenuSound::DECIDE01);
        // The row itself carries the room's number, so the tap needs no index into a list of
        // rooms, which could differ from the rows because setupList() leaves some rooms out.
        if (const auto* room = dynamic_cast<MultiplayRoomItemNode*>(item))
            callIfSet(callbacks.onJoinRoom, room->getRoomNo());
    });
}

// Tabs

void MultiplayLobbyLayer::listenToTabs()
{
    addListener({ .onBegan = [this](const Touch& touch) {
        if (const auto touched = findTabAt(*layout, TABS, touch.location))
            turnTo(TabIndex(*touched));
        // The touch is only looked at, not claimed, so the tab turns as soon as the finger comes
        // down and the touch stays free for other listeners.
        return false;
    } });
}

void MultiplayLobbyLayer::turnTo(TabIndex index)
{
    MenuSound::play(MenuSound::DECIDE01);
    shown = index;
    showTab();
}

// Brings the tabs, the empty notice and the filter button in line with shown and isEmpty. It has
// to run after either of them changes, as turnTo() and updateRoomList() see to.
void MultiplayLobbyLayer::showTab()
{
    markOpenTab(*layout, TABS, shown);
    layout->child(NOBODY)->setVisible(tabs[shown].isEmpty);
    if (shown == FRIENDS)
        layout->child(FRIENDS_WAIT)->setVisible(false); // and it stays away until the next list
    updateFilterButton();
}

// Friends' rooms pass by the filters, so their tab has no button for them.
void MultiplayLobbyLayer::updateFilterButton()
{
    // A quest filter doesn't count in a lobby that is limited to one quest. With onlyQuestId set
    // and just a quest filter active, isOn is false and the button for "off" is shown.
    const bool isOn =
        RoomFilters::isActiveMessageFilter() || (onlyQuestId.empty() && RoomFilters::isActiveQuestFilter());
    layout->setChildrenVisible({ FILTER_ON, FILTER_ON_NOTE }, shown == OPEN && isOn);
    layout->setChildrenVisible({ FILTER_OFF, FILTER_OFF_NOTE }, shown == OPEN && !isOn);
}

// The lists

void MultiplayLobbyLayer::updateRoomListWithLoading()
{
    const auto cover = LoadingLayer::create();
    cover->show();
    // The cover is held by the action until it runs, a quarter of a second later. The list is read
    // then and not at the tap, so rooms that arrive in the meantime are included.
    runAction(actions::after(REFRESH_SECONDS, [this, cover] {
        cover->dismiss();
        updateRoomList();
    }));
}

void MultiplayLobbyLayer::updateRoomList()
{
    const LobbyRooms rooms = listRooms(PhotonManager::getInstance()->getRoomList(), onlyQuestId);
    // Raised before fetchLeaders() takes its copy, so that requests for earlier lists can be told
    // from this one.
    ++listCount;
    setupList(OPEN, rooms.open);
    setupList(FRIENDS, rooms.ofFriends);
    // Set before showTab(), which takes the notice away again if the friends' tab is the open one.
    // The other way round, it would appear over the very list it announces.
    layout->child(FRIENDS_WAIT)->setVisible(!tabs[FRIENDS].isEmpty);
    showTab();
    fetchLeaders();
}

// A room whose leader this version doesn't know is left out.
void MultiplayLobbyLayer::setupList(TabIndex index, const std::vector<relay::RoomInfo>& rooms)
{
    Tab& tab = tabs[index];
    MenuListLayer::Nodes rows;
    for (const relay::RoomInfo& room : rooms) {
        if (const auto row = MultiplayRoomItemNode::create(token, room); row->getUnit())
            rows.push_back(row);
    }
    // Judged by the rows and not by the rooms: three rooms whose leaders are all unknown count as
    // an empty list. It must also be read before the rows are moved away in the next step.
    tab.isEmpty = rows.empty();
    tab.list->setupList(std::move(rows), true);
}

std::vector<MultiplayRoomItemNode*> MultiplayLobbyLayer::getRows() const
{
    std::vector<MultiplayRoomItemNode*> rows;
    for (const Tab& tab : tabs) {
        // The cast relies on setupList() putting nothing but room rows into these lists.
        for (const auto& item : tab.list->getItems())
            rows.push_back(static_cast<MultiplayRoomItemNode*>(item.get()));
    }
    return rows;
}

// Collects the files for the leaders of both tabs in one request, so the hidden tab has its
// pictures too when the player turns to it. getUnit() isn't null here, since setupList() dropped
// the rows without one.
void MultiplayLobbyLayer::fetchLeaders()
{
    AssetNames files;
    UnitNode::getRequiredAssets(files);
    for (const auto* row : getRows())
        UnitNode::getRequiredContentAssets(files, row->getUnit());

    AssetFileUtils::prepareAssets(files, whileAlive(this, [this, asked = listCount](const AssetToken& granted) {
        // If a refresh raises listCount from 1 to 2 while files are on their way, the answer to
        // request 1 stops here. The rows are new by then, and their leaders' files may not be
        // among those granted; request 2 fills them.
        if (asked != listCount)
            return;
        for (auto* row : getRows()) {
            // Made with the token of this request, as the leaders' own files were not part of what
            // the layer asked for at its start.
            const auto leader = UnitNode::create(granted);
            leader->setUnit(row->getUnit());
            leader->setMultiSkillIconSpriteVisible();
            row->setUnitNode(leader);
        }
    }));
}

}
