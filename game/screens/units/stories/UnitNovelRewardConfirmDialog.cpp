/*
 * Shows what the first reading of a story gives, as a list of icons with texts, or a note that
 * there is nothing. `getRequiredContentAssets` gathers the icons beforehand by the same
 * `storyRewards` paths that the rows later use, so the two must stay in step. `init` keeps the
 * story, and `setupContent` builds the content from it.
 */
#include "game/screens/units/UnitNovelRewardConfirmDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/screens/units/stories/storyRewards.h"
#include "game/ui/dialogs/rewardRow.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/userdata/stories/UnitNovelBook.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { RECEIVED = 1, WELL = 5, NOTHING = 6, LIST = 12 };
// Equal to `RECEIVED`, but looked up inside the `LIST` node and not in the content, so the two do
// not clash.
constexpr int SCROLL_VIEW = 1;

}

void UnitNovelRewardConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    MenuListLayer::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal58, Resources::Layout::Modal58Parts);
}

void UnitNovelRewardConfirmDialog::getRequiredContentAssets(AssetNames& files, const std::string& storyId)
{
    const auto story = UnitNovelMaster::get(storyId);
    // An id without a story adds no files.
    if (!story)
        return;
    const auto reward = story->getReward();
    for (const auto type : reward->getRewardTypeList())
        files.insert(storyRewards::getIconPath(*reward, type));
}

bool UnitNovelRewardConfirmDialog::init(const AssetToken& granted, const Story& shown)
{
    // `setupContent` reads `story`, so it has to be set before the base class sets up the dialog.
    story = shown;
    return AbsDialog::init(granted, DIALOG_TYPE_OK);
}

Ref<Node> UnitNovelRewardConfirmDialog::setupContent(LayoutLoader* loader)
{
    const auto content = loader->loadFromJson(token, Resources::Layout::Modal58);
    const auto reward = story->getReward();
    const bool hasReward = reward->getHasReward();
    // The mark needs both a reward and a finished reading, so a story that gives nothing never
    // shows it.
    content->child(RECEIVED)->setVisible(hasReward && UnitNovelBook::isRead(story->getId()));
    content->setChildrenVisible({ WELL, LIST }, hasReward);
    content->child(NOTHING)->setVisible(!hasReward);
    // Returns with the note alone, and no list is made.
    if (!hasReward) {
        content->write(NOTHING, tableText("dialog_modal58_not_reward"));
        return content;
    }

    MenuListLayer::Nodes rows;
    for (const auto type : reward->getRewardTypeList())
        rows.push_back(createRewardRow(token, storyRewards::getIconPath(*reward, type),
            storyRewards::describe(*reward, type, "dialog_modal58_reward_")));
    const auto list = MenuListLayer::create(token);
    list->setupScroll(childOf<FastScrollView>(content->child(LIST), SCROLL_VIEW));
    list->setupList(std::move(rows), true);
    return content;
}

void UnitNovelRewardConfirmDialog::show(Callback onClosed)
{
    // The callback is in place before the dialog opens, so a quick dismissal is not missed.
    setDismissedCallback(std::move(onClosed));
    show();
}

}
