/*
 * Shows the unit in an incubator with a glow that tells how far it has come, and plays what
 * follows a step. play() starts three parts at once: a ticking sound, the unit's movement and the
 * result's animation. Each reports to endPart(), and the last one clears the animations away and
 * calls back. The glow isn't one of these parts: setProgress() starts it, and the unit's part does
 * so again with the new share when it ends.
 */
#include "game/screens/raid/incubator/IncubatorShow.h"

#include "engine/actions/Actions.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/master/Vocabulary.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/raid/shared/addStageAnimation.h"
#include "game/ui/UIUtil.h"
#include "game/ui/animation/movies.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/widgets/silhouette.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Z { GLOW_Z, MOVES_Z, UNIT_Z, RESULT_Z };

constexpr float TICK_SECONDS = 0.1f;
constexpr char STAGE[] = "mcStage";

// One entry for each success from NORMAL on, so success 1 is found at index 0.
constexpr struct {
    const char* label;
    Resources::Sound sound;
} RESULTS[] = {
    { "_success1", Resources::Sound::RaidIncubatorSuccess01 },
    { "_success2", Resources::Sound::RaidIncubatorSuccess02 },
    { "_success3", Resources::Sound::RaidIncubatorSuccess03 },
};

const char* chooseGlow(float share)
{
    return share > 0.7f ? "_effectstatus3" : share > 0.3f ? "_effectstatus2" : "_effectstatus1";
}

}

IncubatorSuccess readIncubatorSuccess(const std::string& word)
{
    using enum IncubatorSuccess;
    constexpr Word<IncubatorSuccess> WORDS[] = { { "normal", NORMAL }, { "great", GREAT }, { "greater", GREATER } };
    return valueOf(WORDS, word, NONE);
}

void IncubatorShow::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::QAV::RaidIncubatorEnemy, Resources::QAV::RaidIncubatorEffect,
        Resources::QAV::RaidIncubatorStasusEffect);
    addAssets(files, Resources::Sound::RaidIncubatorCountup);
    for (const auto& [label, sound] : RESULTS)
        addAssets(files, sound);
}

bool IncubatorShow::init(const AssetToken& granted, const std::string& picture, Rect frame)
{
    token = granted;
    unit = AssetFileUtils::getSprite(token, picture);
    // A white shape of the unit that lies over it, unseen except during a step's animation.
    flash = createSilhouette(*unit, Color::WHITE);
    flash->setOpacity(0);
    // The animation scales the unit, so the place that it must fit into is a node of its own.
    const Ref<Node> place = make<Node>();
    place->setPosition(frame.center());
    place->setScale(UIUtil::getFixScale(frame.size, unit->getContentSize()));
    place->addChild(unit);
    place->addChild(flash);
    addChild(place, UNIT_Z);
    return true;
}

void IncubatorShow::setProgress(float share)
{
    progress = share;
    if (!glow) {
        glow = addStageAnimation(*this, token, Resources::QAV::RaidIncubatorStasusEffect, GLOW_Z);
        if (!glow)
            return;
        // The handler reads the field when the event comes, so the one handler serves later shares
        // too.
        glow->getAnimation().AddEventHandler("event_branch", [this] { playLabel(glow, STAGE, chooseGlow(progress)); });
    }
    playLabel(glow, STAGE, "_start");
    glow->getAnimation().Exec(0); // on to the chosen glow before the next frame
}

void IncubatorShow::play(IncubatorSuccess success, float share, std::function<void()> onEnd)
{
    progress = share;
    onFinished = std::move(onEnd);
    // Set before the parts start, since a part whose animation can't be made calls endPart() at
    // once.
    partsPlaying = 3;
    // 1 / 0.1 gives 10 ticks. They hold the end back for a second even if both animations are
    // missing.
    runAction(sequence({
        repeat(sequence({ call([this] { playEffect(token, Resources::Sound::RaidIncubatorCountup); }),
                   delay(TICK_SECONDS) }),
            static_cast<int>(FILLING_SECONDS / TICK_SECONDS)),
        call([this] { endPart(); }),
    }));
    playUnit();
    playResult(success);
}

void IncubatorShow::playUnit()
{
    unitMoves = addStageAnimation(*this, token, Resources::QAV::RaidIncubatorEnemy, MOVES_Z);
    if (!unitMoves)
        return endPart();
    scheduleEveryFrame("unit", [this](float) { followUnit(); });
    unitMoves->getAnimation().AddEventHandler("end", [this] {
        unschedule("unit");
        flash->setOpacity(0);
        // play() has already stored the new share, but the glow changes only now that the unit has
        // finished moving.
        setProgress(progress);
        endPart();
    });
    playLabel(unitMoves, STAGE, "_start");
}

void IncubatorShow::followUnit()
{
    for (const auto& [sprite, movie] : { std::pair(unit.get(), "mcEnemy"), { flash.get(), "mcEnemy_Effect" } }) {
        const QAV::Movie* followed = unitMoves->findMovie(movie);
        if (!followed)
            continue;
        syncSpriteWithQAVMovie(sprite, followed, {}, { .takesColor = true });
        // The node around both sprites holds their place, so the position that the sync gave them
        // is dropped.
        sprite->setPosition({});
    }
}

void IncubatorShow::playResult(IncubatorSuccess success)
{
    result = addStageAnimation(*this, token, Resources::QAV::RaidIncubatorEffect, RESULT_Z);
    if (result)
        result->getAnimation().AddEventHandler("end", [this] { endPart(); });
    if (success != IncubatorSuccess::NONE) {
        const auto& [label, sound] = RESULTS[static_cast<int>(success) - 1];
        playEffect(token, sound);
        playLabel(result, "mcResultText", label);
        playLabel(result, "mcResultText_Effect", std::string(label) + "_effect");
    }
    if (!result)
        endPart();
}

// The three of them end in any order.
void IncubatorShow::endPart()
{
    if (--partsPlaying > 0)
        return;
    removeAndForget(unitMoves);
    removeAndForget(result);
    // Emptied before the call, so that the callback can start another step without its own
    // onFinished being lost.
    if (const auto onEnd = std::exchange(onFinished, nullptr))
        onEnd();
}

}
