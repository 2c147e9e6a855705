/*
 * Turns the raw date, reason and amount of a booking into short texts that fit a row of the
 * history.
 */
#include "game/screens/other/account/transactionTexts.h"

#include "game/base/CurrencyUtil.h"
#include "game/ui/UIUtil.h"

#include <ctime>

namespace korvan {

namespace {
constexpr int LONGEST_REASON = 24; // in UTF-16 units
}

std::string getDateString(const std::string& date)
{
    std::tm time{};
    strptime(date.c_str(), "%Y-%m-%d %H:%M:%S", &time);
    // The sample sets the size: 16 characters and the closing zero, which sizeof counts as well.
    char text[sizeof("2017/04/01 09:05")] = "";
    strftime(text, sizeof(text), "%Y/%m/%d %H:%M", &time);
    return text;
}

std::string getReasonString(const std::string& reason)
{
    if (UIUtil::calcUTF16StringLength(reason) <= LONGEST_REASON)
        return reason;
    return UIUtil::getUTF16SubString(reason, 0, LONGEST_REASON - 1) + "...";
}

std::string getHCString(int64_t amount)
{
    return (amount > 0 ? "+" : "") + CurrencyUtil::getFormatedHc(static_cast<long>(amount));
}

}
