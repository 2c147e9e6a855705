#pragma once

#include <optional>
#include <string>

namespace korvan {

// What ties a build to one set of servers: their addresses and the secrets shared with them. None of it is compiled
// in. Whoever hosts the game installs the settings before it starts; server/deployment.json holds those of the local
// server. Never log the secrets.
struct Deployment {
    std::string scheme; // "http" or "https"
    std::string gameHost; // "host:port" of the game server, which also takes the logs
    std::string contentHost; // "host" or "host:port" of the master data, assets and help pages
    std::string supportHost; // of the inquiry and data-recovery forms
    std::string relayHost; // "host:port" of the relay that keeps the rooms
    std::string relayAppId; // a GUID, by which the relay knows the game
    std::string aesKey; // 16 bytes: stored rows, local strings and packed master tables
    std::string aesIv; // 16 bytes
    std::string clientKey; // signed with every request: 20 upper-case hexadecimal pairs joined by ":"
    std::string responseSalt; // hashed with every answer: 50 characters
    std::string caBundleSha512; // of the packaged "cacert.pem", in lower-case hexadecimal; needed for https only
    std::string masterReplacementUrl; // where developers keep stand-ins for master tables; empty in a release

    // Of outside services; a build that doesn't use one leaves its settings empty.
    std::string crashReportAppId; // 32 lower-case hexadecimal digits
    std::string paymentAppId; // 15 decimal digits
    std::string paymentAppSecret; // 32 lower-case hexadecimal digits
    std::string moderationAppId; // 15 decimal digits
    std::string moderationAppSecret; // 32 lower-case hexadecimal digits
    std::string partnerApiUrl; // "https://host"
    std::string partnerAppSalt; // 16 characters in Base64, without the fill
    std::string studioHost; // of the terms and notices, by https; without one they lie on the content host
    std::string communityHost; // the community service's web site, for a player without its app
    std::string defaultVideoId; // 11 characters: what a video layer plays unless it is given an id

    std::string getBaseEndpoint() const { return scheme + "://" + gameHost + "/"; }
    std::string getGameClientEndpoint() const { return getBaseEndpoint() + "game_client/api/"; }
    std::string getContentEndpoint() const { return scheme + "://" + contentHost + "/6.0/"; }
    std::string getStudioEndpoint() const
    {
        return studioHost.empty() ? getContentEndpoint() + "studio/" : "https://" + studioHost + "/";
    }

    // The settings in a JSON file; nothing when it is missing or a setting has the wrong form.
    static std::optional<Deployment> read(const std::string& path);

    // The settings in force; all empty until some are installed.
    static const Deployment& current();

    // Call it while no request, download or storage work is running.
    static void install(Deployment settings);

    // Reads and installs; false, with nothing changed, when the file is unusable.
    static bool load(const std::string& path);
};

}
