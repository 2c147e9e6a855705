/*
 * Plays the movement of medals that a `DuelVerdict` describes, with one medal node flying over the
 * layout while the boards' slots change beneath it. `snatchGold` and `moveSilver` are the steps;
 * they chain actions and animation events and report through `onEnd`. The counts in `won` and
 * `lost` stay those of before the duel, so the silver step adds the snatched gold itself. `medal`,
 * `medalAnimation` and `cover` are shared by the steps, and `clear` takes them away.
 */
#include "game/screens/results/duel/MedalShow.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/assetPath.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/animation/movies.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/removeAndForget.h"
#include "game/userdata/duels/DeathPartyStatus.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Z { COVER = 7, MEDAL };

// Flights off a board ease out and those onto one ease in, with the same rate.
constexpr float RATE = 5;
constexpr float ON_BOARD = 0.35f; // a medal's scale in a slot
constexpr float FLIGHT_SECONDS = 0.3f;
constexpr float FLIGHT_FROM_THE_MIDDLE_SECONDS = 0.5f;
constexpr float REST_SECONDS = 0.5f;

// How a medal of each kind leaves its slot.
struct Leaving {
    const char* flash;
    const char* spin;
};
// Indexed by the value of `Medal`, so silver must come first.
constexpr Leaving LEAVING[] = { { "medalFlashSilver", "spinSilver" }, { "medalFlashGold", "spinGold" } };

Ref<Action> flyTo(float seconds, Point place, float scale)
{
    return parallel({ moveTo(seconds, place), scaleTo(seconds, scale) });
}

}

void MedalShow::getRequiredAssets(AssetNames& files)
{
    using enum Resources::Sound;
    addAssets(files, Resources::QAV::DeathPartyMedal, Tamashiiicon, Tamashiiget02, Recovery, Cardopen);
}

// `won` and `lost` are read through `winner` and `loser`, which therefore must be declared before
// them: members are initialised in the order of declaration, not of this list.
MedalShow::MedalShow(const AssetToken& token, LayoutLoaderNode* layout, QAVNode* animation, const DuelRecords& duel,
    const DuelVerdict& verdict)
    : token(token)
    , layout(layout)
    , animation(animation)
    , boards(Ref(animation), duel)
    , verdict(verdict)
    , winner(verdict.isWin ? Side::MY : Side::ENEMY)
    , loser(verdict.isWin ? Side::ENEMY : Side::MY)
    , won(duel.getBefore(winner))
    , lost(duel.getBefore(loser))
    , full(duel.getFull(duel.beforeStatus->getGrade()))
{
}

void MedalShow::clear()
{
    removeAndForget(medal);
    medalAnimation = nullptr;
    removeAndForget(cover);
    // The handlers capture `this`, so they have to leave the animation before this object goes.
    for (const std::string& event : events)
        animation->getAnimation().RemoveEventHandler(event);
    events.clear();
}

// The steps

void MedalShow::snatchGold(Callback onEnd)
{
    // Takes the loser's last gold medal. `lost.gold` must be at least 1, or the slot would be one
    // of silver.
    snatch(Medal::GOLD, getGoldSlot(lost.gold), {}, [=, this] {
        land(FLIGHT_SECONDS, Medal::GOLD, getGoldSlot(won.gold + 1), "setGold", verdict.discardsGold, onEnd);
    });
}

void MedalShow::moveSilver(Callback onEnd)
{
    // A kind of move without a case here would never reach `onEnd`, and the show would stop.
    switch (verdict.silver) {
    case DuelVerdict::Silver::GET_ONE: return getOneSilver(std::move(onEnd));
    case DuelVerdict::Silver::GET_PIECE: return getPieceOfSilver(std::move(onEnd));
    case DuelVerdict::Silver::SNATCH: return snatchSilver(std::move(onEnd));
    case DuelVerdict::Silver::REVERSE: return reverseSilver(std::move(onEnd));
    }
}

