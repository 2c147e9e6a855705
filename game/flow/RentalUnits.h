#pragma once

#include "engine/base/Ref.h"
#include "game/base/state/EdgeTriggeredState.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/friends/Supporter.h"

#include <functional>

namespace korvan {

class GameServerRequest;
class LoadingLayer;

// The friends and supporters who lend units. They are fetched in the background, so that the supporter list rarely
// has to wait. It lives as long as the process.
class RentalUnits {
public:
    using Callback = std::function<void()>;
    template <class Lender>
    using List = std::vector<std::shared_ptr<Lender>>;

    static constexpr int FRESH_SECONDS = 600;
    static constexpr int RETRY_LIMIT = 3;

    // Forgets the lists, whoever waits for them, and an answer that is still on its way.
    void resetRentalUnitMap();
    // Fetches the lists if there are none, or they are old or marked; true when so.
    bool initRentalUnitMap();
    // Fetches them, unless that is under way.
    void refreshRentalUnitMap();
    bool getNeedRefreshRentalUnit() const { return needsRefresh; }
    void setNeedRefreshRentalUnit(bool needs) { needsRefresh = needs; }
    bool isFetchingRentalUnits() const;

    // Calls back when the lists are ready: at once, or after a wait behind a loading layer; or else, when the fetch is
    // given up and the player knows it. Both callbacks are dropped when somebody waits already.
    void checkRentalUnitData(Callback onReady, Callback onGivenUp = {});

    // Those who lend in the slot, in the server's order, but for those who have just helped.
    List<Friend> getFriendList(RentalUnitType type) const;
    List<Supporter> getSupporterList(RentalUnitType type) const;
    void dropSupporter(const std::string& id);
    // The friends who would lend in the slot, had they not just helped.
    List<Friend> getRestingFriendList(RentalUnitType type) const;

protected:
    RentalUnits();
    ~RentalUnits();

    void updateRentalUnit();
    void waitRentalUnitData();

private:
    enum class State { NONE_INIT, INIT, INIT_SUCCESS, INIT_FAILURE, READY };
    struct Waiter {
        Callback onReady;
        Callback onGivenUp;
    };

    void requestRentalFrame();
    void readLists();
    void retryOrGiveUp();
    void becomeReady();
    Waiter endWait();

    EdgeTriggeredState<State> state;
    std::shared_ptr<GameServerRequest> request; // the latest
    List<Friend> friends;
    List<Supporter> supporters;
    long loadedAt = 0;
    int retryCount = 0;
    bool needsRefresh = false;
    engine::Ref<LoadingLayer> cover; // while somebody waits
    Waiter waiter;
};

}
