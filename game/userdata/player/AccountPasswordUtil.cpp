/*
 * Checks the account name and password that a player chooses, and turns a password into the form
 * that is sent. The two checks share the lower length limit and the ASCII test and differ in the
 * longest length and the underscore. The conversion doesn't run the checks itself.
 */
#include "game/userdata/player/AccountPasswordUtil.h"

#include "game/base/Base64.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr size_t SHORTEST = 8;

// Compares ASCII ranges directly, so the locale has no say and the bytes of accented or other
// non-ASCII letters are refused.
bool isLetterOrDigit(char c)
{
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

bool isBetween(const std::string& text, size_t longest)
{
    return text.size() >= SHORTEST && text.size() <= longest;
}

// Moves a letter on by half the alphabet.
char rotate(char c)
{
    constexpr int LETTERS = 26;
    if (c >= 'a' && c <= 'z')
        return static_cast<char>('a' + (c - 'a' + LETTERS / 2) % LETTERS);
    if (c >= 'A' && c <= 'Z')
        return static_cast<char>('A' + (c - 'A' + LETTERS / 2) % LETTERS);
    return c;
}

}

bool AccountPasswordUtil::isAccountValid(const std::string& account)
{
    return isBetween(account, LONGEST_ACCOUNT)
        && std::ranges::all_of(account, [](char c) { return c == '_' || isLetterOrDigit(c); });
}

bool AccountPasswordUtil::isPasswordValid(const std::string& password)
{
    return isBetween(password, LONGEST_PASSWORD) && std::ranges::all_of(password, isLetterOrDigit);
}

// Encodes as Base64, reverses the text and then rotates its letters: "abc" becomes "YWJj", then
// "jJWY", then "wWJL". Digits and signs pass unchanged, and any "=" padding ends up in front. The
// steps must stay as they are to match what the receiver expects.
std::string AccountPasswordUtil::encryptOriginPwd(const std::string& password)
{
    std::string text = base64::encode(password);
    std::ranges::reverse(text);
    std::ranges::transform(text, text.begin(), rotate);
    return text;
}

}
