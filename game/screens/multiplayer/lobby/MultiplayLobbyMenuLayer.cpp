/*
 * Offers the kinds of quests as rows of a menu, driven by one table that gives each row its title,
 * its unlock test and the function that opens it. Drawing a row and tapping it both index KINDS,
 * so its order has to match MENU_ITEM. Both openers end in openSections(), which fetches the files
 * of the next menu and lays it over this one.
 */
#include "game/screens/multiplayer/lobby/MultiplayLobbyMenuLayer.h"

#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/flow/SceneManager.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/userdata/UserData.h"

namespace korvan {

struct MultiplayLobbyMenuLayer::Kind {
    const char* title;
    bool (UserData::*isUnlocked)() const;
    void (MultiplayLobbyMenuLayer::*open)();
};

// By MENU_ITEM
const MultiplayLobbyMenuLayer::Kind MultiplayLobbyMenuLayer::KINDS[] = {
    { "menu_special_quest", &UserData::isSupporterAndSpecialQuestUnlocked,
        &MultiplayLobbyMenuLayer::showSpecialQuestMenuLayer },
    { "menu_invasion_quest", &UserData::isInvasionQuestUnlocked, &MultiplayLobbyMenuLayer::showInvasionQuestMenuLayer },
};

bool MultiplayLobbyMenuLayer::init(const AssetToken& granted)
{
    if (!AbsMenuLayer::init(granted))
        return false;
    setSubTitle(tableText("quest_select_multi_quest"));
    setSubTitleVisible(true);
    return true;
}

int MultiplayLobbyMenuLayer::getItemCount()
{
    // Taken from the table, so a new entry there becomes a row without a change here.
    return std::size(KINDS);
}

void MultiplayLobbyMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* row)
{
    row->setMessage(tableText(KINDS[index].title));
    if ((UserData::getInstance()->*KINDS[index].isUnlocked)())
        row->unlock();
    else
        row->lock();
}

void MultiplayLobbyMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    playSelectSound();
    const Kind& kind = KINDS[index];
    // The sound has been played by now even if nothing opens. The unlock test is asked again at
    // the tap, so the state of this moment counts and not the one the row was drawn with.
    if (!SceneManager::getInstance()->isDayToDay(true) && (UserData::getInstance()->*kind.isUnlocked)())
        (this->*kind.open)();
}

void MultiplayLobbyMenuLayer::showSpecialQuestMenuLayer()
{
    openSections<SpecialSectionMenuLayer>();
}

void MultiplayLobbyMenuLayer::showInvasionQuestMenuLayer()
{
    openSections<InvasionSectionMenuLayer>();
}

template <class Menu>
void MultiplayLobbyMenuLayer::openSections()
{
    openScreen(this, filesOf<Menu>(), [this](const AssetToken& granted) {
        const auto sections = Menu::create(granted, true);
        // This menu steps left when the sections show their quests and back to the right when
        // those are dismissed. The two calls have to stay paired, or it would end up out of place.
        sections->setShowQuestCallback(whileAlive(this, [this] { moveLeft(); }));
        sections->setDismissQuestCallback(whileAlive(this, [this] { moveRight(); }));
        openOver(*sections);
    });
}

}
