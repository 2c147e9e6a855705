#pragma once

#include <string>

namespace korvan {

// Numbers as the player reads them.
class NumberUtil {
public:
    // As an output stream writes the number. Exists for int and float.
    template <class Number>
    static std::string to_string(Number number);

    // 1234567 gives "1,234,567".
    static std::string getNumberStringWithCommas(long long number);

    // 7 gives "07".
    static std::string twoDigits(long number);

    // How long ago something was, in its largest whole unit. A negative span counts as none.
    static std::string getTimeAgoString(long long elapsedSeconds);
};

template <>
std::string NumberUtil::to_string<int>(int number);
template <>
std::string NumberUtil::to_string<float>(float number);

}
