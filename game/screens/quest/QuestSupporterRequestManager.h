#pragma once

#include <functional>
#include <memory>

namespace korvan {

// Renews the player's friends and supporters in the background, once an hour at most.
class QuestSupporterRequestManager {
public:
    static QuestSupporterRequestManager* getInstance();

    // Asks the server if that is due and the player knows supporters already. A failure is silent: the old ones serve
    // on, and the next call tries again.
    void refreshFriendAndSupporterIfRequired();
    bool isRequesting() const { return requesting; }

    // Nothing is renewed while somebody keeps the result: a chosen supporter's row must stay.
    [[nodiscard]] std::shared_ptr<void> suspend();
    // Ends that, whoever still keeps it.
    void resume() { suspension.reset(); }

    // At once, or behind a loading layer after the request that is under way.
    void waitForRefresh(std::function<void()> onReady) const;

private:
    void request();

    std::weak_ptr<void> suspension;
    bool requesting = false;
};

}
