/*
 * Lets the player switch room filters on and off, by quest and by message, on a page that scrolls.
 * chooseSwitches() decides which buttons exist and records them in panel; offerFilters() works
 * from that list, and store() writes the result back to the room filters at every change. Closing
 * the dialog thus saves nothing: dismiss() just compares the filters with those found at the start
 * and reports a difference. Since a finger may also be scrolling, followFinger() keeps isTapping,
 * which tells the switches whether to listen.
 */
#include "game/screens/multiplayer/lobby/MultiplayRoomFilterDialog.h"

#include "engine/input/fingers.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/rooms/RoomMessageMaster.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/VerticalScrollBar.h"

namespace korvan {

using namespace engine;

namespace {

enum FrameTag { SCROLL = 1, TITLE = 3 };
enum PageTag { MESSAGES_CAPTION = 37, QUESTS_CAPTION = 39, QUESTS_LINE = 41, CLEAR_COMPANION = 59, CLEAR = 60 };

constexpr float ROW_HEIGHT = 75;
constexpr float BORDER = 3; // the view begins this far above the lower edge of its place
constexpr char HOLD_TIMER[] = "hold";

struct SwitchTags {
    int lit;
    int gray;
    int label;
};

// By RoomFilterType; the quests' buttons have their names drawn on them. Two messages make a row.
constexpr SwitchTags QUESTS[] = { { 36, 30 }, { 35, 29 }, { 34, 28 }, { 31, 25 }, { 32, 26 }, { 33, 27 } };
constexpr SwitchTags MESSAGES[] = { { 18, 24, 11 }, { 17, 23, 9 }, { 16, 22, 7 }, { 15, 21, 5 }, { 14, 20, 3 },
    { 13, 19, 1 }, { 54, 58, 49 }, { 53, 57, 47 }, { 52, 56, 45 }, { 51, 55, 43 } };

}

void MultiplayRoomFilterDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal74, Resources::Layout::Modal74Parts);
}