void MedalShow::getOneSilver(Callback onEnd)
{
    showInTheMiddle("showQuarter");
    const auto fly = [=, this] {
        uncover();
        landSilver(FLIGHT_FROM_THE_MIDDLE_SECONDS, onEnd);
    };
    // The change to gold happens in the middle, before the flight, so the medal is already gold
    // when it flies to the gold slots.
    playMedal("medal", "spinSilverStop", "spinSilverStopEnd", [=, this] {
        if (verdict.turnsSilverToGold)
            playMedal("medalEffect", "changeToGold", "changeToGoldEnd", fly);
        else
            fly();
    });
}

void MedalShow::getPieceOfSilver(Callback onEnd)
{
    // What the slot holds with the new piece: one whole medal and one loose piece give 2, in slot
    // 2. The piece that fills the slot shows as a whole medal instead.
    const int pieces = won.silver % DuelRecords::PIECES + 1;
    showInTheMiddle("showQuarter");
    playMedal("medal", fmt::format("showQuarter{}", pieces), "showQuarterEnd", [=, this] {
        uncover();
        const std::string label = pieces == DuelRecords::PIECES ? "setSilver" : fmt::format("setSilverPiece{}", pieces);
        land(FLIGHT_FROM_THE_MIDDLE_SECONDS, Medal::SILVER, won.silver / DuelRecords::PIECES + 1, label,
            verdict.discardsSilver, onEnd);
    });
}

void MedalShow::snatchSilver(Callback onEnd)
{
    // Rounds up to the last slot in use: two whole medals and a loose piece give slot 3.
    const int from = (lost.silver + DuelRecords::PIECES - 1) / DuelRecords::PIECES;
    const auto keepTheRest = [=, this] {
        playEffect(token, Resources::Sound::Recovery);
        // A whole medal goes, but the slot that empties may have held only loose pieces. They are
        // then drawn in the slot before it: from two medals and one piece, slot 3 empties and slot
        // 2 shows one piece.
        const int rest = lost.silver % DuelRecords::PIECES;
        if (lost.silver > DuelRecords::PIECES && rest > 0)
            boards.playSlot(loser, Medal::SILVER, from - 1, fmt::format("silverPiece{}", rest));
    };
    snatch(Medal::SILVER, from, keepTheRest, [=, this] {
        if (verdict.turnsSilverToGold)
            playMedal(
                "medalEffect", "changeToGold", "changeToGoldEnd", [=, this] { landSilver(FLIGHT_SECONDS, onEnd); });
        else
            landSilver(FLIGHT_SECONDS, onEnd);
    });
}

void MedalShow::reverseSilver(Callback onEnd)
{
    on("shakeV", [this] {
        const float way = std::exchange(hasShaken, true) ? -1 : 1;
        shake({ 0, 10 * way });
        if (way < 0)
            playEffect(token, Resources::Sound::Tamashiiget02);
    });
    on("MedalSlotSlideSound", [this] { playEffect(token, Resources::Sound::Cardopen); });
    on("shakeH", [this] {
        shake({ verdict.isWin ? -10.f : 10.f, 0 });
        playEffect(token, Resources::Sound::Tamashiiget02);
    });
    on("reverseEnd", [=, this] {
        if (verdict.turnsSilverToGold)
            turnReversedToGold(onEnd);
        else
            layout->runAction(after(REST_SECONDS, onEnd));
    });

    const std::string slots = fmt::format("slot{}", full.silver / DuelRecords::PIECES);
    const bool plays = playLabel(animation, "scene", verdict.isWin ? "reverseWin" : "reverseLose");
    for (const char* side : { "my", "enemy" }) {
        for (const char* part : { "MedalSlotFlash", "MedalSlotShadow1", "MedalSlotShadow2", "MedalSlotShadow3" })
            stopAtLabel(animation, std::string(side) + part, slots);
    }
    // Without the scene `reverseEnd` wouldn't come, so the step ends here.
    if (!plays)
        onEnd();
}

