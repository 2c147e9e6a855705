#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/header/UserInfoBlock.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace korvan {

class HomeStatusNode;

// The bar across the top of a screen: back and home, a title, and either one or two currencies or the player's whole
// state. While it shows live data, it brings the stored stamina up to date.
//
//     header = HeaderNode::create(token);
//     header->setTitleImage(Resources::Image::HeaderLabel0010);
//     header->setCurrencyMode(HeaderNode::SC1);
//     addChild(header, HEADER_Z);
class HeaderNode : public engine::Node {
public:
    using Label = engine::Label;
    // True says that it has dealt with the press, and the button does nothing more.
    using Override = std::function<bool()>;

    // All but NONE and RESULT are live.
    enum CurrencyMode {
        NONE,
        HC,
        SC1,
        SC2,
        RING,
        SC1_AND_RING,
        RESULT, // the user info as `showInfo` gives it, and no button answers
        USER_INFO,
        NO_HOME,
    };

    static constexpr float HEIGHT = 72;

    static engine::Ref<HeaderNode> create(const AssetToken& token) { return engine::create<HeaderNode>(token); }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void setCurrencyMode(CurrencyMode mode);

    // The user info follows the player's data from now on, or stays at the given values.
    void showLatestInfo();
    void showInfo(int level, int experience, int stamina, int hc, int sc1, int sc2);
    void updateStaminaLabel();

    // By a local file, or by an image that the token grants.
    void setTitleImage(const std::string& file);
    void setTitleImage(Resources::Image image);
    void setHeaderBackground(engine::Ref<engine::Sprite> sprite);
    void fadeOut();

    // Of the three ways back, one shows at most. At first it is the plain one, and home shows too.
    void setBackVisibility(bool visible) { showBack(visible ? BACK_LABEL : NO_TAG); }
    void setBackChapterVisibility(bool visible) { showBack(visible ? BACK_CHAPTER_LABEL : NO_TAG); }
    void setBackStoryVisibility(bool visible) { showBack(visible ? BACK_STORY_LABEL : NO_TAG); }
    void setHomeVisibility(bool visible) { getHomeButton()->setVisible(visible); }
    void setRefreshVisibility(bool visible) { getRefreshButton()->setVisible(visible); }
    void setCloseVisibility(bool visible) { getCloseButton()->setVisible(visible); }
    // Back and home.
    void setButtonsEnabled(bool enable);
    void disablePlusButtons();
    engine::Rect getHomeButtonRect() const;

    // Without these, back pops the scene, home and refresh lead home, and close does nothing.
    void setOnBackButtonClicked(Override handler) { backOverride = std::move(handler); }
    void setOnHomeButtonClicked(Override handler) { homeOverride = std::move(handler); }
    void setOnRefreshButtonClicked(Override handler) { refreshOverride = std::move(handler); }
    void setOnCloseButtonClicked(Override handler) { closeOverride = std::move(handler); }

    // The mark is centred on the position.
    void setAndVisibleMonthlyTicketPosition(engine::Point position);
    // Whether a finger on the name brings up the status panel.
    void setNeedShowUserInfoStatus(bool need) { needShowUserInfoStatus = need; }
    void onResumed() {}

    LayoutLoaderNode* getMainNode() const { return mainNode; }
    Node* getBackLabel() const { return mainNode->child(BACK_LABEL); }
    Node* getBackChapterLabel() const { return mainNode->child(BACK_CHAPTER_LABEL); }
    Node* getBackStoryLabel() const { return mainNode->child(BACK_STORY_LABEL); }
    Button* getBackButton() const { return mainNode->child<Button>(BACK); }
    Button* getBackChapterButton() const { return getBackButton(); }
    Button* getBackStoryButton() const { return mainNode->child<Button>(BACK_STORY); }
    Button* getHomeButton() const { return mainNode->child<Button>(HOME); }
    Button* getRefreshButton() const { return mainNode->child<Button>(REFRESH); }
    Button* getCloseButton() const { return mainNode->child<Button>(CLOSE); }

