/*
 * Gives mail and its enclosures an editable copy of a JSON row, with typed getters and setters on
 * top. A setter writes a key into the copy, a getter reads it back, and toJson builds a new object
 * from the keys that the class knows. Other keys of the source can sit in the copy but aren't
 * written out again.
 */
#pragma once

#include "game/userdata/rows/RowFields.h"

namespace korvan {

// A JSON object that can be read and changed without touching the one it was made from.
class EditableRow {
public:
    // json_copy is shallow: top-level keys are the copy's own, but nested arrays and objects are
    // still shared with the source. Replace such a value through set rather than changing it in
    // place. A null source, or one that isn't an object, gives an empty row.
    explicit EditableRow(const json_t* source)
        : row(json_is_object(source) ? json::adopt(json_copy(const_cast<json_t*>(source))) : json::object())
        , fields(row)
    {
    }

protected:
    std::string text(const char* key) const { return fields.text(key); }
    int integer(const char* key) const { return fields.integer(key); }
    void set(const char* key, const json::Value& value) { json::set(row.get(), key, value); }
    // A borrowed pointer, null for a missing key. It must not outlive the row, nor a set of the
    // same key.
    json_t* value(const char* key) const { return json_object_get(row.get(), key); }

private:
    // Must stay declared before fields, which is built from it. Both have to refer to the same
    // object, or getters would miss what setters wrote.
    JsonPtr row;
    RowFields fields;
};

// What a mail can have enclosed besides amounts.

class RewardUnit : public EditableRow {
public:
    using EditableRow::EditableRow;
    static std::shared_ptr<RewardUnit> create(json_t* row) { return std::make_shared<RewardUnit>(row); }

    std::string getUnitMasterId() const { return text("unit_master_id"); }
    void setUnitMasterId(const std::string& id) { set("unit_master_id", id); }
    int getLevel() const { return integer("level"); }
    void setLevel(int level) { set("level", level); }
    int getSkillLevel() const { return integer("skill_level"); }
    void setSkillLevel(int level) { set("skill_level", level); }

    JsonPtr toJson() const
    {
        // Values go through the getters, so the result has all three keys even if the source
        // lacked some.
        return json::object(
            { { "unit_master_id", getUnitMasterId() }, { "level", getLevel() }, { "skill_level", getSkillLevel() } });
    }
};

class RewardTicket : public EditableRow {
public:
    using EditableRow::EditableRow;
    static std::shared_ptr<RewardTicket> create(json_t* row) { return std::make_shared<RewardTicket>(row); }

    std::string getTicketMasterId() const { return text("gacha_ticket_master_id"); }
    void setTicketMasterId(const std::string& id) { set("gacha_ticket_master_id", id); }
    int getCount() const { return integer("count"); }
    void setCount(int count) { set("count", count); }

    JsonPtr toJson() const
    {
        return json::object({ { "gacha_ticket_master_id", getTicketMasterId() }, { "count", getCount() } });
    }
};

class RewardArtifact : public EditableRow {
public:
    using EditableRow::EditableRow;
    static std::shared_ptr<RewardArtifact> create(json_t* row) { return std::make_shared<RewardArtifact>(row); }

    std::string getArtifactMasterId() const { return text("artifact_master_id"); }
    void setArtifactMasterId(const std::string& id) { set("artifact_master_id", id); }

    JsonPtr toJson() const { return json::object({ { "artifact_master_id", getArtifactMasterId() } }); }
};

}
