/*
 * Plain state without rules of its own: nothing here advances the time, compares it with the
 * period or ends the effect. Code that uses it must do so and keep the fields in step.
 */
#pragma once

#include "game/master/elements/Element.h"

#include <utility>
#include <vector>

namespace korvan {

// The extra chance of critical hits that a bike part gives for a while.
class BikePartsSkillCritical {
public:
    // Set by hand and not worked out from the time and the period, so changing those leaves it as
    // it is.
    bool getIsExecuting() const { return isExecuting; }
    void setIsExecuting(bool flag) { isExecuting = flag; }
    float getValue() const { return value; } // in percent
    void setValue(float newValue) { value = newValue; }
    const std::vector<Element>& getSkillElementList() const { return skillElementList; } // empty for all
    void setSkillElementList(std::vector<Element> value) { skillElementList = std::move(value); }
    bool getIsEternal() const { return isEternal; }
    void setIsEternal(bool flag) { isEternal = flag; }
    float getCurrentTime() const { return currentTime; }
    void setCurrentTime(float value) { currentTime = value; }
    float getPeriod() const { return period; }
    void setPeriod(float value) { period = value; }

private:
    bool isExecuting = false;
    float value = 0;
    std::vector<Element> skillElementList;
    bool isEternal = false;
    float currentTime = 0;
    float period = 0;
};

}
