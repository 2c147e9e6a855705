/*
 * Shows the scratch card of one gacha in a layout that belongs to the screen, and marks the page's
 * draws that bring scratches. Each call of show clears what the last gacha left, then puts up the
 * card and picks one of two states: chance time, with a countdown renewed every second, or the
 * plain state with title and closing time. When the countdown runs out, it leads into the plain
 * state by itself. The countdown, the final state and the touch test all read scratchMasterId, so
 * show sets it before any of them.
 */
#include "game/screens/gacha/top/GachaScratchStatus.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/timeline/QAVNode.h"
#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/gacha/ScratchInformationMaster.h"
#include "game/master/gacha/ScratchMaster.h"
#include "game/screens/gacha/GachaScratchDetailScene.h"
#include "game/screens/gacha/scratching/GachaScratchStateMini.h"
#include "game/screens/gacha/top/GachaContentNode.h"
#include "game/title/MaintenanceManager.h"
#include "game/ui/widgets/showText.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/gacha/Scratch.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    BADGE_4 = 5,
    BADGE_3 = 8,
    BADGE_2 = 9,
    CHANCE_FRAME = 10,
    COUNTDOWN = 11,
    CHANCE_CAPTION = 13,
    CHANCE_GROUND = 14,
    CLOSING_TIME = 15,
    TITLE = 17,
    CARD = 18,
    RAIN = 21,
};

constexpr float CARD_SCALE = 0.8f;
constexpr float RAIN_SCALE = 0.24f; // from the width of a screen to that of the card
constexpr char CLOCK[] = "clock";

// Whether a draw of that kind still brings the player scratches.
bool canScratch(const std::shared_ptr<GachaContent>& draw)
{
    // The gacha may lack this kind of draw, and a draw may have no card; both count as no
    // scratches.
    if (!draw || draw->getScratchMasterId().empty())
        return false;
    const auto card = ScratchMaster::get(draw->getScratchMasterId());
    // A card with an empty ID counts as missing. The tests run from left to right, so the schedule
    // and the scratches left are asked only for a card that is there.
    return !card->getID().empty() && Schedule::canPlay(card->getDisplayScheduleIds())
        && GachaUtil::hasScratchesLeft(draw);
}

// Else the card has no page of its own.
bool hasInformation(const std::string& scratchMasterId)
{
    const std::string id = ScratchMaster::get(scratchMasterId)->getScratchInformationMasterId();
    return !ScratchInformationMaster::get(id)->getID().empty();
}

Ref<Action> blinkSlowly()
{
    using namespace actions;
    // One round takes 1.8 seconds: 0.2 to appear, 1.2 in full view, 0.2 to vanish and 0.2 unseen.
    // It begins with the fade in, so the node has to start at opacity 0.
    return forever(sequence({ easeOut(fadeIn(0.2f), 2.5f), delay(1.2f), easeIn(fadeOut(0.2f), 2.5f), delay(0.2f) }));
}

}

void GachaScratchStatus::getRequiredAssets(AssetNames& files)
{
    GachaScratchStateMini::getRequiredAssets(files);
    addAssets(files, Resources::QAV::LotteryScratchChanceTime);
}

void GachaScratchStatus::getRequiredContentAssets(AssetNames& files, const Gacha2& gacha)
{
    const std::string id = getScratchMasterId(gacha);
    if (id.empty())
        return;
    GachaScratchStateMini::getRequiredContentAssets(files, id);
    files.insert(ScratchMaster::get(id)->getTitleImagePath());
    files.merge(filesOf<GachaScratchDetailScene>(id));
}

std::string GachaScratchStatus::getScratchMasterId(const Gacha2& gacha)
{
    // The single draw is asked first, so its card wins when both have one: "a" for the single and
    // "b" for the multiple draw gives "a".
    for (const auto& draw : { gacha.getSingleGacha(), gacha.getMultipleGacha() }) {
        if (draw && !draw->getScratchMasterId().empty())
            return draw->getScratchMasterId();
    }
    return "";
}

GachaScratchStatus::GachaScratchStatus(AssetToken granted, LayoutLoaderNode& screen)
    : token(std::move(granted))
    , layout(screen)
{
    if (const auto rain = QAVNode::create(assetPath(token, Resources::QAV::LotteryScratchChanceTime))) {
        rain->setScale(RAIN_SCALE);
        layout.child(RAIN)->addChild(rain);
    }
}

