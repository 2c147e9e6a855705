/*
 * Lists the stories of a section as far as the first unread one and plays the one tapped. A tap
 * marks the menu busy and starts a chain: the cover closes, the novel plays, and the cover opens
 * again, for a first reading only after the server has answered. Whether the story was already
 * read, the request succeeded or it failed, the chain ends in finish, which makes the menu free
 * again. A new path that missed it would leave the menu ignoring taps and refusing to close.
 */
#include "game/screens/raid/story/menus/RaidStoryMenuLayer.h"

#include "game/app/openScreen.h"
#include "game/assets/AssetPreloader.h"
#include "game/assets/assetPath.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/master/raids/story/RaidStoryMaster.h"
#include "game/master/raids/story/RaidStorySectionMaster.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/raid/RaidRequestUtility.h"
#include "game/screens/raid/shared/BlackCover.h"
#include "game/screens/raid/shared/raidMusic.h"
#include "game/screens/raid/story/mainChapter.h"
#include "game/screens/raid/story/menus/RaidStoryMenuItemNode.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/orders/HomeOrderReward.h"
#include "game/userdata/raids/RaidStoryBook.h"

namespace korvan {

using namespace engine;

namespace {

// What its first reading will bring to the player as they are now.
std::vector<std::string> describeRewards(const std::string& storyId)
{
    const auto story = RaidStoryMaster::get(storyId);
    HomeOrderReward::List<HomeOrderReward> rewards;
    // An unknown story simply has no rewards.
    for (const std::string& id : story ? story->getCommonRewardMasterIdList() : std::vector<std::string>())
        rewards.push_back(HomeOrderReward::create(id));
    const auto* player = UserData::getInstance();
    auto lines = HomeOrderReward::generateRewardMessageList(
        rewards, static_cast<int>(player->getSC()), static_cast<int>(player->getSC2()));
    // Rewards without a message would otherwise show up as blank lines.
    std::erase(lines, "");
    return lines;
}

bool hasPaid(const JsonPtr& answer)
{
    // One entry marked as gained is enough for the whole answer to count as paid.
    for (json_t* book : json::items(LazyJSON::getArrayByPath(answer.get(), "raid_story_book"))) {
        if (LazyJSON::getBoolByPath(book, "data.is_reward_gained"))
            return true;
    }
    return false;
}

// While the player looks at the list.
void fetchAhead(const std::string& storyId)
{
    if (const auto story = RaidStoryMaster::get(storyId))
        AssetPreloader::preloadUpcoming(filesOf<NovelLayer>(story->getNovelMasterId()));
}

}

void RaidStoryMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    RaidStoryMenuItemNode::getRequiredAssets(files);
    LineMessageNode::getRequiredAssets(files);
    addAssets(files, Resources::Sound::Success01);
    addRaidMusic(files, nullptr);
}

bool RaidStoryMenuLayer::init(
    const AssetToken& granted, const std::string& chapterMasterId, const std::string& sectionMasterId)
{
    if (!AbsMenuLayer::init(granted))
        return false;
    chapterId = chapterMasterId;
    sectionId = sectionMasterId;
    const auto section = RaidStorySectionMaster::get(sectionId);
    // The title needs the section, so a menu for an unknown one fails here.
    if (!section)
        return false;
    visibleRaidStory(false,
        isMainChapter(chapterId)
            ? tableText("raid_story_list_contents_section_title", section->getSection(), section->getTitle())
            : section->getTitle());
    cover = add(BlackCover::create(), ZOrder::MODAL);
    return true;
}

void RaidStoryMenuLayer::initItems()
{
    const auto section = RaidStorySectionMaster::get(sectionId);
    for (const std::string& storyId : section ? section->getStoryMasterIdList() : std::vector<std::string>()) {
        items.push_back(RaidStoryMenuItemNode::create(token, { chapterId, sectionId, storyId }));
        // The first unread story still gets its row, and the list ends with it. Of the stories A,
        // B and C with only A read, the rows are A and B, and B is fetched ahead.
        if (!RaidStoryBook::get(storyId))
            return fetchAhead(storyId);
    }
}

void RaidStoryMenuLayer::updateItemNode(int index, MenuItemNode* item)
{
    static_cast<RaidStoryMenuItemNode*>(item)->updateStoryContents(index);
}

void RaidStoryMenuLayer::dismiss()
{
    // Closing in the middle would take away the cover and the menu that the later steps work on.
    if (!isBusy)
        AbsMenuLayer::dismiss();
}

void RaidStoryMenuLayer::onSelectedItem(int, MenuItemNode* item)
{
    // Sets the flag and reads its old value in one step, so a second tap is dropped while the
    // first is still being handled.
    if (std::exchange(isBusy, true))
        return;
    playSelectSound();
    // The id is copied now, so that the later step does not depend on the row still being there.
    cover->close(
        [this, storyId = static_cast<RaidStoryMenuItemNode*>(item)->getStoryMasterId()] { playStory(storyId); });
}

void RaidStoryMenuLayer::playStory(const std::string& storyId)
{
    const auto story = RaidStoryMaster::get(storyId);
    const auto onFinished = [=, this] {
        // The novel starts music of its own, so that of the raids has to be put back.
        playRaidMusic(token, nullptr);
        // A story already in the book is not reported again, so a repeated reading sends no
        // request and announces nothing.
        if (RaidStoryBook::get(storyId))
            cover->open([this] { finish(""); });
        else
            sendRequest(storyId);
    };
    // The namespace is needed because the method of the same name hides the free function.
    korvan::playStory(*this, ZOrder::DIALOG, story ? story->getNovelMasterId() : "",
        { .onFinished = onFinished, .startsMusic = true }, true);
}

void RaidStoryMenuLayer::sendRequest(const std::string& storyId)
{
    // The rewards are described before the request goes out. Their messages depend on the player's
    // present amounts, which the answer may change.
    const auto onSuccess = [=, this, rewards = describeRewards(storyId)](const JsonPtr& answer) {
        // Done while the cover is still closed, so the player first sees the list with its rows
        // already updated.
        refreshItemNode();
        cover->open([=, this] { announce(hasPaid(answer) ? rewards : Lines(), [=, this] { finish(storyId); }); });
    };
    const auto onFailure = [=, this] {
        cover->open([=, this] {
            // The empty id keeps onRead from running, as the reading was not recorded. The menu is
            // free before the message appears.
            finish("");
            showErrorMessage(storyId);
        });
    };
    RaidRequestUtility request;
    request.setParamRaidStoryMasterId(storyId);
    // The answer may come after the menu has gone, and both callbacks use it.
    request.sendRequest(RaidQueryType::STORY, whileAlive(this, onSuccess), whileAlive(this, onFailure));
}

void RaidStoryMenuLayer::showErrorMessage(const std::string& storyId)
{
    const auto story = RaidStoryMaster::get(storyId);
    CommonDialog::create(token, tableText("raid_story_request_error_message", story ? story->getTitle() : ""))->show();
}

void RaidStoryMenuLayer::announce(const Lines& rewards, Callback onShown)
{
    LineMessageNode::playEach(token, this, nullptr, rewards, std::move(onShown), UIUtil::KEEP_LINE_MESSAGE_DURATION,
        [this] { playEffect(token, Resources::Sound::Success01); });
}

// The id is "" when nothing new was read.
void RaidStoryMenuLayer::finish(const std::string& readStoryId)
{
    // Cleared before the callback, so that a listener that closes this menu is not refused.
    isBusy = false;
    if (!readStoryId.empty())
        callIfSet(onRead, readStoryId);
}

}
