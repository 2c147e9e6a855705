#pragma once

#include "game/platform/storvex/Product.h"
#include "game/platform/storvex/PurchaseAlert.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/ServiceCover.h"

namespace storvex {
class ProductList;
}

namespace korvan {

class CyclicHorizontalScroll;

// Sells the monthly tickets of the payment service. Shown, it waits for the service's list, and when that doesn't come
// it tells why and is gone.
class ShopMonthlyTicketDialog : public AbsDialog {
public:
    static engine::Ref<ShopMonthlyTicketDialog> create(const AssetToken& token)
    {
        return engine::create<ShopMonthlyTicketDialog>(token);
    }
    // Fetches its files first.
    static void open();
    static void getRequiredAssets(AssetNames& files);

    using AbsDialog::show;
    void show(int zOrder) override;
    // After the game has been in the background.
    void onResumed();

    // True from the moment it begins to close.
    bool getWillDismiss() const { return isDismissing; }
    const storvex::PurchaseAlertSetting& getPurchaseAlertSetting() const { return purchaseAlertSetting; }
    CyclicHorizontalScroll* getScrollNode() const { return scrollNode; }

    // The monthly tickets among the products, in the order in which they are shown.
    static std::vector<storvex::Product> selectDisplayProducts(const std::vector<storvex::Product>& products);

private:
    using Products = std::vector<std::shared_ptr<storvex::Product>>;

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void loadProducts();
    void showProducts(const storvex::ProductList& list);
    void buildPages(const AssetToken& granted, const Products& pages, int distinctCount);
    void giveUp(int code);

    void onClosePressed();
    void showPage(int contentType);
    void onRefreshSelected();
    void finishRefresh();
    void onRestoreFailed(int code);
    CommonDialog::Made showRefreshFailure(int code);
    void ticketStatusRefresh();
    void showBalance(const char* title, const char* message);

    engine::Ref<LayoutLoaderNode> layout;
    CyclicHorizontalScroll* scrollNode = nullptr;
    storvex::PurchaseAlertSetting purchaseAlertSetting;
    ServiceCover cover;
    engine::Ref<ShopMonthlyTicketDialog> waiting; // itself, from show() until the list has come
    int shownAt = 0;
    bool contentReady = false;
};

}
