#pragma once

#include "game/battle/rules/state/battleLog.h"

#include <fmt/format.h>

namespace korvan {

// Writes the steps of a formula into the log of the attack that is being worked out. No result depends on it.
struct FormulaLog {
    std::string_view formula;
    std::string_view target = formula; // the running value that the steps change

    void note(Operator operation, int operand, std::string_view label) const
    {
        if (battleLog::isOn())
            push(operation, ValueType::INTEGER, std::to_string(operand), label);
    }

    void note(Operator operation, float operand, std::string_view label) const
    {
        if (battleLog::isOn())
            push(operation, ValueType::DECIMAL, fmt::format("{0:f}", operand), label);
    }

    // A product with the result of another formula, which has written its own step.
    void noteFactor(std::string_view other, std::string_view label) const
    {
        push(Operator::MULTIPLY, ValueType::FORMULA, other, label);
    }

    // The one step of a short formula; hands the result on.
    float result(float value, std::string_view label = "0") const
    {
        note(Operator::SET, value, label);
        return value;
    }

    void push(Operator operation, ValueType type, std::string_view operand, std::string_view label) const
    {
        BikeLoggerManager::getInstance()->pushBDCH(formula, target, operation, type, operand, label);
    }
};

}
