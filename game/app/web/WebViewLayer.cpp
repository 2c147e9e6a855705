/*
 * Shows a web page in the host's view and draws the frame around it. The address, referrer and
 * form body must be set before show(), which builds the backdrop, opens the page and starts the
 * updates. Layers share the one host view through pageOwner: opening a page claims it, and only
 * the owner may take it down. While a higher layer is in front, update() gives the view up, and it
 * reopens the page later. Leaving closes the view first and then dismisses the layer.
 */
#include "game/app/web/WebViewLayer.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/web/WebPages.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {

enum Z { BACKDROP, HEADER_GROUND = 3, HEADER };
constexpr int HEADER_HEIGHT = static_cast<int>(HeaderNode::HEIGHT);

constexpr const char* BACKDROP_LAYOUT = "ui/webview/backdrop.textures/backdrop.json.txt";
enum BackdropTag { SHEET = 1, ADDRESS, CLOSE };

// The host has one web view. A layer that goes late must not close the page of its successor.
const WebViewLayer* pageOwner = nullptr;

// The bands that stay free on both sides of a very wide display.
int getSideMargin()
{
    if (!ScreenResolution::isSuperWideScreen())
        return 0;
    // With an offset of 100 and a left margin of 40, 60 remain free on each side.
    return static_cast<int>(ScreenResolution::getOffsetXForSuperWideScreen())
        - ScreenResolution::getSuperWideScreenMarginLeft();
}

// The anchor is the sprite's lower left corner, so its height is taken off to bring its upper edge
// to the top: on a screen 720 high, a sprite of 80 stands at 640.
Ref<Sprite> createAlongTop(const AssetToken& token, Resources::Image image, int left)
{
    auto sprite = AssetFileUtils::getSprite(token, Resources::getPath(image));
    sprite->setAnchorPoint({ 0, 0 });
    sprite->setPosition({ static_cast<float>(left), visibleSize().height - sprite->getContentSize().height });
    return sprite;
}

}

Ref<WebViewLayer> WebViewLayer::showPage(const AssetToken& token, ContentType type, ReferrerType from)
{
    auto page = create(token);
    page->setContentType(type, from);
    page->show();
    return page;
}

Ref<WebViewLayer> WebViewLayer::showNews(const AssetToken& token, const std::string& id, ReferrerType from)
{
    auto page = create(token);
    page->setNewsDetailUrl(id, from);
    page->show();
    return page;
}

Ref<WebViewLayer> WebViewLayer::showPath(const AssetToken& token, const std::string& path)
{
    auto page = create(token);
    page->setUrl(GameServerRequest::getCloudfrontEndpoint() + path);
    page->show();
    return page;
}

void WebViewLayer::showMaintenance(const std::string& address)
{
    auto page = create(nullptr);
    page->setUrl(address);
    // Set before the page shows, so that closing it leads to the title. A later leaveFor would
    // replace this callback.
    page->setOnDismissedCallback([] { openers::returnToTitle(); });
    page->show();
}

void WebViewLayer::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Image::WebviewHeaderLogo));
    files.insert(Resources::getPath(Resources::Image::WebviewHeaderBg));
    files.insert(BACKDROP_LAYOUT);
    CommonDialog::getRequiredAssets(files);
}

void WebViewLayer::getRequiredContentAssets(AssetNames& files)
{
    for (const auto& voices : UnitVoiceMaster::getAll())
        UnitVoiceEngine::getRequiredContentAssetsByPath(files, voices->getGachaAcquirements());
}

// Only the header is built here. The backdrop writes the address and so has to wait for show().
// Until a page is chosen, the address is the blank one.
bool WebViewLayer::init(const AssetToken& assetToken)
{
    if (!ModalLayer::init())
        return false;
    token = assetToken;
    url = webPages::BLANK;
    buildHeader();
    return true;
}

// Without this, pageOwner could go on pointing at a destroyed layer, and its page would stay on
// the screen.
WebViewLayer::~WebViewLayer()
{
    close();
}

void WebViewLayer::setContentType(ContentType type, ReferrerType from)
{
    url = webPages::getUrl(type);
    referrer = from;
}

void WebViewLayer::setNewsDetailUrl(const std::string& informationId, ReferrerType from)
{
    url = webPages::getNewsDetailUrl(informationId);
    referrer = from;
}

void WebViewLayer::show()
{
    ModalLayer::show();
    buildBackdrop();
    openPage();
    scheduleUpdate();
}

