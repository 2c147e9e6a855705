/*
 * Leads from one menu to the museum's unit stories and, by any other row, to the unit profiles.
 * The stories and their unread count are collected on entry and again once the story list has been
 * used, so the badge and the list opened from here rest on the same collection.
 */
#include "game/screens/quest/MuseumMenuLayer.h"

#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/screens/quest/menus/MuseumUnitNovelListLayer.h"
#include "game/screens/units/UnitProfileTopScene.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

namespace {

constexpr char PROFILES_SCHEDULE_ID[] = "990002";
constexpr auto TITLE = Resources::Image::ListHeaderBtfMemory;

}

void MuseumMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    MuseumUnitNovelListLayer::getRequiredAssets(files);
    files.insert(Resources::getPath(TITLE));
}

void MuseumMenuLayer::getRequiredContentAssets(AssetNames& files)
{
    // Collected on the spot rather than taken from the stories member, which is filled only by
    // onEnter() and recount().
    MuseumUnitNovelListLayer::getRequiredContentAssets(files, MuseumStories::collect().novels);
}

bool MuseumMenuLayer::init(const AssetToken& newToken)
{
    if (!AbsMenuLayer::init(newToken))
        return false;
    hasProfiles = Schedule::canPlay(std::string(PROFILES_SCHEDULE_ID));
    setTitleImage(TITLE);
    return true;
}

void MuseumMenuLayer::onEnter()
{
    // Collected before the base class enters, so that a row built from then on already has the
    // fresh unread count.
    stories = MuseumStories::collect();
    AbsMenuLayer::onEnter();
}

void MuseumMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* row)
{
    row->setMessage(tableText(index == UNIT_NOVEL ? "menu_unit_novel_title" : "menu_labo_unit_profile"));
    if (index == UNIT_NOVEL)
        row->setBadgeCount(stories.unread);
}

void MuseumMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    playSelectSound();
    if (index == UNIT_NOVEL)
        openStories();
    else
        UnitProfileTopScene::open();
}

void MuseumMenuLayer::openStories()
{
    openScreen(this, filesOf<MuseumUnitNovelListLayer>(stories.novels), [this](const AssetToken& granted) {
        // The list marks its stories as read while it is built, so the count behind the badge is
        // out of date afterwards; recount() collects again and redraws the row.
        openOver(*MuseumUnitNovelListLayer::create(granted, stories.novels), true, [this] { recount(); });
    });
}

void MuseumMenuLayer::recount()
{
    stories = MuseumStories::collect();
    refreshItemNode();
}

}
