/*
 * Shows an invitation to a duel as a letter and turns the player's gesture into an answer for the
 * server. init fills the layout, hooks up the touches and starts the animation, whose events call
 * back into the layer. Nearly everything depends on step: it runs from RECEIVING through READING
 * to WAITING, then over a drag or a slide to choose, and at the end of the chosen scene to send. A
 * failed request can lead back to WAITING; otherwise the layer closes or hands over to the rival's
 * profile.
 */
#include "game/screens/duel/letters/DeathPartyReceiveInviteLayer.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ClippingNode.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/text/Label.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/duel/DeathPartyProfileScene.h"
#include "game/screens/duel/letters/addButterflyTrail.h"
#include "game/screens/duel/widgets/DeathPartyGradeNode.h"
#include "game/screens/duel/widgets/DeathPartyMedalNode.h"
#include "game/screens/duel/widgets/duelParts.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/story/playStory.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/animation/movies.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/widgets/showText.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using Sound = Resources::Sound;

namespace {

enum Tag {
    HELP = 2,
    GRADE = 5,
    MEDALS = 6,
    REFUSE_AREA = 7,
    STREAK = 8,
    DIFFICULTY = 11,
    QUEST = 13,
    DOWN_ARROW = 16,
    UP_ARROW = 17,
    TIME = 18,
    LETTER = 21,
    ASHES = 23,
    STENCIL = 24,
    NAME = 25,
    ACCEPT_AREA = 26,
};
enum Z { CONTENT = 1, ANIMATION, SPARKS };

constexpr float TIME_SCALE = 0.57894737f;

// The letter moves along a line that leans to the left.
constexpr float LONGEST_DRAG = 100;
// Sideways shift for each unit of height: a full drag of 100 upwards also moves the letter about
// 11.9 to the left, one downwards as much to the right.
constexpr float LEANING = -0.11924278f;
constexpr float SLIDE_SECONDS = 0.3f;
constexpr float BURNING_WAY = 335;

Point alongTheLine(float way)
{
    return { way * LEANING, way };
}

// An arrow that beckons like a heartbeat.
void runArrowAction(Node* arrow, bool isUp, const AssetToken& token)
{
    constexpr int BEAT = 1;
    const Point push = alongTheLine(isUp ? 16 : -16);
    arrow->stopActionByTag(BEAT);
    // One beat takes 1.3 seconds: half a second out, half a second back, the sound and a pause of
    // 0.3. The closing place puts the arrow exactly where it started, so that rounding in the
    // relative moves can't add up.
    arrow->runAction(forever(sequence({ easeOut(moveBy(0.5f, push), 2.5f), easeIn(moveBy(0.5f, -push), 2.5f),
                         call([token] { playEffect(token, Sound::DeathpartyHeartbeat); }), delay(0.3f),
                         place(arrow->getPosition()) })),
        BEAT);
}

// There the rider chooses the difficulty, so that of the challenger tells nothing.
bool isDifficultyAdjustable(const std::string& questId)
{
    const auto chapter = ChapterMaster::getSpecialQuestChapter();
    return chapter && std::ranges::any_of(chapter->getSections(), [&](const auto& section) {
        const auto ranking = section->getRanking();
        return ranking && ranking->isDifficultyAdjustable(questId);
    });
}

}

void DeathPartyReceiveInviteLayer::getRequiredAssets(AssetNames& files)
{
    WebViewLayer::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    DeathPartyGradeNode::getRequiredAssets(files);
    DeathPartyMedalNode::getRequiredAssets(files);
    using enum Resources::Particle;
    addAssets(files, Resources::Layout::DeathPartyInvite, Resources::QAV::DeathPartyInvitationReception,
        DeathPartyButterflyEmitter1, DeathPartyLetterEmitter1, DeathPartyLetterEmitter2,
        Sound::DeathpartyInvitationChange, Sound::DeathpartyInvitationOpen, Sound::DeathpartyButterflyFly,
        Sound::DeathpartyInvitationFire, Sound::EnvelopeSlide, Sound::DeathpartyHeartbeat);
}

void DeathPartyReceiveInviteLayer::getRequiredContentAssets(AssetNames& files)
{
    WebViewLayer::getRequiredContentAssets(files);
    HomeMusic::getRequiredContentAssets(files);
}

