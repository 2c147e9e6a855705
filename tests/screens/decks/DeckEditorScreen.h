/*
 * Drives the deck editor for the tests: it opens the screen, turns pages, taps slots, answers
 * questions and counts the saves that arrive at the server. Waiting is built into most moves,
 * because scenes slide in and dialogs appear over several frames. The helpers look up nodes anew
 * on each call, so the screen they ask for has to be in front by then.
 */
#pragma once

#include "game/app/AppDelegate.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "tests/support/OnlineScreen.h"

// The deck editor as the veteran opens it, over an empty scene. The second deck is Vesper's, who can carry artifacts.
class DeckEditorScreen : public support::OnlineScreen {
public:
    using Editor = korvan::UnitOrganizationTopScene;

    // Tags of nodes on a deck's page, not positions in the deck. The members' tags go up in steps
    // of two, so FIRST_MEMBER (59) is place 1 of the deck and LAST_MEMBER (65) is place 4.
    enum Slot {
        LEADER = 57,
        FIRST_MEMBER = 59,
        SECOND_MEMBER = 61,
        LAST_MEMBER = 65,
        FIRST_ARTIFACT = 21,
        CHANGE_BIKE = 26
    };
    // Decks are counted from zero here, while their ids start with "deck1".
    static constexpr int SECOND_DECK = 1;

    explicit DeckEditorScreen(engine::Size display = support::NORMAL_DISPLAY)
        : OnlineScreen(display, "veteran")
    {
    }

    [[nodiscard]] bool open(korvan::UnitOrganizationTopParams params = {})
    {
        korvan::DeckManager::getInstance()->pushDeckTopScene(std::move(params));
        return reach<Editor>();
    }

    // Waits until such a screen runs, and has slid in.
    template <class Scene>
    [[nodiscard]] bool reach()
    {
        const bool reached = waitUntil(engine::runningSceneAs<Scene>);
        // A scene counts as running while it still slides in, so a tap right away could miss or be
        // ignored.
        wait(0.5f);
        return reached;
    }
    [[nodiscard]] bool hasClosed()
    {
        // The one scene left is the empty one below the editor.
        return waitUntil([] { return engine::Director::getInstance().getSceneCount() == 1; });
    }

    korvan::CyclicHorizontalScroll& carousel() { return *findFront<korvan::CyclicHorizontalScroll>(); }
    [[nodiscard]] bool turnPage(bool forward = true)
    {
        // Waits for the page to come to rest only if a turn has begun, and answers false
        // otherwise.
        const bool turns = forward ? carousel().goNextNode() : carousel().goPrevNode();
        return turns && waitUntil([this] { return !carousel().isMoving(); });
    }
    // Searches below the current page, so after a turn the same tag leads to a slot of the other
    // deck.
    engine::Node* slot(int tag) { return find({ tag }, carousel().getCurrentNode()); }

    // Chooses a unit of the list that is shown, and agrees.
    void choose(const std::string& unitId)
    {
        const auto* list = findFront<korvan::UnitBoxControlLayer>();
        for (int index = 0; index < list->getItemCount(); ++index) {
            if (list->findUnitByIndex(index)->getID() == unitId)
                tap(list->getCell(index));
        }
        agree();
    }
    void agree()
    {
        // Gives the dialog time to appear. Without one, nothing is tapped.
        wait(0.3f);
        if (const auto* dialog = findFront<korvan::AbsDialog>())
            tap(dialog->getYesButton());
    }

    // And comes back, though the system might have ended the game meanwhile.
    static void leaveApplication()
    {
        korvan::AppDelegate application;
        application.didEnterBackground();
        application.willEnterForeground();
    }

    void tapBack() { tap(findFront<korvan::HeaderNode>()->getBackButton()); }
    void tapHome() { tap(findFront<korvan::HeaderNode>()->getHomeButton()); }

    // A copy, so a deck that was taken before a change can be compared with the one after it.
    static korvan::Deck deck(int index) { return korvan::DeckBox::get()->getDeckByIndex(index); }
    // Counts the calls that arrived, including those that the server answered with an error.
    int countSaves() const { return static_cast<int>(server.arrivals("deck").size()); }
};
