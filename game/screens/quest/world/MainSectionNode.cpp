#include "game/screens/quest/world/MainSectionNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/world/unlockWithKioku.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/quests/SectionUtil.h"
#include "game/userdata/quests/UnlockSection.h"

namespace korvan {

using namespace engine;
using State = MainSectionNode::State;

namespace {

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

constexpr auto BUTTONS = { CLEARED_WITH_CAMPAIGN, CLEARED, OPEN, OPEN_WITH_CAMPAIGN };
constexpr int PALE = 128;

}

void MainSectionNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::QuestChapterParts450, Resources::Image::WorldMemory38,
        Resources::Image::MaterialLock);
    getUnlockAssets(files);
}

void MainSectionNode::getRequiredContentAssets(AssetNames& files, const SectionMaster& section)
{
    files.insert(section.getImagePath());
    for (const auto& campaign : QuestCampaign::getValidCampaigns(section.getID()))
        files.insert(campaign->getImagePath());
    files.erase("");
}

bool MainSectionNode::init(const AssetToken& newToken, const Section& newSection)
{
    token = newToken;
    section = newSection;
    const auto layout = loadLayout(token, Resources::Layout::QuestChapterParts450);
    root = layout.get();
    setContentSize(root->getContentSize());
    setCascadeOpacityEnabled(true);
    root->setCascadeOpacityEnabled(true);
    addChild(layout);
    const auto fill = [this](int holder, Resources::Image picture) {
        UIUtil::showPicture(root->child(holder), token, Resources::getPath(picture));
    };
    fill(MEMORY_BADGE, Resources::Image::WorldMemory38);
    fill(LOCK, Resources::Image::MaterialLock);

    for (int tag : BUTTONS) {
        auto* each = root->child<Button>(tag);
        each->enableCustomTouchInside(true);
        each->addTapHandler([this] { callIfSet(onButtonSelected); });
    }
    return true;
}

std::string MainSectionNode::getSectionId() const
{
    return section->getID();
}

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

bool MainSectionNode::isLockedByKioku() const
{
    return getState() == State::NEEDS_KIOKU || getState() == State::CLEARED_NEEDS_KIOKU;
}

void MainSectionNode::onEnter()
{
    Node::onEnter();
    setupLayout();
}

void MainSectionNode::setupLayout()
{
    const bool isLost = SectionUtil::isClearedByLose(section);
    const bool isCleared = SectionUtil::isCleared(section);
    const bool needsKioku = isLockedByKioku() || getState() == State::LOCKED_NEEDS_KIOKU;

    root->child<Label>(TITLE)->setString(section->getNameShort());
    root->child<Label>(MEMORY_COUNT)->setString(tableText("quest_Quest_Chapter_Parts.13", section->getRequiredKioku()));
    root->setChildrenVisible({ MEMORY_BADGE, MEMORY_COUNT, LOCK }, needsKioku);
    root->child(CLEARED_MARK)->setVisible(isCleared && !isLost);
    root->child(LOST_MARK)->setVisible(isLost);
    showCampaign();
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

// The first that has a picture.
void MainSectionNode::showCampaign()
{
    Node* badge = root->child(CAMPAIGN);
    badge->removeAllChildren();
    for (const auto& campaign : QuestCampaign::getValidCampaigns(section->getID())) {
        if (campaign->getImagePath().empty())
            continue;
        auto picture = AssetFileUtils::getSprite(token, campaign->getImagePath());
        picture->setAnchorPoint({});
        return badge->addChild(picture);
    }
}

void MainSectionNode::unlockKiokuSection(const Callback& onEnded)
{
    unlockWithKioku({ .token = token,
        .sectionId = section->getID(),
        .host = this,
        .place = button->getPosition(),
        .returnsHome = true,
        .onUnlocked =
            [this] {
                MainStoryManager::getInstance()->updateUnlockSection();
                setupLayout();
            },
        .onEnded = [onEnded](bool) { callIfSet(onEnded); } });
}

}
