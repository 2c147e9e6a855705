/*
 * Declares the calendar cell: the tags by which it finds the parts of its layout, and the state it
 * last drew. That state is compared with the calendar on each update to decide whether to stamp or
 * redraw.
 */
#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace engine {
class Sprite;
}

namespace korvan {

class DailySignBonusMaster;

// One day of the sign-in calendar. It watches DailySignBonusMgr, and stamps itself when its day becomes signed.
class DailySignUnitNode : public engine::Node {
public:
    // These numbers have to match the tags in the DailysignSingle layout, where the parts are
    // looked up by them.
    enum Tag {
        CLICK_TO_SIGN = 1,
        CLICK_TO_RESIGN = 2,
        SIGNED = 3,
        AMOUNT = 4,
        PICTURE = 5,
        VIP_ICON = 11,
        VIP_LABEL = 12,
        VIP_GROUND = 13,
        DARK_ARROW = 15,
        LIGHT_ARROW = 16,
        SIGNED_TODAY = 20,
        DAY_NUMBER = 30, // a layout may do without
    };

    // The grid takes its column count from here too, so arrows end where rows do.
    static constexpr int DAYS_IN_A_ROW = 6;

    static engine::Ref<DailySignUnitNode> create(const AssetToken& token)
    {
        return engine::create<DailySignUnitNode>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void setData(std::shared_ptr<DailySignBonusMaster> reward);
    const std::shared_ptr<DailySignBonusMaster>& getData() const { return data; }
    LayoutLoaderNode* getNode() const { return node; }
    engine::Sprite* getSpriteNode() const;

    void update(float seconds) override;

private:
    void stopAnimations();
    void setSignStatus();
    void set_N_Times(bool isOffered);
    void showArrow(bool isLit);
    void showTaken(bool isTaken);
    void pulse(Node& invitation);
    void runSignedAction();

    AssetToken token;
    engine::Ref<LayoutLoaderNode> node;
    std::shared_ptr<DailySignBonusMaster> data;
    // The layout's colours, given back when a cell goes from a taken day to an open one.
    engine::Color spriteColor;
    engine::Color amountColor;
    float clickLabelScale = 1;
    // What the cell shows, not what the calendar knows; the difference between them starts the
    // stamp.
    bool showsSigned = false;
    // The day of the month at the last drawing.
    int shownToday = 0;
};

}
