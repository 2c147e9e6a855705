#pragma once

#include "game/battle/hud/panel/CentrePanel.h"
#include "game/battle/hud/panel/hpBars.h"

namespace korvan {

// Keeps the party's HP bar and number, the max-HP limit and the heroine's face in step with the run.
class PartyHpDisplay {
public:
    explicit PartyHpDisplay(CentrePanel& panel);

    void update(float seconds);
    void updateMiruChan();

    // In a room the limit gives way to the plain "HP/maximum" while the others' skills are looked at.
    void setVisibleMaxHpLimitUi(bool visible);

    int getCurrentHp() const { return currentHp; }
    engine::Point getHpBarEndPosition() const;

    bool immediateUpdateHp = true;
    bool requiredUpdateHp = false;

private:
    bool updateUnitHpBar(int hp);
    void showHp(int hp);
    void updateMaxHpLimit(float seconds);
    void showLimitParts(bool visible);
    void playMaxHpLimitEffect();
    void playMaxHpLimitVanishQav();

    CentrePanel& panel;
    const CentrePanel::Hp& nodes;
    int currentHp = 0;
    RollingHp roll;
    HpStreaks streaks;
    HpLimit limit;
    bool showsLimitUi = true;
    ActionSlot limitFlash;
    EffectSlot limitVanish;
    ActionSlot dangerBlink;
};

}
