/*
 * Shows the bikes on sale as pages of a carousel, with one block of details that is filled again
 * for the page on view. update() compares the carousel with shownIndex: the details fade out when
 * the page moves, refresh() fills them while they are invisible, and they fade in again. Taps on
 * the part or on the buy button are refused during such a turn. A purchase passes the gem check,
 * the confirm dialog and, for a bike already owned, a second question before BikeShopUtil::buy().
 * Without items there is no carousel and no update.
 */
#include "game/screens/garage/shop/BikeShopSetLayer.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/garage/parts/BikePartsDetailDialog.h"
#include "game/screens/garage/placeBike.h"
#include "game/screens/garage/shop/BikeShopSetConfirmDialog.h"
#include "game/screens/garage/shop/BikeShopUtil.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/scroll/PagerNode.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/LabelColor.h"
#include "game/ui/widgets/showText.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/bikes/BikeShopItem.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

using namespace engine;
using SellType = BikeShopProductMaster::SellType;

namespace {

enum Tag {
    CAROUSEL = 1,
    PAGER = 15,
    BIKE_GROUND = 16,
    LOWER_GROUND = 19,
    UPPER_GROUND = 20,
    NEXT = 36,
    PREVIOUS = 37,
    DETAILS = 50,
    EMPTY = 51,
};

enum DetailTag {
    NEWS = 1,
    SKIN_DESCRIPTION = 3,
    TIME_FRAME = 5,
    ICON = 7,
    DISCOUNT = 10,
    PRICE = 12,
    BUY = 14,
    DISCOUNT_FRAME = 18,
    CAUTION = 22,
    CAUTION_FRAME = 24,
    PARTS_SKILL = 30,
    PARTS_NAME = 31,
    SKIN_PICTURE = 33,
    PARTS_PICTURE = 35,
    SKIN_NAME = 38,
    TIME_LEFT = 40,
};

constexpr int PAGE_BIKE = 7;
constexpr float FADE_SECONDS = 0.2f;
constexpr int FADE = 1;
constexpr char CLOCK[] = "clock";

// Drops each item that lacks a skin, main parts, a product or a bike set. The other functions here
// use all four without a check, so whatever fills the items has to go through this filter.
std::vector<BikeShopSetLayer::Item> listItems()
{
    auto items = UserData::getInstance()->getBikeShopItemList();
    std::erase_if(items, [](const auto& item) {
        const auto product = item->getBikeShopProductMaster();
        return !item->getBikeSkinMaster() || !item->getBikeMainPartsMaster() || !product || !product->getBikeSet();
    });
    return items;
}

// A daily product ends when the first of its schedules that is open now closes; other products
// carry their own time. With no open schedule the result is 0, which lies in the past, so the time
// left is hidden.
long getDueTime(const BikeShopItem& item)
{
    const auto product = item.getBikeShopProductMaster();
    if (product->getSellType() != SellType::PARTS_DAILY)
        return item.getDueTimestamp();
    for (const std::string& id : product->getScheduleIds()) {
        if (Schedule::canPlay(id))
            return Schedule::get(id)->getCloseAt();
    }
    return 0;
}

// What is tapped there does nothing once the page moves, and a finger often slips a little. The caution is for reading.
bool isFixed(Node& details, Point place)
{
    // A hidden part doesn't count: without a caution, a swipe may start where its frame would be.
    return std::ranges::any_of(std::array{ BUY, PARTS_PICTURE, CAUTION_FRAME }, [&](int tag) {
        const Node* part = childOf(&details, tag);
        return part->isVisible() && part->getWorldBoundingBox().contains(place);
    });
}

// The questions keep the set that they are about.

void buy(const AssetToken& token, const BikeShopSetLayer::Item& item, int price)
{
    // The price is the one that the player agreed to, handed through the dialogs and not read
    // again. The count isn't sent for a set.
    BikeShopUtil::buy(token,
        { .item = item,
            .isSet = true,
            .price = price,
            .count = 1,
            .title = tableText("bike_shop_purchased_bike_set.title"),
            .message = tableText("bike_shop_purchased_bike_set.message", item->getBikeSkinMaster()->getName(),
                item->getBikeMainPartsMaster()->getName()) });
}

// A bike counts as owned only if one and the same bike has both this skin and these main parts.
// For a set of skin 5 and parts 9, a bike with skin 5 and parts 8 doesn't count, nor do two bikes
// with one of them each. A bike without a skin is passed over before its id is read.
void askIfOwned(const AssetToken& token, const BikeShopSetLayer::Item& item, int price)
{
    const auto skin = item->getBikeSkinMaster();
    const auto parts = item->getBikeMainPartsMaster();
    const bool isOwned = std::ranges::any_of(UserData::getInstance()->getBikeBoxList(), [&](const auto& bike) {
        const auto& worn = bike->getBikeSkinMaster();
        return worn && worn->getId() == skin->getId() && bike->getBikeMainParts()->getMasterId() == parts->getId();
    });
    if (!isOwned)
        return buy(token, item, price);

    // Played only on this path, because the direct purchase above plays a sound of its own.
    MenuSound::play(MenuSound::DECIDE01);
    const auto question = CommonDialog::createYesNo(token, tableText("bike_shop_purchase_confirm_bike_set.title"),
        tableText("bike_shop_purchase_confirm_bike_set.message", skin->getName(), parts->getName()));
    // The callback runs after this function has returned, so it captures copies of the token, the
    // item and the price.
    question->setYesCallback(question->dismissAfter([=] { buy(token, item, price); }));
    question->show();
}

}

