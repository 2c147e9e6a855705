#pragma once

#include "game/master/row/JsonFields.h"

namespace korvan {

// A trait that the boss of a spot or a battle has drawn.
class RaidAttribute {
public:
    RaidAttribute(std::string id, std::string masterId, bool isProceeded)
        : id(std::move(id))
        , masterId(std::move(masterId))
        , isProceeded(isProceeded)
    {
    }

    // Those of a spot's or a battle's row.
    static std::vector<std::shared_ptr<RaidAttribute>> readList(const JsonFields& owner)
    {
        std::vector<std::shared_ptr<RaidAttribute>> list;
        for (const JsonFields& each : owner.objects("attributes"))
            list.push_back(std::make_shared<RaidAttribute>(
                each.text("raid_attribute_id"), each.text("raid_attribute_master_id"), each.flag("is_proceeded")));
        return list;
    }

    const std::string& getRaidAttributeId() const { return id; }
    const std::string& getRaidAttributeMasterId() const { return masterId; }
    bool getIsProceeded() const { return isProceeded; }

private:
    std::string id;
    std::string masterId;
    bool isProceeded;
};

}
