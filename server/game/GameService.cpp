#include "server/game/GameService.h"

#include "game/net/Digest.h"
#include "server/ReadFile.h"
#include "server/game/Area.h"
#include "server/game/Signatures.h"
#include "server/game/Template.h"

#include <cstring>
#include <random>

namespace server {

namespace fs = std::filesystem;

namespace {

constexpr const char* RELAY_VERSION_NAME = "local";
constexpr char BLANK_SIGNATURE[] = "BLANK_SIGNATURE";
constexpr char CHAIN[] = "signature_chain";
constexpr char LOGIN_PATH[] = "user/login"; // the only one at which a client takes PLAYER_HAS_MOVED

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

// A path that no area lists is a fixed answer for current players.
Path findPath(std::string_view name)
{
    for (const Area& area : getAreas()) {
        for (const Path& path : area.paths) {
            if (path.name == name)
                return path;
        }
    }
    return { name };
}

void requireOwnKey(const Call& call)
{
    const std::string publicKey = call.params.text("token");
    require(isPublicKey(publicKey), BAD_REQUEST, "the token is no public key");
    require(isSignedBy(publicKey, call.signedText, call.request.header("X-KORVAN-SIGNATURE")), AUTHENTICATION_FAILED,
        "not signed with that key");
}

korvan::Random makeRandom(uint32_t seed)
{
    korvan::Random::State state;
    std::seed_seq{ seed }.generate(state.begin(), state.end());
    return korvan::Random(state);
}

}

GameService::GameService(
    korvan::Deployment secrets, const fs::path& dataFolder, const fs::path& stateFile, const fs::path& tablesFolder)
    : secrets(std::move(secrets))
    , fixedAnswers(readAnswers(dataFolder / "answers"))
    , world{ Tables(tablesFolder), Players(dataFolder), Store(stateFile), makeRandom(std::random_device()()),
        Tables(dataFolder / "tables") }
{
}

Caller GameService::identify(const Request& request)
{
    std::lock_guard lock(mutex);
    const Player player = Call(world, request, {}, now()).findPlayer(request.header("X-KORVAN-USER"));
    Chain* chain = player ? &getChain(player) : nullptr;
    world.store.rollBack();
    if (!player)
        return {};

    std::string signature = request.header("X-KORVAN-SIGNATURE");
    if (!isSignedBy(player.getPublicKey(), signedTextOf(request), signature)) {
        const bool hasMoved =
            request.path == LOGIN_PATH && isSignedBy(player.getFormerPublicKey(), signedTextOf(request), signature);
        return { .refusalCode = hasMoved ? PLAYER_HAS_MOVED : AUTHENTICATION_FAILED };
    }

    // A client may always start afresh: it does so at each start, and stays blank when that call fails.
    std::string named = request.header("X-KORVAN-LAST-SIGNATURE");
    const bool isNext = chain->last.empty() || named == chain->last || named == chain->earlier;
    if (named.empty() || (!isNext && named != BLANK_SIGNATURE))
        return { .refusalCode = BROKEN_SIGNATURE_CHAIN };

    const bool hasLostAnswer = named == chain->earlier && named != chain->last && named != BLANK_SIGNATURE;
    *chain = { signature, named, player.getPublicKey() };
    return { .playerId = player.id, .hasLostAnswer = hasLostAnswer };
}

GameService::Chain& GameService::getChain(const Player& player)
{
    auto [known, isNew] = chains.try_emplace(player.id);
    if (isNew) {
        const Row stored = world.store.find(CHAIN, player.id);
        known->second = { stored.text("last"), stored.text("earlier"), stored.text("public_key") };
    }
    if (known->second.publicKey != player.getPublicKey())
        known->second = {};
    return known->second;
}

void GameService::storeChain(const std::string& playerId)
{
    if (!chains.contains(playerId))
        return;
    const Row stored = world.store.open(CHAIN, playerId);
    stored.set("last", chains[playerId].last);
    stored.set("earlier", chains[playerId].earlier);
    stored.set("public_key", chains[playerId].publicKey);
}

Response GameService::answer(const Request& request, const Caller& caller)
{
    std::lock_guard lock(mutex);
    const auto done = lastDone.find(caller.playerId);
    const bool isRepeat = caller.hasLostAnswer && done != lastDone.end() && done->second.path == request.path
        && done->second.bodyDigest == korvan::sha512Hex(request.body);
    if (isRepeat)
        return { .body = done->second.answer };

    const Response response = answerAnew(request, caller);
    lastDone.erase(caller.playerId);
    if (!caller.playerId.empty() && response.status == 200)
        lastDone[caller.playerId] = { request.path, korvan::sha512Hex(request.body), response.body };
    return response;
}

Response GameService::answerAnew(const Request& request, const Caller& caller)
{
    Response response;
    try {
        response = carryOut(request, caller);
    } catch (const Refusal& refused) {
        world.store.rollBack();
        response = refusal({ refused.code }, refused.message);
    } catch (const std::exception&) {
        world.store.rollBack();
        return { .status = 500 };
    }

    storeChain(caller.playerId);
    return world.store.commit() ? response : Response{ .status = 500 };
}

Response GameService::carryOut(const Request& request, const Caller& caller)
{
    const Path path = findPath(request.path);
    Call call(world, request, json::parse(request.body), now());
    call.player = call.findPlayer(caller.playerId);
    call.signedText = signedTextOf(request);
    call.outdatedCode = findOutdatedCode(request);

    if (path.access == Access::Device)
        requireOwnKey(call);
    else
        require(caller.refusalCode == 0, caller.refusalCode, "wrong signature");
    require(call.player || path.access >= Access::Device, AUTHENTICATION_FAILED, "unknown player");
    require(json_is_object(call.params.get()), BAD_REQUEST, "the body is no JSON object");
    require(call.outdatedCode == 0 || path.access != Access::CurrentPlayer, call.outdatedCode, "update required");
    if (path.answer)
        path.answer(call);
    else
        answerFromFile(call);
    if (call.player && path.access == Access::CurrentPlayer)
        tellAreas(&Area::onAnswer, call);

    // The call that makes a device a player's is the first link of that player's chain.
    if (call.player && call.player.id != caller.playerId) {
        chains[call.player.id] = { request.header("X-KORVAN-SIGNATURE"), "", call.player.getPublicKey() };
        storeChain(call.player.id);
    }
    return { .body = json::dump(call.answer) };
}

void GameService::answerFromFile(Call& call) const
{
    auto file = fixedAnswers.find(call.request.path);
    require(file != fixedAnswers.end(), BAD_REQUEST, "no such path");

    const Row fixed = fillTemplate(file->second, call.player.id, call.now);
    require(fixed, BAD_REQUEST, "the answer's file is no JSON");
    json_object_update(call.answer, fixed);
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

long long GameService::getMasterVersion() const
{
    std::lock_guard lock(mutex);
    return masterVersion;
}

void GameService::setRequiredClientVersion(std::string version)
{
    std::lock_guard lock(mutex);
    requiredClientVersion = std::move(version);
}

void GameService::setMaintenanceFile(fs::path file)
{
    std::lock_guard lock(mutex);
    world.maintenanceFile = std::move(file);
}

void GameService::setTime(std::time_t time)
{
    std::lock_guard lock(mutex);
    clockOffset = time - engine::secondsSince1970();
}

void GameService::advanceTime(std::time_t seconds)
{
    std::lock_guard lock(mutex);
    clockOffset += seconds;
}

bool GameService::setStarter(const std::string& name)
{
    std::lock_guard lock(mutex);
    return world.players.setStarter(name);
}

void GameService::seed(uint32_t number)
{
    std::lock_guard lock(mutex);
    world.random = makeRandom(number);
}

void GameService::act(const std::string& playerId, const std::function<void(Call&)>& work)
{
    std::lock_guard lock(mutex);
    const Request none;
    Call call(world, none, json::object(), now());
    try {
        call.player = call.findPlayer(playerId);
        work(call);
    } catch (...) {
        world.store.rollBack();
        throw;
    }
    if (!world.store.commit())
        throw std::runtime_error("The state can't be saved");
}

}
