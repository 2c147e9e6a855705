#pragma once

#include "game/base/Resources.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class QuestMaster;
class QuestOpenMaster;

// Asks whether to open a locked quest for an hour, and tells what that costs, what the player has to pay with and how
// often it may still be done today. The opener's yes callback sends the request and closes the dialog.
class QuestOpenConfirmDialog : public AbsDialog {
protected:
    struct Look {
        Resources::Layout layout;
        const char* messageKey;
        int message; // tags
        int stock;
        int (QuestOpenMaster::*getPrice)() const;
    };

    bool init(const AssetToken& token, const QuestMaster& quest, const Look& look);
    void setStock(const std::string& amount) { layout->write(look->stock, amount); }

    LayoutLoaderNode* layout = nullptr;

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    const Look* look = nullptr;
};

class QuestOpenKeyConfirmDialog : public QuestOpenConfirmDialog {
public:
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::shared_ptr<QuestMaster>& quest);
    static engine::Ref<QuestOpenKeyConfirmDialog> create(
        const AssetToken& token, const std::shared_ptr<QuestMaster>& quest)
    {
        return engine::create<QuestOpenKeyConfirmDialog>(token, quest);
    }
};

// With paid currency. It follows the player's balance, which may still be on its way.
class QuestOpenHcConfirmDialog : public QuestOpenConfirmDialog {
public:
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::shared_ptr<QuestMaster>& quest);
    static engine::Ref<QuestOpenHcConfirmDialog> create(
        const AssetToken& token, const std::shared_ptr<QuestMaster>& quest)
    {
        return engine::create<QuestOpenHcConfirmDialog>(token, quest);
    }

    void update(float seconds) override;

private:
    long shownBalance = -1;
};

}
