/*
 * Packs small quest tables from JSON, damages the bytes and checks how the verifier and the
 * readers cope. One test applies chosen damages at places worked out from the sound bytes and
 * expects refusal. The other changes bytes at random and reads through whatever is accepted. Both
 * work on copies, so the sound bytes stay as the common starting point.
 */
#include "content/builder/master/TablePacker.h"
#include "desktop/Folders.h"
#include "game/master/MasterData.h"
#include "game/master/schema/quests_rows.h"

#include <cstring>

namespace {

using namespace korvan;
using Bytes = std::vector<uint8_t>;

const PackedTableInfo& questTable()
{
    return *findPackedTable("quest");
}

Bytes packQuests(std::string_view rows)
{
    const content::TablePacker packer(desktop::projectFolder() / "game/master/schema");
    const std::string bytes = packer.pack(questTable(), content::parseSourceTable(rows, "quest"));
    return { bytes.begin(), bytes.end() };
}

// A text that is not found gives bytes.size(), as the search then ends at the end.
size_t placeOf(const Bytes& bytes, std::string_view text)
{
    return std::ranges::search(bytes, text).begin() - bytes.begin();
}

// Copies the word because its place need not be aligned for a uint32_t. at() checks the first of
// the four bytes, so the caller must pick a place with three more behind it.
uint32_t wordAt(const Bytes& bytes, size_t place)
{
    uint32_t word = 0;
    std::memcpy(&word, &bytes.at(place), sizeof word);
    return word;
}

void setWord(Bytes& bytes, size_t place, uint32_t word)
{
    std::memcpy(&bytes.at(place), &word, sizeof word);
}

TEST(CorruptedTable, IsRefused)
{
    const Bytes sound = packQuests(R"([{ "id": "1", "name": "Lamp" }])");
    const size_t name = placeOf(sound, "Lamp");
    // Follows the FlatBuffers layout, where an offset counts from its own place. Word 0 leads to
    // the root table; its first four bytes point to its directory, so the rows field comes 4
    // further on. That field leads to the list, which starts with its length, and the first entry
    // after the length leads to the row.
    const size_t rowsField = wordAt(sound, 0) + 4;
    const size_t list = rowsField + wordAt(sound, rowsField);
    const size_t row = list + 4 + wordAt(sound, list + 4);
    // A table stores the signed distance back to its directory, hence the subtraction. The
    // directory opens with two 16-bit sizes, so bytes 4 and 5 hold the entry of the first field,
    // the id.
    const size_t directory = row - static_cast<int32_t>(wordAt(sound, row));

    // A text has its length in the word before it and a zero after it: name - 4 and, for the four
    // letters of "Lamp", name + 4. The wrapping list claims 0x40000001 entries of 4 bytes, which
    // is 0x100000004 and shrinks to 4 in 32 bits, so a careless size check would accept it.
    const std::pair<const char*, std::function<void(Bytes&)>> damages[] = {
        { "no bytes", [](Bytes& bytes) { bytes.clear(); } },
        { "three bytes", [](Bytes& bytes) { bytes.resize(3); } },
        { "half of it", [](Bytes& bytes) { bytes.resize(bytes.size() / 2); } },
        { "root past the end", [](Bytes& bytes) { setWord(bytes, 0, bytes.size()); } },
        { "text without its end", [&](Bytes& bytes) { bytes[name + 4] = '!'; } },
        { "text past the end", [&](Bytes& bytes) { setWord(bytes, name - 4, 1000); } },
        { "list past the end", [&](Bytes& bytes) { setWord(bytes, list, 1000); } },
        { "list whose size wraps around", [&](Bytes& bytes) { setWord(bytes, list, 0x40000001); } },
        { "directory outside", [&](Bytes& bytes) { setWord(bytes, row, 100000); } },
        { "row without id", [&](Bytes& bytes) { bytes[directory + 4] = bytes[directory + 5] = 0; } },
    };
    for (const auto& [what, damage] : damages) {
        Bytes bytes = sound;
        damage(bytes);
        EXPECT_FALSE(MasterData::verifyFbs("quest", bytes.data(), bytes.size())) << what;
    }
    // The undamaged bytes pass, so the refusals above are due to the damages. The same bytes are
    // refused as another table, since the check depends on the table's layout.
    EXPECT_TRUE(MasterData::verifyFbs("quest", sound.data(), sound.size()));
    EXPECT_FALSE(MasterData::verifyFbs("parts", sound.data(), sound.size()));
}

size_t readEverything(const TableBuffer& buffer)
{
    size_t sum = 0;
    for (rows::Quest quest : RowList<rows::Quest>(buffer.getRows())) {
        // The total exists so that the reads have a use and cannot be dropped. Numbers give just
        // their lowest bit, as damaged ones may be of any size.
        sum +=
            (buffer.find(quest.id()) != nullptr) + quest.name().size() + quest.can_continue() + (quest.value_4() & 1);
        sum += quest.tips_master_id_list().size() + (quest.stamina() & 1);
        for (rows::QuestBattle battle : quest.quest_battles())
            sum += battle.stage_master_id().size() + battle.is_boss() + battle.enemy_hp_phase_ids().size();
    }
    return sum;
}

// The sanitizers are the judge: whatever passes the verifier must be safe to read.
TEST(CorruptedTable, ThatPassesIsSafeToRead)
{
    // The rows differ in what they fill in, down to a battle without fields, so that damage can
    // hit texts, numbers, lists, nested rows and absent fields.
    const Bytes sound = packQuests(R"([
        { "id": "1", "name": "Lamp", "stamina": 3, "value_4": 9, "can_continue": true, "tips_master_id_list": ["1", "2"] },
        { "id": "2", "quest_battles": [{ "stage_master_id": "7", "is_boss": true, "enemy_hp_phase_ids": ["4"] }, {}] },
        { "id": "3", "name": "Bridge" }])");

    constexpr int ROUNDS = 100'000;
    // The fixed seed repeats the same damages in each run, so a failing round can be reproduced.
    std::mt19937 random(4);
    int passed = 0;
    for (int round = 0; round < ROUNDS; ++round) {
        Bytes bytes = sound;
        // One to three changes per round, each either flipping a single bit or mixing a random
        // value into the byte. Small changes have a better chance of getting past the verifier
        // than heavy damage.
        for (int changes = 1 + random() % 3; changes > 0; --changes)
            bytes[random() % bytes.size()] ^= random() % 2 ? 1 << random() % 8 : random();
        if (auto buffer = TableBuffer::create(questTable(), std::move(bytes)))
            passed += readEverything(*buffer) > 0;
    }
    // Guards the test itself: with no round passed nothing would have been read, and with all
    // passed the verifier would have refused nothing.
    EXPECT_GT(passed, 0);
    EXPECT_LT(passed, ROUNDS);
}

}
