/*
 * Makes the bytes of the delivered tables and writes them into a zip archive. Row databases are
 * built in parallel through files in a scratch folder, packed tables one after the other in
 * memory. Both land in one map sorted by name, which also settles the order in the archive.
 */
#include "content/builder/master/MasterArchive.h"

#include "content/builder/Build.h"
#include "content/builder/source/Faults.h"
#include "engine/dispatch/Group.h"
#include "engine/files/Files.h"
#include "game/userdata/rows/DatabaseDAO.h"
#include "game/userdata/storage/PackedTable.h"

#include <minizip/zip.h>

namespace content {

namespace {

// Empty when it can't be made.
std::string makeRowDatabase(const korvan::JsonTableInfo& table, const SourceTable& rows, const Path& folder)
{
    const std::string path = std::filesystem::absolute(folder / table.getFileName());
    const bool isWritten = korvan::DatabaseDAO::writeDatabase(path, table.getTableName(), toRowObject(rows));
    std::string bytes = isWritten ? engine::files::read(path).value_or("") : "";
    // The file was just a way to get at the bytes, so it goes even if writing failed.
    engine::files::remove(path);
    return bytes;
}

bool addEntry(zipFile archive, const std::string& name, const std::string& bytes)
{
    // A fixed date, since the time of the build would change the bytes of an unchanged archive.
    // Days count from 1, months from 0.
    const zip_fileinfo info{ .tmz_date = { .tm_mday = 1, .tm_year = 1980 } };
    return zipOpenNewFileInZip(archive, name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, Z_BEST_SPEED)
        == ZIP_OK
        && zipWriteInFileInZip(archive, bytes.data(), bytes.size()) == ZIP_OK && zipCloseFileInZip(archive) == ZIP_OK;
}

}

ArchiveEntries packMasterTables(const MasterSources& sources, const TablePacker& packer, const Path& scratchFolder)
{
    ArchiveEntries entries;
    engine::Group group;
    for (const korvan::JsonTableInfo& table : korvan::JSON_TABLES) {
        // The entry is made here and not in the task, because a map mustn't grow from several
        // threads. Its reference holds while others are added.
        std::string& entry = entries[table.getFileName()];
        group.async([&] { entry = makeRowDatabase(table, sources.getTable(table.type), scratchFolder); });
    }
    Faults faults;
    for (const korvan::PackedTableInfo& table : korvan::PACKED_TABLES) {
        if (!table.isDelivered())
            continue;
        std::string& entry = entries[std::string(table.fileName)];
        faults.gather([&] { entry = korvan::packedTable::pack(packer.pack(table, sources.getTable(table.type))); });
    }
    // The tasks write into the entries, so they must be done before these are looked at or given
    // up for a fault.
    group.wait();
    faults.report();

    for (const auto& [name, bytes] : entries) {
        if (bytes.empty())
            throw std::runtime_error(name + " can't be made");
    }
    return entries;
}

void writeZip(const Path& file, const ArchiveEntries& entries)
{
    std::filesystem::create_directories(file.parent_path());
    zipFile archive = zipOpen(file.c_str(), APPEND_STATUS_CREATE);
    const bool isFilled = archive
        && std::ranges::all_of(entries, [&](auto& entry) { return addEntry(archive, entry.first, entry.second); });
    // Closing comes before the look at isFilled, so that a half-filled archive is closed as well.
    if (!archive || zipClose(archive, nullptr) != ZIP_OK || !isFilled)
        throw std::runtime_error(file.string() + " can't be written");
}

}
