/*
 * Draws a scratch card and runs the request that opens one of its cells. The constructor puts up
 * the card's picture and its gloss, while setupScratchCard fills indexNodes and has to run before
 * an answer can find its cell. requestScratch sends the request, onScratched stores the prize in
 * the cell's record, fetches the files for it and hands their local paths to onRevealed, and
 * onFailed leads back to requestScratch with the same index.
 */
#include "game/screens/gacha/scratching/GachaScratchContentNode.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ClippingNode.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/LazyJSON.h"
#include "game/master/gacha/ScratchMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/gacha/scratching/ScratchPrize.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/offerRetry.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/gacha/Scratch.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { UNUSED = 1, FIRST_PLACE = 2, CARD = 66 };

constexpr float GLOSS_SCALE = 2;
constexpr float GLOSS_SECONDS = 0.5f;
constexpr float GLOSS_RATE = 2;
constexpr float GLOSS_PAUSE = 5;
constexpr int GLOSS_OPACITY = 200;
constexpr int GLOSS_END_OPACITY = 100;
constexpr float STENCIL_THRESHOLD = 0.99f;

std::string localPath(const AssetToken& token, const std::string& name)
{
    return assetPath(token, name);
}

}

void GachaScratchContentNode::getRequiredAssets(AssetNames& files)
{
    CommonDialog::getRequiredAssets(files);
    GachaScratchIndexNode::getRequiredAssets(files, GachaScratchIndexNode::FULL);
    addAssets(files, Resources::Layout::LotteryScratchcard, Resources::Image::LotteryScratchcardGloss);
}

void GachaScratchContentNode::getRequiredContentAssets(AssetNames& files, const std::string& scratchMasterId)
{
    // Needs an id that both ScratchMaster and Scratch know, since both results are used directly.
    files.insert(ScratchMaster::get(scratchMasterId)->getLargeBgImagePath());
    GachaScratchIndexNode::getRequiredContentAssets(
        files, Scratch::get(scratchMasterId)->getScratchCard(), GachaScratchIndexNode::FULL);
}

// The parameters are moved from, so loadLayout has to read the member token. That works because
// token is declared before layout and is therefore set first.
GachaScratchContentNode::GachaScratchContentNode(AssetToken granted, std::string id)
    : token(std::move(granted))
    , scratchMasterId(std::move(id))
    , layout(loadLayout(token, Resources::Layout::LotteryScratchcard))
{
    addChild(layout);
    layout->child(UNUSED)->setVisible(false);
    layout->child<Sprite>(CARD)->initWithFile(
        assetPath(token, ScratchMaster::get(scratchMasterId)->getLargeBgImagePath()));
    addGloss();
}

// A light that sweeps over the card every few seconds, within its outline.
void GachaScratchContentNode::addGloss()
{
    auto* card = layout->child<Sprite>(CARD);
    const auto gloss = Sprite::create(assetPath(token, Resources::Image::LotteryScratchcardGloss));
    // Without the gloss picture or the card's texture, the card just stays without a gloss.
    if (!gloss || !card->getTexture())
        return;
    const auto outline = Sprite::create();
    // The card's own texture serves as the stencil. It hangs from its top left corner, and the
    // clip sits at the card's full height, so stencil and card cover each other exactly.
    outline->showWholeTexture(card->getTexture());
    outline->setAnchorPoint({ 0, 1 });
    const auto clip = ClippingNode::create(outline);
    clip->setAlphaThreshold(STENCIL_THRESHOLD);
    clip->setCascadeOpacityEnabled(true);
    clip->setPosition({ 0, card->getContentSize().height });
    card->addChild(clip);

    // The factor 2 matches GLOSS_SCALE and has to change with it. A gloss 100 wide is drawn 200
    // wide from its left edge, so at x = -200 it ends at 0, just outside the card. At the end
    // point its left edge has reached the card's right side.
    const Point start{ -2 * gloss->getContentSize().width, 0 };
    const Point end{ card->getContentSize().width, 0 };
    gloss->setAnchorPoint({ 0, 1 });
    gloss->setScale(GLOSS_SCALE);
    gloss->setPosition(start);
    gloss->setOpacity(GLOSS_OPACITY);
    // One round takes 5.5 seconds: half a second of sweeping while the opacity falls from 200 to
    // 100, then a pause of 5. The gloss goes back to its start and its first opacity only after
    // the pause, ready for the next sweep.
    gloss->runAction(forever(sequence(
        { easeOut(parallel({ moveTo(GLOSS_SECONDS, end), fadeTo(GLOSS_SECONDS, GLOSS_END_OPACITY) }), GLOSS_RATE),
            delay(GLOSS_PAUSE), place(start), fadeTo(0, GLOSS_OPACITY) })));
    clip->addChild(gloss);
}

void GachaScratchContentNode::setupScratchCard()
{
    placeCells(indexNodes, *layout, FIRST_PLACE, scratchMasterId, token, GachaScratchIndexNode::FULL);
}

void GachaScratchContentNode::requestScratch(int index)
{
    MenuSound::play(MenuSound::DECIDE02);
    const auto request = std::make_shared<GameServerRequest>("scratch/open");
    request->addParam("scratch_master_id", scratchMasterId);
    request->addParam("scratch_card_index", index);
    // The answer comes later, when this node may already be gone, so both callbacks are wrapped in
    // whileAlive.
    LoadingLayer::send(request, whileAlive(this, [this](GameServerRequest& answered) { onScratched(answered); }),
        whileAlive(this, [this, index](GameServerRequest& failed) { onFailed(failed, index); }));
}

void GachaScratchContentNode::onScratched(GameServerRequest& answered)
{
    const json_t* results = LazyJSON::getArrayByPath(answered.getResponse().get(), "scratch_result");
    const json_t* result = LazyJSON::getObjectByPath(json_array_get(results, 0), "data");
    // The cast lets one comparison check both ends of the range: -1 turns into a huge number and
    // fails it just as an index past the last cell does. The reveal goes on even then, only
    // without a stored prize.
    const auto index = static_cast<size_t>(LazyJSON::getIntegerByPath(result, "index"));
    const std::string itemId = LazyJSON::getStringByPath(result, "scratch_item_master_id");
    if (index < indexNodes.size())
        indexNodes[index]->getScratchCardAttr()->setScratchItemId(itemId);

    const ScratchPrize prize(itemId);
    // The picked line is kept in a variable, so that the file fetched is also the one handed on.
    const std::string voice = pickLine(prize.getVoiceLines());
    AssetNames files{ prize.getPicture(), prize.getCellPicture(), voice };
    // The paths are made with the token granted for these files, not with the member, which was
    // granted before the prize was known.
    AssetFileUtils::prepareAssets(files, whileAlive(this, [=, this](const AssetToken& granted) {
        if (onRevealed)
            onRevealed({ localPath(granted, prize.getPicture()), prize.getText(), localPath(granted, voice) });
    }));
}

void GachaScratchContentNode::onFailed(GameServerRequest& failed, int index)
{
    const auto retry = whileAlive(this, [this, index] { requestScratch(index); });
    // The errors are copied, because the lambda may run when the failed request is no longer there
    // to ask.
    const auto onHandled = [=, errors = failed.getErrors()](bool) { offerRetry(errors, retry); };
    failed.handleErrors(onHandled, true, false, true);
}

}
