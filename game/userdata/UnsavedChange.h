#pragma once

#include "engine/frame/Agenda.h"
#include "game/base/Visit.h"
#include "game/userdata/Refetch.h"

#include <functional>
#include <memory>
#include <utility>

namespace korvan {

// What the player has changed on the device, and the server is to hear of later. When all data is fetched anew, after a
// lost answer or with new master data, the server's record takes the place of the changed one; then
// `Record::putOnDevice` puts the change back.
template <class Record>
class UnsavedChange {
public:
    explicit operator bool() const { return changed != nullptr; }

    // After each change.
    void note()
    {
        forget();
        changed = Record::get();
        const auto follow = [this, visit = Visit(), seen = Refetch::getOverwriteCount()](float) mutable {
            if (visit.isOver())
                return forget();
            const int count = Refetch::getOverwriteCount();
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
        const auto saved = std::make_shared<const std::shared_ptr<Record>>(changed);
        underWay = saved;
        return [this, saved] {
            if (changed == *saved)
                forget();
            else if (changed)
                restore();
        };
    }

    // Whether such a save is still on its way, and has all that was changed.
    bool isBeingSaved() const
    {
        const auto saved = underWay.lock();
        return saved && *saved == changed;
    }

    void forget()
    {
        changed = nullptr;
        frames.cancelAll();
    }

private:
    std::shared_ptr<Record> changed;
    std::weak_ptr<const std::shared_ptr<Record>> underWay;
    engine::Agenda frames;
};

}
