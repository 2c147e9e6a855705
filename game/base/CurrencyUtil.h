#pragma once

#include <string>

namespace korvan {

// The limits of the currencies, and amounts as screens show them: capped, so that they fit their labels.
class CurrencyUtil {
public:
    static constexpr int MAX_SC1 = 99'999'999;
    static constexpr int MAX_SC2 = 999'999;
    static constexpr int MAX_SC2_OLD = 10'000;
    static constexpr int MAX_KEY = 999;
    static constexpr int MAX_DISPLAY_HC = 99'999;
    static constexpr int MAX_DISPLAY_SC1 = 99'999'999;
    static constexpr int MAX_DISPLAY_SC2 = 10'000;
    static constexpr int MAX_DISPLAY_KEY = 999;

    // Each also tells, where asked, whether the amount is more than it shows.
    static std::string getFormatedHc(long amount, bool* isCapped = nullptr);
    static std::string getFormatedSc1(long amount, bool* isCapped = nullptr);
    static std::string getFormatedSc2(long amount, bool* isCapped = nullptr);
    static std::string getFormatedKey(long amount, bool* isCapped = nullptr);
    // The paid currency that a player has: 0 while the server hasn't told how much it is.
    static std::string getFormatedHcBalance(long balance);

    static constexpr int MaxSc2() { return MAX_DISPLAY_SC2; }
};

}
