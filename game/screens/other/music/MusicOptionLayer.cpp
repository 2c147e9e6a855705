/*
 * Lets the player turn a ring of discs, hear the track of the one in the middle and choose it as
 * home music. init lays the discs and starts the chosen track; from then on update compares the
 * middle disc with what is shown and what plays, and catches up on both, whether an arrow or a
 * drag moved the ring. shownIndex and playingMusicOptionId carry that state, and the play button
 * writes the choice to the settings. When a schedule runs out, the screen stops its music and
 * leaves.
 */
#include "game/screens/other/music/MusicOptionLayer.h"

#include "engine/scene/Director.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/other/music/MusicOptionContentNode.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/animation/movies.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using Image = Resources::Image;

namespace {

// Names without a number count on from the one above: LEFT to PLAYING are 2 to 5, TRACK is 10 and
// GLOW 18. A name put in between would shift those after it away from their nodes in the layout.
enum Tag {
    RIGHT = 1,
    LEFT,
    HEADER,
    LOCK,
    PLAYING,
    PLAY = 7,
    STATUS = 9,
    TRACK,
    LIMIT = 12,
    DESCRIPTION = 14,
    DISCS = 17,
    GLOW,
};
enum StatusMark { NEW = 1, NOW_PLAYING, LOCKED };
enum Z { BEHIND = -1, LAYOUT, IN_FRONT };

constexpr int CAROUSEL = 1;
constexpr float HEADER_RISE = 200;
constexpr float HEADER_SPEED = 1000; // points per second
constexpr float PREVIEW_SECONDS = 30;
constexpr float SECONDS_BETWEEN_PREVIEWS = 0.4f;

constexpr std::pair<StatusMark, Image> STATUS_MARKS[] = {
    { NEW, Image::MusicStatusNew },
    { NOW_PLAYING, Image::MusicStatusNowplaying },
    { LOCKED, Image::MusicStatusLocked },
};

void play(const AssetToken& token, const std::string& optionId)
{
    // An id without an option plays nothing, which matters in addDiscs when none of the discs is
    // the chosen one.
    if (const auto option = MusicOptionMaster::get(optionId))
        BgmEngine::getInstance()->play(token, MusicMaster::get(option->getMusicMasterId()), 1, 0);
}

void markSeen(const std::string& optionId)
{
    if (!optionId.empty() && !UserSettings::getIsPlayMusic(optionId))
        UserSettings::setIsPlayMusic(optionId, true);
}

bool isChosen(const MusicOptionMaster& option)
{
    return option.getId() == UserSettings::getMusicOptionMasterId();
}

void select(QAVNode* effect)
{
    playLabel(effect, "effect", "select");
}

void showIf(bool isShown, Node* node)
{
    // Marks, effects and particles can be null when their files did not load.
    if (node)
        node->setVisible(isShown);
}

}

void MusicOptionLayer::getRequiredAssets(AssetNames& files)
{
    MusicOptionContentNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Music, Image::Disc, Resources::QAV::MusicSelectEqualizer,
        Resources::QAV::MusicSelectDiscEffect, Resources::QAV::MusicSelectDiscEffectFront,
        Resources::QAV::MusicSelectPlayButtonEffect);
    for (auto [mark, picture] : STATUS_MARKS)
        addAssets(files, picture);
}

void MusicOptionLayer::getRequiredContentAssets(AssetNames& files, long time)
{
    // Takes the same time as init, so that both work on the same options and the discs find their
    // files.
    for (const Option& option : getSortedMusic(time)) {
        MusicOptionContentNode::getRequiredContentAssets(files, option->getId());
        files.insert(option->getGlowImagePath());
    }
}

bool MusicOptionLayer::init(const AssetToken& assets, long time)
{
    setCascadeOpacityEnabled(true);
    token = assets;
    creationTime = time;
    options = getSortedMusic(time);
    BgmEngine::getInstance()->stop(0);

    layout = addScreenLayout(*this, token, Resources::Layout::Music, LAYOUT);
    Node* header = layout->child(HEADER);
    headerLayoutY = header->getPositionY();
    header->setPositionY(headerLayoutY + HEADER_RISE);
    // Kept before showGlow can replace it, as options without a glow of their own go back to this
    // one.
    defaultGlowTexture = layout->child<Sprite>(GLOW)->getTexture();

    addStatusMarks();
    addDiscs();
    addEffects();
    layout->onTap(LOCK, [this] { onLockClicked(); });
    layout->onTap(PLAY, [this] { onPlayClicked(); });
    setMusicStatus();
    scheduleUpdate();
    return true;
}

void MusicOptionLayer::addStatusMarks()
{
    Node* place = layout->child(STATUS);
    for (auto [mark, picture] : STATUS_MARKS) {
        auto sprite = Sprite::create(assetPath(token, picture));
        if (!sprite)
            continue;
        sprite->setAnchorPoint(place->getAnchorPoint());
        place->addChild(sprite, 0, mark);
    }
}

