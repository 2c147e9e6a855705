#pragma once

#include "content/builder/master/TablePacker.h"

namespace content {

// The entries of a zip archive: name to bytes.
using ArchiveEntries = std::map<std::string, std::string>;

// Every table as it is delivered, encrypted with the installed deployment's key: all of "masterdata.zip" but the
// asset list. Row databases are put together in `scratchFolder`.
ArchiveEntries packMasterTables(
    const MasterSources& sources, const TablePacker& packer, const std::filesystem::path& scratchFolder);

// The same entries always give the same bytes.
void writeZip(const std::filesystem::path& file, const ArchiveEntries& entries);

}
