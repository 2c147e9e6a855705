/*
 * Shows one quest level at a time: its message, up to two reward units with their drop rates, and
 * an OK button that is barred while the level may not be played. setDefaultDifficulty stores the
 * master and hands its levels to the base class, and showLevel then looks up the details of
 * whatever getLevel() returns. Both the master and the quest id have to be set before a level is
 * shown, since showLevel uses them without a check.
 */
#include "game/screens/quest/confirm/QuestDifficultySelectDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/campaigns/SpecialRewardUnitMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/userdata/quests/QuestDifficultyAchievement.h"

namespace korvan {

using namespace engine;

namespace {

// Tags of two text nodes in the Modal40 layout that are filled together for one reward.
struct RewardTags {
    int name;
    int rate;
};

// The layout holds two arrangements: ONLY belongs to the one for a single reward, FIRST and SECOND
// to the one for a pair.
constexpr RewardTags ONLY{ 25, 28 };
constexpr RewardTags FIRST{ 8, 11 };
constexpr RewardTags SECOND{ 15, 18 };

}

void QuestDifficultySelectDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal40);
}

bool QuestDifficultySelectDialog::init(const AssetToken& granted)
{
    hidesUselessButtons = true;
    return AbsDialog::init(granted, DIALOG_TYPE_OK);
}

Ref<Node> QuestDifficultySelectDialog::setupContent(LayoutLoader*)
{
    return loadLevels(Resources::Layout::Modal40);
}

void QuestDifficultySelectDialog::setDefaultDifficulty(std::shared_ptr<QuestDifficultyMaster> offered, int difficulty)
{
    // Stored before the levels are set, because showLevel reads it.
    master = std::move(offered);
    setLevels(master->getDifficultyList(), difficulty);
}

// There is room for two rewards.
bool QuestDifficultySelectDialog::showLevel()
{
    const auto detail = master->getDifficultyDetailMasterByDifficulty(getLevel());
    // A level without details changes nothing on the page, neither texts nor the OK button.
    if (!detail)
        return false;
    layout->write(MESSAGE, detail->getQuestDifficultyMessage()->getMessage());

    const auto rewards = detail->getSpecialRewardUnitMasterIds();
    // Both arrangements are switched on every call, so moving from a level with one reward to a
    // level with two hides the old one. With no rewards both are hidden.
    layout->setChildrenVisible({ ONLY.name, 27, ONLY.rate, 30, 31, 32, 35 }, rewards.size() == 1);
    layout->setChildrenVisible(
        { FIRST.name, 10, FIRST.rate, 13, 14, SECOND.name, 17, SECOND.rate, 20, 21, 22, 33 }, rewards.size() >= 2);
    if (rewards.size() == 1)
        showReward(rewards[0], ONLY.name, ONLY.rate);
    // With three or more rewards the first two are shown and the rest are left out.
    if (rewards.size() >= 2) {
        showReward(rewards[0], FIRST.name, FIRST.rate);
        showReward(rewards[1], SECOND.name, SECOND.rate);
    }
    setOkButtonKeepOut(!QuestDifficultyAchievement::mayPlay(questId, *master, getLevel()));
    return true;
}

void QuestDifficultySelectDialog::showReward(const std::string& rewardId, int nameTag, int rateTag)
{
    const auto reward = getNamed<SpecialRewardUnitMaster>(rewardId);
    const auto unit = reward ? reward->getUnitMaster() : nullptr;
    // An unknown reward or unit writes empty texts, so that nothing stays from the level shown
    // before.
    layout->write(nameTag, unit ? unit->getName() : "");
    // The stored rate is a hundred times the one displayed: 2500 is written as 25.
    layout->write(rateTag, unit ? tableText("dialog_modal40.11", reward->getAvailableDropRate() / 100) : "");
}

}
