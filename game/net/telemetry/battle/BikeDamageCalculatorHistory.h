#pragma once

#include "game/base/Json.h"

namespace korvan {

// What a step of a formula does to its running value.
enum class Operator { SET = 1, ADD, SUBTRACT, MULTIPLY, DIVIDE, AT_MOST, AT_LEAST };

// What the text of a step's operand is; FORMULA names a function whose own step holds the value.
enum class ValueType { INTEGER = 0, DECIMAL = 2, FORMULA = 4 };

// Every step of the damage formula of one attack, for the battle log.
class BikeDamageCalculatorHistory {
public:
    explicit BikeDamageCalculatorHistory(std::string name)
        : name(std::move(name))
    {
    }

    void push(std::string_view function, std::string_view target, Operator operation, ValueType valueType,
        std::string_view value, std::string_view step);

    std::string toString() const;

private:
    std::string name;
    JsonPtr entries; // made at the first step: every attack starts a history, but few are recorded
};

}
