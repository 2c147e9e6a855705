#pragma once

#include "game/base/Json.h"

namespace korvan {

// The entry of one kind of unit in the player's collection: it has been met, and perhaps gained.
class UnitBook {
public:
    enum STATUS { GAINED, NOT_GAINED };

    UnitBook() = default;
    explicit UnitBook(json_t* row);
    static std::shared_ptr<UnitBook> create(json_t* row) { return std::make_shared<UnitBook>(row); }

    // Null for a unit that the player has never met.
    static std::shared_ptr<UnitBook> get(const std::string& unitMasterId);

    JsonPtr toJson() const;
    bool save() const;

    const std::string& getUnitMasterId() const { return unitMasterId; }
    void setUnitMasterId(std::string id) { unitMasterId = std::move(id); }
    STATUS getStatus() const { return status; }
    void setStatus(STATUS value) { status = value; }

private:
    std::string unitMasterId;
    STATUS status = NOT_GAINED;
};

}
