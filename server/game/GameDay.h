#pragma once

#include <ctime>
#include <string>

namespace server {

// A day of the game's calendar, which turns at midnight in UTC+8.
struct GameDay {
    int year;
    int month;
    int day;

    static GameDay at(std::time_t time);
    // The last second of the day that this time lies in.
    static std::time_t endOf(std::time_t time);

    std::string getMonthText() const; // YYYYMM
    std::string getText() const; // YYYYMMDD
};

}
