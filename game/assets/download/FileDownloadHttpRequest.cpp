/*
 * Turns a response body into a file: `setupWriteFunction` opens it, libcurl's callback fills it,
 * and `send` closes it before it settles the status.
 */
#include "game/assets/download/FileDownloadHttpRequest.h"

#include "engine/files/Files.h"

#include <curl/curl.h>

#include <utility>

namespace korvan {

namespace {

size_t appendToFile(char* bytes, size_t size, size_t count, void* file)
{
    return std::fwrite(bytes, 1, size * count, static_cast<std::FILE*>(file));
}

}

FileDownloadHttpRequest::FileDownloadHttpRequest(std::string url, std::string filePath)
    : filePath(std::move(filePath))
{
    this->url = std::move(url);
    init();
}

FileDownloadHttpRequest::~FileDownloadHttpRequest()
{
    if (file)
        std::fclose(file);
}

void FileDownloadHttpRequest::setupWriteFunction()
{
    engine::files::remove(filePath);
    file = std::fopen(filePath.c_str(), "wbe");
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, appendToFile);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, file);
}

void FileDownloadHttpRequest::send()
{
    status = STATUS_NO_RESPONSE;
    if (!file)
        return;

    HttpRequest::send();
    // `fclose` writes out what is still buffered, so a full disk may show only there, and the
    // error flag can't be read after it. The null left behind keeps the destructor from closing
    // the file twice.
    const bool hadError = std::ferror(file);
    const bool isWritten = std::fclose(std::exchange(file, nullptr)) == 0 && !hadError;
    if (isSuccess() && !isWritten)
        status = STATUS_NO_RESPONSE;
}

void FileDownloadHttpRequest::flush()
{
    if (file)
        std::fflush(file);
}

}
