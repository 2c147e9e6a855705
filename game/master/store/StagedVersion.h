#pragma once

#include "game/master/store/MasterTables.h"

namespace korvan {

// A version of the master data on its way out of an archive. It is unpacked and checked in a folder of its own, which
// the store never reads, and takes its place in one rename. What is left of that folder goes with this object.
class StagedVersion {
public:
    // Starts from an empty folder, whatever an interrupted update has left there.
    explicit StagedVersion(std::string archivePath);
    StagedVersion(const StagedVersion&) = delete;
    StagedVersion& operator=(const StagedVersion&) = delete;
    ~StagedVersion();

    // Unpack one table; false when it is missing, damaged or can't be written. Tables may be added side by side.
    bool add(const PackedTableInfo& table) const;
    bool add(const JsonTableInfo& table) const;

    // Makes the unpacked tables the folder of that version, in place of any that it had.
    bool install(long long version) const;

private:
    bool extract(std::string_view fileName) const;

    const std::string archivePath;
    const std::string folder;
};

}
