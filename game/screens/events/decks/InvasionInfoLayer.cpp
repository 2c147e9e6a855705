/*
 * Shows the quest's name above three tabs and fills one scrolling list with the decks of the open
 * tab. init builds the layout and the list, then setUpTabs dims the tabs without decks, connects
 * the taps and picks the first tab. At the start and at a tap, switchTabSprite decides whether the
 * tab may open, and then changes the tabs' looks and the list together.
 */
#include "game/screens/events/decks/InvasionInfoLayer.h"

#include "game/assets/assetPath.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/tabs.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/VerticalScrollBar.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { TITLE = 1, LIST = 19 };
constexpr int SCROLL_VIEW = 1;
constexpr int EMPTY_OPACITY = 128;

struct DeckTab : TabTags {
    InvasionInfoType type;
    int base;
};

constexpr DeckTab TABS[] = {
    { { 10, { 8 }, { 10 } }, InvasionInfoType::SOLO, 6 },
    { { 11, { 9 }, { 11 } }, InvasionInfoType::MULTI, 7 },
    { { 17, { 16, 14 }, { 17, 15 } }, InvasionInfoType::FAST_CLEAR, 13 },
};

}

void InvasionInfoLayer::getRequiredAssets(AssetNames& files)
{
    InvasionInfoListLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    addAssets(files, Resources::Layout::QuestClearDetail);
}

bool InvasionInfoLayer::init(const AssetToken& token, const InvasionInfoSceneParams& shown)
{
    quest = shown;
    root = addScreenLayout(*this, token, Resources::Layout::QuestClearDetail);
    root->write(TITLE, quest.questMaster->getName());
    list = InvasionInfoListLayer::create(token, quest);
    // The list must exist and have its scroll view before setUpTabs, which already fills it
    // through switchTabSprite.
    list->setupScroll(childOf<FastScrollView>(root->child(LIST), SCROLL_VIEW));
    setUpTabs();
    return true;
}

// The player's choice is opened even when it is empty; else the first that isn't.
void InvasionInfoLayer::setUpTabs()
{
    InvasionInfoType first = quest.selected;
    for (const DeckTab& tab : TABS) {
        const bool isEmpty = quest.getDecks(tab.type).empty();
        // Only an empty SOLO gives way. Once `first` has moved on, the test fails for the later
        // tabs: without solo decks but with both other kinds, MULTI opens.
        if (first == InvasionInfoType::SOLO && quest.getDecks(first).empty() && !isEmpty)
            first = tab.type;
        root->onTap(tab.button, [this, type = tab.type] {
            MenuSound::play(MenuSound::DECIDE01);
            switchTabSprite(type);
        });
        if (!isEmpty)
            continue;
        root->child(tab.base)->setOpacity(EMPTY_OPACITY);
        // Both looks are dimmed, so the tab stays dim whichever of them is shown.
        for (const auto& look : { tab.open, tab.closed }) {
            for (const int tag : look)
                root->child(tag)->setOpacity(EMPTY_OPACITY);
        }
    }
    switchTabSprite(first);
}

// An empty list can't be opened, but one is at the beginning when there is nothing else.
void InvasionInfoLayer::switchTabSprite(InvasionInfoType type)
{
    // The second condition lets an empty type through while the list has no rows, as at the first
    // call from setUpTabs.
    if (quest.getDecks(type).empty() && !list->getItems().empty())
        return;
    for (const DeckTab& tab : TABS)
        tab.show(*root, tab.type == type);
    list->changeType(type);
}

}
