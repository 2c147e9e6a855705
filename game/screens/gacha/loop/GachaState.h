#pragma once

#include "game/master/gacha/Gacha2.h"
#include "game/master/gacha/GachaProvisions.h"

namespace korvan {

// What the gacha screens show. Only GachaEventController makes a new one; the nodes all share it, and never change it.
struct GachaState {
    using Gachas = std::vector<std::shared_ptr<Gacha2>>;

    enum State {
        NONE,
        IDLE,
        UPDATE_CONTENT_NODE_PREVIOUS,
        UPDATE_CONTENT_NODE_NEXT,
        WAIT_UNTIL_MOVING_COMPLETION,
        UPDATE_CONTENT_NODE,
        UPDATE_POCKET,
        SHOW_MORE_DETAIL_VIEW,
        WAIT_TO_DISMISS_MORE_DETAIL_VIEW,
        DISMISS_MORE_DETAIL_VIEW,
        SHOW_GACHA_PLAN_LIST_DIALOG,
        WAIT_TO_TAP_GACHA_PLAN_LIST_ITEM,
        SHOW_GACHA_PROVISION_PERCENTAGE_DIALOG,
        WAIT_TO_DISMISS_GACHA_PROVISION_PERCENTAGE_DIALOG,
        DISMISSING_GACHA_PROVISION_PERCENTAGE_DIALOG,
        SWITCH_GACHA_NORMAL_PROBABILITY,
        SWITCH_GACHA_FIXED_PROBABILITY,
    };

    // Drops nulls, and takes the nearest gacha for a place that the list doesn't have.
    explicit GachaState(Gachas gachas, int viewIndex = 0, State state = IDLE);

    // Null when there are no gachas.
    std::shared_ptr<Gacha2> getCurrentGacha() const;
    std::shared_ptr<GachaPlan> getCurrentGachaPlan() const;
    // Those whose rates can be opened; none without a plan, or with several.
    Gachas getGachaListThatHasBelongedCurrentGachaPlan() const;

    State state;
    int viewIndex; // of the current gacha
    Gachas gachas; // in the order of the pages
    std::string providedGachaId; // whose rates are shown
    std::shared_ptr<const GachaProvisions> provisions; // those rates
};

using GachaStatePtr = std::shared_ptr<const GachaState>;

}