// Runs on the first show and again on each return to the front. The callbacks are registered every
// time, because close() has released them. A return loads the page from its address anew, and a
// form is posted again.
void WebViewLayer::openPage()
{
    WebView* view = WebView::getInstance();
    pageOwner = this;
    view->setPageErrorCallback(whileAlive(this, [this] { onPageError(); }), this);
    const auto runCommand = [this](const std::string& address) {
        // The page can still send a command while the layer is on its way out; such a command is
        // dropped.
        if (!isDismissing)
            openers::runPageCommand(*this, address);
    };
    view->setNativeBridgeCallback(whileAlive(this, runCommand), this);

    // The top margin leaves the header uncovered, or its close button would lie beneath the page.
    const WebView::Margins margins{ .top = HEADER_HEIGHT, .left = getSideMargin(), .right = getSideMargin() };
    if (isPost)
        view->post(url, body, margins, webPages::getRequestHeaders(referrer));
    else
        view->show(url, margins, webPages::getRequestHeaders(referrer));
}

// The host's view lies over all that the game draws. Whatever covers this layer could be neither seen nor answered.
// The page comes back when the layer is in front again, and so never takes the view from a newer one.
void WebViewLayer::update(float)
{
    const SceneBase* scene = SceneBase::getRunning();
    const Node* top = scene ? scene->getTopBackableLayer() : nullptr;
    // Three cases: a higher layer takes the view away; no layer on top, or this one, brings it
    // back; another layer at the same height or lower changes nothing. The exchange clears the
    // flag as it reads it, so the page opens once and not on every frame. After a plain close()
    // the flag is false and the page stays away.
    if (top && top->getLocalZOrder() > getLocalZOrder())
        makeWay();
    else if ((!top || top == this) && std::exchange(hasMadeWay, false))
        openPage();
}

void WebViewLayer::onExit()
{
    ModalLayer::onExit();
    makeWay();
}

void WebViewLayer::makeWay()
{
    if (pageOwner != this)
        return;
    // close() clears hasMadeWay, so the flag can be set only after it.
    close();
    hasMadeWay = true;
}

// The callbacks of this layer go in any case, but the view goes only if the layer still owns it.
// When layer B has opened its page over that of A, closing A leaves B's page up. A second call
// finds no ownership and dismisses nothing.
void WebViewLayer::close()
{
    hasMadeWay = false;
    WebView::getInstance()->releaseCallbacks(this);
    if (pageOwner != this)
        return;
    pageOwner = nullptr;
    WebView::getInstance()->dismiss();
}

// The dialog opens from the main queue, some time after the call, so the layer may have begun to
// leave by then; the check inside covers that. Closing the dialog dismisses the layer as well.
void WebViewLayer::showPageErrorDialog()
{
    mainQueue().async(whileAlive(this, [this] {
        if (isDismissing)
            return;
        auto dialog = CommonDialog::create(token, tableText("dialog_error_masterdata_needs_restart"));
        dialog->setDismissedCallback(whileAlive(this, [this] { dismiss(); }));
        dialog->show(getZOrder() + 1);
    }));
}

void WebViewLayer::buildHeader()
{
    newsHeader = add(HeaderNode::create(token), HEADER);
    newsHeader->setBackVisibility(false);
    newsHeader->setHomeVisibility(false);
    newsHeader->setCloseVisibility(true);
    newsHeader->setOnCloseButtonClicked([this] {
        leave();
        return true;
    });

    // The ground starts at the screen's left edge, while the logo moves in by the side margin to
    // line up with the page.
    headerImage = add(createAlongTop(token, Resources::Image::WebviewHeaderBg, 0), HEADER_GROUND);
    addChild(createAlongTop(token, Resources::Image::WebviewHeaderLogo, getSideMargin()), HEADER);
}

// What lies under the host's view: seen until the page is up, and for good where the host has no view of its own.
void WebViewLayer::buildBackdrop()
{
    auto backdrop = LayoutLoader::getInstance()->loadFromJson(token, BACKDROP_LAYOUT);
    backdrop->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    addChild(backdrop, BACKDROP);

    Node* sheet = backdrop->child(SHEET);
    // The sheet covers the same area as the host's view: the full width less both margins, and the
    // height less the header.
    sheet->setContentSize({ visibleSize().width - 2.f * getSideMargin(), visibleSize().height - HEADER_HEIGHT });
    // The sheet's position counts from the backdrop, which is itself shifted. With a margin of 60
    // and a backdrop at 100, the sheet goes to -40 and so appears at 60 on the screen.
    sheet->setPositionX(getSideMargin() - backdrop->getPositionX());
    // The query is cut off. Without a "?", find gives npos and substr keeps the whole address.
    backdrop->write(ADDRESS, url.substr(0, url.find('?')));
    backdrop->onTap(CLOSE, [this] {
        MenuSound::play(MenuSound::CANCEL);
        leave();
    });
}

// The page has to go first, since it would cover the dialog. close() also clears hasMadeWay, so
// update() does not reopen the failed page.
void WebViewLayer::onPageError()
{
    close();
    showPageErrorDialog();
}

void WebViewLayer::leave()
{
    close();
    dismiss();
}

// The callback must be in place before the dismissal starts.
void WebViewLayer::leaveFor(Callback followUp)
{
    setOnDismissedCallback(std::move(followUp));
    leave();
}

}
