/*
 * Assembles a header from loaded layouts and keeps its amounts, player details and ticket time up
 * to date. init builds the parts before it calls setCurrencyMode, which already shows and hides
 * nodes in them. The mode picks the purses visible in the main bar and whether the user info is
 * shown, and the callback given to followUserData draws both from the user data. The monthly
 * ticket is apart from this: it has its own timer and stays hidden until it is given a position.
 */
#include "game/ui/header/HeaderNode.h"

#include "engine/actions/Actions.h"
#include "game/assets/AutoAsset.h"
#include "game/base/CurrencyUtil.h"
#include "game/ui/ScreenLayoutUtil.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/followUserData.h"
#include "game/ui/header/HomeStatusNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/shop/MonthlyTicket.h"

namespace korvan {

using namespace engine;

namespace {

enum Z { BACKGROUND_Z = -1, USER_INFO_Z = 1, MAIN_Z = 2, TITLE_Z = 2, TICKET_Z = 3, STATUS_Z = 3 };
enum StatusTag { STATUS_HOLDER = 1001, STATUS_PANEL = 1002 };

// An amount in the main bar, with its backing and its icon.
struct Purse {
    // The three fields are tags of children of the main bar; `amount` is the label that show
    // writes to, not a sum.
    int base;
    int icon;
    int amount;
};

constexpr Purse SINGLE{ 5, 2, 3 };
constexpr Purse RINGS{ 24, 21, 22 };
constexpr Purse PAID{ 26, 11, 12 };
constexpr Purse FIRST_OF_TWO{ 17, 14, 15 };
constexpr Purse SECOND_OF_TWO{ 20, 18, 10 };

constexpr float FADE_SECONDS = 0.5f;
constexpr int DISABLED_OPACITY = 128;

void hide(LayoutLoaderNode& bar, const Purse& purse)
{
    bar.hideChildren({ purse.base, purse.icon, purse.amount });
}

void show(LayoutLoaderNode& bar, const Purse& purse, const std::string& amount)
{
    bar.setChildrenVisible({ purse.base, purse.icon, purse.amount }, true);
    bar.write(purse.amount, amount);
}

}

void HeaderNode::getRequiredAssets(AssetNames& files)
{
    using enum Resources::Layout;
    // These are the layouts that the setUp methods load; one that is added there belongs in this
    // list too.
    for (auto layout : { HeaderParts, HeaderPartsMenu, HomePremium })
        files.insert(Resources::getPath(layout));
    HomeStatusNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
}

bool HeaderNode::init(const AssetToken& grant)
{
    token = grant;
    setCascadeOpacityEnabled(true);
    setUpStatusPanel();
    setUpUserInfoNode(USER_INFO_Z);
    setUpParts(MAIN_Z);
    setUpMonthlyTicket(TICKET_Z);
    setCurrencyMode(NONE);
    return true;
}

void HeaderNode::setUpStatusPanel()
{
    if (!token)
        return;

    auto panel = HomeStatusNode::create(token);
    auto holder = Node::create();
    holder->setContentSize(panel->getNode()->getContentSize());
    // Half the screen less half the panel centres it: a panel 400 wide on a screen of 1000 starts
    // at x 300.
    holder->setPosition(visibleSize().center() - holder->getContentSize().center());
    holder->setVisible(false);
    statusPanel = holder->add(panel, 1, STATUS_PANEL);
    addChild(holder, STATUS_Z, STATUS_HOLDER);
}

void HeaderNode::setUpUserInfoNode(int z)
{
    userInfo = UserInfoBlock(loadLayout(token, Resources::Layout::HeaderPartsMenu));
    addAtTop(getUserInfoNode(), z);
    getInfoStaminaLabel()->setCascadeOpacityEnabled(true);
    addListener({
        .onBegan = [this](const Touch& touch) { return beginTouch(touch.location); },
        .onEnded = [this](const Touch& touch) { endTouch(touch.location); },
        .onCancelled = [this](const Touch&) { hideStatusPanel(); },
    });
}

void HeaderNode::setUpParts(int z)
{
    addAtTop(mainNode = loadLayout(token, Resources::Layout::HeaderParts), z);
    getCloseButton()->setPositionX(
        getCloseButton()->getPositionX() + ScreenResolution::getSuperWideScreenMarginRight());
    mainNode->hideChildren({ CLOSE, REFRESH });
    setBackVisibility(true);

    // Both back buttons share one handler; showBack decides which of them is offered.
    onTap(getBackButton(), &HeaderNode::onBackButtonClicked);
    onTap(getBackStoryButton(), &HeaderNode::onBackButtonClicked);
    onTap(getHomeButton(), &HeaderNode::onHomeButtonClicked);
    onTap(getRefreshButton(), &HeaderNode::onRefreshButtonClicked);
    onTap(getCloseButton(), &HeaderNode::onCloseButtonClicked);
}

void HeaderNode::setUpMonthlyTicket(int z)
{
    monthlyTicketNode = add(loadLayout(token, Resources::Layout::HomePremium), z);
    monthlyTicketNode->setVisible(false);
    onTap(getMonthlyTicketEnabledButton(), &HeaderNode::onMonthlyTicketEnabledPressed);
    onTap(getMonthlyTicketDisabledButton(), &HeaderNode::onMonthlyTicketDisabledPressed);
    // It ticks while the ticket is hidden too, and updateMonthlyTicketTime then returns at once.
    schedule("updateMonthlyTicketTime", 1, [this] { updateMonthlyTicketTime(); });
}

void HeaderNode::addAtTop(Ref<Node> node, int z)
{
    ScreenLayoutUtil::setPositionToAnchorPoint(node, { 0.5, 1 });
    addChild(node, z);
}

void HeaderNode::setCurrencyMode(CurrencyMode mode)
{
    currencyMode = mode;
    getUserInfoNode()->setVisible(mode == RESULT || mode == USER_INFO);
    // No other mode shows the home button again here, so leaving NO_HOME takes a separate call for
    // that.
    if (mode == NO_HOME)
        setHomeVisibility(false);
    // NONE, which init sets, and RESULT don't start the label updates. The direct call below fills
    // the labels now rather than a frame later.
    if (mode != NONE && mode != RESULT) {
        autoUpdate = true;
        scheduleEveryFrame("updateLabels", [this](float) { updateLabels(); });
        updateLabels();
    }
    // The callback reads currencyMode when it runs, so it draws the latest mode and not the one it
    // was registered under.
    followUserData(*this, [this] {
        showCurrencies();
        showPlayer();
    });
}

void HeaderNode::showCurrencies()
{
    if (currencyMode == NO_HOME)
        return hide(*mainNode, SINGLE);
    // Everything is hidden first, so that a change from SC1_AND_RING to HC, for instance, leaves
    // no purse of the old mode behind.
    for (const Purse& purse : { SINGLE, RINGS, PAID, FIRST_OF_TWO, SECOND_OF_TWO })
        hide(*mainNode, purse);

    const UserData& player = *UserData::getInstance();
    switch (currencyMode) {
    case HC: return show(*mainNode, PAID, CurrencyUtil::getFormatedHcBalance(player.getHC()));
    case SC1: return show(*mainNode, SINGLE, CurrencyUtil::getFormatedSc1(player.getSC()));
    case SC2: return show(*mainNode, SINGLE, CurrencyUtil::getFormatedSc2(player.getSC2()));
    case RING: return show(*mainNode, RINGS, CurrencyUtil::getFormatedSc1(player.getRing()));
    case SC1_AND_RING:
        show(*mainNode, FIRST_OF_TWO, CurrencyUtil::getFormatedSc1(player.getSC()));
        return show(*mainNode, SECOND_OF_TWO, CurrencyUtil::getFormatedSc1(player.getRing()));
    default: return;
    }
}

void HeaderNode::setTitleImage(const std::string& file)
{
    // The new sprite is made before the old one is removed, so a file that gives no sprite leaves
    // the present title in place.
    Ref<Sprite> sprite = Sprite::create(file);
    if (!sprite)
        return;
    removeChild(std::exchange(titleImage, sprite).get());
    addAtTop(sprite, TITLE_Z);
}

void HeaderNode::setTitleImage(Resources::Image image)
{
    setTitleImage(autoasset::AutoAsset::getInstance()->getAssetPath(token, Resources::getPath(image)));
}

void HeaderNode::setHeaderBackground(Ref<Sprite> sprite)
{
    if (sprite)
        addAtTop(sprite, BACKGROUND_Z);
}

void HeaderNode::fadeOut()
{
    // Only the children present now are faded; one that is added later keeps its own opacity.
    for (auto& child : getChildren())
        child->runAction(actions::fadeOut(FADE_SECONDS));
}

// The plain and the chapter caption go with the ordinary back button, the story caption with its
// own. A tag that is none of the three hides all captions and both buttons.
void HeaderNode::showBack(int captionTag)
{
    for (int caption : { BACK_LABEL, BACK_CHAPTER_LABEL, BACK_STORY_LABEL })
        mainNode->child(caption)->setVisible(caption == captionTag);

    auto offer = [](Button* button, bool isOffered) {
        button->setVisible(isOffered);
        button->setEnabled(isOffered);
    };
    offer(getBackButton(), captionTag == BACK_LABEL || captionTag == BACK_CHAPTER_LABEL);
    offer(getBackStoryButton(), captionTag == BACK_STORY_LABEL);
}

void HeaderNode::setButtonsEnabled(bool enable)
{
    getBackButton()->setResting(!enable);
    getHomeButton()->setResting(!enable);
}

void HeaderNode::disablePlusButtons()
{
    for (Button* plus : { getInfoHcButton(), getInfoStaminaButton() }) {
        plus->setEnabled(false);
        plus->setOpacity(DISABLED_OPACITY);
    }
}

Rect HeaderNode::getHomeButtonRect() const
{
    Rect box = UIUtil::getGlobalBoundingRect(getHomeButton());
    // Moves the box down by a quarter of its height and keeps its size: from y 600 with a height
    // of 80, it then spans 580 to 660.
    box.origin.y -= box.size.height / 4;
    return box;
}

void HeaderNode::setAndVisibleMonthlyTicketPosition(Point position)
{
    monthlyTicketNode->setPosition(position);
    monthlyTicketNode->setVisible(true);
    // This has to follow setVisible, as a hidden ticket is skipped; without it the buttons could
    // be out of date until the next tick.
    updateMonthlyTicketTime();
}

void HeaderNode::updateMonthlyTicketTime()
{
    if (!monthlyTicketNode->isVisible())
        return;
    // Null when no ticket is found for this moment: the disabled button then takes the enabled
    // one's place and the label is emptied.
    auto ticket = UserData::getInstance()->getLatestMonthlyTicket(Time::now());
    getMonthlyTicketEnabledButton()->setVisible(ticket != nullptr);
    getMonthlyTicketDisabledButton()->setVisible(ticket == nullptr);
    getMonthlyTicketLabel()->setString(ticket ? Time::getLimitTime(ticket->getTicketEndDatetime()) : "");
}

}
