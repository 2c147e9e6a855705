// Whom a transfer trusts: the part of HttpRequest that deals with certificates.

#include "engine/base/Log.h"
#include "game/base/Deployment.h"
#include "game/net/Digest.h"
#include "game/net/HttpRequest.h"
#include "game/userdata/storage/LocalStorage.h"

#include <curl/curl.h>

namespace korvan {

namespace {
constexpr const char* CA_BUNDLE = "cacert.pem";
}

void HttpRequest::enableSSL(void* handle)
{
    // Takes the bare handle and touches no request, so it can prepare any easy handle before its
    // transfer.
    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYPEER, 1L);
    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 2L);
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    // These two hosts are reached directly even when the environment names a proxy.
    curl_easy_setopt(handle, CURLOPT_NOPROXY, "127.0.0.1,localhost");

    // A deployment that names no bundle relies on the system's certificates.
    if (Deployment::current().caBundleSha512.empty())
        return;

    // Made on the first call that needs a bundle and kept for the life of the process; a changed
    // file is looked at again only after a restart.
    static const std::string bundlePath = [] {
        copyCert();
        return getCertPath();
    }();
    curl_easy_setopt(handle, CURLOPT_CAINFO, bundlePath.c_str());
    curl_easy_setopt(handle, CURLOPT_CAPATH, nullptr);
}

void HttpRequest::copyCert()
{
    auto* storage = LocalStorage::getInstance();
    if (storage->copyResource("", CA_BUNDLE, storage->getJsonFilePath("")))
        storage->disableBackup(getCertPath());

    std::string bundle = storage->getResourcesFileData(getCertPath()).value_or("");
    // Checked whatever copyResource() returned, so a file left by an earlier run has to pass too.
    // Once it is removed, the path still goes to libcurl, and HTTPS transfers fail instead of
    // falling back to the system's certificates.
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
    // Compares texts, so the deployment must spell the digest just as sha512Hex() does, letter
    // case included.
    return sha512Hex({ reinterpret_cast<const char*>(bytes), size }) == Deployment::current().caBundleSha512;
}

}
