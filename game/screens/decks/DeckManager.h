#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Json.h"
#include "game/base/Lock.h"
#include "game/platform/Singleton.h"
#include "game/screens/decks/UnitOrganizationParams.h"
#include "game/userdata/UnsavedChange.h"

namespace korvan {

class DeckBox;
class HeaderNode;

// The way into the deck editor, between its screens, and to the server that keeps the decks. Screens ask for a
// move from wherever they are: it is made in the next frame, and of several only the last.
//
//     DeckManager::getInstance()->pushDeckTopScene();
class DeckManager : public Singleton<DeckManager> {
public:
    using Callback = std::function<void()>;

    // Forgets that there is something to save.
    void reset();

    // `onOpened` hears whether the editor could be opened.
    void pushDeckTopScene(UnitOrganizationTopParams params = {}, std::function<void(bool)> onOpened = {});
    void pushUnitSelectScene(UnitOrganizationSelectParams params);
    void pushArtifactSelectScene(UnitOrganizationSelectParams params);
    void pushBikeSelectScene(UnitOrganizationSelectParams params);
    void popScene();
    void returnToHome(const Hold& free = Hold());

    // Sends the decks, if they have changed, with the shown one as the player's current deck. Then comes `onSaved`; or
    // else `onFailed` and the usual dialogs, and the decks still count as changed. `onTold` follows the dialogs, unless
    // they lead away.
    void pushDeckRequest(Callback onSaved, Callback onFailed = {}, Callback onTold = {});
    // Gives the server a box of decks, and which of them is the current one. The answer's "deck_box" takes the place of
    // the device's before `onSaved`.
    static void saveDecks(const JsonPtr& box, const std::string& currentDeckId, Callback onSaved,
        Callback onFailed = {}, Callback onTold = {});
    // Sends, unseen, what an error, new master data or the end of a room has led past. For the home, where nobody edits
    // decks any more; and for the ways into a ride, if the server couldn't be reached till then.
    void saveLeftChange();
    // The same while the editor may be open, as when the player leaves the application. It saves once more when it is
    // left, since the player may have turned to another deck by then.
    void saveChange(Callback onSaved = {});
    // Whoever changes a deck on the device says so.
    void noteChange();
    // For a screen that has changed a deck and is done.
    void closeWithChange();
    // The header's home button saves the decks first, whatever has changed. From a room it leads nowhere.
    void addWayHome(HeaderNode& header, bool isInRoom);
    // Its back button leaves at once, without a slide.
    void addWayBack(HeaderNode& header);

    // The deck that the editor shows.
    int getCurrentSelectDeckIndex() const { return currentSelectDeckIndex; }
    void setCurrentSelectDeckIndex(int index) { currentSelectDeckIndex = index; }
    bool getShouldUpdateDeck() const { return shouldUpdateDeck; }
    void setShouldUpdateDeck(bool should) { shouldUpdateDeck = should; }

private:
    int currentSelectDeckIndex = 0;
    bool shouldUpdateDeck = false;
    UnsavedChange<DeckBox> change;
};

}
