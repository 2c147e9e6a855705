#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class AbsDialog;
class EnhanceBaseUnitLayer;
class HeaderNode;
class MonthlyTicketMaster;
class ShopMonthlyTicketDialog;

// The last screen before an enhancement: the unit, the chosen materials and the price. It asks about all that the
// player may regret, sends the request and plays the show.
class EnhanceCheckScene : public SceneBase {
public:
    using Units = std::vector<std::shared_ptr<Unit2>>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);
    void onEnter() override;
    void didBecomeActive() override;

    // The ticket on sale that would help the most; null for none.
    static std::shared_ptr<MonthlyTicketMaster> getEnhanceMonthlyTicket(long time);

    bool shouldStartTutorial() override;
    void startTutorial() override;

private:
    void addMaterialSlots();
    void updateView();
    void showMaterials();
    void goToMaterial();

    // The monthly ticket: EnhanceCheckTicket.cpp
    static void getTicketAssets(AssetNames& files);
    void showMonthlyTicket();
    void onMonthlyTicketPressed();

    // The questions, each of which leads to the next: EnhanceCheckQuestions.cpp
    void onEnhancePressed();
    const char* findObstacle() const;
    void warnOfLoss();
    void showConfirmLimitBreakDialog();
    void showConfirmDialog();
    // Unless the player agrees, the screen takes taps again, however the dialog closes.
    void ask(AbsDialog& dialog, Callback onAgreed);
    Callback freeing();
    void explain(const char* textKey, Callback onClosed = {});

    // The request: EnhanceCheckRequest.cpp
    void startEnhance();
    void request();
    void tutorialRequest();
    void onEnhanced(std::shared_ptr<Unit2> afterUnit, const std::string& successType, const std::string& amenityLabel);
    void playSuccessMovie();

    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;
    EnhanceBaseUnitLayer* baseUnitLayer = nullptr;
    HeaderNode* header = nullptr;
    engine::WeakRef<ShopMonthlyTicketDialog> monthlyTicketDialog;
    long openedAt = 0; // the ticket that the player held then is the one that counts
    bool materialTouchEnabled = false;
};

}
