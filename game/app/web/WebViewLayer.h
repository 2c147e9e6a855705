#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layers/ModalLayer.h"

namespace engine {
class Sprite;
}

namespace korvan {

class HeaderNode;

// Frames a page that the host's own web view shows: a header with a close button, the player's request headers, and
// the commands by which the page reaches into the game. Its files are in the package, so the token may be null.
//
//     WebViewLayer::showPage(token, WebViewLayer::MULTI_HELP);
class WebViewLayer : public ModalLayer {
public:
    enum ContentType : int {
        POLICIES,
        SPECIFIED_COMMERCE,
        TERMS,
        PRIVACY_POLICY,
        GEM,
        NEWS,
        PLACEHOLDER,
        LICENSE,
        MIGRATION,
        TRAINING_MODE_HELP,
        BIKE_RECYCLE_HELP,
        MULTI_HELP,
        LEAGUE_HELP,
        RENTAL_UNIT_HELP,
    };

    // Where the page was opened from; the server is told.
    enum ReferrerType : int {
        START,
        SIGNAGE,
        GACHA_DETAIL,
        MONTHLY_TICKET,
        MENU,
        KOURIN,
        WALKTHROUGH_INFO,
        PURCHASE_CONFIRM,
        BIKE_SHOP,
        OTHER,
    };

    // Over the running scene: one of the game's own pages, a piece of news, or a path of the content server.
    static engine::Ref<WebViewLayer> showPage(const AssetToken& token, ContentType type, ReferrerType from = OTHER);
    static engine::Ref<WebViewLayer> showNews(
        const AssetToken& token, const std::string& id, ReferrerType from = OTHER);
    static engine::Ref<WebViewLayer> showPath(const AssetToken& token, const std::string& path);
    // The title follows it.
    static void showMaintenance(const std::string& address);

    static engine::Ref<WebViewLayer> create(const AssetToken& token) { return engine::create<WebViewLayer>(token); }
    static void getRequiredAssets(AssetNames& files);
    // For a page that may play the units' gacha voices.
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // Three ways to choose the page, before it is shown.
    void setContentType(ContentType type, ReferrerType from = OTHER);
    void setNewsDetailUrl(const std::string& informationId, ReferrerType from);
    void setUrl(const std::string& address) { url = address; }
    const std::string& getUrl() const { return url; }
    ReferrerType getReferrer() const { return referrer; }

    // Posts the form body to the page instead of loading it.
    void setIsPost(bool post) { isPost = post; }
    bool getIsPost() const { return isPost; }
    void setBody(const std::string& form) { body = form; }
    const std::string& getBody() const { return body; }

    using ModalLayer::show;
    void show() override;
    void onExit() override;
    void update(float seconds) override;
    // Takes the host's web view away; the layer stays.
    void close();
    // Closes the page for good. `followUp` takes the place of the on-dismissed callback.
    void leaveFor(Callback followUp);
    void showPageErrorDialog();

    int getZOrder() const override { return ZOrder::LOADING; }
    void handleBackKey() override { leave(); }

    const AssetToken& getToken() const { return token; }
    HeaderNode* getNewsHeader() const { return newsHeader; }
    engine::Sprite* getHeaderImage() const { return headerImage; }

protected:
    ~WebViewLayer() override;

private:
    void buildHeader();
    void buildBackdrop();
    void openPage();
    void makeWay();
    void onPageError();
    void leave();

    AssetToken token;
    std::string url;
    std::string body;
    ReferrerType referrer = OTHER;
    bool isPost = false;
    bool hasMadeWay = false;
    HeaderNode* newsHeader = nullptr;
    engine::Sprite* headerImage = nullptr;
};

}
