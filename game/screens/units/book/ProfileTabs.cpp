/*
 * Puts together the tabs of a profile page, shows one at a time in a shared scroll view, and
 * passes touches on to what lies inside. build makes a layer for each kind of content the unit
 * has, then closes the gaps in the button row and selects the first tab. `tabs` and `hasButtons`
 * share the tab's index but may differ, as a material unit has a status layer without a button. A
 * press is remembered in one of the two held pointers until cancel drops it or release acts on it.
 */
#include "game/screens/units/book/ProfileTabs.h"

#include "game/master/profiles/UnitProfileMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/book/UnitProfileDetailScene.h"
#include "game/screens/units/book/UnitProfileNovelLayer.h"
#include "game/screens/units/book/UnitProfileProfileLayer.h"
#include "game/screens/units/book/UnitProfileStatusLayer.h"
#include "game/screens/units/book/UnitProfileVoiceLayer.h"
#include "game/screens/units/book/bookTags.h"
#include "game/ui/UIUtil.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/thumbnails/UnitNode.h"

#include <algorithm>

namespace korvan {

using namespace engine;
using namespace bookTags;

namespace {

constexpr int VIEW = 1; // in the scroll container
constexpr float SCROLL_OFFSET_Y = 5; // what stays free below it, and above it

// A view 400 high at y 20 becomes 390 high at y 25, which leaves 5 free at both ends. Every
// further call would shrink it again, so it runs once for a layout.
void leaveMargins(FastScrollView& view)
{
    const Size room = view.getContentSize();
    view.setContentSize({ room.width, room.height - 2 * SCROLL_OFFSET_Y });
    view.setPositionY(view.getPositionY() + SCROLL_OFFSET_Y);
}

std::vector<std::string> storiesOf(const Unit2& unit)
{
    // A unit without a profile counts as one without stories, so callers need only test for an
    // empty list.
    const auto profile = UnitProfileMaster::get(unit.getUnitMasterId(), false);
    return profile ? profile->getUnitNovelMasterIds() : std::vector<std::string>();
}

}

void ProfileTabs::getRequiredAssets(AssetNames& files)
{
    UnitProfileStatusLayer::getRequiredAssets(files);
    UnitProfileProfileLayer::getRequiredAssets(files);
    UnitProfileNovelLayer::getRequiredAssets(files);
    UnitProfileVoiceLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
}

void ProfileTabs::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    UnitProfileProfileLayer::getRequiredContentAssets(files, unit);
    UnitProfileStatusLayer::getRequiredContentAssets(files, unit);
    // Stories and voices are looked up just as in build, so what is loaded matches the tabs that
    // are made.
    UnitProfileNovelLayer::getRequiredContentAssets(files, storiesOf(*unit));
    UnitProfileVoiceLayer::getRequiredContentAssets(files, UnitProfileMaster::getVoicesOf(unit->getUnitMasterId()));
}

void ProfileTabs::build(LayoutLoaderNode& layout, const AssetToken& token, const Unit& unit,
    Unit2::GAINED_PROFILE_STATUS status, const std::function<void()>& letGo)
{
    root = &layout;
    scrollView = childOf<FastScrollView>(root->child(SCROLL), VIEW);
    leaveMargins(*scrollView);
    // Layers go in hidden, and select brings one out at the end. `tabs` holds plain pointers, so
    // it is the scroll layer that keeps them alive after build returns.
    const auto add = [this](ACTIVE_TAB tab, const auto& layer) {
        layer->setVisible(false);
        scrollView->getScrollLayer()->addChild(layer);
        tabs[tab] = layer;
        hasButtons[tab] = true;
    };

    const auto values = UnitProfileStatusLayer::create(token);
    values->setUnitStatus(unit, scrollView, status == Unit2::NOT_GAINED);
    add(STATUS, statusLayer = values);
    // Has to follow add, which has just set this to true. A material unit keeps the layer but
    // loses the button.
    hasButtons[STATUS] = !unit->isMaterialUnit();

    const auto who = UnitProfileProfileLayer::create(token);
    who->setProfile(unit, scrollView, status);
    // Where there is nothing to show, the layer is dropped here and profileLayer stays null. press
    // reads it only while PROFILE is active.
    if (who->isVisibleProfileContents())
        add(PROFILE, profileLayer = who);
    if (const auto stories = storiesOf(*unit); !stories.empty()) {
        const auto list = UnitProfileNovelLayer::create(token);
        list->setUnitNovel(stories, scrollView, letGo);
        add(STORY, list.get());
    }
    if (const auto voices = UnitProfileMaster::getVoicesOf(unit->getUnitMasterId())) {
        const auto list = UnitProfileVoiceLayer::create(token);
        list->setProfileVoice(voices, scrollView, letGo, status);
        add(VOICE, list.get());
    }
    // This order matters: placeButtons makes both the idle and the active picture of a button
    // visible, and select then hides one of them.
    placeButtons();
    // The status layer was added without a condition, so this fallback has something to show even
    // where its button is hidden.
    select(has(PROFILE) ? PROFILE : STATUS);
}

