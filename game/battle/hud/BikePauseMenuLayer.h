#pragma once

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class AbsDialog;
class LayoutLoaderNode;
class RaidPauseLists;
class StillHud;
class UnitStatusView;

// The pause menu: a still copy of the HUD, the run's counters and four buttons; in a raid, which goes on meanwhile, its
// scores and the boss's debuffs. A finger on a face shows that unit's skills. The run is paused while the menu lives.
class BikePauseMenuLayer : public engine::ColorLayer {
public:
    using Callback = std::function<void()>;

    // What the HUD shows at the moment, which may lag behind the run.
    struct HudValues {
        int hp = 0;
        bool isShowingDanger = false;
        bool isShowingEnemyBars = false;
        float ghostEnemyHpScale = 0;
        int enemyDistanceDigit = 0;
        int soulGaugeValue = 0;
        int soulGaugeMax = 0;
    };

    static void getRequiredAssets(AssetNames& names);

    static engine::Ref<BikePauseMenuLayer> create(const AssetToken& token, const std::string& riderKey);
    BikePauseMenuLayer();
    bool init(const AssetToken& token, const std::string& riderKey);
    void setupHudCenter(const HudValues& values);

    // The owner removes the menu when it resumes or is given up.
    void setStartCountDownCallback(Callback callback) { startCountDownCallback = std::move(callback); }
    void setResumeCallback(Callback callback) { resumeCallback = std::move(callback); }
    void setRetiredCallback(Callback callback) { retiredCallback = std::move(callback); }
    void setRescueCallback(Callback callback) { rescueCallback = std::move(callback); }
    // Only a raid's host can call for help, and only once.
    void updateRescueButton();

    // Counts 3, 2, 1 over the undimmed battle, and then resumes.
    void startResuming();
    bool getIsResumingStarted() const { return isResumingStarted; }

    void update(float seconds) override;

protected:
    ~BikePauseMenuLayer() override;

private:
    void setupMenuButtons();
    void setupTouchListener();
    void pointAt(engine::Point touch);
    void hideUnitStatus();
    void setMenusVisible(bool visible);

    bool beginProcessing();
    void open(const engine::Ref<AbsDialog>& dialog);
    void onRetirePressed();

    AssetToken token;
    LayoutLoaderNode* topNode = nullptr;
    LayoutLoaderNode* rightNode = nullptr;
    std::unique_ptr<StillHud> hud;
    std::unique_ptr<UnitStatusView> unitStatus;
    std::unique_ptr<RaidPauseLists> raidLists; // only in a raid
    const Node* touchedFaceNode = nullptr;
    Callback startCountDownCallback, resumeCallback, retiredCallback, rescueCallback;
    bool isProcessing = false; // a dialog is open, or the count-down runs
    bool isResumingStarted = false;
};

}
