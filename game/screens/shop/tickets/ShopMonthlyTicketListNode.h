#pragma once

#include "game/platform/storvex/Order.h"
#include "game/platform/storvex/Product.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/ServiceCover.h"

namespace korvan {

class ShopMonthlyTicketDialog;

// One ticket on offer: a banner that leads to its news, and a button that buys it. A purchase goes from the tickets
// held through the buyer's age, the confirmation and the spending alert to the order and its payment. Each step ends in
// the next one or in a dialog, and none comes once the shop's dialog has closed.
class ShopMonthlyTicketListNode : public engine::Node {
public:
    using ProductPtr = std::shared_ptr<storvex::Product>;

    static engine::Ref<ShopMonthlyTicketListNode> create(
        const AssetToken& token, const ProductPtr& product, ShopMonthlyTicketDialog* dialog)
    {
        return engine::create<ShopMonthlyTicketListNode>(token, product, dialog);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::vector<ProductPtr>& products);
    bool init(const AssetToken& token, const ProductPtr& product, ShopMonthlyTicketDialog* dialog);

    const ProductPtr& getProduct() const { return product; }
    Button* getItemButton() const { return itemButton; }

    // In whole years, on the server's day.
    static int calculateAge(int year, int month, int day);

private:
    void setUpTouchListener();
    void setButtonSkin(const std::string& path);
    float getTouchDepth(float x) const;
    void onItemPressed();
    void openInfo();

    // The purchase, in ShopMonthlyTicketListNodePurchase.cpp
    void onTierSelected();
    void startPurchaseSequence();
    void declareAdult();
    void showInputBirthdayDialog();
    void confirmBirthday(int year, int month, int day);
    void registerBirthday(int year, int month, int day);
    void showPurchaseConfirmDialog();
    void order();
    void checkPurchaseAlert();
    void queryOrder();
    void showMaximumAmountAlertDialog();
    void submitOrder(const storvex::Order& order);
    void showUnfinished();
    void endWaiting();
    void showPurchased();

    bool isUsable() const;
    void showErrorDialogWithMessage(const char* title, const char* message);
    // Over the shop's dialog, which has dimmed the screen already.
    void showUndimmed(AbsDialog& dialog) const;

    AssetToken token;
    ProductPtr product;
    ShopMonthlyTicketDialog* shopMonthlyTicketDialog = nullptr;
    engine::Ref<LayoutLoaderNode> node;
    Button* itemButton = nullptr;
    ServiceCover cover;
    engine::Ref<AbsDialog> unfinishedNotice;
    float touchBeganX = 0; // on the button
    bool itemDisabled = false;
};

}
