/*
 * Takes a draw from the tap on its button to the movie. SelectedButton checks the boxes and the
 * purse, asks the player where the gacha wants it, and passes the order to sendDrawRequest. The
 * answer reaches onSpendSuccess, which makes the envelopes and the way back and starts the movie.
 * isGachaProcess shuts out further taps from the request on; a failure clears it, a success leaves
 * it set. A subclass must have set header before the first draw, because locking the screen uses
 * it.
 */
#include "game/screens/gacha/drawing/DrawingScene.h"

#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/limitOfDraws.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/gacha/GachaConfirmDialog.h"
#include "game/screens/gacha/GachaMovieScene.h"
#include "game/screens/gacha/GachaNextSceneParameters.h"
#include "game/screens/gacha/SpendUnit.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/screens/units/ArtifactBoxExceedsMaxDialog.h"
#include "game/screens/units/UnitBoxExceedsMaxDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/gacha/Envelope.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

using enum GachaSpendUnit;

namespace {

// Units are looked at before artifacts, and the first full box ends the check, so at most one
// dialog appears. What counts is what the boxes hold now, not how much the draw will add: where
// the limit comes to 100, a player with 99 units may still draw ten. HC and tickets count as paid,
// which limitOfDraws takes into account.
bool checkRoom(const AssetToken& token, GachaSpendUnit paidWith)
{
    const UserData* player = UserData::getInstance();
    const bool isPaid = paidWith == HC || paidWith == TICKET;
    if (player->getUnitBoxSize() >= limitOfDraws(player->getLimitOfHoldingUnits(), isPaid)) {
        UnitBoxExceedsMaxDialog::create(token)->show();
        return false;
    }
    if (std::ssize(player->getArtifactBox()) >= limitOfDraws(player->getLimitOfHoldingArtifacts(), isPaid)) {
        ArtifactBoxExceedsMaxDialog::create()->show();
        return false;
    }
    return true;
}

// The name of the parameter tells the server the currency: a price of 300 goes out as "hc" or as
// "ring" with the same number. Kinds that aren't listed go out as "sc2".
const char* getPriceKey(GachaSpendUnit paidWith)
{
    switch (paidWith) {
    case HC: return "hc";
    case TICKET: return "ticket";
    case RING: return "ring";
    default: return "sc2";
    }
}

const char* getDetailKey(const GachaContent& draw)
{
    return draw.getType() == GachaType::COMBINATION ? "combination_gacha_id" : "simple_gacha_id";
}

std::shared_ptr<GameServerRequest> buildRequest(const DrawOrder& order)
{
    auto request = std::make_shared<GameServerRequest>("gacha/v2");
    request->addParam("id", order.gacha->getID());
    request->addParam("acquirement_number", order.count);
    request->addParam(getPriceKey(order.draw->getSpendUnit()), order.price);
    request->addParam(getDetailKey(*order.draw), order.draw->getID());
    request->addParam("ui_type", order.draw->getUiType() == GachaUiType::SINGLE ? "single" : "multiple");
    if (order.bringsScratches)
        request->addParam("scratch_master_id", order.draw->getScratchMasterId());
    return request;
}

// HC is reported as one item bought at the whole price, so ten draws for 50 count as 1 at 50. For
// tickets the price is the number used. Other currencies aren't reported.
void reportSpending(const DrawOrder& order)
{
    if (order.draw->getSpendUnit() == HC)
        TDCCItem::onPurchase(order.draw->getID(), 1, order.price);
    else if (order.draw->getSpendUnit() == TICKET)
        TDCCItem::onUse(order.draw->getID(), order.price);
}

}

// The confirmation, the shop and the shortage message open with the scene's own token, so their
// files are asked for together with the scene's.
void DrawingScene::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    ShopTierDialog::getRequiredAssets(files);
    GachaConfirmDialog::getRequiredAssets(files);
}

void DrawingScene::SelectedButton(const DrawOrder& order)
{
    if (isGachaProcess)
        return;
    // A lesson skips both the question and the checks of boxes and purse.
    const bool mustAsk = order.gacha->getEnableConfirmDialog() && !isTeaching(TutorialType::GACHA);
    if (!isTeaching(TutorialType::GACHA) && !checkOrder(order))
        return MenuSound::play(MenuSound::DECIDE01);
    // DECIDE02 sounds only when the draw starts at once; a question or a refusal sounds DECIDE01.
    MenuSound::play(mustAsk ? MenuSound::DECIDE01 : MenuSound::DECIDE02);
    if (!mustAsk)
        return sendDrawRequest(order);

    const auto dialog = GachaConfirmDialog::create(token);
    dialog->setGachaInfo(*order.gacha, *order.draw, order.price, order.count);
    // The lambda holds its own copy of the order, because the caller's may be gone when the player
    // answers.
    dialog->setYesCallback(dialog->dismissAfter(whileAlive(this, [=, this] { sendDrawRequest(order); })));
    dialog->show();
}

