#pragma once

#include "game/ui/unitbox/ControlableSceneBase.h"
#include "game/ui/unitbox/MaterialBoxControlLayer.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"
#include "game/ui/unitbox/choosing.h"

namespace korvan {

class GameServerRequest;

// Where units and pieces of material are sold, up to ten at a time. Units in a deck and favourites can't be chosen.
// After a sale the screen opens anew, on the same tab.
class UnitSellScene : public ControlableSceneBase {
public:
    using Units = std::vector<std::shared_ptr<Unit2>>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& assets);
    void onEnter() override;

    void setPlayEnterVoice(bool play) { playsEnterVoice = play; }

private:
    struct Total {
        long coins = 0;
        long rings = 0;
    };

    void addUnitBox();
    void addMaterialBox();
    void shareLimit(Tab shown);

    Units getChosen() const { return korvan::getChosen(*units, *stacks); }
    Total calcTotal() const;
    void updateLabels();

    void onSellPressed();
    void onClearPressed();
    void warn(const Units& chosen);
    void openConfirmDialog();
    void sendRequest();
    void onSold();
    void onRefused(GameServerRequest& request);
    void clearChecks();

    engine::Ref<LayoutLoaderNode> layout;
    engine::Ref<UnitBoxControlLayer> units;
    engine::Ref<MaterialBoxControlLayer> stacks;
    bool paysRings = false;
    bool playsEnterVoice = true;
};

}
