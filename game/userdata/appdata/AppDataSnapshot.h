#pragma once

#include "game/userdata/appdata/AppData.h"

namespace korvan {

// Lets an object keep its state in the app data under a key of its own, to resume from after a restart.
class AppDataSnapshot {
public:
    // The battle's identifier, for those who throw away an interrupted battle without loading it.
    static constexpr char KEY_BATTLE[] = "BikeState";

    virtual ~AppDataSnapshot() = default;

    virtual std::string getIdentifier() = 0;
    virtual std::string toString() = 0;

    // True when the disk has the state. An empty state isn't written.
    bool save()
    {
        std::string state = toString();
        return AppData::getInstance()->put(getIdentifier(), state);
    }

    // "" when nothing is stored.
    std::string load() { return AppData::getInstance()->get(getIdentifier()); }

    void deleteData() { AppData::getInstance()->deleteData(getIdentifier()); }
};

}
