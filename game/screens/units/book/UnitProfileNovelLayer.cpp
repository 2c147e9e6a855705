/*
 * Shows a unit's stories as rows and handles what a tap or a long press on them opens.
 * setUnitNovel keeps the ids, the callback and the scroll view, and showStories turns them into
 * rows. A tap goes to open, which plays the story or names the conditions that release it. Story,
 * reward dialog and condition dialog all end in onClosedCallback, and a played story rebuilds the
 * rows first.
 */
#include "game/screens/units/book/UnitProfileNovelLayer.h"

#include "game/base/StringResource.h"
#include "game/base/StringUtil.h"
#include "game/base/callIfSet.h"
#include "game/base/translated.h"
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/units/ArtifactMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/UnitNovelPlayer.h"
#include "game/screens/units/UnitNovelRewardConfirmDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

using Names = std::vector<std::string>;

// An id without a row has no name.
template <class Master>
void addNames(Names& names, const std::vector<std::string>& ids, std::string (Master::*getName)() const)
{
    for (const std::string& id : ids) {
        if (const auto row = getNamed<Master>(id))
            names.push_back(translated("「{}」", (*row.*getName)()));
    }
}

}

void UnitProfileNovelLayer::getRequiredAssets(AssetNames& files)
{
    UnitProfileRowsLayer::getRequiredAssets(files);
    UnitNovelPlayer::getRequiredAssets(files);
    UnitNovelRewardConfirmDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
}

void UnitProfileNovelLayer::getRequiredContentAssets(AssetNames& files, const std::vector<std::string>& ids)
{
    // Asked for each id, released or not, because a long press shows the reward of a locked story
    // too.
    for (const std::string& id : ids)
        UnitNovelRewardConfirmDialog::getRequiredContentAssets(files, id);
    UnitNovelPlayer::getRequiredContentAssets(files);
}

bool UnitProfileNovelLayer::init(const AssetToken& granted)
{
    player = add(UnitNovelPlayer::create(granted));
    return UnitProfileRowsLayer::init(granted);
}

void UnitProfileNovelLayer::setUnitNovel(std::vector<std::string> ids, FastScrollView* scroll, Callback onClosed)
{
    // The ids and the scroll view must be in place before showStories reads them back; the
    // callback is read later, at a press.
    storyIds = std::move(ids);
    onClosedCallback = std::move(onClosed);
    setScroll(scroll);
    showStories();
}

void UnitProfileNovelLayer::showStories()
{
    std::vector<Entry> rows;
    for (const Story& story : UnitNovelMaster::getByUnitNovelMasterIds(storyIds)) {
        // Fixed when the rows are built: a row goes on behaving as locked until showStories runs
        // again.
        const bool isReleased = UserSettings::isReleasedUnitNovel(story->getId());
        const auto showReward = [this, story] {
            MenuSound::play(MenuSound::DECIDE01);
            UnitNovelRewardConfirmDialog::create(token, story)->show(onClosedCallback);
        };
        rows.push_back({
            .message = story->getTitle(),
            .isUnlocked = isReleased,
            .onTap = [=, this] { open(story, isReleased); },
            .onLongPress = showReward,
        });
    }
    showIn(getScroll(), std::move(rows));
}

void UnitProfileNovelLayer::open(const Story& story, bool isReleased)
{
    MenuSound::play(MenuSound::DECIDE01);
    if (!isReleased) {
        const auto dialog = CommonDialog::create(token, getReleaseConditionMessage(*story));
        dialog->setDismissedCallback(onClosedCallback);
        return dialog->show();
    }
    const Callback onEnd = whileAlive(this, [this] {
        showStories(); // it may have released others
        callIfSet(onClosedCallback);
    });
    // One callback fills both slots, so the rows are rebuilt and the page is told whichever of
    // them the player calls.
    player->play(story, onEnd, onEnd);
}

// Builds the text key from the kinds of condition present, in a fixed order, and hands over their
// names in that same order. With one unit and two quests the key ends in _unit_quest, the first
// list is the unit, the second has both quests on a line each, and the third is empty. The caller
// must pass a story that has a release condition.
std::string UnitProfileNovelLayer::getReleaseConditionMessage(const UnitNovelMaster& story)
{
    const auto& condition = *story.getReleaseCondition();
    Names owners, quests, stories;
    addNames(owners, condition.unitMasterIds, &UnitMaster::getName);
    addNames(owners, condition.artifactMasterIds, &ArtifactMaster::getName);
    addNames(quests, condition.questMasterIds, &QuestMaster::getName);
    addNames(stories, condition.unitNovelMasterIds, &UnitNovelMaster::getTitle);

    std::string key = "unit_novel_release_condition_message";
    Names lists;
    const auto mention = [&](const char* suffix, const Names& names) {
        key += suffix;
        lists.push_back(StringUtil::join(names, "\n"));
    };
    // Units and artifacts count together, so one of each already makes _units.
    if (!owners.empty())
        mention(owners.size() == 1 ? "_unit" : "_units", owners);
    if (!quests.empty())
        mention("_quest", quests);
    // With no names at all the key still gets a suffix, _novel with an empty list.
    if (!stories.empty() || lists.empty())
        mention("_novel", stories);
    // At most three lists were added, so this only pads: the text is given three values whatever
    // the key.
    lists.resize(3);
    return tableText(key, lists[0], lists[1], lists[2]);
}

}
