#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class DailySignBonusMaster;
class DailySignUnitBoxLayer;
class GameServerRequest;
class MonthRewardNode;

// The sign-in calendar: today is signed for free, a missed day for a gem, and enough signed days earn the month's two
// rewards. It shows DailySignBonusMgr, and is busy, deaf to days and to the header, while anything plays.
class DailySignScene : public SceneBase {
public:
    // Asks the server for the calendar, fetches the month's pictures and pushes the scene. `onBadgeChanged` runs
    // whenever DailySignBonusMgr::getBadgeCount may have changed, by a late answer too.
    static void open(Callback onBadgeChanged);

    static engine::Ref<DailySignScene> create(const AssetToken& token) { return engine::create<DailySignScene>(token); }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void setOnBadgeChanged(Callback callback) { onBadgeChanged = std::move(callback); }
    bool getAnimationState() const { return playingCount > 0; }
    DailySignUnitBoxLayer* getDailySignBoxLayer() const { return dailySignBoxLayer; }

    // One line across the middle. The callback follows it.
    void showHints(const std::string& text, bool isGoodNews, Callback onHidden = nullptr);

private:
    // DailySignScene.cpp: what is shown
    void addHeader();
    void addCalendar();
    void addMonthRewards();
    void updateSignedDaysAndTotalDay();
    void showPrizeButton();
    void showMonthRewardsTaken();
    void stayBusy(float seconds, Callback then = nullptr);
    void announceDayReward(int index);
    void playGetMonthBonusAction();
    void announceMonthRewards(size_t first);
    void onRechargeBtnPressed();
    void onQuestionBtnPressed();

    // DailySignSceneRules.cpp: what a tap may do, and the calls
    void onGridPressed(int index);
    void send(const std::shared_ptr<GameServerRequest>& request, std::function<void(GameServerRequest&)> onAnswer);
    void todaySign(int index);
    void leaveForNewMonth();
    void fetchAgain();
    void passedDayReSign(int index);
    void sendPassedDayResignRequest(int index);
    static void updateUserPackage(
        const engine::Ref<DailySignScene>& scene, int index, bool isToday, const Callback& badgeChanged);
    void onGetPrizeBtnPressed();
    void monthBonusSign();

    engine::Ref<LayoutLoaderNode> layout;
    DailySignUnitBoxLayer* dailySignBoxLayer = nullptr;
    std::vector<MonthRewardNode*> monthRewards;
    Callback onBadgeChanged;
    int playingCount = 0; // hints and animations may overlap
};

}
