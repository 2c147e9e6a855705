/*
 * Shows the details of one scratch card: a message, a picture, the card with its cells, and a
 * button that leads to a news entry or a web page. All of these hang on the information row that
 * init looks up once, and without it only the background, the layout and the header appear. init
 * sets up the parts one by one, and three of the setUp methods return whether their part has
 * anything to show, which decides if its layout children are visible.
 */
#include "game/screens/gacha/GachaScratchDetailScene.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/master/gacha/ScratchInformationMaster.h"
#include "game/master/gacha/ScratchMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/gacha/scratching/GachaScratchContentNode.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { MESSAGE = 1, MESSAGE_FRAME = 3, PICTURE = 4, CARD = 5, LINK_FRAME = 6, LINK = 8 };
enum Level { LAYOUT_Z = 2, HEADER_Z };

constexpr char NEWS[] = "news";
constexpr char WEB_PAGE[] = "assets-web";
constexpr float BACK_KEY_REST_SECONDS = 0.5f;

// Null when the card has no such row.
std::shared_ptr<ScratchInformationMaster> getInformation(const std::string& scratchMasterId)
{
    return getNamed<ScratchInformationMaster>(ScratchMaster::get(scratchMasterId)->getScratchInformationMasterId());
}

}

void GachaScratchDetailScene::open(const std::string& scratchMasterId)
{
    openScreen<GachaScratchDetailScene>(scratchMasterId);
}

void GachaScratchDetailScene::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    GachaScratchContentNode::getRequiredAssets(files);
    addAssets(files, Resources::Background::Bg0061B, Resources::Layout::LotteryScratchDetail);
}

void GachaScratchDetailScene::getRequiredContentAssets(AssetNames& files, const std::string& scratchMasterId)
{
    GachaScratchContentNode::getRequiredContentAssets(files, scratchMasterId);
    WebViewLayer::getRequiredContentAssets(files);
    if (const auto information = getInformation(scratchMasterId))
        files.insert(information->getPrImagePath());
}

bool GachaScratchDetailScene::init(const AssetToken& granted, const std::string& id)
{
    if (!SceneBase::init(granted))
        return false;
    // Both members have to be set before the setUp methods below, which read them.
    scratchMasterId = id;
    information = getInformation(id);

    addBackdrop(*this, token, Resources::Background::Bg0061B)->setHeaderVisible(false);
    layout = addScreenLayout(*this, token, Resources::Layout::LotteryScratchDetail, LAYOUT_Z);
    addChild(HeaderNode::create(token), HEADER_Z);

    // The setUp call is an argument and so runs first: the tap handler is in place before the
    // button is shown. The button and its frame always appear or vanish together.
    layout->setChildrenVisible({ LINK, LINK_FRAME }, setUpScratchInfoButton());
    layout->setChildrenVisible({ MESSAGE, MESSAGE_FRAME }, setUpMessage());
    layout->setChildrenVisible({ PICTURE }, setUpPrImage());
    setUpScratchState();
    return true;
}

bool GachaScratchDetailScene::setUpScratchInfoButton()
{
    // Any link other than these two hides the button. That is why onScratchInfoButton can take
    // everything that isn't NEWS for a web page, and why it uses information without a null check.
    if (!information || (information->getLink() != NEWS && information->getLink() != WEB_PAGE))
        return false;
    layout->onTap(LINK, [this] { onScratchInfoButton(); });
    return true;
}

bool GachaScratchDetailScene::setUpMessage()
{
    // The closing time is written below the message, so a card without a message shows no closing
    // time either.
    if (!information || information->getMessage().empty())
        return false;
    layout->write(MESSAGE,
        information->getMessage() + "\n"
            + GachaUtil::getCloseAtString(ScratchMaster::get(scratchMasterId)->getDisplayScheduleIds()));
    return true;
}

bool GachaScratchDetailScene::setUpPrImage()
{
    // The order of the conditions matters: the file is loaded only if there is a row with a path.
    // A picture that fails to load gives false as well, which hides the child.
    return information && !information->getPrImagePath().empty()
        && layout->child<Sprite>(PICTURE)->initWithFile(assetPath(token, information->getPrImagePath()));
}

void GachaScratchDetailScene::setUpScratchState()
{
    if (!information)
        return;
    // This card is for looking only. The scene sets no completion callback on it and passes it no
    // taps, but its cells still show what the player has opened so far.
    const auto card = GachaScratchContentNode::create(token, scratchMasterId);
    card->setupScratchCard();
    layout->child(CARD)->addChild(card);
}

// The button itself takes no second tap for a while, and the back key doesn't either.
void GachaScratchDetailScene::onScratchInfoButton()
{
    setIsAndroidBackKeyEnabled(false);
    // A tap turns the back key off at once, and this timer turns it on again half a second later,
    // whatever the opened page does in the meantime.
    scheduleOnce("allowBackKey", BACK_KEY_REST_SECONDS, [this] { setIsAndroidBackKeyEnabled(true); });
    MenuSound::play(MenuSound::DECIDE01);

    if (information->getLink() == NEWS)
        WebViewLayer::showNews(token, information->getNewsId(), WebViewLayer::GACHA_DETAIL);
    else
        WebViewLayer::showPath(token, information->getPath());
}

}