bool DeathPartyReceiveInviteLayer::init(const AssetToken& granted)
{
    // Both checks come before anything is built, because later code looks the duel up by this id
    // again and uses the row without a check, as readStory does.
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    if (!duel || !getNamed<DeathPartyMaster>(duel->getDeathPartyMasterId()) || !ModalLayer::init())
        return false;
    setAndroidBackButtonEnabled(false);
    token = granted;
    duelId = duel->getDeathPartyMasterId();
    matchingTimeout = duel->getMatchingTimeout();
    showInvitation(*duel);

    touchListener->handlers.onBegan = [this](const Touch& touch) {
        // Kept before takeLetter can change step, so that endTouch can tell a tap on a running
        // animation from the end of the touch that started it.
        touchedStep = step;
        takeLetter(touch.location);
        return true;
    };
    touchListener->handlers.onMoved = [this](const Touch& touch) {
        takeLetter(touch.location); // a finger may slide onto it
        // If takeLetter has just picked the letter up here, dragStart is this very height and the
        // way is 0, so the letter doesn't jump.
        drag(touch.location.y - dragStart);
    };
    touchListener->handlers.onEnded = [this](const Touch&) { endTouch(); };
    touchListener->handlers.onCancelled = touchListener->handlers.onEnded;
    schedule("updateMatchingTime", 1, [this] { updateMatchingTime(); });
    lowerMusic();
    // Comes last, since without an animation it lays the letter down at once and needs the
    // finished layout.
    receive();
    return true;
}

void DeathPartyReceiveInviteLayer::showInvitation(const DeathPartyCurrent& duel)
{
    root = addScreenLayout(*this, token, Resources::Layout::DeathPartyInvite, CONTENT);
    root->setVisible(false);

    const auto quest = getNamed<QuestMaster>(duel.getQustMasterId());
    const auto rival = duel.getOtherUserInfo();
    const int wins = duel.getOtherContinuousWinCount();
    const int difficulty = isDifficultyAdjustable(duel.getQustMasterId()) ? 0 : duel.getOtherQuestDifficulty();
    root->write(QUEST, quest ? quest->getName() : "");
    root->write(NAME, rival ? shownName(rival->getName()) : "");
    showTextUnlessEmpty(root->child<Label>(STREAK), wins < 1 ? "" : tableText("death_Death_Party_Invite.8", wins));
    showTextUnlessEmpty(
        root->child<Label>(DIFFICULTY), difficulty < 1 ? "" : tableText("death_Death_Party_Invite.11", difficulty));
    UIUtil::fitAddChild(root->child(GRADE), DeathPartyGradeNode::create(token, duel.getOtherGrade()));
    root->child(MEDALS)->addChild(DeathPartyMedalNode::create(
        token, findDuelGrade(duelId, duel.getOtherGrade()), { duel.getOtherSilverMedal(), duel.getOtherGoldMedal() }));
    root->child(TIME)->setScale(TIME_SCALE);
    root->onTap(HELP, [this] { showDuelHelp(token, duelId, reading.hold()); });

    // The stencil covers the letter wherever it moves, until it burns.
    letter = root->child(LETTER);
    ashes = root->child(ASHES);
    stencil = root->child(STENCIL);
    letterPlace = letter->getPosition();
    stencilPlace = stencil->getPosition();
    const int z = letter->getLocalZOrder();
    // The member reference keeps the stencil alive once it has left root. From here on it is the
    // clip's mask and no longer drawn as a child.
    stencil->detachFromParent();
    const auto clip = ClippingNode::create(stencil);
    clip->setCascadeOpacityEnabled(true);
    root->addChild(clip, z);
    clip->addChild(letter);
    clip->addChild(ashes);
    letter->setVisible(false);
    ashes->setVisible(false);
    updateMatchingTime();
}

// The letter's way in

void DeathPartyReceiveInviteLayer::receive()
{
    animation = QAVNode::create(assetPath(token, Resources::QAV::DeathPartyInvitationReception));
    // Without the animation no event would lead on, so the letter is laid down straight away.
    if (!animation) {
        showBackground();
        return layLetterDown();
    }
    animation->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
    addChild(animation, ANIMATION);
    trail = addButterflyTrail(*this, SPARKS, token, animation);
    playEffect(token, Sound::DeathpartyButterflyFly);

    animation->getAnimation().AddEventHandler("showLetter", [this] { showLetter(); });
    animation->getAnimation().AddEventHandler("showBg", [this] { showBackground(); });
    animation->getAnimation().AddEventHandler(
        "letterOpenSound", [this] { playEffect(token, Sound::DeathpartyInvitationOpen); });
    animation->getAnimation().AddEventHandler("acceptEnd", [this] {
        // send moves step on to SENDING, so an end event that comes a second time, such as after
        // cutShort has jumped to the end, sends nothing.
        if (step == ACCEPTING)
            send(true);
    });
    animation->getAnimation().AddEventHandler("refuseEnd", [this] {
        if (step == REFUSING)
            send(false);
    });
    animation->getAnimation().AddEventHandler("receptionEnd", [this] { layLetterDown(); });
    playScene("reception", "receptionEnd");
}

