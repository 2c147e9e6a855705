#pragma once

#include "server/http/Exchange.h"

#include <filesystem>
#include <mutex>

namespace server {

// Serves the files of one folder: master data, assets, the maintenance file and web pages.
class ContentHost {
public:
    void setFolder(std::filesystem::path path);

    // 404 for a file that is missing or lies outside the folder.
    Response answer(const Request& request) const;

    // The highest version under "masterdata/"; 0 when there is none.
    long long findMasterVersion() const;

private:
    Response serve(const std::string& path) const;
    std::filesystem::path getFolder() const;

    mutable std::mutex mutex;
    std::filesystem::path folder;
};

}
