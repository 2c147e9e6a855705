/*
 * Cuts an amount down to the display limit of its currency, then turns it into text. The first
 * three currencies get thousands separators; keys go out as plain digits, because their limit of
 * 999 leaves nothing to separate.
 */
#include "game/base/CurrencyUtil.h"

#include "game/base/NumberUtil.h"

#include <algorithm>

namespace korvan {

namespace {

long cap(long amount, long most, bool* isCapped)
{
    // Strictly more: an amount equal to the limit is shown in full, so it doesn't count as capped.
    if (isCapped)
        *isCapped = amount > most;
    return std::min(amount, most);
}

}

std::string CurrencyUtil::getFormatedHc(long amount, bool* isCapped)
{
    return NumberUtil::getNumberStringWithCommas(cap(amount, MAX_DISPLAY_HC, isCapped));
}

std::string CurrencyUtil::getFormatedSc1(long amount, bool* isCapped)
{
    return NumberUtil::getNumberStringWithCommas(cap(amount, MAX_DISPLAY_SC1, isCapped));
}

std::string CurrencyUtil::getFormatedSc2(long amount, bool* isCapped)
{
    return NumberUtil::getNumberStringWithCommas(cap(amount, MAX_DISPLAY_SC2, isCapped));
}

std::string CurrencyUtil::getFormatedKey(long amount, bool* isCapped)
{
    return std::to_string(cap(amount, MAX_DISPLAY_KEY, isCapped));
}

std::string CurrencyUtil::getFormatedHcBalance(long balance)
{
    // The cap has no lower bound, so a negative balance must be raised to 0 here.
    return getFormatedHc(std::max(balance, 0L));
}

}
