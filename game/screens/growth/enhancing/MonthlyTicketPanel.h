#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class LayoutLoaderNode;
class MonthlyTicketMaster;
class SceneBase;
class ShopMonthlyTicketDialog;

// The monthly ticket on the last screen before an enhancement: the one that helps the player, or the offer of one.
class MonthlyTicketPanel {
public:
    explicit MonthlyTicketPanel(SceneBase& scene)
        : scene(scene)
    {
    }

    // The ticket on sale that would help the most; null for none.
    static std::shared_ptr<MonthlyTicketMaster> getEnhanceMonthlyTicket(long time);
    static void getRequiredContentAssets(AssetNames& files);

    void show(const AssetToken& token, LayoutLoaderNode& layout, long time);
    // The game is in front again.
    void onResumed();

private:
    void onMonthlyTicketPressed(long time);

    SceneBase& scene;
    engine::WeakRef<ShopMonthlyTicketDialog> dialog;
};

}
