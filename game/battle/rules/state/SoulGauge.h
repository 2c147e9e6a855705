/*
 * Stores the gauge's count and state together with the time and unit of a transformation. It
 * applies no rules of its own: each value is set alone, so whoever changes one must keep the
 * others in step. All six are visited for saving.
 */
#pragma once

#include "game/battle/rules/party/SoulGaugeState.h"

namespace korvan {

// How far the party is from a transformation, and the one that lasts. SoulGaugeController has its rules.
class SoulGauge {
public:
    int getSoulGaugeCount() const { return count; }
    void setSoulGaugeCount(int value) { count = value; }
    SoulGaugeState getSoulGaugeState() const { return state; }
    void setSoulGaugeState(SoulGaugeState value) { state = value; }
    // Goes by the state alone. Raising the count does not make the gauge ready until
    // setSoulGaugeState says so.
    bool isReadyToTransform() const { return state == SoulGaugeState::READY; }
    bool getExistsTransformableUnit() const { return existsTransformableUnit; }
    void setExistsTransformableUnit(bool flag) { existsTransformableUnit = flag; }
    float getTransformationRemainSecond() const { return remainSecond; }
    void setTransformationRemainSecond(float value) { remainSecond = value; }
    int getTransformationSecond() const { return wholeSecond; }
    void setTransformationSecond(int value) { wholeSecond = value; }
    int getTransformedUnitIndex() const { return transformedUnitIndex; } // -1 for none
    void setTransformedUnitIndex(int value) { transformedUnitIndex = value; }

    void visitSavedFields(auto visit)
    {
        visit("soulGaugeCount", count);
        // The enum goes with its last argument FINISHING, so a change to the enumerators of
        // SoulGaugeState has to be checked here too.
        visit("soulGaugeState", state, SoulGaugeState::FINISHING);
        visit("existsTransformableUnit", existsTransformableUnit);
        visit("transformationRemainSecond", remainSecond);
        visit("transformationSecond", wholeSecond);
        visit("transformedUnitIndex", transformedUnitIndex);
    }

private:
    int count = 0;
    SoulGaugeState state = SoulGaugeState::CHARGING;
    bool existsTransformableUnit = false;
    float remainSecond = 0;
    int wholeSecond = 0;
    // Not 0, which would be the index of a unit.
    int transformedUnitIndex = -1;
};

}