// Every disc lies there twice, and the fewer there are, the more often, so that they fill the row all the way round.
void MusicOptionLayer::addDiscs()
{
    carousel = childOf<CyclicHorizontalScroll>(layout->child(DISCS), CAROUSEL);
    carousel->spanDisplay();
    constexpr int MOST_ROUNDS = 8; // discs without a width, from a damaged layout, would never fill it
    // Two rounds are laid in any case, further ones while the row is too short, up to eight. If
    // three options need nine discs to fill it, the loop stops after the third round. Rounds must
    // stay whole and in order, because getMiddleOption works out the option from the node's index.
    for (int round = 0; round < 2 || (round < MOST_ROUNDS && !carousel->checkChildrenWidth()); ++round) {
        for (const Option& option : options)
            addDisc(*option);
    }
    play(token, playingMusicOptionId);

    carousel->setArrows(layout->child(LEFT), layout->child(RIGHT), [this](bool isNext) { turn(isNext); });
}

void MusicOptionLayer::addDisc(const MusicOptionMaster& option)
{
    const int index = carousel->getNodeCount();
    carousel->addChildWithIndex(MusicOptionContentNode::create(token, option.getId()), index);
    noteClosing(option);
    if (!isChosen(option))
        return;
    // Runs again in each round, so the last copy wins: with five options and the third one chosen,
    // index 2 is replaced by 7 in the second round.
    carousel->setFirstViewIndex(index);
    playingMusicOptionId = option.getId();
}

void MusicOptionLayer::noteClosing(const MusicOptionMaster& option)
{
    for (const std::string& id : option.getScheduleIds()) {
        const Schedule schedule(id);
        // A closing time of 0 means no end and is left out. Of closings at 500 and 300, 300 stays;
        // the repeats from further rounds change nothing.
        if (schedule.canPlay(creationTime) && schedule.getCloseAt() != 0)
            earliestCloseAt = std::min(earliestCloseAt, schedule.getCloseAt());
    }
}

void MusicOptionLayer::addEffects()
{
    const auto add = [this](Resources::QAV name, Point place, int z) {
        auto effect = QAVNode::create(assetPath(token, name));
        if (effect) {
            effect->setPosition(place);
            addChild(effect, z);
        }
        return effect;
    };
    const Point center = visibleSize().center();
    const float offset = ScreenResolution::getOffsetXForSuperWideScreen();
    add(Resources::QAV::MusicSelectEqualizer, { offset, visibleSize().height }, IN_FRONT);
    discEffect = add(Resources::QAV::MusicSelectDiscEffect, center, BEHIND);
    discFrontEffect = add(Resources::QAV::MusicSelectDiscEffectFront, center, IN_FRONT);
    // The effect hangs on this layer while the button's place is read from the layout, so the
    // offset of very wide screens is added here.
    playButtonEffect = add(
        Resources::QAV::MusicSelectPlayButtonEffect, layout->child(PLAY)->getPosition() + Point(offset, 0), IN_FRONT);

    discParticle = ParticleSystem::create(assetPath(token, Image::Disc));
    if (discParticle) {
        discParticle->setBlend(Blend::ADDITIVE);
        discParticle->setPosition(center);
        addChild(discParticle, BEHIND);
    }
}

void MusicOptionLayer::turn(bool isNext)
{
    if (!(isNext ? carousel->goNextNode() : carousel->goPrevNode()))
        return;
    setMusicStatus();
    if (const auto* option = getMiddleOption(); option && isChosen(*option))
        select(discEffect);
}

const MusicOptionMaster* MusicOptionLayer::getMiddleOption() const
{
    // The ring holds several copies of the options: with five of them, node 7 is option 2. The
    // test for empty also keeps the remainder from dividing by zero.
    return options.empty() ? nullptr : options[carousel->getCurrentNodeIndex() % options.size()].get();
}

// Every frame

void MusicOptionLayer::update(float seconds)
{
    slideHeaderIn(seconds);
    setMusicStatus();
    checkBGM(seconds);
    // Comes last, as it stops the music, which setMusicStatus may have started in this same frame.
    closeWhenOver();
}

void MusicOptionLayer::slideHeaderIn(float seconds)
{
    Node* header = layout->child(HEADER);
    // The way of 200 points takes 0.2 seconds. A frame of 0.05 seconds moves the header by 50, and
    // max keeps a long frame from carrying it past its place.
    header->setPositionY(std::max(header->getPositionY() - HEADER_SPEED * seconds, headerLayoutY));
}

