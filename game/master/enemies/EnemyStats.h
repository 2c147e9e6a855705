#pragma once

namespace korvan {

// The strength of an enemy, alone and in a room with other players. A setter changes this object only.
class EnemyStats {
public:
    int getMaxHp() const { return solo.maxHp; }
    void setMaxHp(int value) { solo.maxHp = value; }
    int getAttack() const { return solo.attack; }
    void setAttack(int value) { solo.attack = value; }
    int getDefense() const { return solo.defense; }
    void setDefense(int value) { solo.defense = value; }
    int getMultiMaxHp() const { return multi.maxHp; }
    void setMultiMaxHp(int value) { multi.maxHp = value; }
    int getMultiAttack() const { return multi.attack; }
    void setMultiAttack(int value) { multi.attack = value; }
    int getMultiDefense() const { return multi.defense; }
    void setMultiDefense(int value) { multi.defense = value; }

protected:
    struct Numbers {
        int maxHp = 0;
        int attack = 0;
        int defense = 0;
    };

    Numbers solo;
    Numbers multi;
};

}
