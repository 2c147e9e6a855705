#pragma once

#include "game/app/SceneBase.h"
#include "game/base/Lock.h"
#include "game/screens/growth/enhancing/MonthlyTicketPanel.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class EnhanceBaseUnitLayer;
class GameServerRequest;
class HeaderNode;

// The last screen before an enhancement: the unit, the chosen materials and the price. It asks about all that the
// player may regret, sends the request and plays the show.
class EnhanceCheckScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);
    void onEnter() override;
    void didBecomeActive() override { ticketPanel.onResumed(); }

    static std::shared_ptr<MonthlyTicketMaster> getEnhanceMonthlyTicket(long time)
    {
        return MonthlyTicketPanel::getEnhanceMonthlyTicket(time);
    }

    bool shouldStartTutorial() override;
    void startTutorial() override;

private:
    using Agreement = std::shared_ptr<GameServerRequest>;

    void addMaterialSlots();
    void updateView();
    void renew();
    void leaveIfUnitIsGone();
    void showMaterials();
    void goToMaterial();

    // From the enhance button to the show
    void onEnhancePressed();
    void explain(const char* textKey, Callback onClosed = {});
    // Sends what the player has agreed to, also when an offer has ended since.
    void startEnhance(const Agreement& agreement);
    void request(const Agreement& agreement);
    void tutorialRequest();
    void onEnhanced(std::shared_ptr<Unit2> afterUnit, const std::string& successType, const std::string& amenityLabel);
    void playSuccessMovie();

    engine::Ref<LayoutLoaderNode> layout;
    EnhanceBaseUnitLayer* baseUnitLayer = nullptr;
    HeaderNode* header = nullptr;
    MonthlyTicketPanel ticketPanel{ *this };
    long openedAt = 0; // the ticket that the player held then is the one that counts
    Lock lock;
    bool isSending = false;
};

}
