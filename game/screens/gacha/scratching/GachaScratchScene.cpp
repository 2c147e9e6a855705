/*
 * Runs the screen on which the player scratches a card, with state deciding which touches count.
 * While CHOOSING, a first tap selects a cell and a second one on it sends the request and makes
 * the scene BUSY. The answer starts playReveal, which ends in SHOWING_PRIZE, and the next tap
 * clears the prize away. checkScratchCardAfterScratched then returns to CHOOSING, shows a dialog
 * about a reset card, or leaves for the place kept in cameFrom.
 */
#include "game/screens/gacha/GachaScratchScene.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/text/Label.h"
#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/gacha/scratching/GachaScratchContentNode.h"
#include "game/screens/home/HomeMusic.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/followUserData.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/gacha/Scratch.h"
#include "game/userdata/gacha/ScratchLotteryCount.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { COUNT = 1, USUAL_DECORATION = 4, CHANCE_DECORATION = 5, CHANCE_RAIN = 7, CAPTION = 8, CARD = 11 };
// Counts up from -3, so the shade of chance time is at -2 and the rear rain at -1. Both lie over
// the backdrop and under the layout.
enum Level { BACKGROUND_Z = -3, CHANCE_SHADE_Z, CHANCE_RAIN_Z, LAYOUT_Z = 1 };

constexpr int CHANCE_DIMMED = 128;
constexpr float REAR_RAIN_LEAD = 2.5f;
constexpr float SECONDS_BEFORE_LEAVING = 1;

}

bool GachaScratchScene::canReplaceToScratchScene(
    const std::string& gachaMasterId, const std::string& scratchMasterId, GachaUiType uiType)
{
    // An empty id and a player without a count for this card both give null, which the next line
    // turns down before it looks at the card itself.
    const auto count = scratchMasterId.empty() ? nullptr : ScratchLotteryCount::get(scratchMasterId);
    if (!count || Scratch::get(scratchMasterId)->getRestScratchCount() < 1 || isTeaching(TutorialType::GACHA))
        return false;

    // The draw's own number is a limit on the player's count. If it is 3, a count of 3 still
    // passes and 4 doesn't; if it is 0, there is no limit.
    const auto gacha = Gacha2::get(gachaMasterId);
    const auto draw = gacha ? gacha->getContent(uiType) : nullptr;
    // The draw is already counted.
    return draw
        && (draw->getScratchLotteryCount() < 1
            || GachaUtil::getCountOf(uiType, *count) <= draw->getScratchLotteryCount());
}

void GachaScratchScene::replaceRunningScene(const std::string& scratchMasterId, const GachaPlace& from)
{
    openScreen(filesOf<GachaScratchScene>(scratchMasterId), [=](const AssetToken& token) {
        const auto scene = create(token, scratchMasterId);
        // Set only after create has run init, so init can't use cameFrom.
        scene->cameFrom = from;
        Director::getInstance().replaceScene(scene);
    });
}

void GachaScratchScene::push(const std::string& scratchMasterId)
{
    openScreen<GachaScratchScene>(scratchMasterId);
}

void GachaScratchScene::getRequiredAssets(AssetNames& files)
{
    using enum Resources::Sound;
    UIBackgroundNode::getRequiredAssets(files);
    LineMessageNode::getRequiredAssets(files);
    GachaScratchContentNode::getRequiredAssets(files);
    // These sounds and movies belong to the reveal, which plays them with this scene's token and
    // doesn't fetch them itself.
    addAssets(files, Resources::Background::Bg0061, Resources::Music::ChanceTime,
        Resources::Layout::LotteryScratchcardChoice, Resources::QAV::LotteryScratchChanceTime,
        Resources::QAV::LotteryScratch, ScratchOpen, EnvelopeOpen, Cardopen, Success01);
}

void GachaScratchScene::getRequiredContentAssets(AssetNames& files, const std::string& scratchMasterId)
{
    GachaScratchContentNode::getRequiredContentAssets(files, scratchMasterId);
    HomeMusic::getChosenMusicAssets(files);
}

bool GachaScratchScene::init(const AssetToken& granted, const std::string& id)
{
    if (!SceneBase::init(granted))
        return false;
    scratchMasterId = id;
    // The back key stays off on this screen except while the reset dialog is open, so a request or
    // a reveal can't be left halfway.
    setAndroidBackKeyEnabled(false);

    addBackdrop(*this, token, Resources::Background::Bg0061, BACKGROUND_Z)->setHeaderVisible(false);

    layout = addScreenLayout(*this, token, Resources::Layout::LotteryScratchcardChoice, LAYOUT_Z);
    layout->child(CHANCE_DECORATION)->setVisible(false);
    // Outside chance time this text stays at 1. Only showChanceTime makes it follow the scratches
    // that are left.
    layout->write(COUNT, tableText("gacha_Lottery_scratchcard_choice.1", 1));
    layout->write(CAPTION, tableText("gacha_Lottery_scratchcard_choice.8"));

    if (Scratch::get(scratchMasterId)->getIsChanceTime())
        showChanceTime();
    setupScratchCard();
    // The state is tested first, so tapCell, which acts as soon as the finger touches, never runs
    // while a request or a reveal is under way.
    addListener(
        { .onBegan = [this](const Touch& touch) { return state == State::CHOOSING && tapCell(touch.location); } });
    addListener({ .onBegan = [this](const Touch&) { return state == State::SHOWING_PRIZE; },
        .onEnded = [this](const Touch&) { goToNext(); } });
    return true;
}

