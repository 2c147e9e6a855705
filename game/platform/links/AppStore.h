#pragma once

namespace korvan {

class AppStore {
public:
    // Opens this game's page in the store.
    static void openAppStore();
};

}