void GachaScratchStatus::show(const Gacha2& gacha, GachaContentNode& page)
{
    // Clearing comes first because the same nodes serve one gacha after another. A clock still
    // running from the last one would go on writing into the layout.
    hideCard();
    const bool bySingle = canScratch(gacha.getSingleGacha());
    const bool byMultiple = canScratch(gacha.getMultipleGacha());
    // Both marks are set before the way out below, so the page also loses marks that no longer
    // hold, and gets its marks even when the card itself is held back by maintenance.
    page.setScratchSingleVisibility(bySingle);
    page.setScratchMultipleVisibility(byMultiple);
    if ((!bySingle && !byMultiple) || MaintenanceManager::getInstance()->isThisGachaUnderMaintenance(gacha.getID()))
        return;

    scratchMasterId = getScratchMasterId(gacha);
    showCard();
    if (Scratch::get(scratchMasterId)->isDuringChanceTime(Time::now()))
        showChanceTime(ScratchMaster::get(scratchMasterId)->getScratchCountDuringChanceTime());
    else
        endChanceTime();
}

void GachaScratchStatus::hideCard()
{
    unschedule(CLOCK);
    // The holder is emptied here, so that showCard, which only adds, leaves a single card in it.
    layout.child(CARD)->removeAllChildren();
    layout.hideChildren({ CARD, TITLE, CLOSING_TIME, RAIN, CHANCE_FRAME, CHANCE_CAPTION, CHANCE_GROUND, COUNTDOWN,
        BADGE_2, BADGE_3, BADGE_4 });
}

bool GachaScratchStatus::isCardAt(Point location) const
{
    const Node* holder = layout.child(CARD);
    // Visibility is tested first because scratchMasterId keeps the last card's ID after the card
    // is hidden. A card without a page of its own takes no touches.
    return holder->isVisible() && hasInformation(scratchMasterId) && holder->getWorldBoundingBox().contains(location);
}

void GachaScratchStatus::showCard()
{
    const auto card = GachaScratchStateMini::create(token, scratchMasterId);
    card->setUp();
    card->setScratchInfoVisibility(hasInformation(scratchMasterId));
    Node* holder = layout.child(CARD);
    // The holder takes the card's size because isCardAt tests the holder's box. With the scale of
    // 0.8, a card 200 wide can be touched over 160 of the layout's units.
    holder->setContentSize(card->getContentSize());
    holder->setScale(CARD_SCALE);
    holder->addChild(card);
    holder->setVisible(true);
}

void GachaScratchStatus::showChanceTime(int scratches)
{
    layout.setChildrenVisible({ RAIN, CHANCE_FRAME, CHANCE_CAPTION, CHANCE_GROUND, COUNTDOWN }, true);
    // Only the badge for exactly this count lights up; any count but 2, 3 or 4 shows none.
    for (const auto& [tag, count] : { std::pair(BADGE_2, 2), std::pair(BADGE_3, 3), std::pair(BADGE_4, 4) }) {
        if (count != scratches)
            continue;
        Node* badge = layout.child(tag);
        badge->setVisible(true);
        // Hiding a badge doesn't end its blinking, so an earlier round is stopped here. Otherwise
        // two of them would work on the same opacity.
        badge->stopAllActions();
        badge->setOpacity(0);
        badge->runAction(blinkSlowly());
    }
    // Called once directly, so that the label is filled without waiting for the clock's first
    // tick.
    countDown();
    schedule(CLOCK, 1, [this] { countDown(); });
}

// It also passes while the phone sleeps or another screen is open.
void GachaScratchStatus::countDown()
{
    const long secondsLeft = Scratch::get(scratchMasterId)->getRestChanceTimeLimit(Time::now());
    if (secondsLeft < 1)
        return endChanceTime();
    const auto twoDigits = [](long number) { return fmt::format("{:02}", number); };
    // With 125 seconds left the two parts are "02" and "05". Minutes don't roll over into hours:
    // 3725 seconds give "62" and "05".
    layout.write(COUNTDOWN,
        tableText(
            "menu_quest_scheduled_time", twoDigits(secondsLeft / Time::MINUTE), twoDigits(secondsLeft % Time::MINUTE)));
}

// Without it, there is room for the card's title.
void GachaScratchStatus::endChanceTime()
{
    // This is reached both from show, for a card outside chance time, and from countDown when the
    // time is up. In the second case the clock and the chance time's nodes are still there and
    // have to go.
    unschedule(CLOCK);
    layout.hideChildren({ RAIN, CHANCE_FRAME, CHANCE_CAPTION, CHANCE_GROUND, COUNTDOWN, BADGE_2, BADGE_3, BADGE_4 });
    const auto master = ScratchMaster::get(scratchMasterId);
    // What initWithFile returns decides the visibility, so the title stays hidden when its picture
    // can't be loaded.
    layout.child(TITLE)->setVisible(
        layout.child<Sprite>(TITLE)->initWithFile(assetPath(token, master->getTitleImagePath())));
    showTextUnlessEmpty(
        layout.child<Label>(CLOSING_TIME), GachaUtil::getCloseAtString(master->getDisplayScheduleIds()));
}

}
