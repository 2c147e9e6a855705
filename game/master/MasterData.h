#pragma once

#include "game/master/store/MasterLookups.h"
#include "game/master/store/MasterTypes.h"
#include "game/userdata/rows/DataStore.h"

namespace korvan {

// The game's read-only tables, of one version. Packed tables are read in place (MasterLookups), JSON tables through
// the row store (`findByIdentifier`, `findByType`); most code wants neither, but a typed row such as UnitMaster.
class MasterData : public DataStore, public MasterLookups, public MasterTypes {
public:
    // What every caller of `initAll` passes.
    static constexpr long ROW_CACHE_SIZE = 1024;

    // Starts at the stored version, with nothing loaded.
    static MasterData* getInstance();

    // Loads every table of the version. One that is missing or damaged clears `loadSucceeded`; a packed one keeps its
    // older rows.
    void initAll(long cacheSize) override;
    bool loadSucceeded() const { return allTablesLoaded; }

    // As the row store's, but they wait out a reload instead of finding its caches empty.
    JsonPtr findByIdentifier(std::string_view type, std::string_view id) const;
    JsonPtr findByType(std::string_view type) const;

    // Loads one packed table from a file of the version's folder.
    bool loadMasterData(std::string_view type, std::string_view fileName);

    static bool verifyFbs(std::string_view type, const uint8_t* bytes, uint32_t length);

    // Names the folder that the next load reads.
    long long getVersion() const { return version; }
    void setVersion(long long number) { version = number; }

    static std::string getFolderOfVersion(long long number);

    // Frees the replaced tables that no typed row reads any more. Call it where no screen holds a raw row: the title.
    static void releaseReplacedTables() { PackedTables::releaseRetired(); }

    // For developers: the tables that files in the folder "replaced" stand in for, type to "json" or "fbs". `initAll`
    // applies them when the debug parameters ask for it; a file that is missing or damaged changes nothing.
    std::map<std::string, std::string> getReplacedList(bool reload);
    void loadReplacedMasterData();
    static std::string getReplacementPath(const std::string& fileName);
    static constexpr char REPLACEMENT_LIST_NAME[] = "replace_masterdata.json";

private:
    MasterData();

    std::vector<std::shared_ptr<IDAOCreater>> bindJsonTables();
    bool loadJsonTables(long cacheSize);
    bool loadPackedTables();

    mutable std::shared_mutex jsonTablesMutex;
    std::map<std::string, std::string> replacedList;
    std::atomic<long long> version;
    std::atomic<bool> allTablesLoaded = false;
};

}
