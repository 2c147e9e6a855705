#pragma once

#include "game/ui/layers/ServiceCover.h"
#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

class OtherMenuMaster;

// Options, account, help and legal pages, as the table of the other menu lists them. An entry leads to a built-in
// screen, a web page, another app or a menu of its own.
class OtherMenuLayer : public AbsMenuLayer {
public:
    using Entry = std::shared_ptr<OtherMenuMaster>;

    // The whole menu.
    static engine::Ref<OtherMenuLayer> create(const AssetToken& token);
    static engine::Ref<OtherMenuLayer> create(const AssetToken& token, const Entry& parent)
    {
        return engine::create<OtherMenuLayer>(token, parent);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const Entry& parent);

    // Where the entry that changes the player's name stands; nowhere in a menu without it.
    engine::Rect getUserNameBoundingBox() const;

    int getItemCount() override { return static_cast<int>(entries.size()); }
    void updateSimpleItemNode(int index, MenuItemSimpleNode* item) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* item) override;

    static void newUserMigration(const AssetToken& token);

private:
    struct BuiltIn;
    static const BuiltIn BUILT_INS[];

    float getStepAside() const override { return 32; }
    void openBuiltIn(const OtherMenuMaster& entry);
    void openOutside(const Entry& entry);

    // What the built-in entries open.
    template <class Dialog>
    void openDialog();
    template <int page, int referrer>
    void openPage();
    void openInvitation();
    void openCampaigns();
    void requestUnfinishedOrder();
    void openMigration() { newUserMigration(token); }
    void offerTitle();
    static void addAccountAssets(AssetNames& files);
    void openAgeConfirmation();
    void openPurchaseHistory();
    void openDataRecovery();
    void openAccountVerification();

    std::vector<Entry> entries;
    ServiceCover cover;
};

}