void MusicOptionLayer::setMusicStatus()
{
    const auto* option = getMiddleOption();
    if (!option)
        return;
    if (carousel->getCurrentNodeIndex() != shownIndex) {
        shownIndex = carousel->getCurrentNodeIndex();
        showOption(*option);
    }
    // Reads what showOption has set, and so has to follow it.
    const bool isHomeMusic = layout->child(PLAYING)->isVisible();
    layout->child(GLOW)->setVisible(!carousel->isDragged());
    showIf(isHomeMusic && !carousel->isDragged(), discParticle);
    showIf(isHomeMusic && !carousel->isDragged(), discEffect);

    // Tested again in each frame, so a quick turn past several discs switches tracks at least 0.4
    // seconds apart, and the disc it ends on is played once the wait is over.
    if (option->getId() == playingMusicOptionId || switchCooldown > 0)
        return;
    MenuSound::play(MenuSound::SLIDE02);
    play(token, option->getId());
    isPreviewing = !isChosen(*option);
    previewElapsed = 0;
    switchCooldown = SECONDS_BETWEEN_PREVIEWS;
    // playingMusicOptionId still names the track left behind, which counts as seen from now on.
    // The next line overwrites it, so the order matters.
    markSeen(playingMusicOptionId);
    playingMusicOptionId = option->getId();
}

void MusicOptionLayer::showOption(const MusicOptionMaster& option)
{
    const bool isOpen = isOpenMusic(option.getId());
    const bool isNew = isOpen && !UserSettings::getIsPlayMusic(option.getId());
    // The three marks exclude one another, and new goes before playing: a chosen option not yet
    // seen shows as new and keeps its play button.
    const bool isHomeMusic = isOpen && !isNew && isChosen(option);

    Node* marks = layout->child(STATUS);
    for (auto [mark, isShown] : { std::pair(NEW, isNew), { NOW_PLAYING, isHomeMusic }, { LOCKED, !isOpen } })
        showIf(isShown, marks->getChildByTag(mark));
    layout->child(LOCK)->setVisible(!isOpen);
    layout->child(PLAYING)->setVisible(isHomeMusic);
    layout->child(PLAY)->setVisible(isOpen && !isHomeMusic);
    showIf(isHomeMusic, playButtonEffect);

    const int count = static_cast<int>(options.size());
    // Node 7 of five options reads as track 3 of 5.
    layout->write(TRACK, tableText("option_music_track", shownIndex % count + 1, count));
    layout->write(LIMIT, getCloseAtString(option.getScheduleIds(), creationTime));
    layout->write(DESCRIPTION, isOpen ? option.getOpenDescription() : option.getLockedDescription());
    showGlow(option.getGlowImagePath());
}

void MusicOptionLayer::showGlow(const std::string& path)
{
    auto* glow = layout->child<Sprite>(GLOW);
    // Without this fallback the glow of the disc before would stay.
    if (path.empty() || !glow->initWithFile(assetPath(token, path)))
        glow->showWholeTexture(defaultGlowTexture);
}

void MusicOptionLayer::checkBGM(float seconds)
{
    switchCooldown -= seconds;
    previewElapsed = isPreviewing ? previewElapsed + seconds : 0;
    // After 30 seconds a preview begins again from the start, and goes on doing so until another
    // track or the play button ends it. The chosen track is no preview and runs on.
    if (previewElapsed <= PREVIEW_SECONDS)
        return;
    previewElapsed = 0;
    playFromStart(playingMusicOptionId);
}

void MusicOptionLayer::closeWhenOver()
{
    // The first closing ends the whole screen, even if other options stay open: with closings at
    // 300 and 500, the notice comes at 301. Updates stop before it is shown, or each frame would
    // add another.
    if (!options.empty() && earliestCloseAt >= Time::now())
        return;
    unscheduleUpdate();
    BgmEngine::getInstance()->stop(0);
    auto notice = CommonDialog::createNotice(token, tableText("dialog_music_schedule_over"));
    notice->setOkCallback([] { Director::getInstance().popScene(); });
    notice->show();
}

// The finger

void MusicOptionLayer::playFromStart(const std::string& optionId)
{
    BgmEngine::getInstance()->stop(0);
    play(token, optionId);
}

void MusicOptionLayer::onLockClicked()
{
    MenuSound::play(MenuSound::LOCKED);
}

void MusicOptionLayer::onPlayClicked()
{
    const auto* option = getMiddleOption();
    if (!option || !isOpenMusic(option->getId()))
        return;
    MenuSound::play(MenuSound::DECIDE03);
    MenuSound::play(MenuSound::DECIDE01);
    select(discEffect);
    select(discFrontEffect);
    isPreviewing = false;
    playingMusicOptionId = option->getId();
    UserSettings::setMusicOptionMasterId(option->getId());
    markSeen(option->getId());
    playFromStart(option->getId());
    // Called directly, because setMusicStatus redraws only when the index changes. The choice and
    // the seen mark must be stored by now, or the option would still show its play button.
    showOption(*option);
}

void MusicOptionLayer::onResumed()
{
    carousel->goCurrentNode();
}

void MusicOptionLayer::onExit()
{
    Layer::onExit();
    // The disc in the middle was not left for another, so setMusicStatus has not marked it.
    if (const auto* option = getMiddleOption())
        markSeen(option->getId());
}

}
