#pragma once

#include "game/base/Json.h"

namespace korvan {

// What the server remembers of one of the units' stories: whether the player has read it, and so been paid for it.
class UnitNovelBook {
public:
    enum STATUS { NOT_READ = 1, READ };

    UnitNovelBook() = default;
    explicit UnitNovelBook(json_t* row);
    static std::shared_ptr<UnitNovelBook> create(json_t* row) { return std::make_shared<UnitNovelBook>(row); }

    // Null for a story that the server has never told of.
    static std::shared_ptr<UnitNovelBook> get(const std::string& unitNovelMasterId);
    static bool isRead(const std::string& unitNovelMasterId);

    JsonPtr toJson() const;
    bool save() const;

    const std::string& getUnitNovelMasterId() const { return unitNovelMasterId; }
    STATUS getStatus() const { return status; }
    void setStatus(STATUS value) { status = value; }

private:
    std::string unitNovelMasterId;
    STATUS status = NOT_READ;
};

}