// The butterfly turns into the letter.
void DeathPartyReceiveInviteLayer::showLetter()
{
    removeAndForget(trail);
    playEffect(token, Sound::DeathpartyInvitationChange);
    sparks = add(Node::create(), SPARKS);
    sparks->setPosition(UIUtil::getGlobalBoundingRect(letter).center());
    for (const auto file :
        { Resources::Particle::DeathPartyLetterEmitter1, Resources::Particle::DeathPartyLetterEmitter2 }) {
        if (const auto emitter = ParticleSystem::create(assetPath(token, file)))
            sparks->addChild(emitter);
    }
}

void DeathPartyReceiveInviteLayer::showBackground()
{
    constexpr float GROWN_BY = 1.25f;
    constexpr float SECONDS = 0.3f;
    // Both the event showBg and layLetterDown come here, and the second call must not start the
    // fade again.
    if (root->isVisible())
        return;
    root->setVisible(true);
    root->setOpacity(0);
    root->setScale(1 / GROWN_BY);
    root->runAction(parallel({ fadeIn(SECONDS), scaleTo(SECONDS, 1) }));
}

// Also after an answer that the server never got.
void DeathPartyReceiveInviteLayer::layLetterDown()
{
    showBackground();
    removeAndForget(trail);
    removeAndForget(sparks);
    letter->setPosition(letterPlace);
    letter->setVisible(true);
    ashes->setVisible(false);
    // A burn that was cut short may still be moving the stencil. It has to stop before the place
    // is restored, or it would carry the mask away from the letter again.
    stencil->stopAllActions();
    stencil->setPosition(stencilPlace);
    // The first arrival goes on to the story, a failed request straight back to waiting. In other
    // steps only the picture is put in order.
    if (step == RECEIVING)
        readStory();
    else if (step == SENDING)
        wait();
}

void DeathPartyReceiveInviteLayer::readStory()
{
    step = READING;
    runArrowAction(root->child(UP_ARROW), true, token);
    runArrowAction(root->child(DOWN_ARROW), false, token);
    const std::string novelId = DeathPartyMaster::get(duelId)->getReceiveLetterNovelId();
    if (novelId.empty() || UserSettings::isReadDeathPartyReceiveLetterNovel(novelId))
        return wait();
    playStory(*this, ZOrder::DIALOG, novelId, { .onFinished = [this, novelId] {
        // Marked only once the story is over, so one that is broken off plays again with the next
        // letter that names it.
        UserSettings::setReadDeathPartyReceiveLetterNovel(novelId);
        HomeMusic::play(token, true);
        wait();
    } });
}

void DeathPartyReceiveInviteLayer::wait()
{
    step = WAITING;
    showArrows(true);
    // The time may have run out during the animation or the story; this closes the invitation now
    // rather than at the next tick.
    updateMatchingTime();
}

// Their heartbeat can be heard, so it stops with them.
void DeathPartyReceiveInviteLayer::showArrows(bool areShown)
{
    for (const int arrow : { UP_ARROW, DOWN_ARROW }) {
        root->child(arrow)->setVisible(areShown);
        root->child(arrow)->setActionsPaused(!areShown);
    }
}

// The player's answer

void DeathPartyReceiveInviteLayer::takeLetter(Point location)
{
    if (step != WAITING)
        return;
    // The areas go before the letter, so where they overlap it a touch counts for the area.
    // Because onMoved comes here too, a finger that slides onto an area sets the letter off as
    // well.
    if (UIUtil::containLocation(root->child(ACCEPT_AREA), location)) {
        slide(1);
    } else if (UIUtil::containLocation(root->child(REFUSE_AREA), location)) {
        slide(-1);
    } else if (UIUtil::containLocation(letter, location)) {
        step = DRAGGING;
        dragStart = location.y;
    }
}

void DeathPartyReceiveInviteLayer::drag(float way)
{
    if (step != DRAGGING)
        return;
    // The letter stops at 100, but the choice needs more: at a way of 100 nothing is decided,
    // while at 120 the letter rests 100 up and 11.9 to the left and the invitation is accepted.
    letter->setPosition(letterPlace + alongTheLine(std::clamp(way, -LONGEST_DRAG, LONGEST_DRAG)));
    if (std::abs(way) > LONGEST_DRAG)
        choose(way > 0);
}

void DeathPartyReceiveInviteLayer::slide(float direction)
{
    // Leaving WAITING keeps further touches and the timeout from interfering until the letter has
    // arrived.
    step = SLIDING;
    letter->runAction(sequence({ moveTo(SLIDE_SECONDS, letterPlace + alongTheLine(direction * LONGEST_DRAG)),
        call([this, direction] { choose(direction > 0); }) }));
}

void DeathPartyReceiveInviteLayer::endTouch()
{
    if (step == DRAGGING) {
        letter->setPosition(letterPlace);
        step = WAITING;
    } else if (step == touchedStep) { // a tap, unlike the end of the push that has set it off
        cutShort();
    }
}

