#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace korvan {

// Splitting, joining and measuring of UTF-8 texts.
class StringUtil {
public:
    template <class Texts = std::vector<std::string>>
    static std::string join(const Texts& texts, std::string_view separator)
    {
        std::string joined;
        std::string_view before;
        for (const auto& text : texts) {
            joined.append(before).append(text);
            before = separator;
        }
        return joined;
    }

    // The pieces between separators, empty ones included; always at least one.
    static std::vector<std::string> split(std::string_view text, char separator);
    static std::vector<std::string> split(std::string_view text, std::string_view separator);

    // Without the blanks and line breaks around it.
    static std::string trim(std::string_view text);

    // The width in half-width cells: one for Latin letters, two for kana and ideographs, none for emoji.
    static int countWidth(std::string_view text);

    // Length and part in UTF-16 units, by which names are limited. A text ends for these at its first invalid byte.
    // Half a character at either end of a part is left out.
    static int countUtf16(std::string_view text);
    static std::string cutUtf16(std::string_view text, int start, int count);

    // For a value in a URL's query.
    static std::string percentEncode(std::string_view text);

    static bool hasLineCode(std::string_view text) { return text.find_first_of("\r\n") != text.npos; }
};

}
