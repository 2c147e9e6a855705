#pragma once

#include "game/base/Visit.h"

#include <atomic>
#include <memory>
#include <string>
#include <vector>

namespace korvan {

// One HTTP transfer. A subclass supplies the header lines and the body and looks at the answer; this class carries it
// out and sorts the answer into a status class. A request is sent once: a retry builds a new one.
class HttpRequest {
public:
    static constexpr int STATUS_NO_RESPONSE = 0;
    static constexpr int STATUS_SUCCESS = 2;
    static constexpr int STATUS_CLIENT_ERROR = 4;
    static constexpr int STATUS_SERVER_ERROR = 5;

    // An answer that outgrows this in memory is broken off, and so never counts as a success.
    static constexpr size_t MOST_ANSWER_BYTES = 16 << 20;

    // Calls init(), which can't reach a subclass's hooks yet: one that has its own uses the default constructor.
    HttpRequest(std::string url, bool isPost);
    HttpRequest(const HttpRequest&) = delete;
    HttpRequest& operator=(const HttpRequest&) = delete;
    virtual ~HttpRequest();

    // Carries out the transfer and handles the answer, on the calling thread.
    virtual void send();

    int getStatus() const { return status; }
    bool isSuccess() const { return status == STATUS_SUCCESS; }
    // Whether the player has been led to the title since it was made. Then nobody waits for the answer any more.
    bool isFromEarlierVisit() const { return visit.isOver(); }
    const std::string& getUrl() const { return url; }
    const std::string& getResponseData() const { return responseData; }
    const std::string& getResponseHeaders() const { return responseHeaders; }

    // The API path of a game-server request; of any other request the whole URL.
    std::string get_ShortQuestUrl(bool* isGameServerUrl = nullptr) const;

    // Progress in bytes, readable from any thread while the transfer runs.
    double getDownloadTotal() const { return downloadTotal; }
    double getDownloadNow() const { return downloadNow; }
    double getUploadTotal() const { return uploadTotal; }
    double getUploadNow() const { return uploadNow; }

    // For a POST that changes nothing at the server. Like a GET, it is given up once nobody waits for the answer any
    // more.
    void setOnlyReads() { onlyReads = true; }

    // How long the line may stay silent before the transfer is given up.
    void setStallSeconds(long seconds) { stallSeconds = seconds; }

    // Makes a libcurl handle verify its peer against the CA bundle, and keeps it to HTTP and HTTPS.
    static void enableSSL(void* handle);

    // Copies the packaged CA bundle to getCertPath(); a copy with the wrong digest is removed again.
    static void copyCert();
    static std::string getCertPath();
    static bool checkCertData(const unsigned char* bytes, unsigned long size);

protected:
    // The subclass sets `url` and `isPost`, then calls init().
    HttpRequest() = default;
    void init();

    // Whole lines ("Name: value") without line ends. Called after constructPostData(), so they may sign the body.
    virtual std::vector<std::string> constructHeaders() = 0;
    virtual std::string constructPostData() = 0;
    virtual void dataReceivedImpl(const std::string& headers, const std::string& body) = 0;

    // Where libcurl delivers the answer: into `responseHeaders` and `responseData`, unless overridden.
    virtual void setupHeaderFunction();
    virtual void setupWriteFunction();
    static size_t headersReceived(char* bytes, size_t size, size_t count, void* text);
    static size_t dataReceived(char* bytes, size_t size, size_t count, void* text);

    void post();
    void get();

    std::atomic<double> downloadTotal = 0;
    std::atomic<double> downloadNow = 0;
    std::atomic<double> uploadTotal = 0;
    std::atomic<double> uploadNow = 0;
    int status = STATUS_NO_RESPONSE;
    std::string responseData;
    std::string responseHeaders;
    std::string url;
    bool isPost = false;
    void* curl = nullptr; // the libcurl handle, from init() to the end of the transfer

private:
    friend int httpRequestProgressFunc(void*, double, double, double, double);

    void transfer(const std::string* body);

    long stallSeconds = 30;
    bool onlyReads = false;
    Visit visit;
};

// Notes a transfer's progress in its request; returns 0 to let it go on.
int httpRequestProgressFunc(
    void* request, double downloadTotal, double downloaded, double uploadTotal, double uploaded);

}
