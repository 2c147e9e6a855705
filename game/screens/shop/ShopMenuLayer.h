#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

class ShopMonthlyTicketDialog;

// The home's shop menu: gems, monthly tickets while there are any, and what gems buy.
class ShopMenuLayer : public AbsMenuLayer {
public:
    // The picture marks a sale of tickets; "" for none. Its file is the caller's to fetch.
    static engine::Ref<ShopMenuLayer> create(const AssetToken& token, const std::string& ticketSaleIcon = "")
    {
        return engine::create<ShopMenuLayer>(token, ticketSaleIcon);
    }
    static void getRequiredAssets(AssetNames& files);

    bool init(const AssetToken& token, const std::string& ticketSaleIcon);
    int getItemCount() override { return static_cast<int>(rows.size()); }
    void updateSimpleItemNode(int index, MenuItemSimpleNode* item) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* item) override;
    void onResumed() override;

private:
    struct Row;
    static const Row ROWS[];

    template <class Dialog>
    void open();
    void openTickets();
    void markSale(MenuItemSimpleNode& item) const;

    std::vector<const Row*> rows;
    std::string saleIcon;
    engine::WeakRef<ShopMonthlyTicketDialog> ticketDialog;
};

}
