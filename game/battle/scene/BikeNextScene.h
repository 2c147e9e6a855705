#pragma once

namespace korvan {

// Ends every battle: gathers what the scenes after it need, and hands that to the battle-end road.
class BikeNextScene {
public:
    static void gotoNextScene(bool isWin, bool isResume, bool isMultiLobby);
};

}
