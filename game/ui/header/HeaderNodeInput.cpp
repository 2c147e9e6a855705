/*
 * Decides what a press on the header does. Presses come either from buttons wired through onTap or
 * from a finger lifted over the hc or stamina area, which endTouch passes straight to the same
 * handlers. Back, home, refresh and close first ask the screen's override and act on their own
 * only if it returns false, while the shop and ticket handlers ask takeShopTap whether the tap
 * counts. The status panel is up between beginTouch and endTouch.
 */
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/master/shops/MonthlyTicketMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/DoubleTapCover.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/header/HomeStatusNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/shop/MonthlyTicket.h"

namespace korvan {

using namespace engine;

namespace {

constexpr char TICKET_OFFER_PAGE[] = "web/html/premiumpass/premiumpass.html";

// False when the header is to do its own. By value, since a handler may replace itself.
bool runOverride(HeaderNode::Override handler)
{
    // An empty handler counts as one that returned false, so the header's own action follows.
    return handler && handler();
}

void popRunningScene()
{
    SceneBase* scene = SceneBase::getRunning();
    if (!scene)
        return Director::getInstance().popScene();
    scene->playPopAnimation([] { Director::getInstance().popScene(); });
}

void prepareTicketPage(const std::function<void(AssetToken)>& show)
{
    // The page may need the web view as well as the ticket dialog, so the names of both are
    // gathered before `show` gets its token.
    AssetNames files;
    WebViewLayer::getRequiredAssets(files);
    openers::addMonthlyTicketDialogAssets(files);
    openScreen(files, show);
}

void showPageOfHeldTicket(const AssetToken& token)
{
    // The ticket is looked up at the moment of the tap. With no ticket, no master or an empty
    // detail path, nothing opens.
    auto ticket = UserData::getInstance()->getLatestMonthlyTicket(Time::now());
    auto master = ticket ? getNamed<MonthlyTicketMaster>(ticket->getAmenityLabel()) : nullptr;
    if (master && !master->getDetailPath().empty())
        WebViewLayer::showPath(token, master->getDetailPath());
}

}

void HeaderNode::onTap(Button* button, void (HeaderNode::*handler)())
{
    // The mode is read at each tap, not when the button is wired, so a later setCurrencyMode takes
    // effect without new handlers.
    button->addTapHandler(whileAlive(this, [this, handler] {
        if (currencyMode != RESULT)
            (this->*handler)();
    }));
}

bool HeaderNode::isScreenMoving() const
{
    // Looks only at actions on the direct parent. A header without a parent counts as still.
    return getParent() && getParent()->getNumberOfRunningActions() > 0;
}

void HeaderNode::onBackButtonClicked()
{
    if (isScreenMoving())
        return;
    MenuSound::play(MenuSound::CANCEL);
    if (!runOverride(backOverride))
        popRunningScene();
    // A second tap isn't meant for the page below.
    else if (Scene* scene = runningScene())
        DoubleTapCover::lay(*scene);
}

void HeaderNode::onHomeButtonClicked()
{
    if (isScreenMoving())
        return;
    MenuSound::play(MenuSound::CANCEL);
    if (!runOverride(homeOverride))
        openers::returnToHome();
}

void HeaderNode::onRefreshButtonClicked()
{
    MenuSound::play(MenuSound::DECIDE01);
    if (!runOverride(refreshOverride))
        openers::returnToHome();
}

void HeaderNode::onCloseButtonClicked()
{
    MenuSound::play(MenuSound::CANCEL);
    // The answer is dropped because close has no action of its own to fall back on.
    runOverride(closeOverride);
}

// Plays the sound, unless the tap counts for nothing.
bool HeaderNode::takeShopTap() const
{
    // Only a header that is a direct child of the running scene is held back by the home layer.
    bool isOnHome = getParent() == runningScene() && openers::isHomeSceneRunning();
    // RESULT is tested here as well as in onTap, because endTouch calls the handlers without going
    // through a button.
    if (currencyMode == RESULT || (isOnHome && !openers::isHomeLayerTouchable()))
        return false;
    MenuSound::play(MenuSound::DECIDE01);
    return true;
}

void HeaderNode::onHcButtonClicked()
{
    // A touch on the area bypasses the button, so a disabled one must be asked here, and before
    // takeShopTap, which plays the sound.
    if (getInfoHcButton()->isEnabled() && takeShopTap())
        openers::openShopTierDialog();
}

void HeaderNode::onStaminaButtonClicked()
{
    if (!getInfoStaminaButton()->isEnabled() || !takeShopTap())
        return;
    // The callback also turns live updates back on, even if the header was showing fixed values.
    openers::openStaminaRecoverDialog(whileAlive(this, [this] { showLatestInfo(); }));
}

void HeaderNode::onMonthlyTicketEnabledPressed()
{
    if (takeShopTap())
        prepareTicketPage(showPageOfHeldTicket);
}

void HeaderNode::onMonthlyTicketDisabledPressed()
{
    if (takeShopTap())
        prepareTicketPage([](AssetToken granted) { WebViewLayer::showPath(granted, TICKET_OFFER_PAGE); });
}

bool HeaderNode::beginTouch(Point location)
{
    if (!isVisible() || !getUserInfoNode()->isVisible())
        return false;
    // These areas are tried before the name, so where they overlap no panel appears.
    if (userInfo.isIn(UserInfoBlock::HC_AREA, location) || userInfo.isIn(UserInfoBlock::STAMINA_AREA, location))
        return true;
    if (!needShowUserInfoStatus || !userInfo.isIn(UserInfoBlock::NAME_AREA, location))
        return false;

    if (statusPanel) {
        // The parent is switched together with the panel, since hideStatusPanel hides both and a
        // visible panel under a hidden parent stays unseen.
        statusPanel->getParent()->setVisible(true);
        MenuSound::play(MenuSound::DECIDE01);
        statusPanel->show();
    }
    return true;
}

void HeaderNode::endTouch(Point location)
{
    // Comes before the visibility check, so that a header hidden in mid-touch doesn't leave the
    // panel up.
    hideStatusPanel();
    if (!isVisible() || !getUserInfoNode()->isVisible())
        return;
    if (userInfo.isIn(UserInfoBlock::HC_AREA, location))
        onHcButtonClicked();
    else if (userInfo.isIn(UserInfoBlock::STAMINA_AREA, location))
        onStaminaButtonClicked();
}

void HeaderNode::hideStatusPanel()
{
    if (!statusPanel)
        return;
    statusPanel->getParent()->setVisible(false);
    statusPanel->hide();
}

}
