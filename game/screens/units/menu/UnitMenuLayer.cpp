/*
 * Builds the menu of the unit lab from a table of rows and opens the screen or short menu behind
 * each. init settles the order of the rows in kinds, and the methods that get a row index go
 * through kinds to reach the table. Locks are asked for again whenever a row is filled, but the
 * order stays as init found it.
 */
#include "game/screens/units/UnitMenuLayer.h"

#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/master/campaigns/EnhanceCampaign.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/decks/RentalUnitScene.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/screens/growth/AbilityUnitSelectScene.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/growth/EvolveComposeScene.h"
#include "game/screens/growth/MultiEvolveTopScene.h"
#include "game/screens/units/ArtifactBoxScene.h"
#include "game/screens/units/ArtifactSellScene.h"
#include "game/screens/units/UnitBoxScene.h"
#include "game/screens/units/UnitSellScene.h"
#include "game/ui/dialogs/refusals.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using Image = Resources::Image;

namespace {

using Kind = UnitMenuLayer::MENU_ITEM;
// The order when everything is unlocked.
constexpr Kind ORDER[] = { Kind::DECK, Kind::RENTAL_UNIT, Kind::ENHANCE, Kind::EVOLVE, Kind::ABILITY,
    Kind::MULTI_EVOLVE, Kind::SELL, Kind::LIST };
// These move behind all the others, in this order, as long as they are locked. Each of them has to
// be in ORDER too, or it would vanish from the menu once unlocked.
constexpr Kind LAST_WHILE_LOCKED[] = { Kind::ABILITY, Kind::MULTI_EVOLVE, Kind::RENTAL_UNIT };

void showEnhanceCampaigns(MenuItemSimpleNode& item)
{
    std::string message;
    for (const auto& campaign : EnhanceCampaign::getValidCampaigns()) {
        // Joins the descriptions with a comma, so two campaigns "A" and "B" give "A, B". Without a
        // campaign the row stays as it is.
        message += (message.empty() ? "" : ", ") + campaign->getDescription();
        item.setScheduleString(campaign->getScheduleIds());
    }
    if (!message.empty())
        item.setCampaignMessage(message);
}

void showRentalNews(MenuItemSimpleNode& item)
{
    if (!UserSettings::isRentalUnitNew())
        return;
    item.setNewSpriteAction();
    item.getNewSprite()->setVisible(true);
}

}

// By kind.
struct UnitMenuLayer::Row {
    const char* title;
    Image icon;
    // A plain function pointer, so the lambdas in ROWS can't capture anything and reach the menu
    // through their argument.
    void (*open)(UnitMenuLayer&);
    // Null means that the row is never locked, as with selling and the list.
    bool (UserData::*isUnlocked)() const = nullptr;
    // Needed wherever isUnlocked is set, since updateSimpleItemNode looks up this text for a
    // locked row.
    const char* lockedText = nullptr;
    // Optional, and called for unlocked rows only.
    void (*decorate)(MenuItemSimpleNode&) = nullptr;
};

// Indexed by the value of MENU_ITEM, so the rows have to stand in the order of that enum, which
// isn't the order on the screen. A new kind needs its row here at the matching place, and an entry
// in ORDER to be seen.
const UnitMenuLayer::Row UnitMenuLayer::ROWS[] = {
    { "menu_labo_deck_2", Image::HomeMenuiconParty, [](auto&) { DeckManager::getInstance()->pushDeckTopScene(); },
        &UserData::isDeckUnlocked, "dialog_modal69.11" },
    { "menu_labo_enhance", Image::HomeMenuiconPowerup,
        [](auto&) { EnhanceManager::getInstance()->showEnhanceTopScene(); }, &UserData::isEnhanceUnlocked,
        "dialog_modal69.12", showEnhanceCampaigns },
    { "menu_labo_evolve", Image::HomeMenuiconEvolve, [](auto&) { openScreen<EvolveComposeScene>(); },
        &UserData::isEvolveUnlocked, "dialog_modal69.13" },
    { "menu_labo_ability", Image::HomeMenuiconAbility, [](auto&) { openScreen<AbilityUnitSelectScene>(); },
        &UserData::isAbilityUnlocked, "dialog_modal69.5" },
    { "menu_labo_sell_common", Image::HomeMenuiconSell, [](auto& menu) { menu.openSellMenu(); } },
    { "menu_labo_list", Image::HomeMenuiconTamashiilist, [](auto& menu) { menu.openListMenu(); } },
    { "menu_labo_multi_evolve", Image::HomeMenuiconMutate, [](auto&) { openScreen<MultiEvolveTopScene>(); },
        &UserData::isMultiEvolveUnlocked, "dialog_modal69.6" },
    { "menu_labo_rental_unit", Image::HomeMenuiconSupport, [](auto& menu) { menu.openRentalUnits(); },
        &UserData::isSupporterAndSpecialQuestUnlocked, "dialog_modal69.9", showRentalNews },
};

void UnitMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    UnitOrganizationTopScene::getRequiredAssets(files);
    RentalUnitScene::getRequiredAssets(files);
    // The titles of the two short menus are included, because openSubMenu creates those menus with
    // this menu's token.
    for (Image title : { Image::ListHeaderBtfLabo, Image::ListHeaderBtfBaikyaku, Image::ListHeaderBtfIchiran })
        files.insert(Resources::getPath(title));
    for (const Row& row : ROWS)
        files.insert(Resources::getPath(row.icon));
}

bool UnitMenuLayer::init(const AssetToken& assets)
{
    // One test serves both passes, once negated, so each kind lands in kinds exactly once. With
    // ability and rental units locked, the result is DECK, ENHANCE, EVOLVE, MULTI_EVOLVE, SELL,
    // LIST, ABILITY, RENTAL_UNIT. This comes before the base's init, so that kinds is complete if
    // that asks for rows.
    auto comesLast = [](Kind kind) { return std::ranges::count(LAST_WHILE_LOCKED, kind) > 0 && !isUnlocked(kind); };
    std::ranges::copy_if(ORDER, std::back_inserter(kinds), std::not_fn(comesLast));
    std::ranges::copy_if(LAST_WHILE_LOCKED, std::back_inserter(kinds), comesLast);

    if (!AbsMenuLayer::init(assets))
        return false;
    setTitleImage(Image::ListHeaderBtfLabo);
    return true;
}

Rect UnitMenuLayer::getBoundingBox(MENU_ITEM kind) const
{
    // Searches by kind because the row's place depends on what was locked at init. A kind that
    // isn't in kinds would give the index after the last row.
    return getBoundingBoxByIndex(static_cast<int>(std::ranges::find(kinds, kind) - kinds.begin()));
}

bool UnitMenuLayer::isUnlocked(MENU_ITEM kind)
{
    return !ROWS[kind].isUnlocked || (UserData::getInstance()->*ROWS[kind].isUnlocked)();
}

void UnitMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* item)
{
    const Row& row = ROWS[kinds[index]];
    item->setIconTitleLabel(tableText(row.title));
    item->setIconSprite(Resources::getPath(row.icon));
    if (!isUnlocked(kinds[index])) {
        item->setLockedMessage(tableText(row.lockedText));
        item->lock();
    } else if (row.decorate) {
        row.decorate(*item);
    }
}

void UnitMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    playSelectSound();
    ROWS[kinds[index]].open(*this);
}

void UnitMenuLayer::openRentalUnits()
{
    // The mark is cleared on the way in, so showRentalNews leaves it off the next time the row is
    // filled.
    if (UserSettings::isRentalUnitNew())
        UserSettings::hideRentalUnitNew();
    openScreen<RentalUnitScene>();
}

void UnitMenuLayer::openSellMenu()
{
    openSubMenu(Image::ListHeaderBtfBaikyaku, getSellSubMenuItems());
}

void UnitMenuLayer::openListMenu()
{
    openSubMenu(Image::ListHeaderBtfIchiran, getListSubMenuItems());
}

std::vector<UnitSubMenuItem> UnitMenuLayer::getSellSubMenuItems()
{
    return {
        { tableText("menu_labo_sell"), [] { openScreen<UnitSellScene>(); } },
        { tableText("menu_labo_sell_artifact"), [] { openScreen<ArtifactSellScene>(); } },
    };
}

std::vector<UnitSubMenuItem> UnitMenuLayer::getListSubMenuItems()
{
    return {
        { tableText("menu_labo_unit_list"), [] { openScreen<UnitBoxScene>(); } },
        { tableText("menu_labo_artifact_list"), [] { openScreen<ArtifactBoxScene>(); } },
    };
}

void UnitMenuLayer::openSubMenu(Image title, std::vector<UnitSubMenuItem> entries)
{
    auto menu = UnitSubMenuLayer::create(token, title);
    menu->setMenuItems(std::move(entries));
    // Opened last, when the menu already has its entries and can count its rows.
    openOver(*menu);
}

}
