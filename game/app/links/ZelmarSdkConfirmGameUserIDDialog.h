#pragma once

#include "game/ui/dialogs/AbsDialog.h"

// Shows the game account that a login through the publisher has found, and asks whether it is the player's.
// Whoever opens it sets the yes and no callbacks, and may leave a success callback here for the end of that flow.
class ZelmarSdkConfirmGameUserIDDialog : public korvan::AbsDialog {
public:
    static engine::Ref<ZelmarSdkConfirmGameUserIDDialog> create()
    {
        return engine::create<ZelmarSdkConfirmGameUserIDDialog>();
    }
    bool init();

    void setID(const std::string& id) { layout->write(ID, id); }
    void setName(const std::string& name) { layout->write(NAME, name); }
    void setRank(const std::string& rank) { layout->write(RANK, rank); }
    void sethc(const std::string& paidCurrency) { layout->write(PAID_CURRENCY, paidCurrency); }

    const Callback& getSuccessCallback() const { return successCallback; }
    void setSuccessCallback(Callback callback) { successCallback = std::move(callback); }

private:
    enum Tag { ID = 12, NAME = 14, PAID_CURRENCY = 15, RANK = 16 };

    engine::Ref<engine::Node> setupContent(korvan::LayoutLoader* loader) override;

    engine::Ref<korvan::LayoutLoaderNode> layout;
    Callback successCallback;
};