void BikeShopSetLayer::getRequiredAssets(AssetNames& files)
{
    BikeDisplayNode::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    BikeShopSetConfirmDialog::getRequiredAssets(files);
    PagerNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::ShopBikeset, Resources::Layout::ShopBikesetContents);
}

void BikeShopSetLayer::getRequiredContentAssets(AssetNames& files)
{
    for (const auto& item : listItems()) {
        BikeDisplayNode::getRequiredContentAssets(files, item->getBikeSkinMaster());
        BikePartsThumbnailNode::getRequiredContentAssets(files, item->getBikeSkinMaster());
        BikePartsThumbnailNode::getRequiredContentAssets(files, item->getBikeMainPartsMaster());
        const auto set = item->getBikeShopProductMaster()->getBikeSet();
        for (const std::string& path :
            { set->getIconPath(), set->getBgImageBikePath(), set->getBgImageLowerPath(), set->getBgImageUpperPath() }) {
            files.insert(path);
        }
    }
}

bool BikeShopSetLayer::init(const AssetToken& granted)
{
    token = granted;
    items = listItems();
    layout = loadLayout(token, Resources::Layout::ShopBikeset);
    addChild(layout);
    details = layout->child(DETAILS);
    // Without this the fade of the details would not reach the nodes inside them.
    details->forEachInSubtree([](Node& part) { part.setCascadeOpacityEnabled(true); });
    layout->write(EMPTY, tableText("bike_shop_no_bike_set"));
    layout->child(EMPTY)->setVisible(items.empty());
    layout->setChildrenVisible({ DETAILS, PAGER, BIKE_GROUND }, !items.empty());
    layout->setChildrenVisible({ PREVIOUS, NEXT }, items.size() > 1);
    // From here on the carousel stays null, and neither the clock nor update() is scheduled.
    // onResumed() and refresh() can still be called from outside, hence their own checks.
    if (items.empty())
        return true;

    addPages();
    childOf<Button>(details, BUY)->addTapHandler([this] { onPurchaseClicked(); });
    BikeShopUtil::setUpNewsButton(token, *childOf<Button>(details, NEWS));
    schedule(CLOCK, 1, [this] { updateDueTimeStamp(); });
    // Sets shownIndex, which is -1 until now. The clock, the buy button and update() all rely on
    // it as a valid index into items, so this has to come after addPages() and before any of them
    // runs.
    refresh();
    scheduleUpdate();
    return true;
}

void BikeShopSetLayer::addPages()
{
    carousel = childOf<CyclicHorizontalScroll>(layout->child(PAGER), CAROUSEL);
    const std::string& featured = BikeGarageManager::getInstance()->getFeaturedShopItemId();
    for (int index = 0; index < std::ssize(items); ++index) {
        const auto page = loadLayout(token, Resources::Layout::ShopBikesetContents);
        auto* bike = placeBike(*page->child(PAGE_BIKE), token, items[index]->getBikeSkinMaster());
        bike->setQavVisiblity(true, true, true, true); // its smoke belongs to its look
        // The page gets the index of its item, which is why the carousel's current index can be
        // used directly on items.
        carousel->addChildWithIndex(page, index);
        // One of three quarters of the carousel's height stands in the middle, and a taller one lower.
        page->setAnchorPoint({ 0.5f, 2 * page->getContentSize().height / carousel->getContentSize().height - 1 });
        // If the featured item isn't on sale, no first page is chosen here.
        if (items[index]->getId() == featured)
            carousel->setFirstViewIndex(index);
    }
    carousel->setIsCyclic(items.size() > 1);
    // Lists the touches that must not turn the page: those on a lone page, those while the other
    // tab is open, and those on a part of the details that is there to be tapped or read.
    carousel->setOnTouchBegin([this](const Touch& touch) {
        return items.size() < 2 || !isVisibleInTree() || isFixed(*details, touch.location);
    });
    carousel->setArrows(layout->child(PREVIOUS), layout->child(NEXT));
    for (const int arrow : { PREVIOUS, NEXT })
        layout->child<Button>(arrow)->setZoomOnTouchDown(false);
}

