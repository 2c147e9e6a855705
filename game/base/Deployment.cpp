/*
 * Fills a struct of strings from a JSON file by way of a table of member pointers, checks the
 * result and keeps one copy for the whole process. Loading goes from read to install, and current
 * hands out a reference to that same copy. No lock guards it, so installing has to be over before
 * other threads read.
 */
#include "game/base/Deployment.h"

#include "game/base/Json.h"
#include "game/base/LazyJSON.h"

namespace korvan {

namespace {

// Also the length of the key: AES-128 takes a key as long as its block.
constexpr size_t AES_BLOCK_BYTES = 16;

// The read loop knows only the fields listed here; one without a row stays empty. The keys are
// looked up as dotted paths, so a dot in a key would mean nesting.
constexpr std::pair<std::string_view, std::string Deployment::*> SETTINGS[] = {
    { "scheme", &Deployment::scheme },
    { "game_host", &Deployment::gameHost },
    { "content_host", &Deployment::contentHost },
    { "support_host", &Deployment::supportHost },
    { "relay_host", &Deployment::relayHost },
    { "relay_app_id", &Deployment::relayAppId },
    { "aes_key", &Deployment::aesKey },
    { "aes_iv", &Deployment::aesIv },
    { "client_key", &Deployment::clientKey },
    { "response_salt", &Deployment::responseSalt },
    { "ca_bundle_sha512", &Deployment::caBundleSha512 },
    { "master_replacement_url", &Deployment::masterReplacementUrl },
    { "crash_report_app_id", &Deployment::crashReportAppId },
    { "payment_app_id", &Deployment::paymentAppId },
    { "payment_app_secret", &Deployment::paymentAppSecret },
    { "moderation_app_id", &Deployment::moderationAppId },
    { "moderation_app_secret", &Deployment::moderationAppSecret },
    { "partner_api_url", &Deployment::partnerApiUrl },
    { "partner_app_salt", &Deployment::partnerAppSalt },
    { "studio_host", &Deployment::studioHost },
    { "community_host", &Deployment::communityHost },
    { "default_video_id", &Deployment::defaultVideoId },
};

// Tests only these fields. The others may be empty and the settings still pass.
bool isUsable(const Deployment& settings)
{
    bool hasAddresses = (settings.scheme == "http" || settings.scheme == "https") && !settings.gameHost.empty()
        && !settings.contentHost.empty();
    bool hasSecrets = settings.aesKey.size() == AES_BLOCK_BYTES && settings.aesIv.size() == AES_BLOCK_BYTES
        && !settings.clientKey.empty() && !settings.responseSalt.empty();
    return hasAddresses && hasSecrets;
}

// Never destroyed: workers may still read it while the process ends.
Deployment& installed()
{
    static auto* settings = new Deployment;
    return *settings;
}

}

std::optional<Deployment> Deployment::read(const std::string& path)
{
    // A file that can't be loaded gives null, from which every lookup below reads "". So a missing
    // file, a missing key and a value that is no string all end in the same check.
    JsonPtr file = json::adopt(json_load_file(path.c_str(), 0, nullptr));
    Deployment settings;
    for (const auto& [key, field] : SETTINGS)
        settings.*field = LazyJSON::getStringByPath(file.get(), key);
    if (!isUsable(settings))
        return std::nullopt;
    return settings;
}

const Deployment& Deployment::current()
{
    return installed();
}

void Deployment::install(Deployment settings)
{
    // Assigns into the existing object, so references from current() stay valid and see the new
    // values, but pointers into the old strings don't survive.
    installed() = std::move(settings);
}

bool Deployment::load(const std::string& path)
{
    auto settings = read(path);
    if (settings)
        install(*settings);
    return settings.has_value();
}

}
