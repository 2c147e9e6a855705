#pragma once

#include "game/screens/raid/incubator/IncubatorLap.h"
#include "game/screens/raid/shared/RaidPanelLayer.h"

namespace korvan {

class IncubatorShow;
class LayoutLoaderNode;
class RaidEventMaster;
class RaidIncubatorMaster;

// A raid's incubator. Each step costs raid points and perhaps units, and once it is full, the unit in it can be taken
// out. Then the next lap begins.
class RaidIncubatorLayer : public RaidPanelLayer {
public:
    using Event = std::shared_ptr<RaidEventMaster>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentsAssets(AssetNames& files, const Event& event);

    // Null for a raid without one.
    static engine::Ref<RaidIncubatorLayer> create(const AssetToken& token, const Event& event)
    {
        return engine::create<RaidIncubatorLayer>(token, event);
    }
    bool init(const AssetToken& token, const Event& event);

    void onEnterTransitionDidFinish() override;
    void update(float seconds) override;

private:
    void readProgress();
    void addButtons();
    void addUnit();

    void onBusyChanged() override;
    void updateContents();
    void updateButtons();
    void updateInitialBonusLabel();
    void updateNextProgressBar();
    void showHint(const std::shared_ptr<Unit2>& unit);

    bool validateSchedule(const char* refusalKey);
    bool validateUnitBoxLimit();
    void sendProceedRequest();
    void showProceeded(const std::string& successType);
    void sendEarnRequest();
    void showEarned();
    void updateLapCount();

    bool isFull() const;
    float getShare() const;

    AssetToken token;
    Event event;
    std::shared_ptr<RaidIncubatorMaster> incubator;
    std::shared_ptr<Unit2> rewardUnit;
    LayoutLoaderNode* layout = nullptr;
    IncubatorShow* unitShow = nullptr;
    engine::Ref<engine::Node> campaignSprite;
    std::string shownCampaignImage;
    IncubatorLap lap;
    int lapNumber = 1;
    int shownProgress = 0;
    long shownAt = 0;
    bool isShowingStep = false; // before that is over, nothing is taken out
    bool isMaterialMode = false; // each lap has its own price, for as long as the screen is open
};
}
