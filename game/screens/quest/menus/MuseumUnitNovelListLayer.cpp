/*
 * Lists the museum's stories, plays the tapped one and shows the rewards of a long-pressed one.
 * Building the rows also marks their stories as read, so the row itself has to remember that its
 * story was new. The dismiss flag serves as a lock: beginReading() takes it, and the callbacks of
 * the player and the dialog give it back. After a story goOn() prepares the assets of the stories
 * that are left, and listAgain() rebuilds the rows under the new token before it unlocks.
 */
#include "game/screens/quest/menus/MuseumUnitNovelListLayer.h"

#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/screens/quest/MuseumStories.h"
#include "game/screens/units/UnitNovelPlayer.h"
#include "game/screens/units/UnitNovelRewardConfirmDialog.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

constexpr auto TITLE = Resources::Image::ListHeaderBtfTamashiStory;

}

void MuseumUnitNovelListLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    UnitNovelPlayer::getRequiredAssets(files);
    UnitNovelRewardConfirmDialog::getRequiredAssets(files);
    files.insert(Resources::getPath(TITLE));
}

void MuseumUnitNovelListLayer::getRequiredContentAssets(AssetNames& files, const Stories& stories)
{
    for (const Story& story : stories) {
        files.insert(story->getThumbnailImagePath());
        UnitNovelRewardConfirmDialog::getRequiredContentAssets(files, story->getId());
    }
    UnitNovelPlayer::getRequiredContentAssets(files);
}

bool MuseumUnitNovelListLayer::init(const AssetToken& newToken, const Stories& stories)
{
    if (!AbsMenuLayer::init(newToken))
        return false;
    setTitleImage(TITLE);
    unitNovelPlayer = add(UnitNovelPlayer::create(token));
    unitNovelPlayer->setIsMuseumPlayback(true);
    setupMenuItems(stories);
    return true;
}

// The rows

void MuseumUnitNovelListLayer::setupMenuItems(Stories stories)
{
    // The negated order puts the highest one first, and equal orders fall back to the ascending
    // id: orders 5, 9, 5 with ids 1, 2, 3 come out as ids 2, 1, 3. The parameter is a copy, so the
    // caller's list keeps its own order.
    std::ranges::stable_sort(stories, [](const Story& left, const Story& right) {
        return std::pair(-left->getNotPlayOrder(), left->getId())
            < std::pair(-right->getNotPlayOrder(), right->getId());
    });
    rows.clear();
    for (const Story& story : stories) {
        // The status must be read before it is overwritten below, or no row would be new. When the
        // list is rebuilt after a story, the rows that were new before find READ and lose their
        // mark; only stories listed for the first time carry it.
        const bool isNew = UserSettings::getUnitNovelReleaseStatus(story->getId()) < UnitNovelReleaseStatusType::READ;
        if (isNew)
            UserSettings::setUnitNovelReleaseStatus(story->getId(), UnitNovelReleaseStatusType::READ);
        rows.push_back({ story, isNew });
    }
    setNoItemLabel(rows.empty() ? tableText("menu_no_story_message_01") : "");
}

void MuseumUnitNovelListLayer::onEnter()
{
    AbsMenuLayer::onEnter();
    if (!rows.empty())
        setHelpMessage(tableText("unit_novel_long_press_help"));
}

void MuseumUnitNovelListLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* row)
{
    const auto& [story, isNew] = rows[index];
    row->setIconTitleLabel(story->getTitle());
    row->setIconSprite(story->getThumbnailImagePath());
    row->setUnitNovelNewSpriteVisible(isNew);
}

// Reading. Until a story or its rewards are off the screen, the list answers nothing and stays.

bool MuseumUnitNovelListLayer::beginReading()
{
    // A tap or a long press that comes while the list is busy ends here, without even a sound.
    if (!getDissmissEnabled())
        return false;
    playSelectSound();
    setDissmissEnabled(false);
    return true;
}

void MuseumUnitNovelListLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    const Story story = rows[index].story;
    // goOn() keeps the lock until listAgain() has the new rows, while the other callback unlocks
    // at once and leaves the rows as they are.
    if (beginReading())
        unitNovelPlayer->play(
            story, whileAlive(this, [this] { goOn(); }), whileAlive(this, [this] { setDissmissEnabled(true); }));
}

bool MuseumUnitNovelListLayer::onLongPressedSimpleItem(int index, MenuItemSimpleNode*)
{
    const Story story = rows[index].story;
    if (beginReading())
        UnitNovelRewardConfirmDialog::create(token, story)->show(whileAlive(this, [this] {
            setDissmissEnabled(true);
        }));
    return true;
}

// Reading one story may release others. Some that count as newly released may have been listed before.
void MuseumUnitNovelListLayer::goOn()
{
    // The result is dropped on purpose: the next rows come from a full collection, not from the
    // newly released stories alone.
    UserData::getInstance()->popNewReleaseUnitNovelMasters();
    const Stories left = MuseumStories::collect().novels;

    AssetNames files;
    getRequiredAssets(files);
    getRequiredContentAssets(files, left);
    AssetFileUtils::prepareAssets(
        files, whileAlive(this, [this, left](const AssetToken& granted) { listAgain(granted, left); }));
}

// The list stays where it was scrolled to.
void MuseumUnitNovelListLayer::listAgain(const AssetToken& granted, const Stories& stories)
{
    token = granted;
    setupMenuItems(stories);
    setDissmissEnabled(true);
    if (rows.empty())
        return dismiss();
    // Off the stage the token and the rows are already up to date; only the redraw and the
    // scrolling are left out.
    if (!isOnStage())
        return;

    // Read before the refresh, which rebuilds the row nodes and may move the layer.
    const float position = getScroll()->getScrollLayer()->getPositionY();
    refreshItemNode();
    setHelpMessage(tableText("unit_novel_long_press_help"));
    const float lowest = getScroll()->getContentSize().height - getScroll()->getScrollSize().height;
    // Valid positions run from a negative lowest value up to 0. A content height of 600 and a
    // scroll height of 1000 give -400, so an old position of -500 becomes -400. If the rows now
    // take only 300, lowest is 300, and std::min makes it 0, because std::clamp needs its lower
    // bound not to exceed the upper one.
    getScroll()->scrollToPoint({ 0, std::clamp(position, std::min(lowest, 0.f), 0.f) }, false);
}

}
