#pragma once

#include "game/net/HttpRequest.h"

#include <cstdio>

namespace korvan {

// A GET whose body goes into a file instead of memory: how the master-data archive arrives.
// It is a success only when the whole body is in the file.
class FileDownloadHttpRequest : public HttpRequest {
public:
    // Replaces the file at `filePath`, whose folder must exist.
    FileDownloadHttpRequest(std::string url, std::string filePath);
    ~FileDownloadHttpRequest() override;

    void send() override;

    // Hands what has arrived so far to the system; `send` does that by itself at the end.
    void flush();

protected:
    std::vector<std::string> constructHeaders() override { return {}; }
    std::string constructPostData() override { return ""; }
    void dataReceivedImpl(const std::string&, const std::string&) override {}
    void setupWriteFunction() override;

private:
    std::string filePath;
    std::FILE* file = nullptr;
};

}
