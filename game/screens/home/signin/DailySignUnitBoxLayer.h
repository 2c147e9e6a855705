#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/home/signin/DailySignUnitNode.h"
#include "game/ui/grid/GridViewLayer.h"

namespace korvan {

// The days of the month in DailySignBonusMgr, six to a row. Only a day's picture can be pressed: briefly for the
// callback, long for the reward's details.
class DailySignUnitBoxLayer : public GridViewLayer<std::shared_ptr<DailySignBonusMaster>> {
public:
    static constexpr float SCROLL_SECONDS = 1;

    // It puts itself into the scroll view.
    static engine::Ref<DailySignUnitBoxLayer> create(const AssetToken& token, FastScrollView* view)
    {
        return engine::create<DailySignUnitBoxLayer>(token, view);
    }
    static void getRequiredAssets(AssetNames& files);
    // Those of the rewards, as soon as the month is known.
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token, FastScrollView* view);

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemWidth() override { return 137; }
    float getItemHeight() override { return 140; }
    int getColumnCount() override { return DailySignUnitNode::DAYS_IN_A_ROW; }

    bool getTouchEnabledForWhile() const { return touchEnabledForWhile; }
    void setTouchEnabledForWhile(bool enable) { touchEnabledForWhile = enable; }
    void setOnShortPressed(std::function<void(int index)> callback) { onShortPressed = std::move(callback); }

    // Glides to today's row in SCROLL_SECONDS, unless a finger stops it.
    void highlightTodaySignNode();
    void showDetailUI(const DailySignBonusMaster& reward);

private:
    void setupListener();
    bool isPressOnPicture(engine::Node* cell, engine::Point location) const;
    bool showUnitStatus(const DailySignBonusMaster& reward);

    AssetToken token;
    std::function<void(int)> onShortPressed;
    float scrollStartY = 0;
    float touchBeganScrollY = 0;
    bool touchEnabledForWhile = true;
    bool isTouchLive = false; // it began while touches were on, and hasn't become a long press
};

}