// Those that are left stand side by side from the left.
void ProfileTabs::placeButtons()
{
    // Label, idle picture and active picture are separate nodes, so each kind is moved along its
    // own row of positions.
    for (int TabButton::* part : { &TabButton::label, &TabButton::idle, &TabButton::active }) {
        std::array<Point, TAB_COUNT> places; // all read before anything moves
        std::ranges::transform(TAB_BUTTONS, places.begin(),
            [&](const TabButton& button) { return root->child(button.*part)->getPosition(); });
        // Counts the places given away. Without stories, VOICE at index 3 gets places[2], the spot
        // where STORY was.
        int taken = 0;
        for (int index = 0; index < TAB_COUNT; ++index) {
            Node* node = root->child(TAB_BUTTONS[index].*part);
            node->setVisible(hasButtons[index]);
            if (hasButtons[index])
                node->setPosition(places[taken++]);
        }
    }
}

void ProfileTabs::select(ACTIVE_TAB tab)
{
    // The tab must have a layer, since its size is read below without a test for null. From
    // outside, ask has() first.
    activeTab = tab;
    for (int index = 0; index < TAB_COUNT; ++index) {
        const bool isActive = index == tab;
        root->child(TAB_BUTTONS[index].idle)->setVisible(hasButtons[index] && !isActive);
        root->child(TAB_BUTTONS[index].active)->setVisible(hasButtons[index] && isActive);
        if (tabs[index])
            tabs[index]->setVisible(isActive);
    }
    // A short tab hangs from the top.
    const Size window = scrollView->getContentSize();
    // In a window 390 high, a tab of 300 gets a scroll height of 390 and sits at y 90, so that the
    // top edges meet. A tab of 900 gets a height of 900 and sits at y 0.
    const float height = std::max(tabs[tab]->getContentSize().height, window.height);
    tabs[tab]->setPositionY(height - tabs[tab]->getContentSize().height);
    scrollView->setScrollSize({ window.width, height });
    scrollView->scrollToTop();
}

bool ProfileTabs::selectAt(Point location)
{
    for (int tab = 0; tab < TAB_COUNT; ++tab) {
        // The idle picture stands for the button's area, for the active tab too, whose idle
        // picture is hidden.
        if (!hasButtons[tab] || !UIUtil::containLocation(root->child(TAB_BUTTONS[tab].idle), location))
            continue;
        // A tap on the open tab makes no sound and keeps the scroll position, but still counts as
        // handled, so that the caller does not take it for a tap beside the buttons.
        if (tab != activeTab) {
            MenuSound::play(MenuSound::DECIDE01);
            select(ACTIVE_TAB(tab));
        }
        return true;
    }
    return false;
}

void ProfileTabs::press(Point location)
{
    if (activeTab == PROFILE) {
        // Goes through the whole list, so if thumbnails overlapped, the last one under the finger
        // would be held.
        for (UnitNode* thumbnail : profileLayer->getUnitNodeList()) {
            if (UIUtil::containLocation(thumbnail, location))
                heldThumbnail = thumbnail;
        }
    } else if (auto* rows = dynamic_cast<UnitProfileRowsLayer*>(tabs[activeTab]);
        rows && rows->onTouchBeganItemNode(location)) {
        // Reached only if the layer is one with rows and has taken the touch. For other layers the
        // cast gives null and nothing is held.
        heldRows = rows;
    }
}

void ProfileTabs::cancel()
{
    // A thumbnail was told nothing of the press, so forgetting it is enough, while rows must be
    // told to undo theirs.
    heldThumbnail = nullptr;
    if (auto* rows = std::exchange(heldRows, nullptr))
        rows->onTouchCancelledItemNode();
}

bool ProfileTabs::release()
{
    // Cleared before the next page opens, since that takes the place of this one.
    if (const UnitNode* thumbnail = std::exchange(heldThumbnail, nullptr)) {
        MenuSound::play(MenuSound::DECIDE01);
        UnitProfileDetailScene::open(thumbnail->getUnit(), UnitProfileDetailScene::InPlaceOfThisPage);
        return true;
    }
    if (auto* rows = std::exchange(heldRows, nullptr)) {
        // The rows layer decides what its line opens. True tells the caller that something was
        // held, not that anything has finished opening.
        rows->onTouchEndItemNode();
        return true;
    }
    return false;
}

}