void BikeShopSetLayer::onResumed()
{
    // There is no carousel when nothing is on sale.
    if (carousel)
        carousel->goCurrentNode();
}

// The old details fade out as soon as the page moves, and those of the new page in once the finger is gone. So do the
// rays behind the bike.
void BikeShopSetLayer::update(float)
{
    // Stands before the early return so that the rays follow the details through every step of a
    // fade.
    layout->child(BIKE_GROUND)->setOpacity(details->getOpacity());
    // The index covers turns without a finger, such as those by the arrows.
    const bool isLeaving = carousel->isDragged() || carousel->getCurrentNodeIndex() != shownIndex;
    // Visible details wait for the page to leave; faded ones wait until the finger is gone and the
    // fade has ended. On a swipe from page 0 to 1 the drag starts the fade out. After 0.2 seconds
    // and the release, refresh() sets shownIndex to 1 and the fade in begins. A new drag during
    // that fade in turns it round at once.
    if (isFadedOut ? carousel->isDragged() || details->getActionByTag(FADE) : !isLeaving)
        return;
    // isFadedOut still holds the old state here, so the contents change only while they are
    // invisible. This also brings shownIndex up to date, without which the next frame would fade
    // them out again.
    if (isFadedOut)
        refresh();
    isFadedOut = !isFadedOut;
    // Both directions share one tag, so a fade still running is replaced and doesn't work against
    // the new one.
    details->stopActionByTag(FADE);
    details->runAction(isFadedOut ? actions::fadeOut(FADE_SECONDS) : actions::fadeIn(FADE_SECONDS), FADE);
}

bool BikeShopSetLayer::isTurning() const
{
    // The carousel's own movement isn't enough: after it has stopped, the details and the price
    // may still be those of the set before until the fades are through.
    return carousel->isMoving() || isFadedOut || details->getActionByTag(FADE);
}

// Also called from the scene after a purchase, when the same set may have a new price. The index
// is read first because all that follows depends on it.
void BikeShopSetLayer::refresh()
{
    if (items.empty())
        return;
    shownIndex = carousel->getCurrentNodeIndex();
    showBackground(items[shownIndex]);
    showDetails(items[shownIndex]);
    updateDueTimeStamp();
}

// A set may bring backgrounds of its own. Only the plain one turns.
void BikeShopSetLayer::showBackground(const Item& item)
{
    const auto set = item->getBikeShopProductMaster()->getBikeSet();
    const std::string upper = set->getBgImageUpperPath();
    const std::string lower = set->getBgImageLowerPath();
    const std::string behindBike = set->getBgImageBikePath();
    showGround(UPPER_GROUND, upper);
    showGround(LOWER_GROUND, lower);
    showGround(BIKE_GROUND, behindBike);

    Node* rays = layout->child(BIKE_GROUND);
    const bool isPlain = upper.empty() && lower.empty() && behindBike.empty();
    // A set with only an upper or a lower picture of its own shows nothing behind the bike, as the
    // plain rays would not belong to it.
    rays->setVisible(isPlain || !behindBike.empty());
    if (!isPlain) {
        // The rays may have been turning for the set before; a picture of the set's own has to
        // stand upright.
        rays->stopAllActions();
        rays->setRotation(0);
    } else if (rays->getNumberOfRunningActions() == 0) {
        // Started only when nothing runs yet, or each refresh would add another rotation to the
        // one under way.
        UIUtil::runRotate(rays);
    }
}

// As large as the layout's own picture, which is back for a set without one.
void BikeShopSetLayer::showGround(int tag, const std::string& path)
{
    auto* ground = layout->child<Sprite>(tag);
    // Only the first call for a tag sees the layout's own picture and size. try_emplace keeps that
    // first entry, so later calls get it back although the sprite shows another set's picture by
    // then.
    const Ground own{ ground->getFrame(), ground->getBoundingBox().size };
    const auto& [picture, size] = layoutGrounds.try_emplace(tag, own).first->second;
    ground->setFrame(path.empty() ? picture : AssetFileUtils::getSprite(token, path)->getFrame());
    // Read after the frame has changed, so it is the new picture's size. If the layout's picture
    // was 640 wide and this one is 320, the scale becomes 2. The lower limit of 1 prevents a
    // division by zero for an empty picture.
    const Size shown = ground->getContentSize();
    ground->setScale(size.width / std::max(shown.width, 1.0f), size.height / std::max(shown.height, 1.0f));
}

