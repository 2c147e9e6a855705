#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/platform/storvex/Balance.h"
#include "game/platform/storvex/TransactionHistory.h"
#include "game/ui/layers/ServiceCover.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// What the payment service has booked for the player: the gems bought and given, and each booking, eight to a page.
// A tap on one shows it in full.
class OtherPurchaseHistoryScene : public SceneBase {
public:
    static engine::Ref<OtherPurchaseHistoryScene> create(const AssetToken& token)
    {
        return engine::create<OtherPurchaseHistoryScene>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

private:
    void buildContent();
    void onPrevPressed() { turnTo(std::max(page - 1, 0)); }
    void onNextPressed() { turnTo(page + 1); }
    void turnTo(int newPage);

    // The page changes when its bookings are there. A failure leaves the one that shows.
    void updateHistory(int newPage);
    void showHistory(const storvex::TransactionHistory& history);
    void updateBalance();

    void restorePurchases();
    void ticketStatusRefresh();
    void onRestoreFailed(int code);

    void setUpTouchListener();
    int findRow(engine::Point place) const;
    void showDetail(int row);

    engine::Ref<LayoutLoaderNode> layout;
    std::vector<storvex::Transaction> transactions;
    int page = 0;
    int selectedRow = -1;
    ServiceCover cover;
};

}
