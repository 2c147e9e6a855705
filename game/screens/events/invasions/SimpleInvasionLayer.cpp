/*
 * Fills the side panel of an invasion from a layout whose progress and reward parts start out
 * hidden. init looks up the invasion, loads the panel and hides those parts; the methods it calls
 * then turn on what applies to the section's first quest. findRewards and makeUnit serve both the
 * asset request and the display, so the pictures asked for match those shown. The methods share
 * invasion and panel, which have to be set before the first of them runs.
 */
#include "game/screens/events/invasions/SimpleInvasionLayer.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/master/campaigns/SpecialRewardUnitMaster.h"
#include "game/master/events/invasions/InvasionSectionMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/story/SectionMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/sectionPage.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/showText.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/events/invasions/InvasionUtil.h"
#include "game/userdata/quests/QuestDifficultyAchievement.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    HELP_BUTTON = 1,
    COMPLETE_MARK = 3,
    PROGRESS = 4,
    INFO_CAPTION = 7,
    INFO_BUTTON = 9,
    BANNER = 10,
    PANEL = 11
};
constexpr std::initializer_list<int> PROGRESS_PARTS = { 2, 6 };
constexpr std::initializer_list<int> PARTS_OF_SPECIAL_SECTIONS = { 12, 14 };

struct RewardTags {
    int frame;
    int kind;
    int count;
    std::initializer_list<int> others;
};

// One entry for each reward slot of the layout. findRewards stops at this length, so an index into
// its result is valid here too.
const RewardTags REWARDS[] = { { 27, 25, 23, { 28, 29 } }, { 19, 17, 15, { 21, 22 } } };

using Rewards = std::vector<std::shared_ptr<SpecialRewardUnitMaster>>;

// What the lowest difficulty gives beside the usual.
Rewards findRewards(const QuestMaster& quest)
{
    const auto levels = quest.getQuestDifficultyMaster();
    // A quest without difficulties, or of a category that doesn't begin with "tensei_", has no
    // rewards to show, and the callers' loops then do nothing.
    if (!levels || levels->getDifficultyList().empty() || !quest.getCategoryValue().starts_with("tensei_"))
        return {};
    // The front of the list is taken as the lowest difficulty, so this depends on the order in
    // which the list comes.
    const auto lowest = levels->getDifficultyDetailMasterByDifficulty(levels->getDifficultyList().front());
    Rewards rewards;
    for (const std::string& id : lowest->getSpecialRewardUnitMasterIds()) {
        const auto reward = getNamed<SpecialRewardUnitMaster>(id);
        // An id without a reward or a unit is skipped and takes up no slot: of one unknown id and
        // two good ones after it, both good ones are kept. Further rewards are dropped once the
        // slots are full.
        if (reward && reward->getUnitMaster() && rewards.size() < std::size(REWARDS))
            rewards.push_back(reward);
    }
    return rewards;
}

std::shared_ptr<Unit2> makeUnit(const SpecialRewardUnitMaster& reward)
{
    return std::make_shared<Unit2>(reward.getMasterId(), 1, 1, 0);
}

}

void SimpleInvasionLayer::getRequiredAssets(AssetNames& files)
{
    addSectionPageAssets(files);
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::QuestShurai);
}

void SimpleInvasionLayer::getRequiredContentAssets(AssetNames& files, const SectionMaster& section)
{
    // The banner is asked for whatever its schedule says; whether it is on display is decided in
    // showBanner.
    if (const auto invasion = InvasionSectionMaster::of(section); invasion && !invasion->getBannerPath().empty())
        files.insert(invasion->getBannerPath());
    if (section.getQuests().empty())
        return;
    for (const auto& reward : findRewards(*section.getQuests().front()))
        UnitNode::getRequiredContentAssets(files, makeUnit(*reward));
}

bool SimpleInvasionLayer::init(const AssetToken& granted, const SectionMaster& section)
{
    // The token has to be stored before the layout is loaded, and the later methods and tap
    // handlers read it from here.
    token = granted;
    invasion = InvasionSectionMaster::of(section);
    panel = addLayout(*this, token, Resources::Layout::QuestShurai);
    panel->hideChildren(PARTS_OF_SPECIAL_SECTIONS);
    panel->hideChildren({ COMPLETE_MARK, PROGRESS });
    panel->hideChildren(PROGRESS_PARTS);
    // Every slot is hidden first because showRewards only turns slots on: with one reward, the
    // second slot keeps this state.
    for (const RewardTags& tags : REWARDS) {
        panel->hideChildren({ tags.frame, tags.kind, tags.count });
        panel->hideChildren(tags.others);
    }
    setPositionX(ScreenResolution::getOffsetXForSuperWideScreen() - ScreenResolution::getSuperWideScreenMarginLeft());

    showBanner();
    setUpButtons();
    if (!section.getQuests().empty()) {
        showProgress(section.getQuests().front());
        showRewards(*section.getQuests().front());
    }
    return true;
}