void BikeShopSetLayer::showDetails(const Item& item)
{
    const auto product = item->getBikeShopProductMaster();
    const auto set = product->getBikeSet();
    const auto skin = item->getBikeSkinMaster();
    const PartsInfo parts = PartsInfo::forSale(item->getBikeMainPartsMaster());
    const auto label = [this](int tag) { return childOf<Label>(details, tag); };
    write(SKIN_NAME, tableText("bike_shop_shop_bikeset.38", skin->getName()), set->getSkinTitleFontColor());
    write(SKIN_DESCRIPTION, tableText("bike_shop_shop_bikeset.3", skin->getDescription()),
        set->getSkinDescriptionFontColor());
    write(PARTS_NAME, tableText("bike_shop_shop_bikeset.29", parts.name), set->getPartsTitleFontColor());
    write(PARTS_SKILL, tableText("bike_shop_shop_bikeset.31", parts.describeSkill(1)),
        set->getPartsDescriptionFontColor());

    UIUtil::fixScaleToNode(childOf(details, SKIN_PICTURE), BikePartsThumbnailNode::create(token, skin));
    auto picture = BikePartsThumbnailNode::create(token, parts.thumbnail);
    picture->setLevelVisiblity(false);
    // The callback keeps its own copy of the parts, so it opens those that its picture shows.
    // During a turn a tap does nothing.
    picture->setPressedCallback([this, parts](int) {
        if (isVisibleInTree() && !isTurning())
            BikePartsDetailDialog::open(parts, false);
    });
    UIUtil::fixScaleToNode(childOf(details, PARTS_PICTURE), picture);
    fitPictureIn(childOf(details, ICON), token, set->getIconPath());

    // The price depends on how often this set has been bought. It is kept in the member so that
    // the dialog and the request use the number shown here.
    const BikeShopPrice offer(set->getPriceList(), UserData::getInstance()->getBikeShopSetCount(product->getId()));
    price = offer.price;
    label(PRICE)->setString(tableText("bike_shop_shop_bikeset.26", price));
    // The first purchase has a text of its own. After that the text names the coming purchase:
    // with one bought, it speaks of the second.
    const std::string discount = !offer.isDiscounted() ? ""
        : offer.boughtCount < 1 ? tableText("bike_shop_shop_bikeset.6.first", offer.getDiscountRate())
                                : tableText("bike_shop_shop_bikeset.6", offer.boughtCount + 1, offer.getDiscountRate());
    showTextUnlessEmpty(label(DISCOUNT), discount);
    childOf(details, DISCOUNT_FRAME)->setVisible(offer.isDiscounted());
    const std::string caution = set->getCautionDescription();
    showTextUnlessEmpty(label(CAUTION), caution.empty() ? "" : tableText("bike_shop_shop_bikeset.22", caution));
    childOf(details, CAUTION_FRAME)->setVisible(!caution.empty());
}

// In the layout's colour unless the set brings one of its own.
void BikeShopSetLayer::write(int tag, const std::string& text, const std::string& color)
{
    // Only the length and the first character are checked, so an empty text or "#fff" leaves the
    // layout's colour.
    const bool isColor = color.size() == std::string_view("#rrggbb").size() && color.starts_with('#');
    auto* label = childOf<Label>(details, tag);
    // Remembered at the first call for each label, before another set's colour can replace it.
    const Color ofLayout = layoutColors.try_emplace(tag, label->getColor()).first->second;
    label->setString(text);
    label->setColor(isColor ? LabelColor::colorFromString(color) : ofLayout);
}

void BikeShopSetLayer::updateDueTimeStamp()
{
    // Goes by the set in the details, not by the carousel's current page, so that the time fits
    // the other texts during a turn.
    const BikeShopRestTime rest(getDueTime(*items[shownIndex]));
    childOf(details, TIME_FRAME)->setVisible(rest.restSeconds >= 1);
    // From one day on only the days are shown, and below that a clock: 3725 seconds give 01, 02
    // and 05. This also keeps the hours under 24, since rest.hours includes those of whole days.
    const std::string text = rest.restSeconds < 1 ? ""
        : rest.days >= 1                          ? tableText("bike_shop_shop_bikeset.40", rest.days)
                         : tableText("bike_shop_shop_bikeset.40.daily", fmt::format("{:02}", rest.hours),
                               fmt::format("{:02}", rest.minutes), fmt::format("{:02}", rest.seconds));
    showTextUnlessEmpty(childOf<Label>(details, TIME_LEFT), text);
}

void BikeShopSetLayer::onPurchaseClicked()
{
    if (!isVisibleInTree() || isTurning())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // checkGems() has already told the player when it returns false.
    if (!BikeShopUtil::checkGems(token, price))
        return;
    const auto dialog = BikeShopSetConfirmDialog::create(token, items[shownIndex], price);
    // Holds the item and price of this moment, since refresh() may change shownIndex and price
    // while the dialog is open.
    dialog->setYesCallback(
        [assets = token, item = items[shownIndex], total = price] { askIfOwned(assets, item, total); });
    dialog->show();
}

}
