#pragma once

#include "game/base/Json.h"
#include "game/platform/Singleton.h"

#include <functional>
#include <mutex>

namespace korvan {

enum class MaintenanceFeatureType { OTHER, GACHA };

// One feature that is closed while the rest of the game runs.
class MaintenanceData {
public:
    static std::shared_ptr<MaintenanceData> create(json_t* entry);

    MaintenanceFeatureType getType() const { return type; }
    void setType(MaintenanceFeatureType newType) { type = newType; }
    std::string getMasterId() const { return masterId; }
    void setMasterId(const std::string& id) { masterId = id; }

private:
    MaintenanceFeatureType type = MaintenanceFeatureType::OTHER;
    std::string masterId;
};

// The closed features, as the content host's maintenance file lists them. A list holds until a new one has been read
// or there is no file any more, so a download that fails in any other way opens nothing.
class MaintenanceManager : public Singleton<MaintenanceManager> {
public:
    using List = std::vector<std::shared_ptr<MaintenanceData>>;

    // Both download the file behind a loading layer.
    void checkUpdateMaintenaceData(std::function<void()> done);
    void requestMaintenanceJson(std::function<void(bool hasFailed)> finished);

    bool isThisGachaUnderMaintenance(const std::string& gachaId) const;

    // Null during a download, and after one that brought no JSON.
    JsonPtr getMaintenanceJson() const;
    void setMaintenanceJson(JsonPtr file);
    List getMaintenanceList() const;
    void reset() { setMaintenanceJson(nullptr); }

private:
    void forgetJson();

    mutable std::mutex mutex;
    JsonPtr maintenanceJson;
    List maintenanceList;
};

}
