#pragma once

#include "game/userdata/bikes/BikeAssembly.h"

namespace korvan {

// One bike that somebody owns.
class BikeBox : public BikeAssembly {
public:
    BikeBox() = default;
    explicit BikeBox(json_t* row);
    BikeBox(std::shared_ptr<BikeSkinMaster> skin, std::shared_ptr<BikeMainParts> mainParts, SubPartsList subParts)
        : BikeAssembly(std::move(skin), std::move(mainParts), std::move(subParts))
    {
    }

    static std::shared_ptr<BikeBox> create(json_t* row) { return std::make_shared<BikeBox>(row); }
    // One outside the player's garage, which has no id and no name.
    static std::shared_ptr<BikeBox> create(
        std::shared_ptr<BikeSkinMaster> skin, std::shared_ptr<BikeMainParts> mainParts, SubPartsList subParts)
    {
        return std::make_shared<BikeBox>(std::move(skin), std::move(mainParts), std::move(subParts));
    }
    // Null for a bike that the player doesn't own.
    static std::shared_ptr<BikeBox> get(const std::string& id);

    const std::string& getId() const { return id; }
    const std::string& getName() const { return name; }
    bool getIsFavorite() const { return isFavorite; }
    long getCreatedAt() const { return createdAt; }

    JsonPtr toJson() const;
    bool save() const;

private:
    std::string id;
    std::string name;
    bool isFavorite = false;
    long createdAt = 0;
};

}