void SimpleInvasionLayer::showBanner()
{
    const bool isOnDisplay = invasion && Schedule::canPlay(invasion->getDisplayScheduleIds());
    const std::string file = isOnDisplay ? assetPath(token, invasion->getBannerPath()) : "";
    // An empty path hides the banner without a call to initWithFile, and a picture that fails to
    // load hides it as well.
    panel->child(BANNER)->setVisible(!file.empty() && panel->child<Sprite>(BANNER)->initWithFile(file));
}

void SimpleInvasionLayer::setUpButtons()
{
    panel->setChildrenVisible({ INFO_BUTTON, INFO_CAPTION }, hasSectionPage(invasion.get()));
    panel->onTap(INFO_BUTTON, [this] { openSectionPage(token, *invasion); });

    // The handler below reads invasion without a test of its own, so the check for null has to
    // stay in this condition.
    panel->child(HELP_BUTTON)
        ->setVisible(
            invasion && Schedule::canPlay(invasion->getDisplayScheduleIds()) && !invasion->getHelpPath().empty());
    panel->onTap(HELP_BUTTON, [this] {
        MenuSound::play(MenuSound::DECIDE01);
        WebViewLayer::showPath(token, invasion->getHelpPath());
    });
}

void SimpleInvasionLayer::showProgress(const std::shared_ptr<QuestMaster>& quest)
{
    const auto levels = quest->getQuestDifficultyMaster();
    const auto total = levels ? std::ssize(levels->getDifficultyList()) : 0;
    // Without difficulties there is nothing to count, and the parts stay hidden as init left them.
    if (total == 0)
        return;
    const auto achievement = UserData::getInstance()->getQuestDifficultyAchievement(quest->getID());
    // A quest without a record counts as none cleared, so with five difficulties the panel reads
    // "0/5".
    const int cleared = achievement ? achievement->getClearedDifficulty() : 0;
    const bool isCompleted = InvasionUtil::isCompletedQuest(quest);
    // When the count is full but the quest isn't completed by the rule of InvasionUtil, neither
    // the mark nor a text such as "5/5" appears.
    if (cleared == total && !isCompleted)
        return;
    panel->setChildrenVisible(PROGRESS_PARTS, true);
    panel->child(COMPLETE_MARK)->setVisible(isCompleted);
    // The mark takes the place of the numbers: a completed quest passes an empty text, while two
    // of five cleared gives "2/5".
    showTextUnlessEmpty(panel->child<Label>(PROGRESS), isCompleted ? "" : fmt::format("{}/{}", cleared, total));
}

void SimpleInvasionLayer::showRewards(const QuestMaster& quest)
{
    const Rewards rewards = findRewards(quest);
    auto held = UserData::getInstance()->getUnitCounts();
    for (size_t index = 0; index < rewards.size(); ++index) {
        const RewardTags& tags = REWARDS[index];
        const auto thumbnail = UnitNode::create(token);
        thumbnail->abilityLabelHidden = true;
        thumbnail->setUnit(makeUnit(*rewards[index]));
        // The thumbnail is fitted to the frame of its slot after the unit is set.
        UIUtil::fixScaleToNode(panel->child(tags.frame), thumbnail);

        const auto unit = rewards[index]->getUnitMaster();
        // The caption depends on the unit's name alone: a name that contains this word gets the
        // first text, any other the second.
        const bool isMemory = unit->getName().find("記憶") != std::string::npos;
        panel->write(tags.kind, tableText(isMemory ? "quest_have_kioku" : "quest_have_negai"));
        panel->write(tags.count, NumberUtil::getNumberStringWithCommas(held[rewards[index]->getMasterId()]));
        // The slot is turned on last, when its picture, caption and count are in place.
        panel->setChildrenVisible({ tags.frame, tags.kind, tags.count }, true);
        panel->setChildrenVisible(tags.others, true);
    }
}

Rect SimpleInvasionLayer::getTouchableRect() const
{
    // Measures the PANEL child and not the whole layer. panel is null until init has run, so this
    // can't be called earlier.
    return UIUtil::getGlobalBoundingRect(panel->child(PANEL));
}

}
