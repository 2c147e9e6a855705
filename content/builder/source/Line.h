#pragma once

#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

namespace content {

// A fault whose message already begins with the file and line to blame.
struct SourceError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// One word of a line: `bare`, `"in quotes"`, `key=value` or `key="value in quotes"`.
struct Word {
    std::string key;
    std::string value;
    bool isQuoted = false;

    bool isBare() const { return key.empty() && !isQuoted; }
};

// A line of a source file, with the lines indented below it. All lists of the sample content are written so.
struct Line {
    std::string place; // "file:number"
    std::string text; // without its indent
    std::vector<Line> children;
    int number = 0; // in its file, from 1

    // The words up to a lone "#", which starts a comment. Inside quotes, \n, \" and \\ are understood.
    std::vector<Word> getWords() const;

    // With the words of the lines below, for lists in which a long line goes on indented.
    std::vector<Word> getAllWords() const;

    [[noreturn]] void fail(const std::string& message) const;

    // Runs `work`, and blames this line for whatever it throws without naming a line.
    void blame(const std::function<void()>& work) const;
};

// The unindented lines of a text or file. Empty lines and those that start with "#" are left out.
std::vector<Line> parseLines(std::string_view text, const std::string& fileName);
std::vector<Line> readLines(const std::filesystem::path& file);

}
