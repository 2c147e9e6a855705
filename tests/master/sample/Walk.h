/*
 * Judges what the getters of each row return. A macro hands the answers together with their source
 * text to note, which pairs the two up and passes each pair to noteOne, where isFilled decides
 * whether there is an answer. An answer missing from a row that must have it fails at once,
 * whereas one missing from all rows is known only at the end, so `answered` gathers the results
 * and TearDown reads them.
 */
#pragma once

#include "desktop/Folders.h"
#include "tests/support/Screen.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <set>

// Sends the typed rows over every row of the sample tables, so that a class and the sources that disagree show up:
//
//     each<UnitMaster>([&](auto& row) {
//         ALWAYS(row.getName(), row.getRaceMaster());   // every row has these
//         SOMETIMES(row.getSkillMaster());              // at least one row has
//         FILES(row.getImagePath());                    // likewise, and they are built
//     });
//
// A table without rows fails, as do a blank object, a list with a hole and a warning in the log.
class Walk : public testing::Test {
protected:
    enum class Need { EVERY_ROW, SOME_ROW, BUILT_FILES };

    template <class Master, class Visit>
    void each(Visit visit, std::vector<std::shared_ptr<Master>> rows = Master::getAll())
    {
        EXPECT_FALSE(rows.empty()) << "no sample row for " << testing::internal::GetTypeName<Master>();
        for (const auto& row : rows) {
            SCOPED_TRACE("the row \"" + idOf(*row) + "\"");
            visit(*row);
        }
    }

    // `calls` is the source text of the answers.
    template <Need NEED, class... Answers>
    void note(const char* file, int line, const std::string& calls, const Answers&... answers)
    {
        // There must be a name for each answer: the fold runs from left to right and takes the
        // next name with each one.
        const std::vector<std::string> names = splitCalls(calls);
        auto name = names.begin();
        (noteOne<NEED>({ file, line, *name++ }, answers), ...);
    }

    // What a getRequiredAssets adds.
    template <class Row>
    static std::set<std::string> assetsOf(const Row& row)
    {
        std::set<std::string> names;
        row.getRequiredAssets(names);
        return names;
    }

    // Runs after the test body, when all rows have been seen. A call that no row reached has no
    // entry and isn't reported here.
    void TearDown() override
    {
        for (const auto& [call, hasAnswered] : answered) {
            if (!hasAnswered)
                ADD_FAILURE_AT(call.file, call.line) << call.text << " is empty for every row";
        }
    }

    support::Screen screen;

private:
    struct Call {
        const char* file;
        int line;
        std::string text;

        auto operator<=>(const Call&) const = default;
    };

    // Splits at the commas outside round brackets: "a(b, c), d()" becomes "a(b, c)" and " d()". A
    // comma in angle or curly brackets therefore has to stand within round ones.
    static std::vector<std::string> splitCalls(const std::string& calls)
    {
        std::vector<std::string> names(1);
        int depth = 0;
        for (const char letter : calls) {
            depth += (letter == '(') - (letter == ')');
            if (letter == ',' && depth == 0)
                names.emplace_back();
            else
                names.back() += letter;
        }
        return names;
    }

    template <Need NEED, class Answer>
    void noteOne(const Call& call, const Answer& answer)
    {
        const bool isThere = isFilled(call, answer);
        // The first row creates the entry as false, so a call that stays empty is there for
        // TearDown to find.
        answered[call] |= isThere;
        if (NEED == Need::EVERY_ROW && !isThere)
            ADD_FAILURE_AT(call.file, call.line) << call.text << " is empty";
        // Must be decided at compile time, since numbers and pointers fit no expectBuilt.
        if constexpr (NEED == Need::BUILT_FILES)
            expectBuilt(call, answer);
    }

    // The first form that compiles wins, so the order matters: a list of pointers also has empty()
    // and must be caught before the plain containers. The front() in its condition is never run,
    // which makes an empty list harmless. A pointer to an object with an empty id counts as
    // unfilled, as does the number 0.
    template <class Answer>
    static bool isFilled(const Call& call, const Answer& answer)
    {
        if constexpr (requires { answer.orNull(); }) {
            return answer.orNull() != nullptr;
        } else if constexpr (requires { *answer.get(); }) {
            return answer && !idOf(*answer).empty();
        } else if constexpr (requires { *answer.front().get(); }) {
            for (const auto& entry : answer) {
                if (!isFilled(call, entry))
                    ADD_FAILURE_AT(call.file, call.line) << call.text << " has an entry without a row";
            }
            return !answer.empty();
        } else if constexpr (requires { answer.empty(); }) {
            return !answer.empty();
        } else {
            return static_cast<bool>(answer);
        }
    }

    // An empty name is passed over, as noteOne has already counted it as no answer.
    static void expectBuilt(const Call& call, const std::string& name)
    {
        if (!name.empty() && !std::filesystem::exists(desktop::builtContentFolder() / "files" / name))
            ADD_FAILURE_AT(call.file, call.line) << call.text << " names " << name << ", which isn't built";
    }

    template <class Names>
    static void expectBuilt(const Call& call, const Names& names)
    {
        for (const std::string& name : names)
            expectBuilt(call, name);
    }

    // Empty for a blank object.
    template <class Row>
    static std::string idOf(const Row& row)
    {
        // The "?" isn't empty, so a type without any of these ids never counts as blank.
        if constexpr (requires { row.getID(); })
            return row.getID();
        else if constexpr (requires { row.getRow().id(); })
            return row.getRow().id();
        else if constexpr (requires { row.getId(); })
            return row.getId();
        else
            return "?";
    }

    std::map<Call, bool> answered;
};

#define ALWAYS(...) note<Need::EVERY_ROW>(__FILE__, __LINE__, #__VA_ARGS__, __VA_ARGS__)
#define SOMETIMES(...) note<Need::SOME_ROW>(__FILE__, __LINE__, #__VA_ARGS__, __VA_ARGS__)
#define FILES(...) note<Need::BUILT_FILES>(__FILE__, __LINE__, #__VA_ARGS__, __VA_ARGS__)