    LayoutLoaderNode* getUserInfoNode() const { return userInfo.getRoot(); }
    Button* getInfoStaminaButton() const { return info<Button>(UserInfoBlock::STAMINA_BUTTON); }
    Button* getInfoHcButton() const { return info<Button>(UserInfoBlock::HC_BUTTON); }
    Label* getInfoNameLabel() const { return info<Label>(UserInfoBlock::NAME); }
    Label* getInfoLevelLabel() const { return info<Label>(UserInfoBlock::LEVEL); }
    Label* getInfoSc1Label() const { return info<Label>(UserInfoBlock::SC1); }
    Label* getInfoSc2Label() const { return info<Label>(UserInfoBlock::SC2); }
    Label* getInfoHcLabel() const { return info<Label>(UserInfoBlock::HC); }
    Label* getInfoStaminaLabel() const { return info<Label>(UserInfoBlock::STAMINA); }
    Label* getInfoStaminaTimeLabel() const { return info<Label>(UserInfoBlock::STAMINA_TIME); }
    ProgressBarNode* getInfoExpBar() const { return info<ProgressBarNode>(UserInfoBlock::EXP_BAR); }
    ProgressBarNode* getInfoStaminaBar() const { return info<ProgressBarNode>(UserInfoBlock::STAMINA_BAR); }

    Button* getMonthlyTicketEnabledButton() const { return monthlyTicketNode->child<Button>(TICKET_HELD); }
    Button* getMonthlyTicketDisabledButton() const { return monthlyTicketNode->child<Button>(TICKET_NOT_HELD); }
    Label* getMonthlyTicketLabel() const { return monthlyTicketNode->child<Label>(TICKET_TIME); }

private:
    enum MainTag {
        CLOSE = 1,
        BACK_LABEL = 6,
        BACK = 8,
        REFRESH = 9,
        HOME = 13,
        BACK_STORY_LABEL = 27,
        BACK_STORY = 29,
        BACK_CHAPTER_LABEL = 30,
    };
    enum TicketTag { TICKET_TIME = 1, TICKET_NOT_HELD, TICKET_HELD };

    template <class T>
    T* info(UserInfoBlock::Tag tag) const
    {
        return getUserInfoNode()->child<T>(tag);
    }

    // HeaderNode.cpp: building and modes
    void setUpStatusPanel();
    void setUpUserInfoNode(int z);
    void setUpParts(int z);
    void setUpMonthlyTicket(int z);
    void addAtTop(engine::Ref<Node> node, int z);
    void showBack(int captionTag);
    void showCurrencies();
    void updateMonthlyTicketTime();

    // HeaderNodeRefresh.cpp: the player's data, and the stamina that comes back
    void showPlayer();
    void updateLabels();
    void showRateChangeNotice();

    // HeaderNodeInput.cpp: what can be pressed
    void onTap(Button* button, void (HeaderNode::*handler)());
    void onBackButtonClicked();
    void onHomeButtonClicked();
    void onRefreshButtonClicked();
    void onCloseButtonClicked();
    void onHcButtonClicked();
    void onStaminaButtonClicked();
    void onMonthlyTicketEnabledPressed();
    void onMonthlyTicketDisabledPressed();
    bool beginTouch(engine::Point location);
    void endTouch(engine::Point location);
    void hideStatusPanel();
    bool isScreenMoving() const;
    bool takeShopTap() const;

    AssetToken token;
    engine::Ref<LayoutLoaderNode> mainNode;
    engine::Ref<LayoutLoaderNode> monthlyTicketNode;
    UserInfoBlock userInfo;
    HomeStatusNode* statusPanel = nullptr;
    engine::Ref<engine::Sprite> titleImage;
    Override backOverride;
    Override homeOverride;
    Override refreshOverride;
    Override closeOverride;
    CurrencyMode currencyMode = NONE;
    bool autoUpdate = false;
    bool rateChangeDialogShown = false;
    bool needShowUserInfoStatus = false;
};

}
