/*
 * Plays the large text animations of a battle, each kind in its own slot, so that different texts
 * can overlap while a repeated one replaces itself. The public methods pick a file and go through
 * show, which centres the effect and returns its node for setting digits. Sounds, voices and music
 * are started beside the text and don't wait for it. The slots advance through
 * updateTypographyLayer. quest() dereferences the current quest, so the methods that use it need
 * one to be set.
 */
#include "game/battle/hud/BikeTypographyLayer.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using engine::QAVNode;
using enum Resources::QAV;

namespace {

constexpr char MULTIPLAYER_RESULT_MUSIC[] = "with_multiresult";
constexpr char RAID_RESULT_MUSIC[] = "idea_result";
constexpr char RAID_FAILURE_MUSIC[] = "idea_result_failure";
constexpr int HIGHEST_BATTLE_NUMBER = 99;
constexpr int HIGHEST_CHAIN = 999;

const BikeQuest& quest()
{
    return *BikeState::getInstance()->getQuest();
}

// Takes the sound as a pointer to a member function, so that the check for a quest without a sound
// proxy stands in one place. Such a quest plays nothing here.
void playQuestSound(void (BikeQuestSoundProxy::*play)() const)
{
    if (const auto& sounds = quest().getSoundProxy())
        (*sounds.*play)();
}

// Place 1 is that of the ones.
std::string getDigit(int number, int place)
{
    // For 47, place 1 skips the loop and gives "7"; place 2 divides once and gives "4". A place
    // beyond the number's length gives "0".
    while (--place > 0)
        number /= 10;
    return std::to_string(number % 10);
}

// Each digit's movie comes on stage in its own time, and says so.
void bindBattleNumber(QAVNode& text, const std::string& name, int number)
{
    for (const char* layer : { "", "Glow" }) {
        for (int place : { 1, 2 }) {
            // For the name "Total" and number 12, the glowing tens digit waits for the event
            // "showBattleCountTotalGlow_2" and then sends the movie "battleCountTotalGlow_2" to
            // "Battle_1". Numbers above 99 show as 99, since there are two places.
            const std::string tail = fmt::format("Count{}{}_{}", name, layer, place);
            const std::string label = "Battle_" + getDigit(std::min(number, HIGHEST_BATTLE_NUMBER), place);
            // The strings are captured by value because the event comes long after this loop has
            // ended.
            text.getAnimation().AddEventHandler(
                "showBattle" + tail, [&text, tail, label] { stopAtLabel(&text, "battle" + tail, label); });
        }
    }
}

void showChainBonus(QAVNode& text, int chain)
{
    // Without a chain the whole bonus is hidden, so its digits needn't be set.
    if (chain < 1) {
        if (auto* bonus = text.findMovie("chainBonusPosition"))
            bonus->SetVisible(false);
        return;
    }

    // The movie has a label for two and for three digits: 42 goes to "digit2" and 100 to "digit3",
    // while 7 leaves it where it is. The digits below are set for three places regardless, so 42
    // also puts "Fever_0" in the hundreds.
    if (chain >= 10)
        stopAtLabel(&text, "chainBonusPosition", chain >= 100 ? "digit3" : "digit2");
    for (int place : { 1, 2, 3 }) {
        for (const char* layer : { "chain", "chainWhite", "chainShadow" })
            stopAtLabel(&text, fmt::format("{}_{}", layer, place), "Fever_" + getDigit(chain, place));
    }
}

BattleVoiceEngine::Type chooseCheer()
{
    // The end of a chapter outranks the end of a section, so a quest that is both gets the
    // chapter's cheer.
    if (quest().getIsLastOfChapter())
        return BattleVoiceEngine::CHAPTER_BOSS_VANISH;
    return quest().getIsLastOfSection() ? BattleVoiceEngine::SECTION_BOSS_VANISH : BattleVoiceEngine::QUEST_BOSS_VANISH;
}

void playResultMusic(const AssetToken& token)
{
    BgmEngine& music = *BgmEngine::getInstance();
    if (quest().isRaid())
        return music.play(token, MusicMaster::get(RAID_RESULT_MUSIC));
    // True means that the quest's own sounds have taken care of the result music. On false, or
    // without a proxy, the general choice below applies. A raid has returned before this.
    if (quest().getSoundProxy() && quest().getSoundProxy()->playResult())
        return;

    if (quest().isMultiplay() || quest().getScenarioId() == ScenarioMaster::VELMORIA_PLEX_2)
        music.play(token, MusicMaster::get(MULTIPLAYER_RESULT_MUSIC));
    else
        music.play(assetPath(token, Resources::Music::Result));
}

}

void BikeTypographyLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, TypographyWin, TypographyLose, TypographyBattle, TypographyBossBattle, TypographyCleared,
        TypographyFever, TypographyFeverBoost, Resources::Music::Result);
    for (const char* id : { MULTIPLAYER_RESULT_MUSIC, RAID_RESULT_MUSIC, RAID_FAILURE_MUSIC }) {
        if (const auto music = getNamed<MusicMaster>(id))
            music->getRequiredAssets(files);
    }
}

void BikeTypographyLayer::getRequiredContentAssets(AssetNames& files, const BikeAssetFeature& features)
{
    // The warning differs from quest to quest, so it can be collected only once a quest is set.
    if (BikeState::getInstance()->getQuest())
        addAssets(files, quest().getQuestMaster()->getWarningAnimationType());
    if (features.getFeatureAvailable(BikeAssetFeature::RAID))
        addAssets(files, RaidWin, RaidLose, RaidTimeUp, RaidFailure);
}

bool BikeTypographyLayer::init(const AssetToken& assets)
{
    token = assets;
    return true;
}

void BikeTypographyLayer::updateTypographyLayer(float seconds)
{
    for (EffectSlot& text : texts)
        text.step(seconds);
}

void BikeTypographyLayer::showBattleStartAnimation(std::function<void()> onEnd)
{
    // An earlier text goes even if the last battle then shows none. The count is one behind the
    // number shown: with five enemies, a count of 2 gives "3 of 5", and a count of 4 gives 5,
    // which is the last battle and returns.
    texts[BATTLE_START].clear();
    const int number = BikeState::getInstance()->getBattleCount() + 1;
    const int total = static_cast<int>(quest().getEnemies().size());
    if (number == total)
        return;

    playQuestSound(&BikeQuestSoundProxy::playBattleTransition);
    // The digits must be bound on the new node, as replacing the text also drops the handlers of
    // the one before.
    if (QAVNode* text = show(BATTLE_START, TypographyBattle, std::move(onEnd))) {
        bindBattleNumber(*text, "", number);
        bindBattleNumber(*text, "Total", total);
    }
}

void BikeTypographyLayer::showWarningAnimation()
{
    show(WARNING, quest().getQuestMaster()->getWarningAnimationType());
    playQuestSound(&BikeQuestSoundProxy::playWarning);
}

void BikeTypographyLayer::showVictory(Text text)
{
    if (quest().isRaid())
        return;

    show(text, TypographyWin);
    const BikeState& state = *BikeState::getInstance();
    // The cast comes before the division so that the share of health keeps its fraction: 150 of
    // 200 gives 0.75.
    BattleVoiceEngine::getInstance()->playEnemyVanishVoice(token, static_cast<float>(state.getHp()) / state.getMaxHp());
}

void BikeTypographyLayer::showLoseAnimation()
{
    show(LOSE, quest().isRaid() ? RaidLose : TypographyLose);
}

void BikeTypographyLayer::showBattleClearAnimation(std::function<void()> onEnd)
{
    // Unlike showVictory this also runs in a raid, which swaps the text and the music but still
    // gets the sound and the cheer.
    show(BATTLE_CLEAR, quest().isRaid() ? RaidWin : TypographyCleared, std::move(onEnd));
    playQuestSound(&BikeQuestSoundProxy::playGameCleared);
    BattleVoiceEngine::getInstance()->play(token, chooseCheer());
    playResultMusic(token);
}

void BikeTypographyLayer::showFeverModeAnimation(int chainCount, bool isBoost)
{
    QAVNode* text = show(FEVER, isBoost ? TypographyFeverBoost : TypographyFever);
    // The boosted text gets no chain digits. The cap fits the chain to three places: 1234 shows as
    // 999, where its last three digits would read 234.
    if (text && !isBoost)
        showChainBonus(*text, std::min(chainCount, HIGHEST_CHAIN));
}

void BikeTypographyLayer::hideFeverModeAnimation()
{
    // The effect stays in its slot, merely invisible, until the next fever text replaces it.
    if (QAVNode* text = texts[FEVER].get())
        text->setVisible(false);
}

void BikeTypographyLayer::showRaidTimeUpAnimation(bool isLastBattle)
{
    show(RAID_TIME_UP, isLastBattle ? RaidFailure : RaidTimeUp);
}

QAVNode* BikeTypographyLayer::show(Text text, Resources::QAV file, std::function<void()> onEnd)
{
    // The clear text lies above the others, which share one level.
    const int z = text == BATTLE_CLEAR ? 2 : 1;
    return texts[text].play(*this, createEffect(token, file), engine::visibleSize().center(), z, std::move(onEnd));
}

}
