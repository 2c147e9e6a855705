/*
 * Shows one section of a chapter's map and works out from the player's data which of six states it
 * is in. init() loads the layout and wires the taps; setupLayout() repaints what depends on the
 * data, on entry and again after an unlocking. A tap just reaches the callback that the map has
 * set, and the map then asks for the state and may call unlockKiokuSection().
 */
#include "game/screens/quest/world/MainSectionNode.h"

#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/story/SectionMapMaster.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/world/SubSectionNode.h"
#include "game/screens/quest/world/unlockWithKioku.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/quests/SectionUtil.h"
#include "game/userdata/quests/UnlockSection.h"

namespace korvan {

using namespace engine;
using State = MainSectionNode::State;

namespace {

// The numbers are tags in the layout file, so they change only together with it; 3, 8 and 11 have
// no name here.
enum Tag {
    CLEARED_MARK = 1,
    MEMORY_COUNT = 2,
    MEMORY_BADGE = 4,
    LOCK = 5,
    CLEARED_WITH_CAMPAIGN = 6,
    TITLE = 7,
    CAMPAIGN = 9,
    LOST_MARK = 10,
    CLEARED = 12,
    OPEN = 13,
    OPEN_WITH_CAMPAIGN = 14,
};

constexpr auto LAYOUT = Resources::Layout::QuestChapterParts450;
constexpr auto BUTTONS = { CLEARED_WITH_CAMPAIGN, CLEARED, OPEN, OPEN_WITH_CAMPAIGN };
constexpr int PALE = 128;

}

void MainSectionNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, LAYOUT, Resources::Image::WorldMemory38, Resources::Image::MaterialLock);
    getUnlockAssets(files);
    SubSectionNode::getRequiredAssets(files);
}

void MainSectionNode::getRequiredContentAssets(AssetNames& files, const SectionMaster& section)
{
    SectionBaseNode::getRequiredContentAssets(files, section);
    // A section with no map of its own adds nothing more.
    if (const auto inside = SectionMapMaster::get(section.getID())) {
        for (const auto& subSection : inside->getSubSections())
            SubSectionNode::getRequiredContentAssets(files, *subSection);
    }
}

bool MainSectionNode::init(const AssetToken& newToken, const Section& newSection)
{
    if (!SectionBaseNode::init(newToken, newSection, Resources::getPath(LAYOUT), TITLE))
        return false;
    showRequiredKioku(MEMORY_BADGE, MEMORY_COUNT);
    fitPictureIn(root->child(LOCK), token, Resources::getPath(Resources::Image::MaterialLock));
    // All four buttons get the same handler, since chooseButton() may change which one shows.
    for (int tag : BUTTONS) {
        auto* each = root->child<Button>(tag);
        each->enableCustomTouchInside(true);
        each->addTapHandler([this] { callIfSet(onButtonSelected); });
    }
    return true;
}

// Being locked outweighs being cleared, and waiting for memories combines with either. A cleared
// section that still waits gives CLEARED_NEEDS_KIOKU, so isLocked() is false and isLockedByKioku()
// true. Without unlock data, no section counts as opened with memories.
State MainSectionNode::getState() const
{
    const auto& opened = MainStoryManager::getInstance()->getUnlockSection();
    const bool needsKioku = SectionUtil::isWaitingForKioku(
        section, opened ? opened->getUnlockedSectionMasterIds() : std::vector<std::string>());
    if (SectionUtil::isLocked(section))
        return needsKioku ? State::LOCKED_NEEDS_KIOKU : State::LOCKED;
    if (SectionUtil::isCleared(section))
        return needsKioku ? State::CLEARED_NEEDS_KIOKU : State::CLEARED;
    return needsKioku ? State::NEEDS_KIOKU : State::OPEN;
}

bool MainSectionNode::isLocked() const
{
    return getState() == State::LOCKED || getState() == State::LOCKED_NEEDS_KIOKU;
}

// LOCKED_NEEDS_KIOKU is left out: the map turns taps on such a section away before it asks for
// memories.
bool MainSectionNode::isLockedByKioku() const
{
    return getState() == State::NEEDS_KIOKU || getState() == State::CLEARED_NEEDS_KIOKU;
}

void MainSectionNode::onEnter()
{
    SectionBaseNode::onEnter();
    setupLayout();
}

void MainSectionNode::setupLayout()
{
    const bool isLost = SectionUtil::isClearedByLose(section);
    const bool isCleared = SectionUtil::isCleared(section);
    // The price shows on a locked section too, which isLockedByKioku() alone would miss.
    const bool needsKioku = isLockedByKioku() || getState() == State::LOCKED_NEEDS_KIOKU;

    root->setChildrenVisible({ MEMORY_BADGE, MEMORY_COUNT, LOCK }, needsKioku);
    root->child(CLEARED_MARK)->setVisible(isCleared && !isLost);
    root->child(LOST_MARK)->setVisible(isLost);
    showCampaign(CAMPAIGN);
    // A lost section wears the cleared button and is told apart by its mark.
    chooseButton(isCleared || isLost);
    setOpacity(isLocked() ? PALE : 255);
}

void MainSectionNode::chooseButton(bool isCleared)
{
    const bool hasCampaign = !QuestCampaign::getValidCampaigns(section->getID()).empty();
    const int chosen =
        isCleared ? (hasCampaign ? CLEARED_WITH_CAMPAIGN : CLEARED) : (hasCampaign ? OPEN_WITH_CAMPAIGN : OPEN);
    for (int tag : BUTTONS)
        root->child(tag)->setVisible(tag == chosen);
    button = root->child<Button>(chosen);
    button->setEnabled(!isLocked());
}

// Needs `button`, which is null until the first onEnter(). The outcome is not passed on: after a
// success the section shows as opened and waits for another tap.
void MainSectionNode::unlockKiokuSection(const Callback& onEnded)
{
    unlockWithKioku({ .token = token,
        .sectionId = section->getID(),
        .host = this,
        .place = button->getPosition(),
        .returnsHome = true,
        .onUnlocked =
            [this] {
                // getState() reads the manager's list, so that is renewed before setupLayout()
                // looks, or the price would stay.
                MainStoryManager::getInstance()->updateUnlockSection();
                setupLayout();
            },
        .onEnded = [onEnded](bool) { callIfSet(onEnded); } });
}

}
