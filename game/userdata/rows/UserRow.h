#pragma once

#include "game/base/leadingNumber.h"
#include "game/master/row/JsonFields.h"
#include "game/userdata/UserData.h"

namespace korvan {

// The base of a record that reads one row of the player's state, a line a field. It keeps the row that it was made
// from, whatever the server says later; a setter changes the record alone, until it is saved.
template <class Self, const char* TYPE>
class UserRow : protected JsonFields {
public:
    explicit UserRow(json_t* row = nullptr)
        : JsonFields(row)
    {
    }

    static std::shared_ptr<Self> create(json_t* row) { return std::make_shared<Self>(row); }

    // Null when there is no such row.
    static std::shared_ptr<Self> get(const std::string& identifier)
    {
        return UserData::toRecord<Self>(UserData::getInstance()->findByIdentifier(TYPE, identifier));
    }

    JsonPtr toJson() const { return getSource() ? json::adopt(json_copy(getSource().get())) : json::object(); }

protected:
    // For the types that keep one row, under the player's id.
    static std::shared_ptr<Self> getOwn() { return get(UserData::getInstance()->getID()); }

    // Epoch seconds, which the server writes as a text.
    long time(std::string_view key) const { return leadingNumber<long>(text(key)); }

    void put(std::string_view key, const json::Value& value)
    {
        JsonPtr changed = toJson();
        json::set(changed, key, value);
        JsonFields::operator=(JsonFields(std::move(changed)));
    }

    bool saveAs(const std::string& identifier) const
    {
        return UserData::getInstance()->saveRecord(TYPE, identifier, static_cast<const Self*>(this)->toJson());
    }
};

}
