#pragma once

#include "game/master/row/JsonFields.h"
#include "game/master/row/Relations.h"
#include "game/master/row/RowOrBlank.h"
#include "game/master/store/MasterTypes.h"

#include <type_traits>

namespace korvan {

// What `get` answers for an id without a row. Callers rely on it, table by table.
enum class UnknownId { BLANK, NONE };

// The row of a JSON master table, or null; and all of its rows.
JsonFields::Source findMasterRow(const char* type, const std::string& id);
std::vector<JsonFields::Source> findMasterRows(const char* type);

// The base of a typed row that lies inside another JSON row, and has no table of its own.
template <class Self>
class NestedJsonRow : protected JsonFields {
public:
    using JsonFields::Source;

    explicit NestedJsonRow(Source source = nullptr)
        : JsonFields(std::move(source))
    {
    }

    // Never null: no row gives a blank object.
    static std::shared_ptr<Self> create(json_t* row) { return std::make_shared<Self>(JsonFields(row).getSource()); }

    // Whether it stands in for a row that there isn't.
    bool isBlank() const { return !getSource(); }
};

// The base of a typed row over a JSON table. It shares the row, so it goes on answering with the values of its own
// version after the tables have been replaced. A class is one line a field:
//
//     class WeatherMaster : public JsonRow<WeatherMaster, MasterTypes::TYPE_WEATHER> {
//     public:
//         using JsonRow::JsonRow;
//
//         float getWindSpeed() const { return real("wind_speed"); }
//     };
//
// A class with more to prepare writes `explicit WeatherMaster(Source source) : JsonRow(std::move(source))` instead.
template <class Self, const char* TYPE, UnknownId UNKNOWN_ID = UnknownId::BLANK>
class JsonRow : public NestedJsonRow<Self> {
public:
    using NestedJsonRow<Self>::NestedJsonRow;
    using Answer = std::conditional_t<UNKNOWN_ID == UnknownId::BLANK, RowOrBlank<Self>, std::shared_ptr<Self>>;

    static Answer get(const std::string& id)
    {
        auto row = findMasterRow(TYPE, id);
        return row || UNKNOWN_ID == UnknownId::BLANK ? std::make_shared<Self>(std::move(row)) : nullptr;
    }

    // Every row, in the byte order of the ids.
    static std::vector<std::shared_ptr<Self>> getAll()
    {
        std::vector<std::shared_ptr<Self>> typed;
        for (auto& row : findMasterRows(TYPE))
            typed.push_back(std::make_shared<Self>(std::move(row)));
        return typed;
    }
};

}
