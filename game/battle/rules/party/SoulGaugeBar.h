#pragma once

namespace korvan {

// Whatever shows the soul gauge. The rules know no node, so the HUD's gauge stands behind this.
class SoulGaugeBar {
public:
    virtual void setValue(float value, float max, float duration) = 0;
    virtual void playEffect(bool withIncrement) = 0;
    virtual void playGaugeMaxEffect() = 0;
    virtual void playFinishSoonEffect() = 0;
    virtual void setIsDecreasing(bool isBlinking) = 0;

protected:
    ~SoulGaugeBar() = default;
};

}
