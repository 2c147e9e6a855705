/*
 * Carries one HTTP exchange through a libcurl easy handle. init() creates the handle and points
 * its callbacks at the response strings; send() collects the body and headers from the subclass,
 * lets transfer() run the handle, and passes on what arrived, whatever the outcome. Meanwhile
 * libcurl reports progress into atomics that other threads may read, and the same callback can
 * break the transfer off. One transfer uses the handle up, so another send() without init() ends
 * as STATUS_NO_RESPONSE. The certificate functions at the end copy the packaged CA bundle once per
 * process and check its digest.
 */
#include "game/net/HttpRequest.h"

#include "engine/base/Log.h"
#include "game/base/Deployment.h"
#include "game/net/Digest.h"
#include "game/net/transferOverKeptConnection.h"
#include "game/userdata/storage/LocalStorage.h"

#include <curl/curl.h>

#include <algorithm>
#include <utility>

namespace korvan {

namespace {

constexpr long CONNECT_SECONDS = 15;
// Works together with stallSeconds: a transfer that stays below this speed for that long is given
// up, while a slow one that still moves may take as long as it needs.
constexpr long SLOWEST_BYTES_PER_SECOND = 1;
constexpr std::string_view API_MARKER = "game_client/api/";
constexpr const char* CA_BUNDLE = "cacert.pem";

using HeaderList = std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)>;

// Names of accounts and devices end up in headers, where a line break would start a header of its own.
HeaderList toHeaderList(std::vector<std::string> lines)
{
    curl_slist* list = nullptr;
    for (std::string& line : lines) {
        // "A: b\r\nC: d" becomes the single line "A: bC: d". The letter is unsigned so that UTF-8
        // bytes from 0x80 up stay; as signed chars they would be negative and count as control
        // characters.
        std::erase_if(line, [](unsigned char letter) { return letter < ' ' || letter == 0x7f; });
        // On failure curl_slist_append returns null and leaves the old list intact, so only this
        // line is lost and nothing leaks.
        if (curl_slist* longer = curl_slist_append(list, line.c_str()))
            list = longer;
    }
    return { list, curl_slist_free_all };
}

int reportProgress(
    void* request, curl_off_t toDownload, curl_off_t downloaded, curl_off_t toUpload, curl_off_t uploaded)
{
    return httpRequestProgressFunc(request, double(toDownload), double(downloaded), double(toUpload), double(uploaded));
}

// An HTTP error code outranks libcurl's result: a 503 whose body broke off is still a server
// error. A 200 that broke off counts as no response, as does code 0, when no status line came. A
// 304 with CURLE_OK is a success.
int classify(long code, CURLcode result)
{
    if (code >= 500)
        return HttpRequest::STATUS_SERVER_ERROR;
    if (code >= 400)
        return HttpRequest::STATUS_CLIENT_ERROR;
    return code >= 200 && result == CURLE_OK ? HttpRequest::STATUS_SUCCESS : HttpRequest::STATUS_NO_RESPONSE;
}

}

HttpRequest::HttpRequest(std::string url, bool isPost)
    : url(std::move(url))
    , isPost(isPost)
{
    init();
}

HttpRequest::~HttpRequest()
{
    curl_easy_cleanup(curl);
}

void HttpRequest::init()
{
    downloadTotal = downloadNow = uploadTotal = uploadNow = 0;
    responseData.clear();
    responseHeaders.clear();
    // Does nothing for null, so init() serves both the first use and a renewal.
    curl_easy_cleanup(curl);
    curl = curl_easy_init();
    if (!curl)
        return;

    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl, CURLOPT_POST, isPost ? 1L : 0L);
    // Keeps libcurl from using signals for its timeouts, which isn't possible when transfers run
    // on several threads.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_POSTREDIR, CURL_REDIR_POST_301 | CURL_REDIR_POST_302); // else it becomes a GET
    setupHeaderFunction();
    setupWriteFunction();
}

void HttpRequest::setupHeaderFunction()
{
    curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, headersReceived);
    curl_easy_setopt(curl, CURLOPT_HEADERDATA, &responseHeaders);
}

void HttpRequest::setupWriteFunction()
{
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, dataReceived);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &responseData);
}

// libcurl calls this for every response of a redirect chain, so the text may hold several header
// blocks, the final one last.
size_t HttpRequest::headersReceived(char* bytes, size_t size, size_t count, void* text)
{
    return dataReceived(bytes, size, count, text);
}

size_t HttpRequest::dataReceived(char* bytes, size_t size, size_t count, void* text)
{
    auto& received = *static_cast<std::string*>(text);
    // Returning less than was offered makes libcurl stop with CURLE_WRITE_ERROR. The bytes are
    // counted after decompression, so a small gzip answer can reach the limit too.
    if (received.size() + size * count > MOST_ANSWER_BYTES)
        return 0;
    received.append(bytes, size * count);
    return size * count;
}

void HttpRequest::send()
{
    if (isPost)
        post();
    else
        get();
    // Also reached after a failure, perhaps with half an answer, so an implementation has to look
    // at the status before it relies on the body.
    dataReceivedImpl(responseHeaders, responseData);
}

