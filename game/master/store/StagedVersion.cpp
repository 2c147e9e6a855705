/*
 * Unpacks tables from an archive into a staging folder and checks each one by reading it back. The
 * caller adds the tables first and installs the folder last, since installing moves it away. An
 * object destroyed without installing leaves no staged files behind.
 */
#include "game/master/store/StagedVersion.h"

#include "engine/files/Files.h"
#include "game/master/MasterData.h"
#include "game/master/store/SimpleDAO.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

StagedVersion::StagedVersion(std::string archivePath)
    : archivePath(std::move(archivePath))
    , folder(LocalStorage::getInstance()->getJsonFilePath("masterdata_staged"))
{
    LocalStorage::removeDirectory(folder);
    LocalStorage::createDirectory(folder);
}

StagedVersion::~StagedVersion()
{
    LocalStorage::removeDirectory(folder);
}

bool StagedVersion::add(const PackedTableInfo& table) const
{
    // The file is loaded only if it was extracted. The loaded buffer is dropped at once, as only
    // its being non-null counts.
    return extract(table.fileName) && TableBuffer::load(table, folder + "/" + std::string(table.fileName));
}

bool StagedVersion::add(const JsonTableInfo& table) const
{
    if (!extract(table.getFileName()))
        return false;

    SimpleDAO database(folder, table);
    database.findAll();
    return database.isWhole();
}

bool StagedVersion::install(long long version) const
{
    return engine::files::replaceDirectory(folder, MasterData::getFolderOfVersion(version));
}

bool StagedVersion::extract(std::string_view fileName) const
{
    return LocalStorage::getInstance()->copyFromZip(archivePath, std::string(fileName), folder + "/");
}

}