// The animation that plays.
void DeathPartyReceiveInviteLayer::cutShort()
{
    if (step == RECEIVING) {
        // showBackground may be halfway through its fade. Its actions are stopped and their end
        // state is set by hand, and as root is now visible, a later showBg changes nothing.
        root->stopAllActions();
        root->setVisible(true);
        root->setOpacity(255);
        root->setScale(1);
        playScene("receptionEnd", "receptionEnd");
    } else if (step == ACCEPTING) {
        playLabel(animation, "letter", "acceptEnd");
        playScene("acceptEnd", "acceptEnd");
    } else if (step == REFUSING) {
        playScene("refuseEnd", "refuseEnd");
    }
}

void DeathPartyReceiveInviteLayer::choose(bool accepts)
{
    if (step == CLOSING)
        return;
    step = accepts ? ACCEPTING : REFUSING;
    showArrows(false);
    playEffect(token, accepts ? Sound::EnvelopeSlide : Sound::DeathpartyInvitationFire);
    if (accepts) {
        letter->setVisible(false);
        return playScene("accept", "acceptEnd");
    }
    // The ashes start where the letter has come to and share its clip, so the stencil leaves both
    // behind as it rises.
    ashes->setPosition(letter->getPosition());
    ashes->setVisible(true);
    stencil->runAction(moveBy(SLIDE_SECONDS, { 0, BURNING_WAY }));
    playScene("refuse", "refuseEnd");
}

void DeathPartyReceiveInviteLayer::send(bool accepts)
{
    step = SENDING;
    LoadingLayer::send(std::make_shared<GameServerRequest>(
                           accepts ? "death_party/accept_invitation" : "death_party/reject_invitation"),
        whileAlive(this,
            [this, accepts](GameServerRequest&) {
                if (accepts)
                    showRival();
                else
                    close();
            }),
        whileAlive(this, [this](GameServerRequest& failed) { onRefused(failed); }));
}

// The letter is there for another try, unless the server won't hear of it. An acceptance whose answer got lost holds,
// even if the player has pulled the letter down since.
void DeathPartyReceiveInviteLayer::onRefused(GameServerRequest& failed)
{
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    if (duel && !duel->isHost() && duel->getMatchingStatus() == DeathPartyCurrent::RUNNING)
        return showRival();

    // Errors mean that the server has answered and refused, which ends the invitation. Without
    // them the letter comes back while step is still SENDING, and layLetterDown then calls wait.
    const bool isFinal = !failed.getErrors().empty();
    if (!isFinal)
        playScene("receptionEnd", "receptionEnd");
    failed.handleErrors(whileAlive(this, [this, isFinal](bool) {
        if (isFinal)
            close();
    }));
}

void DeathPartyReceiveInviteLayer::showRival()
{
    DeathPartyProfileScene::open({ .leadsToLimit = true }, whileAlive(this, [this] {
        step = CLOSING;
        // Named with its class, this skips the override below, which would bring the music back.
        ModalLayer::dismiss();
    }));
}

void DeathPartyReceiveInviteLayer::close()
{
    // The step changes at once, though the layer goes only after a fade of half a second: touches
    // and the timer find nothing to do in between, and a second close returns here.
    if (std::exchange(step, CLOSING) == CLOSING)
        return;
    root->setOpacity(127);
    root->runAction(sequence({ fadeOut(0.5f), call([this] { dismiss(); }) }));
}

// The scene that follows an accepted letter brings the music back by itself.
void DeathPartyReceiveInviteLayer::dismiss()
{
    restoreMusic();
    ModalLayer::dismiss();
}

void DeathPartyReceiveInviteLayer::playScene(const char* label, const char* endEvent)
{
    if (playLabel(animation, "scene", label))
        return;
    // When playLabel can't play the scene, the work of its last event is done here. The
    // string_view makes this compare the text, not the addresses of the literals.
    if (endEvent == std::string_view("receptionEnd"))
        layLetterDown();
    else
        send(step == ACCEPTING);
}

void DeathPartyReceiveInviteLayer::updateMatchingTime()
{
    const long remaining = matchingTimeout - Time::now();
    root->write(TIME, UIUtil::delimitColonTime(std::max(remaining, 0l)));
    // The limit is strict: at the very second of the timeout the label shows 0 and the letter can
    // still be answered, one second later it closes. While the rules are open, or in another step,
    // this is put off to a later call. close changes the step, so the message isn't repeated.
    if (!isTimeOut() || reading.isHeld() || (step != WAITING && step != DRAGGING))
        return;
    // The time may have run out behind something else.
    CommonDialog::create(token, tableText("death_Death_Party_Invite_Over"))->show();
    close();
}

bool DeathPartyReceiveInviteLayer::isTimeOut() const
{
    return matchingTimeout < Time::now();
}

}