bool MultiplayRoomFilterDialog::init(const AssetToken& granted, bool forOneQuest)
{
    // Both are set ahead of the base class's init: setupContent(), its hook, reads isForOneQuest,
    // and chosenBefore must be taken before a switch can change a filter.
    isForOneQuest = forOneQuest;
    chosenBefore = getChosen();
    if (!AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    moveCloseButtonToCorner();
    return true;
}

Ref<Node> MultiplayRoomFilterDialog::setupContent(LayoutLoader*)
{
    const auto frame = loadLayout(token, Resources::Layout::Modal74);
    frame->write(TITLE, tableText("dialog_modal74.3"));
    auto* scroll = childOf<FastScrollView>(frame->child(SCROLL), 1);
    const Size place = scroll->getContentSize();
    // Shortened by as much as it is raised, so the upper edge stays where it was.
    scroll->setContentSize({ place.width, place.height - BORDER });
    scroll->setPositionY(scroll->getPositionY() + BORDER);
    followFinger(*scroll);

    const auto page = loadLayout(token, Resources::Layout::Modal74Parts);
    page->write(QUESTS_CAPTION, tableText("dialog_modal74_parts.39"));
    page->write(MESSAGES_CAPTION, tableText("dialog_modal74_parts.37"));
    // Comes first because offerFilters() needs panel filled, and fitPage() reads from the labels'
    // visibility which messages are there.
    chooseSwitches(*page);
    offerFilters<RoomFilterType>(*page, panel,
        { .isListening = [this] { return isTapping; },
            .getChosen = getChosen,
            .onChanged = [this](const Types& chosen) { store(chosen); } });

    const float height = fitPage(*page);
    scroll->getScrollLayer()->addChild(page);
    scroll->setScrollSize({ scroll->getContentSize().width, height });
    scroll->scrollToTop();
    return frame;
}

// Only what can be chosen here gets its buttons.
void MultiplayRoomFilterDialog::chooseSwitches(LayoutLoaderNode& page)
{
    panel = { .layout = Resources::Layout::Modal74Parts, .clearButton = CLEAR };
    for (int kind = 0; kind < QUEST_KINDS; ++kind) {
        const auto& [lit, gray, label] = QUESTS[kind];
        page.hideChildren({ lit, gray });
        // A kind that isn't added stays hidden, and its filter keeps its value, because store()
        // walks over panel.switches alone.
        if (!isForOneQuest)
            panel.switches.push_back({ lit, gray, { static_cast<RoomFilterType>(kind) } });
    }
    for (int slot = 0; slot < MESSAGE_SLOTS; ++slot) {
        const auto& [lit, gray, label] = MESSAGES[slot];
        const auto message = RoomMessageMaster::get(getOfferedMessageId(slot));
        page.setChildrenVisible({ lit, gray, label }, message != nullptr);
        if (!message)
            continue;
        page.write(label, message->getRoomMessage());
        // The slot is coded into the type, and store() takes it out again: slot 3 becomes
        // ROOM_FILTER_MESSAGE1 + 3, and subtracting ROOM_FILTER_MESSAGE1 gives 3.
        panel.switches.push_back({ lit, gray, { static_cast<RoomFilterType>(ROOM_FILTER_MESSAGE1 + slot) } });
    }
}

// Leaves out the quests where they can't be chosen, and each row without a message. Returns the height that is left.
float MultiplayRoomFilterDialog::fitPage(LayoutLoaderNode& page) const
{
    float height = page.getContentSize().height;
    if (isForOneQuest) {
        page.hideChildren({ QUESTS_CAPTION, QUESTS_LINE });
        const Point clear = page.child(CLEAR)->getPosition();
        const float y = page.child(QUESTS[ROOM_FILTER_ADVENT123].lit)->getPositionY();
        // The clear button moves down to the quests' place and the page loses the same height, so
        // its distance from the upper edge stays. With a height of 1000, the button at 900 and the
        // quests at 600, the height becomes 700 and the button 600, still 100 below the edge.
        height -= clear.y - y;
        for (int tag : { CLEAR, CLEAR_COMPANION })
            page.child(tag)->setPosition({ clear.x, y });
    }
    float unused = 0;
    for (int slot = 0; slot < MESSAGE_SLOTS; slot += 2) {
        // A row goes only if both of its messages are missing. Seven messages in slots 0 to 6
        // leave one row unused, 75 in height; six leave two, 150.
        if (!page.child(MESSAGES[slot].label)->isVisible() && !page.child(MESSAGES[slot + 1].label)->isVisible())
            unused += ROW_HEIGHT;
    }
    page.setAnchorPoint({});
    // The unused rows are pushed below the scroll area's lower edge, which is why the messages
    // that exist have to fill the slots from the front. The anchor in the corner makes the offset
    // count from the page's lower edge.
    page.setPosition({ 0, -unused });
    return height - unused;
}

void MultiplayRoomFilterDialog::followFinger(FastScrollView& scroll)
{
    scroll.addListener({
        .onBegan =
            [this, &scroll](const Touch& touch) {
                isTapping = scroll.getViewRect().contains(touch.location);
                // A finger that rests too long no longer counts as tapping, even if it hasn't
                // moved.
                if (isTapping)
                    scheduleOnce(HOLD_TIMER, LONG_PRESS_SECONDS, [this] { isTapping = false; });
                return isTapping;
            },
        .onMoved = [this](const Touch& touch) { isTapping &= touch.getDistanceFromStart() < SHORTEST_DRAG; },
        .onEnded = [this](const Touch&) { unschedule(HOLD_TIMER); },
        .onCancelled = [this](const Touch&) { unschedule(HOLD_TIMER); },
    });
}

MultiplayRoomFilterDialog::Types MultiplayRoomFilterDialog::getChosen()
{
    Types chosen;
    for (const auto& [type, isOn] : getQuestFilterTypeMap()) {
        if (isOn)
            chosen.push_back(type);
    }
    // A message filter is on when its type has a message's id, and off when the id is empty.
    for (const auto& [type, messageId] : getMessageFilterTypeMap()) {
        if (!messageId.empty())
            chosen.push_back(type);
    }
    return chosen;
}

void MultiplayRoomFilterDialog::store(const Types& chosen) const
{
    // Writes the switches that are off as well as those that are on; otherwise a filter could
    // never be taken back.
    for (const auto& filter : panel.switches) {
        const RoomFilterType type = filter.types.front();
        const bool isOn = std::ranges::count(chosen, type) > 0;
        if (type < ROOM_FILTER_MESSAGE1)
            setQuestFilter(type, isOn);
        else
            setMessageFilter(getOfferedMessageId(type - ROOM_FILTER_MESSAGE1), isOn);
    }
}

void MultiplayRoomFilterDialog::dismiss()
{
    // Switching a filter on and off again leaves the two lists equal, so nothing is reported. The
    // check of isDismissing keeps a second call during the closing from reporting the same change
    // twice.
    if (!isDismissing && getChosen() != chosenBefore)
        callIfSet(needUpdateCallback);
    AbsDialog::dismiss();
}

}
