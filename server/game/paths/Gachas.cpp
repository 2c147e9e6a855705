/*
 * Checks and carries out draws from gachas, both paid ones and the one that ends a lesson. A paid
 * draw passes every refusal before its price is taken, and then draws, counts the draw and hands
 * out the extra reward and stamps. The tutorial flag parts the two ways: a gacha that has it can't
 * be drawn by the path, and the lesson accepts no other.
 */
#include "game/master/gacha/limitOfDraws.h"
#include "server/game/Area.h"
#include "server/game/gacha/Drawing.h"
#include "server/game/gacha/Offers.h"
#include "server/game/gacha/Scratches.h"

namespace server {

namespace {

constexpr int GACHA_UNDER_MAINTENANCE = 10300113;
constexpr int UNIT_BOX_IS_FULL = 10310111;

Row findContent(const Row& gacha, const std::string& uiType)
{
    for (const Row& content : gacha.list("gacha_details")) {
        if (content.text("ui_type") == uiType)
            return content;
    }
    // An empty row tests false, which both callers use to refuse an unknown type.
    return {};
}

void requireRoom(const Call& call, Good paidWith)
{
    // The kind of payment decides which limit applies, so the price must be read before the room
    // is checked.
    const bool isPaid = paidWith == Good::Hc || paidWith == Good::GachaTicket;
    const long limit = korvan::limitOfDraws(call.player.info().integer("max_number_of_units"), isPaid);
    // Each box is measured by itself, and as it stands before the draw: at a limit of 100, 99 rows
    // pass and 100 are refused.
    for (const char* box : { "unit_box", "artifact_box" })
        require(std::ssize(call.player.rows(box)) < limit, UNIT_BOX_IS_FULL, "a box is full");
}

void giveExtraReward(Call& call, const Row& content)
{
    const std::vector<std::string> candidates = content.texts("extra_reward_candidate_ids");
    // Without candidates the upper bound below would be -1 and there would be nothing to index.
    if (candidates.empty())
        return;
    const std::string& id = candidates[call.random.getRandomInt(0, static_cast<int>(candidates.size()) - 1)];
    giveAllOrPost(call, call.tables.find("gacha_reward", id));
    call.answer.set("extra_reward_id", id);
}

void draw(Call& call)
{
    const std::string id = call.params.text("id");
    const std::string uiType = call.params.text("ui_type");
    const Row gacha = call.tables.find("gacha2", id);
    const Row content = findContent(gacha, uiType);
    require(content && !gacha.flag("tutorial"), BAD_REQUEST, "no such draw");
    require(isOffered(call, gacha), OUT_OF_SCHEDULE, "the gacha isn't on offer");
    require(!isUnderMaintenance(call, gacha), GACHA_UNDER_MAINTENANCE, "the gacha is under maintenance");

    // The price and pools may depend on how often this type was drawn before, so the count is read
    // here and raised by countDraw after the draw.
    const Drawing drawing = readDrawing(call, content, findDraws(call.player, id).integer(uiType));
    const std::string scratchId = call.params.text("scratch_master_id");
    // The card is optional, but one that is named must be the card of this very content.
    require(scratchId.empty() || scratchId == content.text("scratch_master_id"), BAD_REQUEST, "it has no such card");
    require(scratchId.empty() || bringsScratches(call, content), OUT_OF_SCHEDULE, "it brings no more stamps");
    requireRoom(call, drawing.price.good);
    // Comes after the last check and before the first gift, so a refused draw costs nothing and an
    // unpaid one gives nothing.
    take(call, drawing.price);
    call.answer.set("envelopes", drawFrom(call, drawing.pools));
    countDraw(call, id, uiType == "single");
    giveExtraReward(call, content);
    if (!scratchId.empty())
        addScratches(call, content);
}

// The lesson about gachas ends with a draw on the house.
void drawForLesson(Call& call, const Row& lesson)
{
    const Row gacha = call.tables.find("gacha2", call.params.text("gacha_id"));
    // A lesson that ends without naming a known gacha simply has no draw.
    if (!gacha)
        return;
    const Row content = findContent(gacha, "single");
    require(lesson.text("type") == "gacha" && gacha.flag("tutorial") && content, BAD_REQUEST, "it isn't for a lesson");
    require(!isUnderMaintenance(call, gacha), GACHA_UNDER_MAINTENANCE, "the gacha is under maintenance");
    // The pool is looked up by the content's id and drawn from once. No price is taken, no room is
    // asked for, and the draw isn't counted.
    const std::string pool = call.tables.find("simple_gacha", content.text("id")).text("gacha_id");
    call.answer.set("envelopes", drawFrom(call, { { pool, 1 } }));
}

}

Area areaOfGachas()
{
    return {
        .paths = { { "gacha/v2", draw }, { "scratch/open", scratch } },
        .onUserData = updateChanceTimes,
        .onLessonEnd = drawForLesson,
    };
}

}
