#pragma once

namespace korvan {

// Counts what is new among the friends, for the badges. It compares numbers, not ids: a friend lost and another won
// between two looks cancel out.
class FriendBadgeCount {
public:
    static FriendBadgeCount* getInstance();

    void refresh();
    // All friends count as seen from now on.
    void readFriends();

    int getFriendBadgeCount() const { return unseenFriends; }
    int getFriendRequestBadgeCount() const;
    int getTotalFriendBadgeCount() const { return unseenFriends + getFriendRequestBadgeCount(); }

private:
    FriendBadgeCount() { refresh(); }

    int unseenFriends = 0;
};

}
