#pragma once

#include "game/base/Json.h"

namespace korvan {

class Unit2;

// Units that only serve as material aren't owned one by one: the player holds one such stack of each kind.
class MaterialUnit {
public:
    static constexpr int MAX_LIMIT_COUNT = 9999; // of one kind

    explicit MaterialUnit(json_t* row);
    static std::shared_ptr<MaterialUnit> create(json_t* row) { return std::make_shared<MaterialUnit>(row); }

    // By element, race and id.
    static void sortForDisplay(std::vector<std::shared_ptr<MaterialUnit>>& stacks);

    // Null when the player has no such stack.
    static std::shared_ptr<MaterialUnit> get(const std::string& id);

    JsonPtr toJson() const;
    bool save(const std::string& id) const;

    // A new unit of level 1 that stands for one of the stack; null when its kind is unknown.
    std::shared_ptr<Unit2> getUnit() const;

    const std::string& getUnitMasterId() const { return unitMasterId; }
    int getCount() const { return count; }
    void setCount(int value) { count = value; }
    bool getFavorite() const { return favorite; }
    void setFavorite(bool value) { favorite = value; }
    int64_t getCreatedAt() const { return createdAt; }

private:
    std::string unitMasterId;
    int count;
    bool favorite;
    int64_t createdAt;
};

}
