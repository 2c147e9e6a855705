/*
 * Runs each game call as one transaction under one mutex. A call is built from the request, its
 * sender is identified by signature and call chain, and then it either gets the answer kept from
 * its first sending or is carried out by an area's function or from a file. A refusal or another
 * error rolls the store back. The chain and the time of the visit are written after that, and one
 * commit at the end keeps everything together. Sealing is a separate step, so that answers made
 * elsewhere can be signed too.
 */
#include "server/game/GameService.h"

#include "game/base/SourceFile.h"
#include "game/userdata/sections/WholeLists.h"
#include "server/game/Area.h"
#include "server/game/Signatures.h"
#include "server/game/Template.h"
#include "server/game/answerAgain.h"
#include "server/game/news.h"
#include "server/game/state/CallChain.h"

#include <cstring>
#include <random>

namespace server {

namespace fs = std::filesystem;

namespace {

constexpr const char* RELAY_VERSION_NAME = "local";
constexpr char LENDERS_PATH[] = "supporter/rental_frame";

// The text of each file by the path it answers.
std::map<std::string, std::string> readAnswers(const fs::path& folder)
{
    std::map<std::string, std::string> answers;
    std::error_code ignored;
    // With the error code, a folder that can't be opened gives no answers instead of an exception.
    // A file "shop/list.json" is kept under "shop/list".
    for (const auto& file : fs::recursive_directory_iterator(folder, ignored)) {
        if (file.path().extension() == ".json")
            answers[file.path().lexically_relative(folder).replace_extension()] =
                json::dump(korvan::sourceFile::readJson(file));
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

// A login, the whole state or a whole list is good at any time, and must tell how things are by then.
bool canComeAgain(std::string_view path)
{
    return findPath(path).access != Access::CurrentPlayer || path == LENDERS_PATH
        || !korvan::typesReplacedBy(path, nullptr).empty();
}

// For a path that doesn't need a known player: the key comes from the body itself, and the
// signature shows that the sender holds its private half.
void requireOwnKey(const Call& call)
{
    const std::string publicKey = call.params.text("token");
    require(isPublicKey(publicKey), BAD_REQUEST, "the token is no public key");
    require(isSignedBy(publicKey, call.signedText, call.request.header("X-KORVAN-SIGNATURE")), AUTHENTICATION_FAILED,
        "not signed with that key");
}

korvan::Random makeRandom(uint32_t seed)
{
    // The seed sequence spreads one number over the whole state, so equal numbers give equal
    // draws.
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
    world.ownTables.readAll();
}

Response GameService::answer(const Request& request)
{
    std::lock_guard lock(mutex);
    Call call = makeCall(request);
    // The code is carried along and not answered at once, because a path for devices ignores it
    // and checks the key in the body.
    const int refusalCode = identify(call);
    const Row first = CallChain(world.store, call.player).findAnswer(request);
    if (first)
        answerAgain(call, first);
    const Response response = first ? Response{ .body = json::dump(call.answer) } : answerAnew(call, refusalCode);

    // By now the device may be another player's.
    if (call.player) {
        // Both write to the store, so they must come before the commit in save.
        continueChain(call, response, first);
        noteVisit(call);
    }
    return save(response);
}

void GameService::continueChain(const Call& call, const Response& response, bool isRepeated)
{
    const CallChain chain(world.store, call.player);
    // Asked before the chain takes in the request, so that it tells of the call's own work and not
    // of this bookkeeping. A refused call has been rolled back and left no change.
    const bool changes = isRepeated || (!canComeAgain(call.request.path) && world.store.hasChanged());
    chain.add(call.request);
    if (response.status == 200 && changes)
        chain.keepAnswer(call.request, response.body);
}

// Friends read how long ago it was, in minutes, so most calls needn't write it.
void GameService::noteVisit(const Call& call)
{
    constexpr char LAST_VISIT[] = "last_visit";
    constexpr std::time_t MINUTE = 60;
    // After a visit noted at 1000, a call at 1059 writes nothing and one at 1060 does.
    if (call.now - call.player.notes.time(LAST_VISIT) >= MINUTE)
        call.player.notes.setTime(LAST_VISIT, call.now);
}

Response GameService::answerAs(const std::string& playerId, const Request& request)
{
    std::lock_guard lock(mutex);
    Call call = makeCall(request);
    call.player = call.findPlayer(playerId);
    // The 0 stands in for the result of identify, so no signature is asked for, except on a path
    // for devices. The call chain isn't touched either.
    const Response response = answerAnew(call, 0);
    noteVisit(call);
    return save(response);
}

void GameService::skip(const Request& request)
{
    std::lock_guard lock(mutex);
    Call call = makeCall(request);
    // The code is dropped, but the player is set only if signature and chain hold, so an unproven
    // request adds nothing to a chain.
    identify(call);
    if (call.player)
        CallChain(world.store, call.player).add(request);
    world.store.commit();
}

Call GameService::makeCall(const Request& request)
{
    Call call(world, request, json::parse(request.body), now());
    // The client signs the same parts in the same order; changing either here makes its signatures
    // fail.
    call.signedText = request.body + request.header("X-KORVAN-USER") + secrets.clientKey
        + request.header("X-KORVAN-CLIENT-TIMESTAMP");
    call.outdatedCode = findOutdatedCode(request);
    return call;
}

int GameService::identify(Call& call)
{
    const Player player = call.findPlayer(call.request.header("X-KORVAN-USER"));
    // Not a refusal yet: somebody who registers has no player. On other paths carryOut refuses a
    // call without one.
    if (!player)
        return 0;

    const std::string signature = call.request.header("X-KORVAN-SIGNATURE");
    if (!isSignedBy(player.getPublicKey(), call.signedText, signature)) {
        world.store.rollBack(); // a sample rider is made when first looked for
        // A signature that fits the key the player had before comes from the device they left,
        // which gets a code of its own.
        return isSignedBy(player.getFormerPublicKey(), call.signedText, signature) ? PLAYER_HAS_MOVED
                                                                                   : AUTHENTICATION_FAILED;
    }
    if (!CallChain(world.store, player).isContinuedBy(call.request))
        return BROKEN_SIGNATURE_CHAIN;

    // Set only after both checks, so a player in the call means that the sender is proven.
    call.player = player;
    return 0;
}

Response GameService::answerAnew(Call& call, int refusalCode)
{
    // A path may put another player into the call, as when a device changes hands. After a failure
    // that no longer holds, and the chain must go on with whoever asked.
    const Player caller = call.player;
    Response failure{ .status = 500 };
    try {
        carryOut(call, refusalCode);
        return { .body = json::dump(call.answer) };
    } catch (const Refusal& refused) {
        failure = refusal({ refused.code }, refused.message);
    } catch (const std::exception&) {
    }
    // Reached after a refusal and after any other standard exception, which keeps the 500 from
    // above. Nothing the call changed may stay for the commit that follows.
    world.store.rollBack();
    call.player = caller;
    return failure;
}

void GameService::carryOut(Call& call, int refusalCode)
{
    const Path path = findPath(call.request.path);
    // A path for devices takes the key in the body as its proof and leaves the refusal code aside;
    // all others need the code to be 0.
    if (path.access == Access::Device)
        requireOwnKey(call);
    else
        require(refusalCode == 0, refusalCode, "wrong signature");
    // Relies on the order of Access: Device and the values after it do without a player. A new
    // value must be placed accordingly.
    require(call.player || path.access >= Access::Device, AUTHENTICATION_FAILED, "unknown player");
    // A body that couldn't be parsed is null, which is no object either, so it is refused here
    // too.
    require(json_is_object(call.params.get()), BAD_REQUEST, "the body is no JSON object");
    require(call.outdatedCode == 0 || path.access != Access::CurrentPlayer, call.outdatedCode, "update required");
    if (path.answer)
        path.answer(call);
    else
        answerFromFile(call);
    // These run inside the same transaction, so an exception from a hook undoes the whole call.
    if (call.player && path.access == Access::CurrentPlayer) {
        tellArrivals(call);
        tellAreas(&Area::onAnswer, call);
    }
}

void GameService::answerFromFile(Call& call) const
{
    auto file = fixedAnswers.find(call.request.path);
    require(file != fixedAnswers.end(), BAD_REQUEST, "no such path");

    // Filled in anew for each call, since the text may depend on the player and the time.
    const Row fixed = fillTemplate(file->second, call.player.id, call.now);
    require(fixed, BAD_REQUEST, "the answer's file is no JSON");
    json_object_update(call.answer, fixed);
}

Response GameService::save(const Response& response)
{
    // A success is told only once it is stored; if the commit fails, the client gets a 500
    // instead.
    return world.store.commit() ? response : Response{ .status = 500 };
}

int GameService::findOutdatedCode(const Request& request) const
{
    std::string clientVersion = request.header("X-KORVAN-CLIENT-VERSION");
    // strverscmp compares runs of digits as numbers, so "1.9" is lower than "1.10", which a plain
    // text comparison would turn round. A client that names no version passes.
    if (!clientVersion.empty() && strverscmp(clientVersion.c_str(), requiredClientVersion.c_str()) < 0)
        return CLIENT_UPDATE_REQUIRED;
    // Any difference counts, a newer version as well as an older one.
    if (masterVersion != 0 && request.header("X-KORVAN-MASTER-VERSION") != std::to_string(masterVersion))
        return MASTER_UPDATE_REQUIRED;
    return 0;
}

void GameService::seal(Response& response) const
{
    std::lock_guard lock(mutex);
    // insert leaves a header that is already there as it is. The signature is made over the body
    // as it stands, so the body must not change afterwards.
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
    // Keeps the distance to the real clock and not the time itself, so the clock runs on: set to
    // 1000 at a real 5000, the offset is -4000, and ten seconds later it shows 1010.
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
    // The call holds a reference to this request, so it must live as long as the call.
    const Request none;
    Call call(world, none, json::object(), now());
    try {
        call.player = call.findPlayer(playerId);
        work(call);
    } catch (...) {
        // Without this, the half-done work would be kept by the next call's commit.
        world.store.rollBack();
        throw;
    }
    if (!world.store.commit())
        throw std::runtime_error("The state can't be saved");
}

}
