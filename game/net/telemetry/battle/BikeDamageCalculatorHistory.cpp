/*
 * Gathers the steps of a damage formula in a JSON array and gives them out as text under the
 * history's name.
 */
#include "game/net/telemetry/battle/BikeDamageCalculatorHistory.h"

namespace korvan {

void BikeDamageCalculatorHistory::push(std::string_view function, std::string_view target, Operator operation,
    ValueType valueType, std::string_view value, std::string_view step)
{
    if (!entries)
        entries = json::array();

    // Key "1" numbers the steps from 1: with two entries stored, the next step gets 3.
    JsonPtr entry = json::object({
        { "1", json_array_size(entries.get()) + 1 },
        { "2", function },
        { "3", target },
        { "4", static_cast<int>(operation) },
        { "5", static_cast<int>(valueType) },
        { "6", value },
        { "7", step },
    });
    json::append(entries, entry);
}

std::string BikeDamageCalculatorHistory::toString() const
{
    // A history without steps still yields an array for "d", an empty one.
    return json::dump(json::object({ { "s", name }, { "d", entries ? entries : json::array() } }));
}

}
