#include "server/game/GameService.h"

#include "server/ReadFile.h"
#include "server/game/Paths.h"
#include "server/game/Signatures.h"
#include "server/game/Template.h"

#include <cstring>

namespace server {

namespace fs = std::filesystem;
namespace json = korvan::json;

namespace {

constexpr const char* RELAY_VERSION_NAME = "local";

// The text of each file by the path it answers.
std::map<std::string, std::string> readAnswers(const fs::path& folder)
{
    std::map<std::string, std::string> answers;
    std::error_code ignored;
    for (const auto& file : fs::recursive_directory_iterator(folder, ignored)) {
        if (file.path().extension() == ".json")
            answers[file.path().lexically_relative(folder).replace_extension()] = readFile(file).value_or("");
    }
    return answers;
}

// A client may always start afresh: it does so at each start, and stays blank when that call fails.
bool continuesChain(const Player& player, const std::string& named)
{
    return !named.empty()
        && (named == player.lastSignature || named == player.earlierSignature || named == "BLANK_SIGNATURE");
}

}

GameService::GameService(
    korvan::Deployment secrets, const fs::path& dataFolder, const fs::path& stateFile, const fs::path& tablesFolder)
    : secrets(std::move(secrets))
    , fixedAnswers(readAnswers(dataFolder / "answers"))
    , tables(tablesFolder)
    , players(dataFolder / "new_player.json", stateFile)
{
}

Caller GameService::identify(const Request& request)
{
    std::lock_guard lock(mutex);
    Player* player = players.find(request.header("X-KORVAN-USER"));
    if (!player)
        return {};

    std::string signature = request.header("X-KORVAN-SIGNATURE");
    if (!isSignedBy(player->publicKey, signedTextOf(request), signature))
        return { .refusalCode = AUTHENTICATION_FAILED };

    std::string named = request.header("X-KORVAN-LAST-SIGNATURE");
    if (!continuesChain(*player, named))
        return { .refusalCode = BROKEN_SIGNATURE_CHAIN };

    player->earlierSignature = named;
    player->lastSignature = signature;
    return { player->id };
}

Response GameService::answer(const Request& request, const Caller& caller)
{
    std::lock_guard lock(mutex);
    Path path = findPath(request.path);
    korvan::JsonPtr params = json::parse(request.body);
    Call call(request, params.get(), tables, players, players.find(caller.playerId), now());
    call.signedText = signedTextOf(request);
    call.outdatedCode = findOutdatedCode(request);

    if (caller.refusalCode != 0)
        call.refuse(caller.refusalCode, "wrong signature");
    else if (!call.player && path.access != Access::Anyone)
        call.refuse(AUTHENTICATION_FAILED, "unknown player");
    else if (!json_is_object(params.get()))
        call.refuse(BAD_REQUEST, "the body is no JSON object");
    else if (call.outdatedCode != 0 && path.access == Access::CurrentPlayer)
        call.refuse(call.outdatedCode, "update required");
    else if (path.answer)
        path.answer(call);
    else
        answerFromFile(call);

    return players.save() ? call.toResponse() : Response{ .status = 500 };
}

void GameService::answerFromFile(Call& call) const
{
    auto file = fixedAnswers.find(call.request.path);
    if (file == fixedAnswers.end())
        return call.refuse(BAD_REQUEST, "no such path");

    korvan::JsonPtr fixed = fillTemplate(file->second, call.player ? call.player->id : "", call.now);
    if (!fixed)
        return call.refuse(BAD_REQUEST, "the answer's file is no JSON");
    for (auto [key, value] : json::members(fixed))
        call.set(key, value);
}

std::string GameService::signedTextOf(const Request& request) const
{
    return request.body + request.header("X-KORVAN-USER") + secrets.clientKey
        + request.header("X-KORVAN-CLIENT-TIMESTAMP");
}

int GameService::findOutdatedCode(const Request& request) const
{
    std::string clientVersion = request.header("X-KORVAN-CLIENT-VERSION");
    if (!clientVersion.empty() && strverscmp(clientVersion.c_str(), requiredClientVersion.c_str()) < 0)
        return CLIENT_UPDATE_REQUIRED;
    if (masterVersion != 0 && request.header("X-KORVAN-MASTER-VERSION") != std::to_string(masterVersion))
        return MASTER_UPDATE_REQUIRED;
    return 0;
}

void GameService::seal(Response& response) const
{
    std::lock_guard lock(mutex);
    response.headers.insert({
        { "X-KORVAN-RESPONSE-SIGNATURE", responseSignature(response.body, secrets.responseSalt) },
        { "X-KORVAN-SERVER-TIMESTAMP", std::to_string(now()) },
        { "X-KORVAN-MASTER-VERSION", std::to_string(masterVersion) },
        { "X-KORVAN-ASSET-VERSION", "0" },
        { "X-KORVAN-REQUIRED-CLIENT-VERSION", requiredClientVersion },
        { "X-KORVAN-PHOTON-VERSION-NAME", RELAY_VERSION_NAME },
        { "X-KORVAN-CAN-UPDATE-SIGNATURE", "1" },
    });
}

void GameService::setMasterVersion(long long version)
{
    std::lock_guard lock(mutex);
    masterVersion = version;
}

void GameService::setRequiredClientVersion(std::string version)
{
    std::lock_guard lock(mutex);
    requiredClientVersion = std::move(version);
}

void GameService::setTime(std::time_t time)
{
    std::lock_guard lock(mutex);
    clockOffset = time - std::time(nullptr);
}

void GameService::withPlayers(const std::function<void(Players&)>& use)
{
    std::lock_guard lock(mutex);
    use(players);
}

}