void GachaScratchScene::showChanceTime()
{
    BgmEngine::getInstance()->playQuickly(assetPath(token, Resources::Music::ChanceTime));
    // Remembered so that replaceScene brings the default music back only if it was replaced here.
    hasChanceTimeMusic = true;
    layout->child(USUAL_DECORATION)->setVisible(false);
    layout->child(CHANCE_DECORATION)->setVisible(true);
    auto* count = layout->child<Label>(COUNT);
    // The callback copies the id and uses nothing of the scene, only the label that it is
    // registered with.
    followUserData(*count, [id = scratchMasterId, count] {
        count->setString(tableText("gacha_Lottery_scratchcard_choice.1", Scratch::get(id)->getRestScratchCount()));
    });

    const auto shade = ColorLayer::create();
    shade->setOpacity(CHANCE_DIMMED);
    addChild(shade, CHANCE_SHADE_Z);
    // The same movie is shown twice, once inside the layout and once behind it, the latter 2.5
    // seconds ahead. If one can't be created, the loop still tries the other.
    for (const bool isInFront : { true, false }) {
        const auto rain = QAVNode::create(assetPath(token, Resources::QAV::LotteryScratchChanceTime));
        if (!rain)
            continue;
        const float x = isInFront ? 0 : ScreenResolution::getOffsetXForSuperWideScreen();
        rain->setPosition({ x, visibleSize().height });
        if (isInFront) {
            layout->child(CHANCE_RAIN)->addChild(rain);
        } else {
            rain->update(REAR_RAIN_LEAD); // in step, each star would hide its twin
            addChild(rain, CHANCE_RAIN_Z);
        }
    }
}

void GachaScratchScene::setupScratchCard()
{
    card = layout->add(GachaScratchContentNode::create(token, scratchMasterId));
    // The CARD child only marks the place: the card is added to the layout beside it and not
    // inside it.
    card->setPosition(layout->child(CARD)->getPosition());
    card->setupScratchCard();
    card->setScratchOpenAPICompletionCallback([this](const RevealedPrize& prize) { playReveal(prize); });
}

bool GachaScratchScene::tapCell(Point location)
{
    const auto& cells = card->getIndexNodes();
    // Where the boxes of two cells overlap, the first in the list gets the tap. A tap on an opened
    // cell is claimed too, though nothing comes of it.
    const auto tapped =
        std::ranges::find_if(cells, [&](const auto& cell) { return cell->getWorldBoundingBox().contains(location); });
    if (tapped != cells.end())
        onCellTapped(**tapped);
    return tapped != cells.end();
}

void GachaScratchScene::onCellTapped(GachaScratchIndexNode& tapped)
{
    if (tapped.getStatus() == ScratchIndexStatus::OPENED)
        return;
    // Has to be read before the loop, which changes the status of the tapped cell.
    const bool isConfirmed = tapped.getStatus() == ScratchIndexStatus::SELECTED;
    // With A selected, a tap on B closes A and selects B. A second tap on B passes false to all
    // cells, so B is back under its plain cover while its request runs.
    for (const auto& cell : card->getIndexNodes())
        cell->setSelected(cell.get() == &tapped && !isConfirmed);
    if (!isConfirmed)
        return MenuSound::play(MenuSound::DECIDE01);
    // Set before the request goes out, so that no further tap can send a second one.
    state = State::BUSY;
    card->requestScratch(tapped.getScratchCardAttr()->getIndex());
}

void GachaScratchScene::checkScratchCardAfterScratched()
{
    const auto scratch = Scratch::get(scratchMasterId);
    const bool mayGoOn = scratch->getRestScratchCount() > 0;
    // A reset is announced even if no scratch is left, and mayGoOn then tells the dialog whether
    // to go on or leave. The state stays BUSY until one of these paths sets it to CHOOSING.
    if (const auto reset = scratch->getScratchCardReset(); reset != ScratchCardResetType::NONE)
        showResetDialog(reset == ScratchCardResetType::ALL_WON, mayGoOn);
    else if (mayGoOn)
        state = State::CHOOSING;
    else
        leaveSoon();
}

void GachaScratchScene::showResetDialog(bool hasWonAll, bool mayGoOn)
{
    const std::string prefix = "gacha_Lottery_scratchcard_reset_";
    const auto dialog =
        CommonDialog::createWithTitle(token, tableText(prefix + (hasWonAll ? "title_congratulations" : "title")),
            tableText(prefix + (hasWonAll ? "message_all_winning" : "message_all")));
    dialog->setBackgroundOpacity(0);
    // The order matters when the player may go on: the reset card's cells are laid out before
    // CHOOSING lets taps reach them.
    dialog->setDismissedCallback([=, this] {
        setAndroidBackKeyEnabled(false);
        if (!mayGoOn)
            return leaveSoon();
        card->setupScratchCard();
        state = State::CHOOSING;
    });
    dialog->show();
    setAndroidBackKeyEnabled(true);
}

void GachaScratchScene::leaveSoon()
{
    // The state is still BUSY during this second, so no tap can start anything before the scene
    // goes.
    runAction(actions::after(SECONDS_BEFORE_LEAVING, [this] { exit(); }));
}

void GachaScratchScene::exit()
{
    // Asked anew with the present time, as chance time may have begun or run out since init. If
    // the message is empty, showLineMessage calls back at once and the scene is left all the same.
    if (Scratch::get(scratchMasterId)->isDuringChanceTime(Time::now()))
        showLineMessage(tableText("gacha_Lottery_scratchcard_chance_time_message"), [this] { replaceScene(); });
    else
        replaceScene();
}

void GachaScratchScene::replaceScene()
{
    if (hasChanceTimeMusic)
        BgmEngine::getInstance()->playDefaultBGM(true);
    returnToGacha(cameFrom);
}

}
