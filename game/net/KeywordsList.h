#pragma once

#include "game/base/Json.h"

// A banned word.
struct Keyword {
    static constexpr int ANYWHERE = 0; // any other type bans only the text that equals the word

    int id = 0;
    int keywordType = ANYWHERE;
    std::string keyword;

    // Compares bytes: upper and lower case differ.
    bool bans(const std::string& text) const
    {
        return keywordType == ANYWHERE ? text.find(keyword) != text.npos : text == keyword;
    }
};

namespace korvan {

// The device's copy of the server's list of words that players may not use in names. For the engine thread only.
class KeywordsList {
public:
    static constexpr int NO_HIT = 0;
    static constexpr int HIT = 1;

    // Starts with the stored copy.
    KeywordsList();

    static KeywordsList* getInstance();

    // Asks the server for a newer list; when that fails, the old one stays and nothing is shown.
    static void UpdateKeywordsList();

    int CheckKeyword(const std::string& text) const;

    // Replaces the entries by the members of a "keywords" object.
    void UpdateKyewordsVector(json_t* entries);

private:
    void takeAnswer(const JsonPtr& answer, const std::string& body);
    void adopt(const JsonPtr& list, std::string_view occasion);

    long lastModifiedTimestamp = 0;
    std::vector<Keyword> keywords;
};

}
