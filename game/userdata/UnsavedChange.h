#pragma once

#include "engine/frame/Agenda.h"
#include "game/base/Visit.h"
#include "game/userdata/Refetch.h"

#include <functional>
#include <memory>
#include <utility>

namespace korvan {

// What the player has changed on the device, and the server is to hear of later. When all data is fetched anew after a
// lost answer, the server's record takes the place of the changed one; then `Record::putOnDevice` puts the change back.
template <class Record>
class UnsavedChange {
public:
    explicit operator bool() const { return changed != nullptr; }

    // After each change.
    void note()
    {
        forget();
        changed = Record::get();
        const auto follow = [this, visit = Visit(), seen = Refetch::getCount()](float) mutable {
            if (visit.isOver())
                return forget();
            const int count = Refetch::getCount();
            if (std::exchange(seen, count) != count)
                restore();
        };
        constexpr int BEFORE_SCREENS = -1; // which read the rows afresh in the same frame
        frames.everyFrame("restore", follow, engine::Phase::Updates, BEFORE_SCREENS);
    }

    // Puts the change back where the server's record has taken its place.
    void restore() const { changed->putOnDevice(); }

    // What the answer to a save has to call if the player could go on meanwhile. It has undone on the device whatever
    // was changed since; that is put back, and stays to be saved.
    std::function<void()> finishSave()
    {
        return [this, saved = changed] {
            if (changed == saved)
                forget();
            else if (changed)
                restore();
        };
    }

    void forget()
    {
        changed = nullptr;
        frames.cancelAll();
    }

private:
    std::shared_ptr<Record> changed;
    engine::Agenda frames;
};

}
