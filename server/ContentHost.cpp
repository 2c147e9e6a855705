/*
 * Turns a request into the path of a file, reads that file from the folder and picks its content
 * type. When a notice can't be served, answer calls serve again for a page that says so. The
 * folder is the only state; it is copied under the mutex, so files are read without holding the
 * lock.
 */
#include "server/ContentHost.h"

#include "game/base/leadingNumber.h"
#include "server/ReadFile.h"

#include <algorithm>

namespace server {

namespace fs = std::filesystem;

namespace {

constexpr std::pair<std::string_view, const char*> CONTENT_TYPES[] = {
    { ".html", "text/html; charset=utf-8" },
    { ".css", "text/css" },
    { ".json", "application/json" },
    { ".png", "image/png" },
    { ".jpg", "image/jpeg" },
};

const char* contentTypeOf(std::string_view path)
{
    // The library compresses what it takes for text, which on one machine only slows the downloads down.
    if (!path.starts_with("assets/")) {
        for (const auto& [ending, type] : CONTENT_TYPES) {
            if (path.ends_with(ending))
                return type;
        }
    }
    return "application/octet-stream";
}

constexpr std::string_view NOTICE = "web/information/detail"; // asked for with its id
constexpr const char* LOST_NOTICE = "web/information/gone.html";

std::string fileOf(const Request& request)
{
    // The id 12 gives web/information/12.html. Without an id the path is treated like any news
    // page and becomes web/information/detail.html.
    const auto id = request.query.find("information_id");
    if (request.path == NOTICE && id != request.query.end())
        return "web/information/" + id->second + ".html";
    // The news pages are asked for without an ending.
    const bool isNewsPage = request.path.starts_with("web/") && !fs::path(request.path).has_extension();
    return isNewsPage ? request.path + ".html" : request.path;
}

// Judges the path by its parts: "web/a..b" passes, but "web/../a" fails even though it would stay
// inside. An absolute path must fail too, because root / path would then drop the root.
bool staysInside(const fs::path& path)
{
    return path.is_relative() && std::find(path.begin(), path.end(), "..") == path.end();
}

}

void ContentHost::setFolder(fs::path path)
{
    std::lock_guard lock(mutex);
    folder = std::move(path);
}

fs::path ContentHost::getFolder() const
{
    std::lock_guard lock(mutex);
    return folder;
}

Response ContentHost::answer(const Request& request) const
{
    Response file = serve(fileOf(request));
    if (file.status == 200 || request.path != NOTICE)
        return file;
    Response apology = serve(LOST_NOTICE);
    // The page itself was served with 200, so the status has to be set afterwards.
    apology.status = 404;
    return apology;
}

Response ContentHost::serve(const std::string& path) const
{
    const fs::path root = getFolder();
    // With an empty root the path would be looked up in the working directory.
    auto bytes = !root.empty() && staysInside(path) ? readFile(root / path) : std::nullopt;
    if (!bytes)
        return { .status = 404 };
    return { .body = std::move(*bytes), .contentType = contentTypeOf(path) };
}

long long ContentHost::findMasterVersion() const
{
    fs::path root = getFolder();
    if (root.empty())
        return 0;

    long long highest = 0;
    std::error_code ignored;
    // With the error code, a folder that can't be opened gives no entries, and so 0, instead of an
    // exception.
    for (const auto& entry : fs::directory_iterator(root / "masterdata", ignored))
        highest = std::max(highest, korvan::leadingNumber<long long>(entry.path().filename()));
    return highest;
}

}