// The loser's row is by now on the winner's side: its last medal goes up and comes back as gold.
void MedalShow::turnReversedToGold(Callback onEnd)
{
    const int silverSlot = lost.silver / DuelRecords::PIECES;
    // `won.gold` doesn't include a medal just snatched: with 1 gold before and one snatched, this
    // is the third gold slot.
    const int goldSlot = getGoldSlot(won.gold + (verdict.snatchesGold ? 2 : 1));
    addMedal(boards.getMedalPointByQav(loser, silverSlot), ON_BOARD);
    playLabel(medalAnimation, "medal", "spinSilver");
    boards.playSlot(loser, Medal::SILVER, silverSlot, "out");

    const auto arrive = [=, this] { settle(Medal::GOLD, goldSlot, "setGold"); };
    const auto comeBack = [=, this] {
        // The place comes from the loser's row, which has moved, while `settle` lights the slot on
        // the winner's own gold board.
        const Point place = boards.getMedalPointByQav(loser, goldSlot);
        medal->runAction(sequence(
            { easeIn(flyTo(FLIGHT_SECONDS, place, ON_BOARD), RATE), call(arrive), delay(REST_SECONDS), call(onEnd) }));
    };
    const auto change = [=, this] { playMedal("medalEffect", "changeToGold", "changeToGoldEnd", comeBack); };
    medal->runAction(sequence({ easeOut(flyTo(FLIGHT_SECONDS, getMiddle() + Point(0, 120), 1), RATE),
        call([=, this] { playMedal("medal", "spinSilverStop", "spinSilverStopEnd", change); }) }));
}

// Their parts

// A medal flashes, leaves the loser's board and drifts over the middle of the screen.
void MedalShow::snatch(Medal kind, int from, Callback onTaken, Callback land)
{
    const Leaving& look = LEAVING[static_cast<int>(kind)];
    const auto take = [=, this] {
        addMedal(boards.getMedalPointByQav(loser, from), ON_BOARD);
        playLabel(medalAnimation, "medal", look.spin);
        boards.playSlot(loser, kind, from, "out");
        if (onTaken)
            onTaken();

        // On a win the medal rises to 20 right of the middle and drifts 40 to the left; on a loss
        // it goes the other way round.
        const float side = verdict.isWin ? 1 : -1;
        medal->runAction(sequence({ easeOut(flyTo(FLIGHT_SECONDS, getMiddle() + Point(20 * side, 120), 1), RATE),
            call([this] { playLabel(medalAnimation, "medalEffect", "twinkle"); }), moveBy(0.8f, { -40 * side, 0 }),
            call(land) }));
    };
    // When the slot has no flash to play, no event would follow, so the medal is taken at once.
    if (boards.playSlot(loser, kind, from, look.flash))
        on("medalFlashEnd", take);
    else
        take();
}

// A whole silver medal, or the gold one that it has become.
void MedalShow::landSilver(float seconds, Callback onEnd)
{
    if (verdict.turnsSilverToGold) {
        const int gold = won.gold + (verdict.snatchesGold ? 2 : 1);
        // Not discarded: the verdict turns silver to gold only when the winner's gold count
        // reaches this medal.
        return land(seconds, Medal::GOLD, getGoldSlot(gold), "setGold", false, std::move(onEnd));
    }
    land(seconds, Medal::SILVER, won.silver / DuelRecords::PIECES + 1, "setSilver", verdict.discardsSilver,
        std::move(onEnd));
}