// Room comes before money, so a player who lacks both hears only of the box. A price equal to the
// holding passes: 300 is enough for 300, 299 isn't. Too little always gives false, even for rings
// and tickets, where no message appears.
bool DrawingScene::checkOrder(const DrawOrder& order)
{
    if (!checkRoom(token, order.draw->getSpendUnit()))
        return false;
    const long holding = SpendUnit(*order.draw).getHolding();
    if (order.price > holding)
        showCoinIsNotEnough(order, holding);
    return order.price <= holding;
}

// The buttons of the other currencies can't be pressed then.
void DrawingScene::showCoinIsNotEnough(const DrawOrder& order, long holding)
{
    const GachaSpendUnit unit = order.draw->getSpendUnit();
    if (unit != SC2 && unit != HC)
        return;
    const char* key = unit == SC2 ? "gacha_scNotEnoughMessageFormat" : "gacha_hcNotEnoughMessageFormat";
    const auto dialog = CommonDialog::create(token, tableText(key, order.price, holding));
    // For HC, the OK button leads on to the shop.
    if (unit == HC)
        dialog->setOkCallback(dialog->dismissAfter(whileAlive(this, [this] { showPurchase(); })));
    dialog->show();
}

void DrawingScene::showPurchase()
{
    const auto shop = ShopTierDialog::create(token);
    // This hangs on the closing of the shop, not on a purchase, so an override must cope with an
    // unchanged purse.
    shop->setDismissedCallback(whileAlive(this, [this] { onPocketChanged(); }));
    shop->show();
}

// The flag, the back key and the header change together. A path that ends a draw but stays on this
// screen has to call this with false, or the player is stuck.
void DrawingScene::setIsGachaProcess(bool isDrawing)
{
    isGachaProcess = isDrawing;
    setAndroidBackKeyEnabled(!isDrawing);
    header->setButtonsEnabled(!isDrawing);
}

// A lesson's draw is on the house, so nobody has asked whether to pay. It travels with the progress that it makes.
void DrawingScene::sendDrawRequest(const DrawOrder& order)
{
    // Locked before anything is sent, so that a second tap during the wait can't order another
    // draw.
    setIsGachaProcess(true);
    if (isTeaching(TutorialType::GACHA)) {
        const std::string gachaId = order.gacha->getTutorial() ? order.gacha->getID() : "";
        const auto onAnswered = [=, this](const std::shared_ptr<HttpRequest>& answered) {
            // The cast isn't checked at run time: it relies on sendTutorialAPI answering with a
            // GameServerRequest.
            onSpendSuccess(order, static_cast<GameServerRequest&>(*answered));
        };
        return sendTutorialAPI(gachaId, getDetailKey(*order.draw), order.draw->getID(), onAnswered, true);
    }
    const auto onSuccess = [=, this](GameServerRequest& answered) {
        reportSpending(order);
        onSpendSuccess(order, answered);
    };
    const auto onFailure = [=, this](GameServerRequest& failed) {
        // The screen is unlocked before the errors are handled. onRefused follows afterwards,
        // whatever the handler's bool says.
        setIsGachaProcess(false);
        failed.handleErrors(whileAlive(this, [=, this](bool) { onRefused(order.gacha->getID()); }));
    };
    LoadingLayer::send(buildRequest(order), whileAlive(this, onSuccess), whileAlive(this, onFailure));
}

// onDrawn runs before getWayBack, so a way back can build on what onDrawn has changed. The gacha,
// the kind of draw and the extra reward are written over whatever the subclass filled in.
void DrawingScene::onSpendSuccess(const DrawOrder& order, GameServerRequest& answered)
{
    onDrawn();
    json_t* answer = answered.getResponse().get();
    const auto next = std::make_shared<GachaNextSceneParameters>(getWayBack());
    next->setGachaMasterId(order.gacha->getID());
    if (next->getRingShopId().empty()) // a ring shop has no stamp cards
        next->setScratchMasterId(order.draw->getScratchMasterId());
    next->setUiType(order.draw->getUiType());
    next->setExtraRewardId(LazyJSON::getStringByPath(answer, "extra_reward_id"));
    GachaMovieScene::play(Envelope::createList(LazyJSON::getArrayByPath(answer, "envelopes")), next);
}

}
