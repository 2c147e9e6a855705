#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class RaidItemMaster;

// Turns raid items into raid cost. The player counts out items of both kinds and sees what they would come to; the last
// of them may lead past the maximum.
class RaidCostRecoverDialog : public AbsDialog {
public:
    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<RaidCostRecoverDialog> create(const AssetToken& token)
    {
        return engine::create<RaidCostRecoverDialog>(token);
    }
    bool init(const AssetToken& token);

    // For a screen that hasn't its files: fetches them and shows it.
    static void open(Callback onDismissed);

    // It says that the cost is too low, unless this is called.
    void hideShortageMessage();

private:
    // One of the two kinds: its nodes and the number that is chosen.
    struct Kind {
        struct Tags;

        const Tags* tags;
        std::shared_ptr<RaidItemMaster> master;
        int count = 0;
    };
    static const Kind::Tags KINDS[2];

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void addKind(LayoutLoaderNode& layout, const Kind::Tags& tags);
    void changeCount(size_t kind, int change);
    void readAgain();
    void updateContents();
    void updateKind(const Kind& kind, bool isFull);
    void recover();
    void setBusy(bool isSending);

    int getProjectedCost() const;
    bool isAtMaximum() const;

    LayoutLoaderNode* layout = nullptr;
    std::vector<Kind> kinds;
    int cost = 0;
    bool isBusy = false;
};

}