void MedalShow::land(float seconds, Medal kind, int slot, std::string label, bool isDiscarded, Callback onEnd)
{
    const auto arrive = [=, this] {
        // A discarded medal grows back to full size over the board and leaves the slots as they
        // are.
        if (isDiscarded) {
            playLabel(medalAnimation, "medalEffect", "discard");
            medal->runAction(scaleTo(0.2f, 1));
            return;
        }
        settle(kind, slot, label);
        if (label == "setSilver")
            moveLoosePieceUp();
    };
    on("discardEnd", onEnd);
    const Point place = boards.getMedalPointByQav(winner, slot);
    medal->runAction(sequence(
        { easeIn(flyTo(seconds, place, ON_BOARD), RATE), call(arrive), delay(REST_SECONDS), call(std::move(onEnd)) }));
}

void MedalShow::settle(Medal kind, int slot, const std::string& label) const
{
    boards.playSlot(winner, kind, slot, label);
    boards.playBoard(winner, kind, "set");
    playEffect(token, Resources::Sound::Tamashiiicon);
    // Hidden rather than removed: the sequence that calls this still has its rest and `onEnd` to
    // run on the node.
    medal->setVisible(false);
}

// A whole medal takes the slot in which the winner's loose pieces lay.
void MedalShow::moveLoosePieceUp() const
{
    const int loose = won.silver % DuelRecords::PIECES;
    // A gained piece joins the loose ones in their slot, so it moves nothing. With two whole
    // medals and one piece, a new whole medal takes slot 3 and the piece moves to 4, provided that
    // the full row has room for the sum.
    if (verdict.silver != DuelVerdict::Silver::GET_PIECE && loose > 0
        && won.silver + DuelRecords::PIECES <= full.silver)
        boards.playSlot(
            winner, Medal::SILVER, won.silver / DuelRecords::PIECES + 2, fmt::format("setSilverPiece{}", loose));
}

void MedalShow::addMedal(Point place, float scale)
{
    medal = make<Node>();
    medal->setPosition(place);
    medal->setScale(scale);
    layout->addChild(medal, MEDAL);
    medalAnimation = nullptr;
    // Without the picture the plain node still flies, so the actions that lead to the next step
    // run all the same.
    if (const auto picture = QAVNode::create(assetPath(token, Resources::QAV::DeathPartyMedal)))
        medalAnimation = medal->add(picture);
}

void MedalShow::showInTheMiddle(const std::string& effect)
{
    cover = ColorLayer::create({ 0, 0, 0, 255 });
    // Puts the cover's corner at the world's origin, wherever the layout lies.
    cover->setPosition(layout->convertToNodeSpace({}));
    cover->setOpacity(0);
    cover->runAction(fadeTo(0.3f, 178));
    layout->addChild(cover, COVER);
    addMedal(getMiddle(), 1);
    playLabel(medalAnimation, "medalEffect", effect);
    playEffect(token, Resources::Sound::Recovery);
}

void MedalShow::uncover()
{
    cover->runAction(fadeOut(0.2f));
}

// Goes on at once when there is nothing to wait for.
void MedalShow::playMedal(const char* movie, const std::string& label, const char* event, Callback onEvent)
{
    if (!playLabel(medalAnimation, movie, label))
        return onEvent();
    // This handler isn't in `events`: it belongs to the medal's own animation and not to the
    // scene's.
    medalAnimation->getAnimation().AddEventHandler(event, std::move(onEvent));
}

void MedalShow::on(const std::string& event, Callback handler)
{
    events.insert(event);
    animation->getAnimation().AddEventHandler(event, std::move(handler));
}

void MedalShow::shake(Point push) const
{
    // The two moves cancel out, so the layout ends where it was.
    layout->runAction(sequence({ moveBy(0.1f, push), moveBy(0.05f, -push) }));
}

Point MedalShow::getMiddle() const
{
    return { layout->getContentSize().width / 2, layout->getContentSize().height / 2 };
}

int MedalShow::getGoldSlot(int medals) const
{
    // Gold follows the whole silver row: if that takes three slots, the second gold medal lies in
    // slot 5.
    return (full.silver + DuelRecords::PIECES - 1) / DuelRecords::PIECES + medals;
}

}
