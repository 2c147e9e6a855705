#pragma once

#include "game/ui/layers/ModalLayer.h"

namespace korvan {

class Button;

// The base of what opens over a raid's cards: its battles, its shop, its incubator. One thing happens at a time: while
// the panel is busy, neither its buttons nor the back key do anything.
class RaidPanelLayer : public ModalLayer {
public:
    bool init();
    void onAndroidBackKeyPressed() override { dismiss(); }

protected:
    bool isBusy() const { return busy; }
    void setBusy(bool isBusy);
    // False while the panel is busy; else it is from then on.
    bool begin();
    // Ends that, if the panel is still there.
    Callback end();
    // Does `action` after a successful begin.
    Callback unlessBusy(Callback action);

    void leadHome(Button& button);
    void leadBack(Button& button);

private:
    virtual void onBusyChanged() {}

    bool busy = false;
};

}