void HttpRequest::post()
{
    // Must outlive the transfer: CURLOPT_POSTFIELDS keeps the pointer and copies nothing.
    std::string body = constructPostData();
    transfer(&body);
}

void HttpRequest::get()
{
    transfer(nullptr);
}

void HttpRequest::transfer(const std::string* body)
{
    // libcurl doesn't copy the list either; it is freed when this function returns, after the
    // handle is gone.
    HeaderList headers = toHeaderList(constructHeaders());
    status = STATUS_NO_RESPONSE;
    // Null when curl_easy_init() failed or the handle is used up. Clearing the strings keeps an
    // earlier answer from being taken for this one's.
    if (!curl) {
        responseHeaders.clear();
        responseData.clear();
        return;
    }

    enableSSL(curl);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, SLOWEST_BYTES_PER_SECOND);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, stallSeconds);
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, CONNECT_SECONDS);
    curl_easy_setopt(curl, CURLOPT_HTTP_VERSION, CURL_HTTP_VERSION_1_1); // a later one's idle line isn't silent
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers.get());
    curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "gzip,deflate");
    // Without this libcurl never calls the progress function, and an abandoned GET would run to
    // its end.
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, reportProgress);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
    // No size is set, so libcurl measures the body with strlen(): it has to be text without a zero
    // byte.
    if (body)
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, body->c_str());

    CURLcode result = transferOverKeptConnection(curl, url);
    long code = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &code);
    // The code above had to be read first, as it lives in the handle. Leaving null behind keeps
    // the destructor from freeing the handle twice.
    curl_easy_cleanup(std::exchange(curl, nullptr));

    status = classify(code, result);
    if (status != STATUS_SUCCESS) {
        std::string address = url.substr(0, url.find('?')); // a query may hold a token
        engine::logInfo("{} failed: HTTP {}, {}", address, code, curl_easy_strerror(result));
    }
}

// A URL ending in "game_client/api/user/login?a=1" gives "user/login?a=1": the query stays, and
// the first marker counts.
std::string HttpRequest::get_ShortQuestUrl(bool* isGameServerUrl) const
{
    size_t marker = url.find(API_MARKER);
    if (isGameServerUrl)
        *isGameServerUrl = marker != std::string::npos;
    return marker == std::string::npos ? url : url.substr(marker + API_MARKER.size());
}

// Runs on the transferring thread. A result other than 0 makes libcurl stop with
// CURLE_ABORTED_BY_CALLBACK, which classify() turns into STATUS_NO_RESPONSE unless an HTTP error
// code had already come.
int httpRequestProgressFunc(void* request, double downloadTotal, double downloaded, double uploadTotal, double uploaded)
{
    auto& running = *static_cast<HttpRequest*>(request);
    running.downloadTotal = downloadTotal;
    running.downloadNow = downloaded;
    running.uploadTotal = uploadTotal;
    // It begins at 0 again when libcurl wants to send once more, which it isn't allowed to.
    running.uploadNow = std::max(running.uploadNow.load(), uploaded);
    // A POST may change something at the server. What a GET would bring, nobody waits for once the player has left.
    return (!running.isPost || running.onlyReads) && running.isFromEarlierVisit() ? 1 : 0;
}

// Whom a transfer trusts

void HttpRequest::enableSSL(void* handle)
{
    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYPEER, 1L);
    // 2 demands that the certificate names the host; verifying the peer alone would accept a valid
    // certificate of any other host.
    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 2L);
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    // A redirect mustn't lead out of the encryption.
    if (Deployment::current().scheme == "https")
        curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(handle, CURLOPT_NOPROXY, "127.0.0.1,localhost");

    // A deployment that names no bundle relies on the system's certificates.
    if (Deployment::current().caBundleSha512.empty())
        return;

    // A static's initializer runs once even when several threads arrive together: the others wait
    // until the copy is checked.
    static const std::string bundlePath = [] {
        copyCert();
        return getCertPath();
    }();
    curl_easy_setopt(handle, CURLOPT_CAINFO, bundlePath.c_str());
    // Clears libcurl's default certificate directory, so that the bundle alone decides.
    curl_easy_setopt(handle, CURLOPT_CAPATH, nullptr);
}

void HttpRequest::copyCert()
{
    auto* storage = LocalStorage::getInstance();
    if (storage->copyResource("", CA_BUNDLE, storage->getJsonFilePath("")))
        storage->disableBackup(getCertPath());

    // Reads the copy back instead of the packaged file, so a damaged write is noticed as well.
    std::string bundle = storage->getResourcesFileData(getCertPath()).value_or("");
    if (!checkCertData(reinterpret_cast<const unsigned char*>(bundle.data()), bundle.size())) {
        engine::logError("{} is missing or altered: no HTTPS peer will be trusted", CA_BUNDLE);
        LocalStorage::removeFile(getCertPath());
    }
}

std::string HttpRequest::getCertPath()
{
    return LocalStorage::getInstance()->getJsonFilePath(CA_BUNDLE);
}

bool HttpRequest::checkCertData(const unsigned char* bytes, unsigned long size)
{
    return sha512Hex({ reinterpret_cast<const char*>(bytes), size }) == Deployment::current().caBundleSha512;
}

}
