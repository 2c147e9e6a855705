#pragma once

#include "game/master/tutorial/TutorialType.h"

#include <memory>
#include <vector>

namespace korvan {

class TutorialContentMaster;
class TutorialSequenceItem;
class UserData;

// The lessons of the guided first play, in the order in which the player has them: progress is an index here. A lesson
// may wait until a quest is cleared. Without a sequence there are no lessons, and everything is open.
class TutorialLessons {
public:
    explicit TutorialLessons(const UserData& player);

    // Null for a lesson that still waits, and after the last one.
    std::shared_ptr<TutorialContentMaster> getFirst() const { return getOpen(0); }
    std::shared_ptr<TutorialContentMaster> getCurrent() const;
    TutorialType getCurrentType() const;

    // The index of the lesson that teaches it; their count when none does.
    int find(TutorialType type) const;
    bool isReached(int index) const;
    bool areOver() const;

    // Tells the push service which of the first lessons are done, and which are to come.
    void syncPushChannels() const;

private:
    bool has(int index) const { return index >= 0 && index < std::ssize(steps); }
    bool isOpen(int index) const;
    std::shared_ptr<TutorialContentMaster> getOpen(int index) const;

    const UserData& player;
    const std::vector<std::shared_ptr<TutorialSequenceItem>> steps;
    const int progress; // the device's own, which may run ahead of the server's
};

}
