/*
 * Shows the score of a ranking run in groups of lines, and a total that grows with each. For each
 * group the owner calls slideIn(), then startCounting(), then count() every frame until it returns
 * true. finishSliding() and finishCounting() bring the same steps to their end at once. The table
 * GROUPS decides which parts of the layout belong together and which amounts they count, and the
 * order of its entries is the order in which the total adds up.
 */
#include "game/screens/results/ranking/ScoreSheet.h"

#include "engine/actions/Actions.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/flow/SceneParams.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoader.h"

#include <algorithm>
#include <span>

namespace korvan {

using namespace engine;

namespace {

// These are the tags of the layout's children, so an entry without a number depends on the one
// before it: SCORE is 31 and DIFFICULTY 38.
enum Tag {
    NO_DAMAGE = 2,
    NO_MISS = 5,
    TRAINING = 7,
    TIME_BONUS = 8,
    QUEST_NAME = 24,
    HIGH_SCORE_PLACE = 25,
    TOTAL = 27,
    DIFFICULTY_BONUS = 29,
    HIGH_SCORE,
    SCORE,
    NO_DAMAGE_CAPTION = 33,
    NO_MISS_CAPTION,
    TIME = 37,
    DIFFICULTY,
    HIGH_SCORE_CAPTION = 41,
    HIGH_SCORE_GROUND,
};

constexpr int SHEET_Z = 10;
constexpr float SLIDE_RATE = 2.5f;
constexpr Point SLIDES_IN_FROM{ 150, 0 };
constexpr Point SLIDES_OUT_BY{ 100, 0 };
// The numbers arrive after half a second and then rest until a full second has passed, when
// count() reports the end.
constexpr float COUNTING_SECONDS = 0.5f;
constexpr float SECONDS_OF_A_COUNT = 1;
constexpr Color ACHIEVED{ 65, 230, 255 };

using Amount = int64_t (BikeScore::*)() const;

struct Line {
    int tag;
    Amount amount;
    int caption = 0; // coloured with the line once there is something to show
};

// `parts` slide in together, captions included; `lines` are those among them that count up.
struct Group {
    std::vector<int> parts;
    std::vector<Line> lines;
};

const Group GROUPS[ScoreSheet::GROUP_COUNT] = {
    { { 44, 43, SCORE }, { { SCORE, &BikeScore::getFrozenRawScore } } },
    { { 39, 40, DIFFICULTY, DIFFICULTY_BONUS, TIME, TIME_BONUS },
        { { DIFFICULTY_BONUS, &BikeScore::getFrozenDifficultyBonus },
            { TIME_BONUS, &BikeScore::getFrozenClearTimeBonus } } },
    { { 35, 36, NO_MISS_CAPTION, NO_MISS, NO_DAMAGE_CAPTION, NO_DAMAGE },
        { { NO_MISS, &BikeScore::getFrozenNoMissBonus, NO_MISS_CAPTION },
            { NO_DAMAGE, &BikeScore::getFrozenNoDamageBonus, NO_DAMAGE_CAPTION } } },
};

// Without a score every amount is 0, so the sheet can count without asking for it.
int64_t read(const BikeScore* score, Amount amount)
{
    return score ? (score->*amount)() : 0;
}

std::string describeTime(const BikeScore* score)
{
    // A run that was given up has no time to show, even if its score exists.
    if (!score || score->getGaveUp())
        return tableText("bike_bike_ranking_time_empty");
    const int seconds = static_cast<int>(score->getFrozenClearTime());
    return tableText("bike_bike_ranking_time", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

// At the end it returns the target itself, because a float can't hold every large number:
// 16,777,217 would become 16,777,216. On the way it rounds toward zero: a quarter of the way from
// 1000 to 3000 gives 1500.
int64_t between(int64_t from, int64_t to, float share)
{
    return share >= 1 ? to : static_cast<int64_t>(float(from) + float(to - from) * share);
}

// The total before each group, and after the last.
int64_t totalBefore(const BikeScore* score, int group)
{
    // The last total is the final score as recorded and not the sum of the lines, so the sheet
    // always ends on the official number. Before that, group 0 starts from 0, and group 2 from the
    // raw score with the difficulty and time bonuses.
    if (group == ScoreSheet::GROUP_COUNT)
        return read(score, &BikeScore::getFrozenFinalScore);
    int64_t total = 0;
    for (const Group& counted : std::span(GROUPS).first(group)) {
        for (const Line& line : counted.lines)
            total += read(score, line.amount);
    }
    return total;
}

}

ScoreSheet::ScoreSheet(const AssetToken& token, Node& scene, const SceneParams& battle)
    : layout(addScreenLayout(scene, token, Resources::Layout::RankingResult01, SHEET_Z))
    , score(battle.getShowRanking() ? battle.getBikeScore() : nullptr)
{
    // Hides each group until its slideIn() and sets its amounts to zero.
    for (const Group& group : GROUPS) {
        for (const int tag : group.parts)
            layout->child(tag)->setVisible(false);
        for (const Line& line : group.lines)
            layout->write(line.tag, "0");
    }
    layout->write(TOTAL, "0");
    // Where there are no levels, a ride alone has 0, and one in a room -1.
    const int difficulty = battle.getBikeScore() ? std::max(battle.getBikeScore()->getDifficulty(), 0) : 0;
    // The level comes from the battle's own score, so it is shown even where `score` is null
    // because there is no ranking.
    layout->write(DIFFICULTY, tableText("bike_bike_ranking_difficulty", difficulty));
    layout->write(TIME, describeTime(score));
    const BikeQuest& quest = *battle.getBikeQuest();
    layout->write(QUEST_NAME, quest.getQuestMaster()->getRow().name());
    layout->write(HIGH_SCORE, NumberUtil::getNumberStringWithCommas(quest.getOldHighscore()));
    layout->setChildrenVisible({ HIGH_SCORE_CAPTION, HIGH_SCORE_GROUND, HIGH_SCORE }, !battle.getIsDeathParty());
    layout->child(TRAINING)->setVisible(battle.getIsTraining());
}

int64_t ScoreSheet::getTotal() const
{
    return totalBefore(score, GROUP_COUNT);
}

void ScoreSheet::slideIn(int group)
{
    using namespace actions;
    // Holds the places of one group only, in the order of its parts. A slide must be over or
    // finished before the next begins, or its parts can no longer be put right.
    restingPlaces.clear();
    for (const int tag : GROUPS[group].parts) {
        Node* part = layout->child(tag);
        const Point place = restingPlaces.emplace_back(part->getPosition());
        part->setPosition(place + SLIDES_IN_FROM);
        part->setOpacity(0);
        part->setVisible(true);
        part->runAction(parallel(
            { easeOut(fadeIn(SLIDE_SECONDS), SLIDE_RATE), easeOut(moveTo(SLIDE_SECONDS, place), SLIDE_RATE) }));
    }
}

// Expects the group of the last slideIn(), since places and parts are matched by index. Stopping
// the actions first keeps them from moving a part again afterwards.
void ScoreSheet::finishSliding(int group)
{
    for (size_t i = 0; i < restingPlaces.size(); ++i) {
        Node* part = layout->child(GROUPS[group].parts[i]);
        part->stopAllActions();
        part->setPosition(restingPlaces[i]);
        part->setOpacity(255);
    }
}

void ScoreSheet::startCounting(int group)
{
    countedGroup = group;
    elapsed = 0;
    const auto hasAmount = [this](const Line& line) { return read(score, line.amount) > 0; };
    // A group that brings nothing still takes its time, but silently.
    if (std::ranges::any_of(GROUPS[group].lines, hasAmount))
        countingSound = ManagedSound::loop(MenuSound::getCountUpSound());
}

bool ScoreSheet::count(float seconds)
{
    elapsed += seconds;
    writeValues(elapsed / COUNTING_SECONDS);
    return elapsed >= SECONDS_OF_A_COUNT;
}

// Leaves `elapsed` as it is, so a further count() in the first half second would write smaller
// numbers again.
void ScoreSheet::finishCounting()
{
    writeValues(1);
}

void ScoreSheet::writeValues(float share)
{
    // Letting go of the loop ends the sound as soon as the numbers stand still, not when count()
    // returns true.
    if (share >= 1)
        countingSound = {};
    for (const Line& line : GROUPS[countedGroup].lines) {
        const int64_t value = between(0, read(score, line.amount), share);
        // Only the groups after the first are bonuses and get a plus sign.
        write(line.tag, value, countedGroup > 0);
        if (line.caption && value > 0) {
            layout->child(line.tag)->setColor(ACHIEVED);
            layout->child(line.caption)->setColor(ACHIEVED);
        }
    }
    // The total runs along with the lines: from 1000, with bonuses of 200 and 300, it stands at
    // 1250 halfway.
    write(TOTAL, between(totalBefore(score, countedGroup), totalBefore(score, countedGroup + 1), share), false);
}

void ScoreSheet::write(int tag, int64_t value, bool isBonus)
{
    const std::string text = NumberUtil::getNumberStringWithCommas(value);
    layout->write(tag, isBonus && value > 0 ? "+" + text : text);
}

// Makes room for something else in the place of the old high score, and returns the middle of that
// place in world coordinates, so that it can be used outside the layout.
Point ScoreSheet::clearHighScore()
{
    layout->hideChildren({ HIGH_SCORE_CAPTION, HIGH_SCORE_GROUND, HIGH_SCORE });
    const Node* place = layout->child(HIGH_SCORE_PLACE);
    return place->convertToWorldSpace(place->getContentSize().center());
}

Ref<Action> ScoreSheet::createSlideOut()
{
    using namespace actions;
    return sequence({ parallel({ easeIn(moveBy(SLIDE_SECONDS, SLIDES_OUT_BY), SLIDE_RATE), fadeOut(SLIDE_SECONDS) }),
        removeSelf() });
}

void ScoreSheet::slideOut()
{
    // Each part gets an action of its own and is removed when that ends. The sheet must not be
    // counted or written to after this.
    for (const auto& part : layout->getChildren()) {
        if (part->getTag() != QUEST_NAME)
            part->runAction(createSlideOut());
    }
}

}
