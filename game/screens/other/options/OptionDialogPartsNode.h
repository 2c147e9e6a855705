#pragma once

#include "engine/controls/ControlSwitch.h"
#include "game/assets/AssetToken.h"
#include "game/platform/storvex/PurchaseAlert.h"
#include "game/ui/layers/ServiceCover.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// One option: what it is about, and its switch. It reads its value when it is made, and writes every change at once.
class OptionDialogPartsNode : public engine::Node {
public:
    // The texts of an option are found by its number.
    enum Id {
        SERVER_SETTING_1 = 1, // these two are settings that the game server keeps, under the same numbers
        SERVER_SETTING_2,
        STORY_REPLAY,
        STORY_SKIP,
        DAVOZI = 6, // the link with the partner's community app
        SOUND_EFFECTS,
        MUSIC,
        PURCHASE_ALERT,
        SPLIT_SCREEN,
        VERTICAL_JUMP,
        FULL_VOICE,
        UNIT_VOICES,
        LIGHT_GRAPHICS,
        SPLIT_SCREEN_SWAP = 101,
    };

    static engine::Ref<OptionDialogPartsNode> create(const AssetToken& token, int id)
    {
        return engine::create<OptionDialogPartsNode>(token, id);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, int id);

    // For a row that can't go on: closes the dialog.
    void setNotifyDismissCallback(std::function<void()> callback) { notifyDismissCallback = std::move(callback); }

    void setControlSwitchEnabled() { setUsable(true); }
    void setControlSwitchDisabled() { setUsable(false); }

    // Another option of the same list; null when it isn't there.
    OptionDialogPartsNode* getPartsNode(int id) const;

    storvex::PurchaseAlertSetting getAlertSetting() const { return alertSetting; }

private:
    struct Option;
    static const Option OPTIONS[];

    void collectTinted();
    void changed(bool isChosen);
    // Without writing anything.
    void show(bool isChosen, bool isAnimated);
    void showPresent();
    void setUsable(bool isUsable);

    template <void (*store)(bool)>
    void keep(bool isChosen);
    void changeUnitVoices(bool isChosen);
    void changeSoundEffects(bool isChosen);
    void changeMusic(bool isChosen);
    void changeServerSetting(bool isChosen);
    void changeLink(bool isChosen);
    void offerLink();
    void changePurchaseAlert(bool isChosen);
    void readPurchaseAlert();
    void coverForPayment();
    void reportPaymentFailure(int code);

    AssetToken token;
    const Option* option = nullptr;
    engine::Ref<LayoutLoaderNode> layout;
    engine::Ref<engine::ControlSwitch> control; // null when a picture is missing
    std::vector<std::pair<engine::Node*, engine::Color>> tinted; // what turns grey, with its own colour
    storvex::PurchaseAlertSetting alertSetting;
    ServiceCover cover;
    std::function<void()> notifyDismissCallback;
    bool isListening = true;
};

}
