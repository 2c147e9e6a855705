#pragma once

#include "game/ui/dialogs/InputDialog.h"

namespace korvan {

// Takes a number from customer service, which repairs something on this device. It stays open for another one.
class CustomerServiceDialog : public InputDialog {
public:
    static engine::Ref<CustomerServiceDialog> create(const AssetToken& token)
    {
        return engine::create<CustomerServiceDialog>(token);
    }
    void onOkClicked() override { onClicked(); }
    void onClicked();

private:
    void ask() override;
};

}
